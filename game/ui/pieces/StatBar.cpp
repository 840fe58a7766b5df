/*
 * Fills the bar of one weapon stat in two parts. ShowPresentValue writes the name, the number and
 * the verdict against a mission; ShowOutlook then writes what lies ahead, which is the full value
 * for ShowReach and the next increment for ShowGain. The bar's page is the only record of a gain,
 * and IsGaining reads it back, so the bar must have been shown before.
 */
#include "game/ui/pieces/StatBar.h"

#include "engine/ui/Ui.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

// The pages of a bar: what follows its number, and how it stands to the mission.
enum class Outlook { None, Gain, Reach };
// Both enums are cast to page numbers, so their order must stay that of the pages.
enum class Verdict { NotAsked, Short, Met };

// A step of damage is too small a share of its bar to be seen.
constexpr float kExtraDamageGain = 0.05f;

void ShowVerdict(ui::Panel& bar, const WeaponStat& stat, float value, float required) {
  const Verdict met = value >= required ? Verdict::Met : Verdict::Short;
  // A requirement of 0 means that nothing is asked. It overrides the comparison, which would call
  // any value from 0 up met.
  bar.GetController("upgrandTip").SetPage(static_cast<int>(required == 0 ? Verdict::NotAsked : met));
  bar.Child<ui::Text>("text_recommend").SetText(stat.ShortText(required));
  bar.Child<ui::ProgressBar>("bar_required").SetValue(stat.Share(required));
}

bool IsExcused(const WeaponData& weapon, const WeaponStat& stat) {
  const RequirementExemptions exemptions = WeaponManager::ExemptionsOf(*weapon.weaponEntity);
  // A stat may have no requirement, or one past the end of the exemptions; neither is excused. The
  // order of the tests keeps the last one within the array.
  return stat.requirement && *stat.requirement < std::ssize(exemptions) && exemptions[*stat.requirement];
}

// Gives the weapon's value.
float ShowPresentValue(ui::Panel& bar, const WeaponStat& stat, const WeaponData& weapon, const MissionEntity* mission) {
  const float value = stat.Of(*weapon.weaponProperty);
  bar.Child<ui::Loader>("gloader_attributeicon").SetUrl(stat.icon);
  bar.Child<ui::Text>("text_name").SetTextId(stat.textId);
  bar.Child<ui::Text>("text_base").SetText(stat.Text(value));
  bar.Child<ui::ProgressBar>("bar_attribute").SetValue(stat.Share(value));
  // As the map judges it: with what the lead adds, and without what the weapon is excused from.
  const float compared = stat.Of(PlayerRoleMgr::Instance().WithBuff(*weapon.weaponProperty));
  // No mission and an exemption both come out as 0, which ShowVerdict takes for not asked. The
  // number on the bar leaves the lead out: a stat that reads 90 but comes to 105 with the lead
  // meets a requirement of 100.
  ShowVerdict(bar, stat, compared, mission && !IsExcused(weapon, stat) ? stat.RequiredBy(*mission) : 0);
  return value;
}

void ShowOutlook(ui::Panel& bar, Outlook outlook, float share) {
  bar.GetController("chooseState").SetPage(static_cast<int>(outlook));
  bar.Child<ui::Image>("bar_attribute/green").SetFillAmount(share);
  ui::Transition& pulse = bar.GetTransition("upgradeLoop");
  // Stopped in every case, so that a bar which pulsed for an earlier gain comes to rest when it
  // now has none.
  pulse.Stop();
  if (outlook == Outlook::Gain) pulse.PlayEndless();
}

}  // namespace

namespace StatBar {

ui::Panel& Of(const ui::Panel& bars, const WeaponStat& stat) { return bars.Child(stat.component); }

void ShowReach(ui::Panel& bar, const WeaponStat& stat, const WeaponData& weapon, const MissionEntity* mission) {
  ShowPresentValue(bar, stat, weapon, mission);
  const float full = stat.FullOf(weapon);
  bar.Child<ui::Text>("text_max").SetText("/" + stat.ShortText(full));
  ShowOutlook(bar, Outlook::Reach, stat.Share(full));
}

void ShowReach(const ui::Panel& bars, const WeaponData& weapon) {
  for (const WeaponStat& stat : WeaponStat::All()) ShowReach(Of(bars, stat), stat, weapon, nullptr);
}

void ShowGain(ui::Panel& bar, const WeaponStat& stat, const WeaponData& weapon, const WeaponProperty& increments,
              const MissionEntity* mission) {
  const float value = ShowPresentValue(bar, stat, weapon, mission);
  const float gain = stat.Of(increments);
  // For a reload an increment of either sign counts, since a shorter time is a gain; for the other
  // stats only a positive one does.
  if (stat.kind == WeaponStat::Reload ? gain == 0 : gain <= 0) return ShowOutlook(bar, Outlook::None, 0);
  bar.Child<ui::Text>("text_upnumber").SetText((gain > 0 ? "+" : "") + stat.Text(gain));
  // The green part reaches to the value after the upgrade. If damage would then fill 0.40 of the
  // bar, it is drawn to 0.45.
  ShowOutlook(bar, Outlook::Gain, stat.Share(value + gain) + (stat.kind == WeaponStat::Damage ? kExtraDamageGain : 0));
}

bool IsGaining(const ui::Panel& bar) {
  return bar.GetController("chooseState").Page() == static_cast<int>(Outlook::Gain);
}

}  // namespace StatBar
