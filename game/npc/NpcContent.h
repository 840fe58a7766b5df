#pragma once

#include <string>
#include <string_view>

#include "game/data/NpcType.h"
#include "game/npc/NpcModel.h"

class SceneObject;
struct NpcEntity;

// What the code knows of the people's content.
namespace NpcContent {

// The rows of the NpcProp table that behave in a way of their own.
constexpr std::string_view kClub = "101";
constexpr std::string_view kRifle = "102";
constexpr std::string_view kPistol = "105";
constexpr std::string_view kSniperRifle = "109";
constexpr std::string_view kLongSniperRifle = "117";
constexpr std::string_view kBomb = "120";

// The kind of person who carries that prop.
NpcType TypeByProp(std::string_view propId);

// The row of the Weapon table that has the prop's name; empty when there is none.
std::string GetWeaponIdByProp(std::string_view propId);

NpcModel BuildOf(const NpcEntity& row);
// All bodies are modelled 1.80 m tall. This is the scale that gives each build its own height.
float StatureOf(const NpcEntity& row);

// The template of a body, a hand prop or a piece of equipment. Null, and a line in the log, when there is none.
SceneObject* Load(std::string_view name);

}  // namespace NpcContent
