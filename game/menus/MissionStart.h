#pragma once

#include <functional>

#include "game/progression/CostType.h"

struct ExMissionEntity;
struct MissionEntity;

namespace ui {
class Object;
}

// The last steps of every start of a campaign mission from the menus, once all checks are passed. They need no window,
// so that one which has taken the map's place can finish what the map began.
namespace MissionStart {

struct Fare {
  int stamina = 0;
  CostType reason = CostType::主线;
};

int StaminaCost(const MissionEntity& mission);
// Takes the stamina, lets it fly to the button and loads the mission. Short of stamina it offers more, and goes on if
// the player gets it. Does nothing while another start is running.
void PayAndLoad(const MissionEntity& mission, ui::Object* button = nullptr);
// The same at another price than the mission's own.
void PayAndLoad(const MissionEntity& mission, Fare fare, ui::Object* button);
// Starts the mission or track that an extra mission points at. That costs no stamina.
void StartGame(const ExMissionEntity& extra);
// Tells the player that he is short of that price; `bought` runs if he gets the stamina there and then.
void OfferStamina(int price, std::function<void()> bought = {});
// From the payment until the loading window has closed.
bool IsRunning();

}  // namespace MissionStart
