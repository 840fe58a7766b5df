/*
 * Gives testers one-press actions that change what the player owns, open windows, end missions or
 * write to the log. They hand the work to the game's managers and keep no results here; the three
 * public fields are inputs, each read by one action. The actions that pass or fail a mission go
 * through two helpers, which check first that there is one to end. Balances change in two ways:
 * AddItem shifts an amount, while SetItem replaces it.
 */
#include "trials/workshop/TestNeedButtons.h"

#include "engine/audio/AudioListener.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/World.h"
#include "game/core/GameManager.h"
#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/PassCGAction.h"
#include "game/mission/MainController.h"
#include "game/modes/pvp/match/PvpMultiCtrl.h"
#include "game/modes/pvp/results/PVPupPanelItem.h"
#include "game/progression/GameItemManager.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/daily/PermitManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/UPlayerUtils.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/CGMaskPanel.h"
#include "game/ui/panels/EvaluationWindow.h"
#include "game/ui/panels/GamePassPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/PVPupPanel.h"
#include "game/ui/panels/RandomAttWindow.h"
#include "game/ui/records/CGMaskPanelItem.h"
#include "game/ui/records/RandomAttWindowItem.h"

namespace {

// The currencies that AddITemTest fills and CostCurr empties; one added here is covered by both.
constexpr ItemType kCurrencies[] = {ItemType::Coin, ItemType::Diamond, ItemType::Token};

ItemManager& Purse() { return ItemManager::Instance(); }
FairyUIManager& Windows() { return FairyUIManager::Instance(); }

// Needs a campaign controller and a mission in its sniping phase. The second test keeps a press
// during the briefing, or after the end, from forcing a verdict.
void EndCampaignMission(MissionState verdict) {
  if (MainController::Instance && MissionCtrl::IsSniping()) MainController::Instance->SetCurMissionState(verdict);
}

// The same guard for a team match, whose controller takes the result as won or lost instead of as
// a mission state.
void EndTeamMatch(bool isWin) {
  if (PvpMultiCtrl::Instance && MissionCtrl::IsSniping()) PvpMultiCtrl::Instance->PvpEndTest(isWin);
}

}  // namespace

// Goes by way of a reward id and asks for the popup, unlike AddPower2, which changes the balance
// directly.
void TestNeedButtons::AddPower() { Purse().AddReward("Item_Power_50", Popup::Yes); }
void TestNeedButtons::AddPower2() { Purse().AddItem(ItemType::Power, 1); }
void TestNeedButtons::CostPower() { Purse().AddItem(ItemType::Power, -1); }
void TestNeedButtons::CostPower2() { Purse().AddItem(ItemType::Power, -2); }
void TestNeedButtons::CostAllPower() { Purse().SetItem(ItemType::Power, 1); }
void TestNeedButtons::AddTicket() { Purse().AddItem(ItemType::Ticket, 100); }
void TestNeedButtons::CostTicket() { Purse().AddItem(ItemType::Ticket, -1); }
void TestNeedButtons::CostTicketMax() { Purse().SetItem(ItemType::Ticket, 0); }

void TestNeedButtons::AddITemTest() {
  // Adds to each balance, so pressing twice gives 40 million more of each.
  for (const ItemType currency : kCurrencies) Purse().AddItem(currency, 20'000'000);
}

void TestNeedButtons::CostCurr() {
  for (const ItemType currency : kCurrencies) Purse().SetItem(currency, 0);
}

void TestNeedButtons::CostAllGps() {
  GameItemManager& aids = GameItemManager::Instance();
  // Takes away exactly what is there: with 7 in stock it adds -7. Only level 1 is emptied; the
  // other levels keep their stock.
  aids.AddItem(GameItemType::Gps, 1, -aids.GetCountByLevel(GameItemType::Gps, 1));
}

void TestNeedButtons::AddGamePassPoint() { PermitManager::Instance().SetPoint(20); }
void TestNeedButtons::UnlockAllEquipment() { EquipmentManager::Instance().UnlockAllEquiment(); }
void TestNeedButtons::MaxEquiment() { EquipmentManager::Instance().MaxEqument(); }
void TestNeedButtons::ReEquipmentData() { EquipmentManager::Instance().SetReBeEquipmentList(); }
void TestNeedButtons::AddSupplyboxTime() { EquipmentManager::Instance().boxes.AddGetTreasureTime(); }
void TestNeedButtons::SetIosUnlock() { GameManager::Instance().SaveIosUnlock(); }
// Affects the current weapon alone, so the one to be raised has to be chosen first.
void TestNeedButtons::SetWeaponMax() { WeaponManager::Instance().curWeaponData->UpgradeMaxlevel(); }
// The key is a field, so one button can clear whichever entry the scene or a script names.
void TestNeedButtons::ClearSaveable() { UPlayerUtils::DeleteKey(saveableKey); }

