/*
 * Explains why the equipped weapon does not suit a mission and leads to a remedy. The record's
 * gunCheckType decides everything: DoShowAnimation turns it into a page, a text and a list of Lack
 * rows, and LeadToRemedy later turns it into the parts window or a tab of the gun list. The
 * functions that gather the rows only build data, and Explain alone hands them to the dialog.
 */
#include "game/arsenal/guns/ShortageWindow.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/arsenal/parts/UpgradeLesson.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/Requirements.h"
#include "game/progression/weapons/WeaponStat.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/BOSSPanel.h"
#include "game/ui/panels/MapPanel.h"

namespace {

// In the order of WeaponClassify.
constexpr std::string_view kClassIcons[] = {"icons/class_sniper", "icons/class_rocket",  "icons/arsenal",
                                            "icons/class_camera", "icons/class_shotgun", "icons/class_rifle",
                                            "icons/class_pistol"};

// The pages of "type".
enum WarningPage { kUpgradesWillDo, kUpgradesWontDo, kWrongWeapon };

// The pages of a row's "waringType".
enum class Remedy { Upgrade = 1, OtherWeapon };

// One row of the list. The defaults suit a row that calls for another weapon and has neither a
// name nor a verdict, as the recommended classes do.
struct Lack {
  std::string_view icon;
  std::string name = {};
  std::string amount;
  Remedy remedy = Remedy::OtherWeapon;
  std::string_view verdictId = {};
  bool hasAlternative = false;
};

std::vector<Lack> LackingStats(const TipItem& tip) {
  std::vector<Lack> lacks;
  for (const WeaponStat& stat : WeaponStat::All()) {
    // Stats without a requirement cannot fall short, and those already met are left out.
    if (!stat.requirement || tip.gunCheck[*stat.requirement]) continue;
    // Judged by the second set of checks, maxgunCheck: a stat that fails now but passes there can
    // be mended by upgrades, and one that fails both needs another weapon.
    const bool isInReach = tip.maxgunCheck[*stat.requirement];
    lacks.push_back({.icon = stat.icon,
                     .name = FairyUIBase::TranslateText(stat.textId),
                     .amount = stat.ShortText(stat.RequiredBy(*tip.entity)),
                     .remedy = isInReach ? Remedy::Upgrade : Remedy::OtherWeapon,
                     .verdictId = isInReach ? "popup_warn_in_reach" : "popup_warn_out_of_reach"});
  }
  return lacks;
}

Lack HighestChapter() {
  const int chapter = CampaignRoute::FarthestChapter();
  return {.icon = "icons/quality",
          .name = FairyUIBase::TranslateText("select_highestlevel"),
          .amount = ToText(chapter),
          .verdictId = "popup_warn_later_weapon"};
}

std::vector<Lack> RecommendedClassesOf(const TipItem& tip) {
  std::vector<Lack> lacks;
  for (const WeaponClassify classify : Requirements::RecommendedClasses(tip.classify)) {
    // Each further class marks the one before it, so of three classes the first two rows show "or"
    // and the last does not. A single class shows none.
    if (!lacks.empty()) lacks.back().hasAlternative = true;
    lacks.push_back({.icon = kClassIcons[static_cast<size_t>(classify)],
                     .amount = FairyUIBase::TranslateText(Format("map_class_{0}", classify))});
  }
  return lacks;
}

// Every control is written, even with an empty text, so a reused row keeps nothing of its last
// content.
void PresentLack(const Lack& lack, ui::Panel& row) {
  row.GetController("waringType").SetPage(static_cast<int>(lack.remedy));
  row.Child<ui::Loader>("gloader_require").SetUrl(lack.icon);
  row.Child<ui::Text>("text_name").SetText(lack.name);
  row.Child<ui::Text>("text_number").SetText(lack.amount);
  row.Child<ui::Text>("text_or").SetVisible(lack.hasAlternative);
  row.Child<ui::Text>("text_verdict").SetText(lack.verdictId.empty() ? "" : FairyUIBase::TranslateText(lack.verdictId));
}

void Explain(ui::Panel& dialog, WarningPage page, std::string_view textId, std::vector<Lack> lacks) {
  dialog.GetController("type").SetPage(page);
  dialog.Child<ui::Text>("text_desc").SetTextId(textId);
  ui::List& list = dialog.Child<ui::List>("list_require");
  // The renderer holds its own copy of the rows, since the list may draw after this function has
  // returned.
  list.SetRenderer([lacks](int index, ui::Panel& row) { PresentLack(lacks[index], row); });
  list.SetCount(std::ssize(lacks));
}

// Only OtherClass can lead to the Special tab, and only if no sniper is among the recommended
// classes: shotgun and rifle give Special, while sniper and rifle give Sniper.
WeaponType TabToBuyFrom(const TipItem& tip) {
  const bool takesRifle =
      tip.gunCheckType != GunCheckType::OtherClass ||
      std::ranges::count(Requirements::RecommendedClasses(tip.classify), WeaponClassify::Sniper) > 0;
  return takesRifle ? WeaponType::Sniper : WeaponType::Special;
}

}  // namespace

