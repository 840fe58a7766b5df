/*
 * Fixes the numbers of the layers, their names in content and the tags as compile-time constants.
 * Numbers and names hang together by position alone: the name at index n of kLayerNames belongs to
 * the constant with the value n. Changing a number therefore means moving its string as well.
 * Dropping one string still compiles, but moves the later names down by one and leaves the last
 * place empty. Tags are plain texts with no number and no tie to that table.
 */
#pragma once

#include <array>
#include <string_view>

#include "engine/scene/LayerMask.h"

// Content calls this one "Default" and 5 "UI", without the prefix that the names from 8 on carry.
constexpr int Layer_Default = 0;
// Its place in kLayerNames is empty, as are 2, 3, 4, 6 and 7, so that table gives content no name
// for it; code has to use the number.
constexpr int Layer_Sight = 1;  // nothing touches what is there: it only bars the view of cameras
constexpr int Layer_UI = 5;
// From here to 31 the numbers run without a gap, so a further layer has to take one of those
// without a constant: 2, 3, 4, 6 or 7.
constexpr int Layer_Npc = 8;
constexpr int Layer_Weapon = 9;
constexpr int Layer_Prop = 10;
constexpr int Layer_Ground = 11;
constexpr int Layer_Building = 12;
constexpr int Layer_Vehicle = 13;
constexpr int Layer_Collider = 14;
constexpr int Layer_Scene = 15;
constexpr int Layer_Player = 16;
constexpr int Layer_CrossHair = 17;
constexpr int Layer_Particle = 18;
constexpr int Layer_Sky = 19;
constexpr int Layer_Dead = 20;
constexpr int Layer_Special = 21;
constexpr int Layer_Display = 22;
constexpr int Layer_Missile = 23;
constexpr int Layer_Obstacle = 24;
// Separate from Layer_Player: a mask of 16 alone leaves out 25, so whoever means both has to name
// both. The same goes for Layer_Obstacle, 24, and Layer_ObstaclePass, 26.
constexpr int Layer_PlayerJump = 25;
constexpr int Layer_ObstaclePass = 26;
constexpr int Layer_UAV = 27;
constexpr int Layer_FPlayer = 28;
constexpr int Layer_NpcEquip = 29;
constexpr int Layer_CG = 30;
// The highest bit of a 32-bit mask: 1 << 31 is negative in a signed int, so a test for it has to
// be != 0, not > 0.
constexpr int Layer_GameRole = 31;

// As content names them, by number.
constexpr std::array<std::string_view, LayerMask::kLayers> kLayerNames = {"Default",
                                                                          "",
                                                                          "",
                                                                          "",
                                                                          "",
                                                                          "UI",
                                                                          "",
                                                                          "",
                                                                          "Layer_Npc",
                                                                          "Layer_Weapon",
                                                                          "Layer_Prop",
                                                                          "Layer_Ground",
                                                                          "Layer_Building",
                                                                          "Layer_Vehicle",
                                                                          "Layer_Collider",
                                                                          "Layer_Scene",
                                                                          "Layer_Player",
                                                                          "Layer_CrossHair",
                                                                          "Layer_Particle",
                                                                          "Layer_Sky",
                                                                          "Layer_Dead",
                                                                          "Layer_Special",
                                                                          "Layer_Display",
                                                                          "Layer_Missile",
                                                                          "Layer_Obstacle",
                                                                          "Layer_PlayerJump",
                                                                          "Layer_ObstaclePass",
                                                                          "Layer_UAV",
                                                                          "Layer_FPlayer",
                                                                          "Layer_NpcEquip",
                                                                          "Layer_CG",
                                                                          "Layer_GameRole"};

constexpr std::string_view Tag_Npc = "Tag_Npc";
// A tag is a whole text: "Tag_NpcHead" does not equal Tag_Npc, so code that means all three Npc
// tags has to compare with each.
constexpr std::string_view Tag_NpcHead = "Tag_NpcHead";
constexpr std::string_view Tag_NpcBody = "Tag_NpcBody";
constexpr std::string_view Tag_Ground = "Tag_Ground";
constexpr std::string_view Tag_Building = "Tag_Building";
constexpr std::string_view Tag_Vehicle = "Tag_Vehicle";
constexpr std::string_view Tag_VehicleOff = "Tag_VehicleOff";
constexpr std::string_view Tag_Glass = "Tag_Glass";
constexpr std::string_view Tag_VitalPart = "Tag_VitalPart";
constexpr std::string_view Tag_Prop = "Tag_Prop";
constexpr std::string_view Tag_Missile = "Tag_Missile";
constexpr std::string_view Tag_Obstacle = "Tag_Obstacle";
constexpr std::string_view Tag_RacingWall = "Tag_RacingWall";
constexpr std::string_view Tag_CG = "Tag_CG";
