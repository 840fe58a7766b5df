/*
 * Shows which of a mission's demands the weapon misses and leads the player to a remedy.
 * DoShowAnimation takes the tip from the window manager, and the rows and buttons then read it
 * from the member, so it must be set before they run. The remedy depends on the kind of shortage:
 * the upgrade window or the weapon library. Starting anyway calls the action in the tip.
 */
#include "attic/arsenal/LevelTipPanel.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/parts/UpgradeLesson.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/weapons/WeaponStat.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/ShengjiPanel.h"
#include "game/ui/records/ShengjiPanelItem.h"

namespace {

// A row's index in the list picks its stat here, and the size of the array sets the number of
// rows.
constexpr WeaponStat::Kind kListedStats[] = {WeaponStat::Damage, WeaponStat::Range, WeaponStat::Zoom, WeaponStat::Clip};

// True if some demand is missed both now and in maxgunCheck. Missed now but met there, it is still
// within reach of upgrades.
bool IsBeyondUpgrades(const TipItem& tip) {
  for (size_t index = 0; index < tip.gunCheck.size(); ++index) {
    if (!tip.gunCheck[index] && !tip.maxgunCheck[index]) return true;
  }
  return false;
}

}  // namespace

void LevelTipPanel::OnInit() {
  GetChild<ui::List>("list_infoAtt").SetRenderer(this, &LevelTipPanel::RenderStat);
  GetChild("btn_shenji").SetClick(this, &LevelTipPanel::LeadToRemedy);
  GetChild("btn_kaishi").SetClick(this, &LevelTipPanel::StartAnyway);
  GetChild("btn_quxiao").SetClick([this] {
    PlaySound(UISound::Cancel);
    GetTransition("close").Play([this] { Close(); });
  });
}

void LevelTipPanel::DoShowAnimation() {
  tip = FairyUIManager::Instance().tipItem;
  // Leaves before the list is filled, because RenderStat reads the tip without a check of its own.
  if (!tip) return DestoryCurPanel();
  FairyUIBase::DoShowAnimation();
  ShowTranstion("show", TimeBase::Game);

  GetController("type").SetPage(static_cast<int>(tip->gunCheckType));
  GetController("hopeless").SetPage(IsBeyondUpgrades(*tip) ? 1 : 0);
  if (IsBeyondUpgrades(*tip)) PlaySound(UISound::ClickWarning);
  GetChild<ui::List>("list_infoAtt").SetCount(std::ssize(kListedStats));
  GetChild<ui::Label>("com_chapter")
      .SetTitle(TranslateText("popup_warn_level") + ToText(CampaignRoute::FarthestChapter()));
  // The start button stays hidden as long as the tip of the upgrade window has a count of 0.
  GetChild("btn_kaishi")
      .SetVisible(VariousTimesManager::Instance().GetGameTipTimes(UpgradeLesson::kOlderWindowTip) != 0);
}

void LevelTipPanel::RenderStat(int index, ui::Panel& row) {
  const WeaponStat& stat = WeaponStat::Get(kListedStats[index]);
  // Rows of demands already met are hidden, not removed, so the index still fits kListedStats.
  row.SetVisible(!tip->gunCheck[*stat.requirement]);
  row.As<ui::Label>().SetIcon(stat.icon);
  row.As<ui::Label>().SetTitleId(stat.textId);
  row.GetController("inReach").SetPage(tip->maxgunCheck[*stat.requirement] ? 1 : 0);
}

void LevelTipPanel::LeadToRemedy() {
  PlaySound(UISound::Click);
  FairyUIManager& windows = FairyUIManager::Instance();
  if (tip->gunCheckType == GunCheckType::NeedsUpgrades) {
    const auto mission = std::make_shared<ShengjiPanelItem>();
    mission->entity = tip->entity;
    // Set before the window opens, since the upgrade window reads the route while it is being
    // shown.
    windows.tiaoZhuanType = TiaoZhuanType::ChooseToUpgradeGun;
    HidePanel(PanelName::MapPanel);
    windows.ShowPanelNew(PanelName::ShengjiPanel, mission);
    UpgradeLesson::NoteLedToParts();
  } else if (tip->gunCheckType == GunCheckType::LaterChapter || tip->gunCheckType == GunCheckType::OutOfReach) {
    HidePanel(PanelName::MapPanel);
    windows.ShowWeaponLibrary(TiaoZhuanType::ChooseToBuyGun, WeaponType::Sniper);
  }
  // For other kinds of shortage no window is opened, and the button merely closes this one.
  Close();
}

void LevelTipPanel::StartAnyway() {
  PlaySound(UISound::Click);
  // The action may be empty. It runs while the tip is still held, before Close makes the manager
  // forget it.
  if (tip->yesAction) tip->yesAction();
  Close();
}

// The window manager's call forgets the record, but closes only the newer window.
void LevelTipPanel::Close() {
  FairyUIManager::Instance().HideLevelTipPanel();
  DestoryCurPanel();
}