void ShortageWindow::OnInit() {
  GetChild("shortagelabel/btn_quit").SetClick([] {
    PlaySound(UISound::Cancel);
    FairyUIManager::Instance().HideLevelTipPanel();
  });
  GetChild("shortagelabel/btn_continue").SetClick(this, &ShortageWindow::StartAnyway);
  GetChild("shortagelabel/btn_change").SetClick(this, &ShortageWindow::LeadToRemedy);
  GetChild("shortagelabel/btn_upgrade").SetClick(this, &ShortageWindow::LeadToRemedy);
}

void ShortageWindow::DoShowAnimation() {
  tip = FairyUIManager::Instance().tipItem;
  // The other methods use tip unchecked, so a show without a record or mission closes here.
  if (!tip || !tip->entity) return DestoryCurPanel();
  // With the base's half second, in which the second tap of a double one on the map's button starts nothing.
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();

  ui::Panel& dialog = GetChild("shortagelabel");
  switch (tip->gunCheckType) {
    case GunCheckType::LaterChapter: return Explain(dialog, kWrongWeapon, "popup_warn_desc02", {HighestChapter()});
    case GunCheckType::OtherClass:
      return Explain(dialog, kWrongWeapon, "popup_warn_desc03", RecommendedClassesOf(*tip));
    case GunCheckType::NeedsUpgrades: return Explain(dialog, kUpgradesWillDo, "popup_warn_desc01", LackingStats(*tip));
    default: return Explain(dialog, kUpgradesWontDo, "popup_warn_desc01", LackingStats(*tip));
  }
}

void ShortageWindow::StartAnyway() {
  PlaySound(UISound::Click);
  // The window's own share keeps the record alive, even if the action replaces the manager's
  // tipItem.
  if (tip->yesAction) tip->yesAction();
  FairyUIManager::Instance().HideLevelTipPanel();
}

void ShortageWindow::LeadToRemedy() {
  PlaySound(UISound::Click);
  // The warning may stand over either of these, so both are hidden.
  HidePanel(PanelName::MapPanel);
  HidePanel(PanelName::BOSSPanel);
  FairyUIManager& windows = FairyUIManager::Instance();
  if (tip->gunCheckType == GunCheckType::NeedsUpgrades) {
    windows.ShowPartsForMission(*tip->entity);
    // The list goes after the parts window has opened, so the staged gun behind them stays.
    windows.HideWuQiKuPanel();
    UpgradeLesson::NoteLedToParts();
  } else {
    // This route also makes the list's back button lead to the map.
    windows.ShowGunList(TiaoZhuanType::ChooseToBuyGun, TabToBuyFrom(*tip));
  }
  windows.HideLevelTipPanel();
}
