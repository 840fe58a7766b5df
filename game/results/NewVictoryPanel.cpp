/*
 * Shows what a won mission has paid and leads on from it. A show copies the payout first, because
 * the count, the lines and the video all read it, then fills the window and plays "show" with the
 * buttons locked. EndShow unlocks them, after a pause if a level-up is due. "Continue" runs
 * through Leave, which may put one weapon offer in between, and ends in PanelClose, where the next
 * screen is chosen.
 */
#include "game/results/NewVictoryPanel.h"

#include <algorithm>

#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include "game/arsenal/RoleShow.h"
#include "game/arsenal/WeaponPurchase.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/TestNeed.h"
#include "game/hud/GiftStock.h"
#include "game/hud/photo/PhotoPrint.h"
#include "game/menus/stage/PlayerNv.h"
#include "game/mission/MainController.h"
#include "game/mission/photo/PhotoJudgeCtrl.h"
#include "game/player/PlayerController.h"
#include "game/progression/ItemManager.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionId.h"
#include "game/progression/modes/RacingMgr.h"
#include "game/progression/modes/TowerDefenseMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/results/CaptionView.h"
#include "game/results/MissionExit.h"
#include "game/results/NestBackdrop.h"
#include "game/results/TowerPay.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/BlueWeaponRecomWindow.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/LevelUpPanel.h"
#include "game/ui/pieces/MissionBanner.h"
#include "game/ui/pieces/RewardTile.h"
#include "game/ui/records/recomWeaponbase.h"

namespace {

constexpr float kCountSeconds = 1;
constexpr float kSecondsToRead = 1.3f;
constexpr int kPlainPage = 0;
constexpr int kVideoPage = 1;
constexpr int kGoalsPage = 0;
constexpr int kTowerPayPage = 1;
constexpr int kSpecialsBetweenOffers = 5;  // every fifth special win brings another offer
constexpr int kEarlyMilestones[] = {5, 10};
constexpr int kLateMilestones[] = {30, 35};
constexpr const char* kMissionBeforeRoleGift = "Main_01_06";
constexpr const char* kMissionBeforeRating = "Main_01_36";

// A night of tower defence is never lost, but there are some of which nobody is proud.
GiftStock StockOfNight() {
  const MissionDirector* const mission = MissionDirector::Current();
  const bool isTower = mission && GameController::Instance().missionType == MissionType::Tower;
  // Only a night of tower defence can run short; other modes, or a missing director, count as
  // plenty.
  return isTower ? StockOf(mission->Earnings().giftsLeft) : GiftStock::Plenty;
}

// Counts the win among today's, and says whether it is one that offers the video.
bool CountWin(MissionType type) {
  GameManager& game = GameManager::Instance();
  if (type == MissionType::Main) {
    // The counter goes up before it is tested, so the main line's wins 2, 4 and 6 offer the video,
    // and 1, 3 and 5 don't.
    game.SetMainPassIndex(game.MainPassIndex() + 1);
    return game.MainPassIndex() % 2 == 0;
  }
  // Wins of the remaining modes are neither counted nor rewarded with an offer.
  if (type != MissionType::Special) return false;
  game.SetSpecialPassIndex(game.SpecialPassIndex() + 1);
  // Special wins 2, 4, 6 and 8 offer the video. Win 10 is even too, but falls out as a multiple of
  // five; win 5 is odd anyway.
  return game.SpecialPassIndex() % 2 == 0 && game.SpecialPassIndex() % kSpecialsBetweenOffers != 0;
}

bool AreExtraTasksDone() {
  // A mission without extra tasks counts as not done. The test for an empty list is needed because
  // all_of is true for one.
  const std::vector<MissionCaption::ExtraTask> tasks = MissionCaption::Current().extraTasks;
  return !tasks.empty() &&
         std::ranges::all_of(tasks, [](const auto& task) { return task.state == ExtraTaskState::任务胜利; });
}

bool WasNarrow() {
  constexpr float kSeconds = 8;
  constexpr float kHealth = 0.4f;
  const MissionDirector* const mission = MissionDirector::Current();
  if (!mission) return false;
  // A time of 0 is not taken for a late win. With 5 seconds the win is narrow even at full health,
  // with exactly 8 it depends on health alone.
  const bool wasLate = mission->missionTime > 0 && mission->missionTime < kSeconds;
  return wasLate || (mission->PlayerCtrl() && mission->PlayerCtrl()->HpPercent() < kHealth);
}

// Two wins after each other look different.
PlayerNv::Cheer CheerFor(const std::string& mission) {
  // The order ranks the cheers: a narrow win hides that the extra tasks were done, and only a win
  // with neither falls back on the level's number. There level 6 gives NextWin and level 7 gives
  // Win.
  if (WasNarrow()) return PlayerNv::Cheer::NarrowWin;
  if (AreExtraTasksDone()) return PlayerNv::Cheer::AllTasks;
  return MissionId::Parse(mission).level % 2 == 0 ? PlayerNv::Cheer::NextWin : PlayerNv::Cheer::Win;
}

// Early in the newest chapter one of its own weapons, late in it one of the next chapter's. Empty for none, and if he
// can't pay for it.
std::string RecommendedWeapon(MissionId passed) {
  // Replays in older chapters bring no offer.
  if (passed.chapter != CampaignRoute::FarthestChapter()) return {};
  const bool isEarly = std::ranges::count(kEarlyMilestones, passed.level) > 0;
  const bool isLate =
      std::ranges::count(kLateMilestones, passed.level) > 0 && passed.chapter < ConstsHelper::MaxChapterCount;
  if (!isEarly && !isLate) return {};
  // Level 5 of chapter 2 asks for a weapon of chapter 2, level 30 for one of chapter 3. In the
  // last chapter the late levels have returned above, as no chapter follows.
  return WeaponPurchase::WithinReach(isLate ? passed.chapter + 1 : passed.chapter);
}

void PresentItem(ui::Panel& line, int coins) {
  // A source that paid nothing loses its whole line rather than showing a zero.
  line.SetVisible(coins != 0);
  line.Child<ui::Text>("text_count").SetText(FairyUIBase::NumConversion(coins));
}

}  // namespace

