/*
 * Fills the map's mission card and keeps it current while it is on show. Present writes the whole
 * card: the gear and its shortfalls, the page of the large button, the pay, the cost and the
 * download mark. Follow keeps no state of its own but reads it back from the card, from the page
 * of "press" and the visibility of "com_download", so Present has to come first. The click handler
 * and the list renderer hold the mission by reference, so its row must outlive them.
 */
#include "game/menus/map/MissionCard.h"

#include <algorithm>
#include <string_view>
#include <vector>

#include "engine/ui/Ui.h"
#include "game/arsenal/parts/PartPurchase.h"
#include "game/arsenal/stage/GunView.h"
#include "game/core/AudioManager.h"
#include "game/data/BundlesManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/menus/MissionStart.h"
#include "game/menus/WeaponCheck.h"
#include "game/mission/ExtraTaskMgr.h"
#include "game/mission/MainController.h"
#include "game/mission/Payout.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/WeaponData.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/progression/weapons/WeaponStat.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/pieces/MissionBanner.h"

namespace {

// What the large button does: pages of the card's "press".
enum class Press { Starts, UpgradesAndStarts, OpensArsenal, OrdersParts, AwaitsParts };

// Without a plan, the weapon check alone chooses between starting and the arsenal. With one, a
// price above 0 means there is something to buy, and takesTime whether it has to be waited for. A
// price of 500 without waiting gives UpgradesAndStarts; a price of 0 with waiting gives
// AwaitsParts, as nothing is left to pay.
Press PressFor(const MissionEntity& mission, const std::optional<UpgradePlan>& upgrades) {
  if (!upgrades) return WeaponCheck::Suffices(mission) ? Press::Starts : Press::OpensArsenal;
  if (upgrades->price > 0) return upgrades->takesTime ? Press::OrdersParts : Press::UpgradesAndStarts;
  return upgrades->takesTime ? Press::AwaitsParts : Press::Starts;
}

// One row of the shortfall list. The icon is only a view, so it must point at text that outlives
// the row, such as a literal. Owned and needed stay empty where there are no numbers to compare.
struct Line {
  std::string_view icon;
  std::string textId;
  std::string owned;
  std::string needed;
};

// It shows the number that is compared, which includes what the lead adds.
Line StatLine(WeaponStat::Kind kind, const MissionEntity& mission) {
  const WeaponStat& stat = WeaponStat::Get(kind);
  const WeaponProperty stats = PlayerRoleMgr::Instance().WithBuff(WeaponManager::Instance().GetCurWeaponProperty());
  // Both numbers go through ShortText of the same stat, so the player compares like with like.
  return {stat.icon, std::string(stat.textId), stat.ShortText(stat.Of(stats)),
          stat.ShortText(stat.RequiredBy(mission))};
}

// The switch returns for each case except Hp, which breaks out to the armour line at the end. A
// type without a case of its own would end there too.
Line LineOf(const MapCheck& check, const MissionEntity& mission) {
  switch (check.type) {
    case CheckType::Weaponlevel:
      // The level is held against the farthest chapter reached, not against a number of the
      // mission: in chapter 4 the row asks for level 4.
      return {"icons/quality", "map_weapon_level", ToText(WeaponManager::Instance().curWeaponData->GetLevel()),
              ToText(CampaignRoute::FarthestChapter())};
    // The class becomes part of the text id: a classify that prints as 2 gives "map_class_2".
    case CheckType::WeaponType: return {"icons/arsenal", "map_class_" + ToText(check.classify), "", ""};
    case CheckType::Damage: return StatLine(WeaponStat::Damage, mission);
    case CheckType::Range: return StatLine(WeaponStat::Range, mission);
    case CheckType::Stability: return StatLine(WeaponStat::Stability, mission);
    case CheckType::Zoom: return StatLine(WeaponStat::Zoom, mission);
    case CheckType::Clip: return StatLine(WeaponStat::Clip, mission);
    case CheckType::Hp: break;
  }
  return {"icons/vest", "home_gears", ToText(EquipmentManager::Instance().GetHPShow()), ToText(mission.equipHealth)};
}

// Drops the checks that are met and keeps the others in their order, so an empty result means that
// the gear meets them all.
std::vector<MapCheck> ShortfallsOf(MissionId id) {
  const RequirementChecks met = MissionsManager::Instance().ContrastWeaponAndChapterData(id.chapter, id.level);
  std::vector<MapCheck> checks = MissionsManager::CheckLevel(met, id.chapter, id.level);
  std::erase_if(checks, [](const MapCheck& check) { return check.satisfy; });
  return checks;
}

// Whether its numbers will do. Nothing is said of a weapon of the wrong kind, or if only the armour falls short.
std::string_view VerdictOn(const std::vector<MapCheck>& shortfalls) {
  const auto isWeakness = [](const MapCheck& check) {
    return check.type != CheckType::WeaponType && check.type != CheckType::Weaponlevel && check.type != CheckType::Hp;
  };
  if (shortfalls.empty()) return "map_strong";
  // One weak stat is enough: Damage and Hp together give "map_weak", Hp alone gives an empty id.
  return std::ranges::any_of(shortfalls, isWeakness) ? "map_weak" : "";
}

// Needs a current weapon, since its data is dereferenced without a test.
void ShowWeapon(const std::vector<MapCheck>& shortfalls, ui::Panel& panel) {
  const WeaponData& weapon = *WeaponManager::Instance().curWeaponData;
  GunView::Of(panel.Child<ui::Image>("img_gun")).ShowStill(weapon.id, GunPanelType::MissionCard);
  panel.Child<ui::Text>("text_gunname").SetText(weapon.weaponEntity->name);
  panel.Child<ui::Text>("text_verdict").SetTextId(VerdictOn(shortfalls));
}

// What a plain win pays, and what the first extra task adds.
void ShowPay(const MissionEntity& mission, ui::Panel& card) {
  const float lead = PlayerRoleMgr::Instance().IncomePerCent();
  const int reward = MainController::MissionReward(mission);
  const int plain = Payout::Of({.reward = reward}, lead).Total();
  card.Child<ui::Label>("com_reward").SetTitle(FairyUIBase::NumConversion(plain));

  const std::vector<std::string> tasks = ExtraTaskMgr::ListOfLevel(mission.level);
  // Taken as the difference of two totals, so that it agrees with Payout however the lead's share
  // enters: totals of 1200 and 1500 show "+300".
  const int extra = Payout::Of({.reward = reward, .extraTasksWon = 1}, lead).Total() - plain;
  ui::Panel& line = card.Child("com_extra");
  line.SetVisible(!tasks.empty());
  // The line is hidden without tasks, but its text is still set, and front() must not be called on
  // an empty list.
  line.Child<ui::Text>("text_task").SetText(tasks.empty() ? "" : tasks.front());
  line.Child<ui::Text>("text_pay").SetText("+" + FairyUIBase::NumConversion(extra));
}

void ListShortfalls(const MissionEntity& mission, const std::vector<MapCheck>& checks, ui::List& list) {
  // The renderer outlives this call, so it takes its own copy of the checks; only the mission is
  // held by reference.
  list.SetRenderer([checks, &mission](int index, ui::Panel& row) {
    const MapCheck& check = checks[index];
    const Line line = LineOf(check, mission);
    row.Child<ui::Loader>("icon").SetUrl(line.icon);
    row.Child<ui::Text>("text_name").SetTextId(line.textId);
    row.Child<ui::Text>("text_owned").SetText(line.owned);
    row.Child<ui::Text>("text_needed").SetText(line.needed);
    // Joins weapon classes that are alternatives: it shows on a class row unless isEnd is set.
    row.Child<ui::Text>("text_or").SetVisible(check.type == CheckType::WeaponType && !check.isEnd);
  });
  list.SetCount(std::ssize(checks));
}

}  // namespace

