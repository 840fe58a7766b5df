/*
 * Pays a won mission and then plays the sum as a growing account. DoShowAnimation must set rows,
 * curtype and getAllReward before it fills the list, since RenderRow, RevealRows and the doubling
 * by video read them. Tower missions branch off to PayTower and use none of the three. The next
 * button leads through two chapter posters, linked by their closeAction, to the gun list or the
 * map.
 */
#include "attic/results/SuccessWindow.h"

#include "attic/results/ChapterOverPanel.h"
#include "attic/results/ChapterStartPanel.h"
#include "engine/ui/Ui.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/WantedManEntity.h"
#include "game/mission/MissionDirector.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionId.h"
#include "game/results/TowerPay.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ChapterOverPanel.h"
#include "game/ui/panels/ChapterStartPanel.h"

namespace {

constexpr int kCoinsPerKill = 10;
constexpr float kRowSeconds = 0.3f;
constexpr float kCountSeconds = 0.8f;
constexpr int kLevelThatSlowsTheShow = 4;
constexpr float kHastySpeed = 1.5f;
constexpr int kLevelThatNamesTheWanted = 30;
constexpr float kPerCent = 100;

// Pays a card of diamonds or stamina, and gives the reward as a card of coins raises it.
int TrySettlementAddition(const MissionDirector& mission, int reward) {
  using enum SettlementAdditionType;
  // A mission may carry both cards. Each is paid here as an item of its own and leaves the
  // returned reward as it was.
  for (const auto& [kind, item] : {std::pair(获得钻石, ItemType::Diamond), std::pair(获得体力, ItemType::Power)}) {
    const SettlementAddition* const card = mission.GetSettlementAdd(kind);
    if (card) ItemManager::Instance().AddItem(item, ToInt(card->value), Popup::Yes);
  }
  const SettlementAddition* const card = mission.GetSettlementAdd(金币加成);
  // A card of 20 turns a reward of 150 into 150 + 20 * 150 / 100 = 180. The float keeps the
  // fraction until ToInt.
  return card ? reward + ToInt(card->value * static_cast<float>(reward) / kPerCent) : reward;
}

}  // namespace

void SuccessWindow::OnInit() {
  PassWindow::OnInit();
  GetChild<ui::List>("list_otherGet").SetRenderer(this, &SuccessWindow::RenderRow);
  GetChild("btn_next").SetClick([this] { Continue(&ChapterOverPanelShow); });
  // The lambda reads curtype and getAllReward at the press; here both still hold their defaults.
  GetChild("btn_ad").SetClick([this] { DoubleByVideo(curtype, getAllReward, [this] { ShowDoubled(); }); });
}

void SuccessWindow::DoShowAnimation() {
  PassWindow::DoShowAnimation();
  MissionDirector* const mission = MissionDirector::Current();
  const MissionEntity* const row = CurrentMode().CampaignRow();
  if (!mission) return;

  // LockGiftWindow sets this count back to zero when it opens.
  ++FairyUIManager::Instance().IoslockMissionTime;
  GetChild("btn_ad").SetVisible(CampaignRoute::IsPassed(1, CampaignRoute::kOpeningLevels));
  // ShowDoubled disables the button, so a window that is shown again has to enable it.
  GetChild("btn_ad").SetEnabled(true);
  // The show runs at 1.5 times its speed until level 4 of the first chapter is passed.
  GetTransition("show").speed = CampaignRoute::IsPassed(1, kLevelThatSlowsTheShow) ? 1 : kHastySpeed;
  GetTransition("show").Play();
  ShowEffect("SuccessLihua", "UISpine/SuccessLihua");
  PlaySound(UISound::Win);

  const MissionType type = GameController::Instance().missionType;
  GetController("state").SetPage(type == MissionType::Tower);
  if (type == MissionType::Tower) return PayTower(*mission);

  const MissionEarnings earnings = mission->Earnings();
  const int missionReward = TrySettlementAddition(*mission, earnings.reward);
  mission->RecordPass();
  // With 3 head shots, 1 accident and a reward of 200 the rows are 30, 10 and 100, and
  // getAllReward becomes 340. Before the opening is passed the bonus row is hidden but still
  // counted.
  rows = {{"Headshoot_kill", mission->HeadKillNum * kCoinsPerKill},
          {"props_kill", mission->PropKillNum * kCoinsPerKill},
          {"victory_bonus", missionReward / 2, CampaignRoute::IsPassed(1, CampaignRoute::kOpeningLevels)}};
  // The new list is built before the old one is replaced, so rows.back() is still the victory
  // bonus. The rows for head shots and accidents drop out here and in the next line.
  if (type == MissionType::Photo) rows = {{"victory_photo", earnings.photoScore}, rows.back()};
  if (type == MissionType::Racing) rows = {{"racingcar_kill", earnings.streakBonus}, rows.back()};
  getAllReward = missionReward;
  for (const Row& item : rows) getAllReward += item.amount;
  // The first entry of the rewards names the currency. Without a comma find returns npos, and
  // substr takes the whole text.
  curtype = row ? ItemManager::GetItemType(row->rewards.substr(0, row->rewards.find(','))) : earnings.currency;
  // The sum is credited before the rows are played, so leaving early doesn't cut it.
  ItemManager::Instance().AddItem(curtype, getAllReward);

  const bool isToken = curtype == ItemType::Token;
  GetChild<ui::Text>("text_cash").SetTextId(isToken ? "pvp_shop_title05" : "pvp_shop_title02");
  GetChild<ui::Loader>("gloader_rewardicon").SetUrl(isToken ? "goods/token" : "goods/coin_1");
  GetChild<ui::Text>("text_get").SetText(Format("+{0}", missionReward));
  GetChild<ui::List>("list_otherGet").SetCount(static_cast<int>(rows.size()));
  // Comes after SetCount, because the routine asks the list for its rows by index.
  StartRoutine(RevealRows(missionReward));
}