void NewVictoryPanel::OnInit() {
  PassWindow::OnInit();
  Object().Add<NestBackdrop>();
  // The hooks are set once, but read the payout when the transition reaches its mark. They
  // therefore count the sum of the show that is running, not the one known here.
  GetChild("com_rewards").GetTransition("show").SetHook("enlarge", [this] { CoinTurn(0, payout.Total()); });
  GetChild("com_confirmgoal").GetTransition("show_V").SetHook("stamped", [this] {
    ShowEffect("confetti", "particles/UI/UI_laselizi");
  });
  GetChild("btn_continue").SetClick(this, &NewVictoryPanel::Leave);
  GetChild("btn_retry").SetClick([] { MissionExit::Restart(CurrentMode().RestartPrice()); });
  // The video pays the same total again. DoubleRewardCall then only brings the display up to date.
  GetChild("btn_ads").SetClick(
      [this] { DoubleByVideo(payout.currency, payout.Total(), [this] { DoubleRewardCall(); }); });
}

void NewVictoryPanel::DoShowAnimation() {
  PassWindow::DoShowAnimation();
  PlaySound(UISound::Win);
  // Has to come before the rest, which relies on the payout it stores.
  RefreshWinTaskOver();
  if (payout.showBoxes) payout.showBoxes();
  // Winning this mission allows the rating window, except in a test run without the guide.
  if (CampaignId() == kMissionBeforeRating && !TestNeed::Instance().noGuid) {
    GameManager::Instance().SetCanShowEvaluationWindow(true);
  }
  ShowNote();
  ShowNextMission();
  UpdateRole();
  // Follows UpdateRole, since it looks for the rifle on the role that is set up there.
  ShowPictures();
  CheckPushAD();
  WeaponManager::Instance().InitAllWeaponData();

  // Stays locked until EndShow, so that a tap during the transitions can't skip the result.
  GetChild("com_buttons").SetTouchable(false);
  GetChild("com_confirmgoal").GetTransition("show_V").Play();
  GetTransition("show").Play([this] { EndShow(); });
}

void NewVictoryPanel::OnLanguageChange() {
  CaptionView::PresentOutcome(MissionCaption::Current(), GetChild("com_confirmgoal"),
                              {"label_goal1", "label_goal2", "label_goal3"},
                              /*goalReached=*/true);
  ui::Label& record = GetChild<ui::Label>("com_confirmgoal/goals/label_record");
  record.SetTitle(MissionCaption::Current().record);
  record.SetVisible(!record.Title().empty());
}