// Can be called again on a card already filled, as Follow does. A special mission skips the gear
// part, which leaves the weapon, its list and the page of "gear" untouched.
void MissionCard::Present(const MissionEntity& mission, ui::Panel& card) {
  const MissionId id = MissionId::Parse(mission.id);
  card.GetController("status").SetPage(static_cast<int>(CampaignRoute::StatusOf(mission)));
  const bool isSpecial = id.type == MissionType::Special;
  card.GetController("special").SetPage(isSpecial);
  card.GetController("wanted").SetPage(id.IsBoss());
  card.Child<ui::Text>("text_stagenumber").SetText(MissionBanner::CaptionOf(mission));
  card.Child<ui::Loader>("photo").SetUrl(MissionBanner::PhotoOf(mission));
  if (const LevelEntity* const level = ConfigManager::Instance().GetLevelEntity(mission.level)) {
    card.Child<ui::Text>("text_name").SetTextId(level->name);
    // The goal's text id is derived from the level's id: "12" gives "12_title".
    card.Child<ui::Text>("text_goal").SetTextId(level->id + "_title");
  }

  if (!isSpecial) {
    const std::vector<MapCheck> shortfalls = ShortfallsOf(id);
    card.GetController("gear").SetPage(shortfalls.empty() ? 0 : 1);
    ShowWeapon(shortfalls, card.Child("btn_weapon"));
    ListShortfalls(mission, shortfalls, card.Child<ui::List>("btn_weapon/list_check"));
    card.Child("btn_weapon").SetClick([&mission] {
      // While a mission is being started, a tap must not open the gun list over it.
      if (MissionStart::IsRunning()) return;
      AudioManager::Instance().PlaySound(UISound::Click);
      WeaponCheck::OpenGunList(mission);
    });
  }
  const std::optional<UpgradePlan> upgrades = WeaponCheck::AffordableUpgrades(mission);
  // The enum's order is the order of the pages, from Starts as 0 to AwaitsParts as 4, so the two
  // must change together.
  card.GetController("press").SetPage(static_cast<int>(PressFor(mission, upgrades)));
  card.Child<ui::Label>("btn_start/com_upgrades").SetTitle(FairyUIBase::NumConversion(upgrades ? upgrades->price : 0));
  ShowPay(mission, card);
  card.Child<ui::Label>("btn_start/com_cost").SetTitle(ToText(MissionStart::StaminaCost(mission)));
  // Follow moves the bar only while this mark is visible, so it has to be set here for a download
  // to be followed.
  card.Child("com_download").SetVisible(!BundlesManager::Instance().CheckMissionReady(mission.id));
}

