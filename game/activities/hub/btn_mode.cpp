/*
 * Drives one card in the hub's list of modes: its lock, texts, price, region picker, download and
 * clicks. Init stores the mode, its config row and the hub, then draws each part from them. A
 * click on the card reports back to the hub through Select. The agent region belongs to the hub,
 * so StepRegion writes it there and redraws only the parts that depend on it.
 */
#include "game/activities/hub/btn_mode.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/activities/hub/ActivityPanel.h"
#include "game/activities/hub/SpecialMode.h"
#include "game/core/AudioManager.h"
#include "game/core/TimeMgr.h"
#include "game/data/rows/ActivityEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/records/ActivityInfoItem.h"

namespace {

// The row of coins that shows how well a mode pays is longer than chapter or region by so many.
constexpr int kRangeExtraMarkers = 3;
constexpr int kAgentExtraMarkers = 1;

}  // namespace

// The component is found again if the row already has one, so asking repeatedly is cheap and keeps
// what Init stored. Init must have run before the other methods, as they use its pointers.
btn_mode& btn_mode::Of(ui::Panel& row) {
  btn_mode& entry = row.Host().FindOrAdd<btn_mode>();
  entry.card = &row.As<ui::Button>();
  return entry;
}

void btn_mode::Init(ActivityType mode, const ActivityEntity& row, ActivityPanel& hub) {
  // These three are set before the calls below, which all read them.
  type = mode;
  entity = &row;
  manager = &hub;
  CtrlActivityUnlockShow();
  ActivityTitleShow();
  ActivityTimeEndShow();
  Lab_PostionShow();
  UpdateMoneylIst();
  LableCostShow();
  AgentTypeButtonCtrl();
  SetDownloadList();
}

// The garage needs none of the road's bundles.
bool btn_mode::IsSelectable() const {
  return type == ActivityType::Racing || SpecialMode::ContentOf(type, manager->agent_Normal_Region).isReady();
}

void btn_mode::ShowLockAnimation() {
  VariousTimesManager& seen = VariousTimesManager::Instance();
  // A mode that is locked or not yet downloaded isn't marked as seen, so its introduction waits
  // for a later visit.
  if (!SpecialMode::IsOpen(type) || !IsSelectable() || seen.GetActivityAnimationTime(type) != 0) return;
  seen.SaveActivityAnimationShow(type);

  const std::string& tipId = SpecialMode::LookOf(type).tipId;
  // The tip has a count of its own beside the mode's. If it was already shown elsewhere, the mode
  // is marked and nothing opens.
  if (seen.GetGameTipTimes(tipId) != 0) return;
  seen.SetGameTipTimes(tipId);
  // The card is captured as a checked reference, because it may be gone by the time the tip window
  // calls back.
  GuidManager::Instance().ShowGameTipWindow(tipId, [shown = card] {
    if (shown) shown->GetTransition("newEventShow").Play();
  });
}

void btn_mode::CtrlActivityUnlockShow() const {
  card->GetController("activityMode").SetPage(static_cast<int>(type));
  card->GetController("lockedMode").SetPage(SpecialMode::IsOpen(type) ? 0 : 1);
  if (!SpecialMode::IsOpen(type)) card->Child<ui::Text>("text_tip").SetTextId(SpecialMode::LookOf(type).lockHintId);
}

void btn_mode::ActivityTitleShow() const {
  card->SetIcon(entity->activityTitleIcon);
  card->Child<ui::Loader>("di").SetUrl(entity->bgUrl);
  card->Child<ui::Text>("title").SetTextId(entity->title);
  card->Child<ui::Text>("text_desc").SetTextId(entity->titleDesc);
  card->Child<ui::Label>("lab_recom").SetIcon(entity->weaponIcon);
  card->Child<ui::Label>("lab_new/lab_reward").SetIcon(SpecialMode::LookOf(type).badgeUrl);
}

void btn_mode::ActivityTimeEndShow() const {
  int days = 0;
  int hours = 0;
  TimeMgr::Instance().GetNowLastTime(days, hours);
  // With no full hours left another sentence is used, one for the case of 0.
  const std::string sentence = FairyUIBase::TranslateText(hours > 0 ? "event_reset" : "event_reset01");
  card->Child<ui::Text>("text_time").SetText(Format(sentence, hours));
}

