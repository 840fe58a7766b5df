/*
 * Takes a mission from the pressed button to the loading of its scene. PayAndLoad charges the
 * stamina, AfterFlight holds the load back until the stamina has flown, and Load names the mission
 * before it asks for the scene. StartGame joins at AfterFlight, without a charge. Between payment
 * and load paidStart keeps IsRunning true, which turns a second start away.
 */
#include "game/menus/MissionStart.h"

#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/data/rows/ExMissionEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/menus/ZhuangtaiWindow.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/ExMissionMgr.h"
#include "game/progression/campaign/MissionId.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ZhuangtaiWindow.h"

namespace {

// Exists while the stamina is paid and the load has not begun.
Ref<SceneObject> paidStart;

void Load(const MissionEntity& mission, int staminaPaid) {
  GameController::Instance().SetCurMissionEntity(&mission);
  if (MissionsManager::GetMissType(&mission) == MissionType::Special) {
    MissionsManager& missions = MissionsManager::Instance();
    missions.SetSpecialLevelCount(missions.SpecialLevelCount() + 1);
  }
  LoadingSceneManager::Instance().LoadScene(staminaPaid);
  FairyUIManager::Instance().curmissionEntity = nullptr;
}

// Lets stamina fly from the status bar, if that is shown.
void AfterFlight(ui::Object* button, std::function<void()> load) {
  if (!FairyUIManager::Instance().PanelIsShow(PanelName::ZhuangtaiWindow)) return load();
  // IsRunning reads this object, so another tap during the flight neither pays nor loads again.
  paidStart = &Objects().Create("MissionStart");
  ZhuangtaiWindow::instance->StartMissionOpen(
      [load = std::move(load)] {
        Destroy(paidStart);
        load();
      },
      button);
}

}  // namespace

namespace MissionStart {

int StaminaCost(const MissionEntity& mission) {
  // The type goes before the boss check, so a photo or special mission keeps its price whatever
  // its id.
  if (MissionsManager::GetMissType(&mission) == MissionType::Photo) return 0;
  if (MissionsManager::GetMissType(&mission) == MissionType::Special) return ConstsHelper::PowerCost_Special;
  return MissionsManager::IsBoss(mission.id) ? ConstsHelper::PowerCost_Boss : ConstsHelper::PowerCost_Main;
}

void PayAndLoad(const MissionEntity& mission, ui::Object* button) {
  PayAndLoad(mission, {StaminaCost(mission)}, button);
}

void PayAndLoad(const MissionEntity& mission, Fare fare, ui::Object* button) {
  if (IsRunning()) return;
  const int price = fare.stamina;
  if (!ItemManager::Instance().Cost(ItemType::Power, price, fare.reason)) {
    // The retry runs the whole function again, payment included. It passes no button, since the
    // window that held it may be gone by then. The mission is captured by reference and must
    // outlive the offer.
    return OfferStamina(price, [&mission, fare] { PayAndLoad(mission, fare, nullptr); });
  }

  AudioManager::Instance().PlaySound(UISound::ChangeRegion);  // the fanfare follows at the place
  // Without stamina to pay there is nothing to fly, so the load starts at once.
  if (price == 0) return Load(mission, price);
  AfterFlight(button, [&mission, price] { Load(mission, price); });
}

void StartGame(const ExMissionEntity& extra) {
  const std::optional<MissionType> type = ExMissionMgr::GetCurMissionype(extra);
  // An empty type equals neither of the two, so it is turned away here as well, and *type below
  // has a value.
  if (IsRunning() || (type != MissionType::Main && type != MissionType::Racing)) return;
  AfterFlight(nullptr, [&extra, type] {
    // If nothing is chosen, no scene is loaded, and paidStart is already gone, so another start is
    // possible.
    if (!GameMode::Of(*type).Choose(extra.missionId)) return Log::Error("{0} points at no mission.", extra.id);
    LoadingSceneManager::Instance().LoadScene();
    FairyUIManager::Instance().curmissionEntity = nullptr;
    const MissionId id = MissionId::Parse(extra.missionId);
    Log::Info("进入第{0:D2}章节 第{1:D2}关", id.chapter, id.level);
  });
}

void OfferStamina(int price, std::function<void()> bought) {
  ItemManager::Instance().ShowLackItem(price, ItemType::Power, std::move(bought));
}

bool IsRunning() { return paidStart || LoadingSceneManager::IsLoading(); }

}  // namespace MissionStart