void NewVictoryPanel::RefreshWinTaskOver() {
  const MissionDirector* const mission = MissionDirector::Current();
  // Kept as a copy, so the count and the video still know the sum without asking the director
  // again. Without a director it is a default payout.
  payout = mission ? mission->payout : Payout();
  const bool isTower = GameController::Instance().missionType == MissionType::Tower;
  GetController("state").SetPage(isTower ? kTowerPayPage : kGoalsPage);
  if (isTower) {
    const bool isRobbed = StockOfNight() == GiftStock::Few;
    GetChild<ui::Text>("com_confirmgoal/label_comp/title").SetTextId(isRobbed ? "victory_robbed" : "victory_title");
    if (mission) TowerPay::Present(*mission, GetChild("com_confirmgoal/com_tower"));
    // Set only for the tower: a night that was robbed can be played again from here. In other
    // modes this code leaves the button as it is.
    GetChild("btn_retry").SetVisible(isRobbed);
  }

  ui::Panel& rewards = GetChild("com_rewards");
  // Currency and total together make an item code; a total of 250 ends it in "_250". The picture
  // of the heap follows from that code.
  const std::string code = Format("Item_{0}_{1}", NameOf(payout.currency), payout.Total());
  rewards.Child<ui::Loader>("heap").SetUrl(RewardTile::PictureOf(ItemManager::AnalysisCode(code)));
  // Takes away the sum of an earlier show until the count starts at the "enlarge" mark.
  rewards.Child<ui::Text>("label_coins/text_bumber").SetText("+0");
  PresentItem(rewards.Child("line_mission"), payout.mission);
  PresentItem(rewards.Child("line_bonus"), payout.bonus);
  PresentItem(rewards.Child("line_tasks"), payout.extraTasks);
  PresentItem(rewards.Child("line_photo"), payout.photoScore);
  PresentItem(rewards.Child("line_streak"), payout.streak);
  PresentItem(rewards.Child("line_lead"), payout.OfLead());
}

void NewVictoryPanel::UpdateRole() {
  // The mode's studio matters only when the role is first opened; later shows reuse what is there.
  if (!roleShow) roleShow = RoleShow::Open(Object(), CurrentMode().rules.winnersStudio);
  if (!roleShow) return;
  roleShow->InitRole();
  if (!roleShow->curRole) return;
  // A robbed night is shown in the victory window, yet the lead takes his pose of defeat.
  if (StockOfNight() == GiftStock::Few) {
    roleShow->curRole->ChangeState(PlayerNv::State::FAIL);
  } else {
    roleShow->curRole->Win(CheerFor(CampaignId()));
  }
  roleShow->ShowIn(GetChild<ui::Image>("ggragh_lead"));
}

// What a new player learns from his first wins. A window of its own would cover "Continue".
void NewVictoryPanel::ShowNote() {
  const MissionId played = MissionId::Parse(CampaignId());
  std::string tip;
  if (played == MissionId::Main(1, 1)) tip = "tip003";
  if (played == MissionId::Main(1, CampaignRoute::kOpeningLevels)) tip = "tip004";
  VariousTimesManager& counters = VariousTimesManager::Instance();
  ui::Label& note = GetChild<ui::Label>("com_confirmgoal/goals/label_note");
  // A tip appears only while its counter stands at 0. It is noted below as soon as it is shown, so
  // a replay of the same mission leaves the label hidden.
  note.SetVisible(!tip.empty() && counters.GetGameTipTimes(tip) == 0);
  if (!note.Visible()) return;
  counters.SetGameTipTimes(tip);
  // The text's id is built from the tip's: "tip003" becomes "tip003_info".
  note.SetTitleId(tip + "_info");
}

// In the campaign, after a night at the tree and after a race. Other modes lead back to their own windows.
void NewVictoryPanel::ShowNextMission() {
  const bool isTower = GameController::Instance().missionType == MissionType::Tower;
  // Night, mission and track each stay null where the mode doesn't lead there. The banner needs at
  // least one of them.
  const TowerDefenseEntity* const night = isTower ? TowerDefenseMgr::Instance().Tonight() : nullptr;
  const MissionEntity* const next = CurrentMode().CampaignRow() ? CampaignRoute::MissionOfTheDay() : nullptr;
  const bool isRace = GameController::Instance().missionType == MissionType::Racing;
  const RacingEntity* track = isRace ? RacingMgr::Instance().NextTrack() : nullptr;
  // A next track that is already passed means that none is left to announce.
  if (track && RacingMgr::Instance().CheckPass(track->id)) track = nullptr;  // it was the last
  // A lost one needs the room, to tell what would have held it.
  GetChild("com_next").SetVisible(next || track || (night && StockOfNight() != GiftStock::Few));
  if (next) MissionBanner::Present(*next, GetChild("com_next"));
  if (night) MissionBanner::Present(*night, GetChild("com_next"));
  if (track) MissionBanner::Present(*track, GetChild("com_next"));
}