void btn_mode::LableCostShow() const {
  ui::Label& cost = card->Child<ui::Label>("lab_cost");
  cost.GetController("c1").SetPage(entity->costType);
  // Modes counted by the day show the number of plays left, free ones or those for a video,
  // whichever kind comes next. The others show their price in tickets.
  if (const std::optional<PlaysLeft> left = SpecialMode::PlaysOf(type)) {
    const bool needsVideo = left->NextNeedsVideo();
    cost.SetIcon(entity->activityTitleIcon);
    cost.SetTitle(ToText(needsVideo ? left->forVideo : left->free));
    cost.Child<ui::Text>("text_desc").SetTextId(needsVideo ? "event_timelastads" : "event_timelast");
  } else {
    cost.SetIcon(ItemManager::GetItemAniURL("Ticket"));
    cost.SetTitle(ToText(SpecialMode::kTicketsAPlay));
    cost.Child<ui::Text>("text_desc").SetTextId("event_playcost");
  }
}

void btn_mode::Lab_PostionShow() const {
  if (type != ActivityType::Agent) return;
  const AgentMgr& agent = AgentMgr::Instance();
  const int region = manager->agent_Normal_Region;
  const NormalElement* const element = agent.GetNormalElement(region);
  ui::Label& picker = card->Child<ui::Label>("lab_position");
  // A region without an element gets an empty title, not the one from before.
  picker.SetTitle(element ? element->title : "");
  picker.Child("img_lock").SetVisible(region > agent.GetMaxUnlockRegion());
}

void btn_mode::UpdateMoneylIst() const {
  int markers = 0;
  // In chapter 4 this gives 4 + 3 = 7 coins. An agent card at region 2 gets 2 + 1 = 3, and the
  // remaining modes get none.
  if (type == ActivityType::ShootRange) markers = CampaignRoute::FarthestChapter() + kRangeExtraMarkers;
  if (type == ActivityType::Agent) markers = manager->agent_Normal_Region + kAgentExtraMarkers;
  card->Child<ui::List>("list_money").SetCount(markers);
}

void btn_mode::SetDownloadList() const {
  // A locked mode doesn't ask for its bundles.
  if (!SpecialMode::IsOpen(type)) return;
  DownloadPage::Of(card->Child("Com_Download")).Await(SpecialMode::ContentOf(type, manager->agent_Normal_Region), {});
}

void btn_mode::AgentTypeButtonCtrl() {
  card->SetClick([this] {
    // A card whose bundles are missing ignores the click, though its info button still works. A
    // locked mode can be selected, and the hub then shows its lock hint.
    if (!IsSelectable()) return;
    AudioManager::Instance().PlaySound(UISound::Set);
    manager->Select(type);
  });
  card->Child("btn_info").SetClick([this] {
    AudioManager::Instance().PlaySound(UISound::Click);
    const auto item = std::make_shared<ActivityInfoItem>();
    item->activityEntity = entity;
    FairyUIManager::Instance().ShowActivityWindow(item);
  });
  card->Child("lab_position/btn_chapter_last").SetClick([this] { StepRegion(-1); });
  card->Child("lab_position/btn_chapter_next").SetClick([this] { StepRegion(1); });
}

void btn_mode::StepRegion(int step) {
  const AgentMgr& agent = AgentMgr::Instance();
  const int region = manager->agent_Normal_Region + step;
  // The lower end stops silently, while the upper end explains itself with a tip. With 3 as the
  // farthest region, a step from 3 to 4 changes nothing but shows the tip.
  if (region < agent.GetAgentRegionMin()) return;
  if (region > agent.GetMaxUnlockRegion()) return manager->ShowTip(FairyUIBase::TranslateText("activity_codetxt2"));

  AudioManager::Instance().PlaySound(UISound::Click);
  // Stored before the redraws, which read it from the hub. Title, coins and download all depend on
  // the region; an agent run started later uses it too.
  manager->agent_Normal_Region = region;
  Lab_PostionShow();
  UpdateMoneylIst();
  SetDownloadList();
}