void SuccessWindow::PayTower(MissionDirector& night) const {
  night.payout = night.Pay();
  TowerPay::Present(night, GetChild("com_tower"));
  GetChild<ui::Text>("text_get").SetText(Format("+{0}", night.payout.Total()));
  GetChild("btn_ad").SetVisible(false);
}

void SuccessWindow::RenderRow(int index, ui::Panel& row) {
  row.Child<ui::Text>("text_title").SetTextId(rows[index].titleId);
  row.Child<ui::Text>("text_count").SetText(Format("+{0}", rows[index].amount));
  row.Child<ui::Loader>("img_icon").SetUrl(ItemManager::GetItemURL(NameOf(curtype)));
  // Rows start hidden; RevealRows uncovers them one at a time.
  row.SetVisible(false);
}

// Starts from the mission's reward and adds row by row: 200, 230, 240, 340 in the example above. A
// row follows every 0.3 seconds while a count takes 0.8, so each count gets its start from total
// and not from the text on screen. A hidden row still adds its amount and its pause.
Routine SuccessWindow::RevealRows(int total) {
  for (int i = 0; i < std::ssize(rows); ++i) {
    ui::Panel& row = GetChild<ui::List>("list_otherGet").Row(i);
    row.SetVisible(rows[i].isShown);
    row.GetTransition("show").Play();
    CountUp(GetChild<ui::Text>("text_get"), total, total + rows[i].amount, kCountSeconds);
    total += rows[i].amount;
    co_await Wait::Seconds(kRowSeconds);
  }
}

void SuccessWindow::ShowDoubled() {
  CountUp(GetChild<ui::Text>("text_get"), getAllReward, 2 * getAllReward, kCountSeconds);
  GetChild("btn_ad").SetEnabled(false);
}

void SuccessWindow::ChapterOverPanelShow() {
  const MissionEntity* const row = CurrentMode().CampaignRow();
  const auto item = std::make_shared<ChapterOverPanelItem>();
  // A row that lists its chapter's three has caught none of them.
  item->manEntity = row ? ConfigManager::Instance().lstWantedManEntity.First(row->wantedManId) : nullptr;
  // Without a wanted man both posters and the cut-scene are skipped.
  if (!item->manEntity) return GoOnToGunListOrMap();

  item->closeAction = [] {
    // False means that no cut-scene will call back, so the next poster has to be opened here.
    if (!PlayCutScene(CGType::ChapterTransition, &ChapterStaratPanelShow)) ChapterStaratPanelShow();
  };
  FairyUIManager::Instance().ShowPanelNew(PanelName::ChapterOverPanel, item);
}

void SuccessWindow::ChapterStaratPanelShow() {
  const int chapter = MissionId::Parse(CampaignId()).chapter;
  const auto item = std::make_shared<ChapterStartPanelItem>();
  item->isMax = chapter == ConstsHelper::MaxChapterCount;
  // After the last chapter there is no next one to look up. Otherwise chapter 2 leads to the row
  // for chapter 3, level 30.
  if (!item->isMax) {
    item->missionEntity = ConfigManager::Instance().GetMissionEntity(chapter + 1, kLevelThatNamesTheWanted);
  }
  item->closeAction = &GoOnToGunListOrMap;
  FairyUIManager::Instance().ShowPanelNew(PanelName::ChapterStartPanel, item);
}