void TestNeedButtons::TestRewardAdd() {
  // The list mixes items and props and names the same coin reward twice, which also tries how
  // repeated entries are collected.
  Purse().AddCollectReward({"Item_Coin_500", "Item_Coin_500", "Item_Diamond_200", "Item_Diamond_279",
                            "Prop_Bullet_1_10", "Prop_Bullet_1_3", "Prop_Gps_1_4", "Prop_Gps_2_4", "Prop_Gps_3_4",
                            "Prop_Shield_1_4", "Prop_Shield_2_10", "Prop_Shield_3_10"});
}

void TestNeedButtons::ShowTicketWindow() { Windows().ShowPanelNew(PanelName::GamePassPanel); }
void TestNeedButtons::TestHomePanel() { Windows().ShowPanelNew(PanelName::HomePanel); }
void TestNeedButtons::ShowEvalutionPanel() { Windows().ShowPanelNew(PanelName::EvaluationWindow); }

void TestNeedButtons::OpenCGmaskPanel() {
  Windows().ShowPanelNew(PanelName::CGMaskPanel, std::make_shared<CGMaskPanelItem>());
}

// Shows the result window for a made-up defeat without a match: 3000 points less 40 gives 2960.
// The new score is worked out from the other two so that the three figures agree.
void TestNeedButtons::ShowPvpUp() {
  const auto loss = std::make_shared<PVPupPanelItem>();
  loss->isPvpOver = true;
  loss->oldScore = 3000;
  loss->addScore = -40;
  loss->newScore = loss->oldScore + loss->addScore;
  Windows().ShowPanelNew(PanelName::PVPupPanel, loss);
}

void TestNeedButtons::TestShowRanAttWin() {
  // The window's contents depend on showType, which can be set before the press to try another
  // kind.
  Windows().ShowPanelNew(PanelName::RandomAttWindow, std::make_shared<RandomAttWindowItem>(showType));
}

void TestNeedButtons::TestShowTip() {
  // The tip is shown on the home panel, so nothing happens unless that panel exists.
  if (const Ref<ui::Panel> home = Windows().GetPanelObj(PanelName::HomePanel)) Windows().UPController(*home, "Test");
}

void TestNeedButtons::PassMainLevel() { EndCampaignMission(MissionState::Pass); }
void TestNeedButtons::FailMainLevel() { EndCampaignMission(MissionState::Fail); }
// Raises the notification without a check of its own; what happens depends on who is listening.
void TestNeedButtons::PassCG() { EngineNotifications::RaisePassCGAction(); }
void TestNeedButtons::PassPvpMulti() { EndTeamMatch(true); }
void TestNeedButtons::FailPvpMulti() { EndTeamMatch(false); }
// Loads the scene directly, with no mission chosen and without the LoadingSceneManager that
// StartRacingMission uses.
void TestNeedButtons::LoadScene() { Scenes().Load("CJ_01_Sunny"); }

void TestNeedButtons::StartRacingMission() {
  // The mission must be chosen before the loading starts. An empty id is turned away before Choose
  // is called, and an id that Choose refuses loads nothing.
  if (racingMissionID.empty() || !GameMode::Of(MissionType::Racing).Choose(racingMissionID)) return;
  LoadingSceneManager::Instance().LoadScene();
}

void TestNeedButtons::CheckAudiolistener() {
  // Writes one line for each listener found, which shows on which objects they sit and whether
  // there is more than one.
  for (const AudioListener* const listener : Objects().FindAll<AudioListener>()) {
    Log::Info("Audiolistener______{0}", listener->Object().name);
  }
}

void TestNeedButtons::TestDistance() {
  // The points lie 489 apart across and 256 down, so the log should read about 552.
  Log::Info("距离的测算{0}", Distance(Vec2{640, 360}, Vec2{1129, 616}));
  Log::Info("450");
}

void TestNeedButtons::TestAngle() { Log::Info("{0}", VectorAngle({0, 0}, {640, 360})); }

// Angle gives the size and the cross product the side. With y up, from (0, 1) to (1, 0) the
// product's z is -1 and the result 90; the other way round z is 1 and the result -90. Vectors in
// line have a z of 0 and take the positive branch, so opposite ones give 180.
float TestNeedButtons::VectorAngle(Vec2 from, Vec2 to) {
  const Vec3 a{from.x, from.y, 0};
  const Vec3 b{to.x, to.y, 0};
  return Cross(a, b).z > 0 ? -Angle(a, b) : Angle(a, b);
}