void NewVictoryPanel::ShowPictures() {
  const Ref<MainController> mission = MainController::Instance;
  // Only a mission with a photo judge has prints; in others the rifle stays in his hands as well.
  if (!mission || !mission->photoJudgeCtrl) return;
  for (int place = 0; const PhotoShot& shot : mission->photoJudgeCtrl->prints) {
    // The names count from 1, so the first shot goes to "prints/print1". The layout needs one such
    // panel for each shot.
    ui::Panel& print = GetChild(Format("prints/print{0}", ++place));
    print.SetVisible(true);
    ShowPrint(print, shot);
  }
  // They cover his hands, which held a camera.
  SceneObject* const rifle = roleShow && roleShow->curRole ? roleShow->curRole->Object().Descendant("Weapon") : nullptr;
  if (rifle) rifle->SetActive(false);
}

void NewVictoryPanel::CheckPushAD() {
  // True in a test run without the guide as long as the last opening level has not been passed.
  const bool skipsOpening = TestNeed::Instance().noGuid && !CampaignRoute::IsPassed(1, CampaignRoute::kOpeningLevels);
  const MissionType type = GameController::Instance().missionType;
  // CountWin also moves the counter on. It is not reached when the opening is skipped, so those
  // wins don't shift the rhythm of the offers.
  GetController("victoryBtnState").SetPage(!skipsOpening && CountWin(type) ? kVideoPage : kPlainPage);
  if (skipsOpening || type != MissionType::Main) return;
  // Only kept here; Leave brings it up when the player goes on.
  recommendation = RecommendedWeapon(MissionId::Parse(CampaignId()));
}

void NewVictoryPanel::EndShow() {
  const auto freeButtons = [this] { GetChild("com_buttons").SetTouchable(true); };
  // Without a level-up the buttons are free at once.
  if (!GameManager::Instance().UpgradeReward()) return freeButtons();
  // Not before he has seen what he earned.
  After(Wait::RealSeconds(kSecondsToRead), [this, freeButtons] {
    // The buttons were locked through the whole pause, so he can't have left before the level-up
    // window opens.
    freeButtons();
    ShowPanel(PanelName::LevelUpPanel);
  });
}

void NewVictoryPanel::Leave() {
  // With nothing to recommend, or after the offer was declined, the way on starts here.
  if (recommendation.empty()) return Continue(&PanelClose);
  const auto offer = std::make_shared<recomWeaponbase>();
  // Emptied while it is handed over. Declining calls Leave again, and a recommendation still in
  // place would bring the same offer back without end.
  offer->id = std::exchange(recommendation, {});
  // The offer may outlast this window, so the step holds a Ref and checks it before going on.
  offer->declined = [window = Ref(this)] {
    if (window) window->Leave();
  };
  FairyUIManager::Instance().ShowPanelNew(PanelName::BlueWeaponRecomWindow, offer);
}

void NewVictoryPanel::CoinTurn(int startValue, int endValue) {
  CountUp(GetChild<ui::Text>("com_rewards/label_coins/text_bumber"), startValue, endValue, kCountSeconds);
  ShowEffect("com_rewards/burst", "particles/UI/UI_bujianshengji");
}

void NewVictoryPanel::DoubleRewardCall() {
  // Display only: a payout of 300 counts from 300 to 600, while the coins themselves were added in
  // DoubleByVideo. The payout stays as it was.
  CoinTurn(payout.Total(), 2 * payout.Total());
  // Back to the page without a video, as the offer has been used.
  GetController("victoryBtnState").SetPage(kPlainPage);
}

void NewVictoryPanel::PanelClose() {
  // An opening mission that is due goes before every menu, and its load has then already begun.
  if (LoadNextOpeningMission()) return;
  GameManager& game = GameManager::Instance();
  PanelName::Id next = CurrentMode().rules.wayBack;
  // After the first win of the last opening mission the way leads home, with a mark that he comes
  // to buy a gun. This replaces the mode's own way back.
  if (HasJustFinishedOpening()) {
    FairyUIManager::Instance().tiaoZhuanType = TiaoZhuanType::GameToBuyGun;
    next = PanelName::HomePanel;
  } else if (CampaignId() == kMissionBeforeRoleGift && !game.ShowRoleGift()) {
    // Noted before the load, so the detour by the home window is not taken again once
    // ShowRoleGift() reports it.
    game.SaveGiftShow();
    next = PanelName::HomePanel;
  }
  LoadingSceneManager::Instance().LoadUI(next);
}