void MissionCard::Follow(const MissionEntity& mission, ui::Panel& card) {
  const bool awaitsParts = card.GetController("press").Page() == static_cast<int>(Press::AwaitsParts);
  // Once no parts are waited for, the whole card is presented anew, since the verdict, the
  // shortfalls and the button may all have changed. Present also turns the page of "press", which
  // is what ends the repeated calls.
  if (awaitsParts && PartPurchase::RunningWaits(*WeaponManager::Instance().curWeaponData) == 0) Present(mission, card);
  ui::Panel& download = card.Child("com_download");
  // A hidden mark means the mission was found ready, which spares asking the bundles on each
  // frame.
  if (!download.Visible()) return;
  BundlesManager& bundles = BundlesManager::Instance();
  download.SetVisible(!bundles.CheckMissionReady(mission.id));
  download.Child<ui::ProgressBar>("bar_download")
      .SetValue(static_cast<float>(bundles.GetMissionDownloadState(mission.id).FProgress()));
}

// True means that the refusal has been dealt with, sound and tip included, and the caller should
// stop. For a mission that can be played there is no side effect.
bool MissionCard::Refuses(const MissionEntity& mission, const FairyUIBase& window) {
  if (CampaignRoute::CanBePlayed(mission)) return false;
  AudioManager::Instance().PlaySound(UISound::LockSound);
  window.ShowTip(FairyUIBase::TranslateText("map_locked"));
  return true;
}
