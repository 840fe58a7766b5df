/*
 * Makes, shows, hides and destroys the game's windows. ShowPanelNew reuses the window of an id or
 * has Create build it, then runs its show step. HidePanelNew either runs the hide step, which
 * leaves the window in openPanels for the next show, or disposes of it and perhaps of its package.
 * The panel table gives each window's package and layer, and the layer tells which side it belongs
 * to, by which the bulk methods choose. OnCreate must have made the layers before the first window
 * is shown.
 */
#include "game/ui/FairyUIManager.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/input/InputState.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/ui/format/PackageRegistry.h"
#include "engine/ui/stage/Probe.h"
#include "engine/ui/stage/Stage.h"
#include "engine/ui/text/Fonts.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameManager.h"
#include "game/core/notifications/OnLanageChange.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/CountryEntity.h"
#include "game/ui/panels/ActivityRandomWindow.h"
#include "game/ui/panels/AgentFailedWindow.h"
#include "game/ui/panels/AgentSuccessWindow.h"
#include "game/ui/panels/ConfirmWindow.h"
#include "game/ui/panels/GunModePanel.h"
#include "game/ui/panels/GunPanel.h"
#include "game/ui/panels/PartsPanel.h"
#include "game/ui/panels/SetPanel.h"
#include "game/ui/panels/ShopPanel.h"
#include "game/ui/panels/StartPanel.h"
#include "game/ui/panels/WuqikuPanel.h"

namespace {

constexpr float kOverActionDelay = 0.1f;

// A change of scene destroys the windows of the side that is left.
enum class Side { Menus, Mission, Loading };

// Expects a row for the id, as the result of the search is used directly.
const PanelRow& RowOf(PanelName::Id panel) { return *std::ranges::find(PanelTable(), panel, &PanelRow::panel); }

UIPackageName PackageOf(PanelName::Id panel) { return RowOf(panel).package.value_or(UIPackageName::Common); }

// A panel without a layer in the table goes to FrontInGame, and SideOf therefore counts it to the
// mission.
GComNodeType LayerOf(PanelName::Id panel) { return RowOf(panel).layer.value_or(GComNodeType::FrontInGame); }

Side SideOf(PanelName::Id panel) {
  switch (LayerOf(panel)) {
    case GComNodeType::FrontInGame:
    case GComNodeType::FrontInGameTip:
    case GComNodeType::FrontMask: return Side::Mission;
    case GComNodeType::FrontLoad: return Side::Loading;
    // Layers that aren't named above count as menus, so a new one needs a case here if it belongs
    // to a mission or to loading.
    default: return Side::Menus;
  }
}

void ReportIfWithoutLayer(PanelName::Id panel) {
  if (!RowOf(panel).layer) DebugUtil::LogError("没有添加  {0}  显示位置", panel);
}

// Brings a window's way out to its end at once, with all that follows on it.
void FinishClosing(const Ref<ui::Panel>& component) {
  for (const std::string_view name : {"close", "hide", "commonHide"}) {
    // The component is tested again for each name, because completing one transition may destroy
    // the window, as the one played by Dismiss does.
    ui::Transition* const transition = component ? component->FindTransition(name) : nullptr;
    if (transition && transition->IsClosing()) transition->Complete();
  }
}

// Chinese and Japanese share character codes but draw many of them differently, so the language
// has to choose the forms.
ui::LetterForms LetterFormsOf(SystemLanguage language) {
  switch (language) {
    case SystemLanguage::Chinese:
    case SystemLanguage::ChineseSimplified: return ui::LetterForms::SimplifiedChinese;
    case SystemLanguage::ChineseTraditional: return ui::LetterForms::TraditionalChinese;
    case SystemLanguage::Japanese: return ui::LetterForms::Japanese;
    default: return ui::LetterForms::Western;
  }
}

void ChooseLetterForms() { ui::Fonts::Get()->UseForms(LetterFormsOf(GameManager::Instance().CurLanguage())); }

// Whatever a finger would press to leave what is on the screen: it closes a window, goes back, pauses play or goes on.
void PressWayBack() {
  constexpr std::string_view kWaysBack[] = {"btn_close",
                                            "btn_back",
                                            "btn_pause",
                                            "StopPanel/btn_continue",
                                            "RacingPauseWindow/btn_continue",
                                            "AgentPauseWindow/btn_continue"};
  // The order decides when several are on the screen, and one press clicks one button at most. A
  // button that is shown but has no touch point is passed over.
  for (const std::string_view name : kWaysBack) {
    ui::Object* const button = ui::FindShown(name);
    if (button && ui::TouchPointOf(*button)) return button->Click();
  }
}

}  // namespace

void FairyUIManager::OnCreate() {
  LoadPackage(UIPackageName::Common);
  for (const GComNodeType type : EnumValues<GComNodeType>()) {
    ui::Panel& layer = ui::Make<ui::Panel>(ToText(type));
    // The layers lie in the order of the enum's values, with 0 at order 1.
    layer.SetOrder(static_cast<int>(type) + 1);
    layer.FillParent();
    Ui().Root().AddChild(layer);
    layers[static_cast<size_t>(type)] = &layer;
  }
  Ui().SetTranslator(&GetLanguageStr);
  EngineNotifications::OnLanageChange.Add(this, [] {
    // The forms are chosen first, so that the translated texts are already set with them.
    ChooseLetterForms();
    Ui().Retranslate();
  });
}

void FairyUIManager::OnStart() {
  const ConfigManager& tables = ConfigManager::Instance();
  const int countries = static_cast<int>(tables.lstCountryEntity.size());
  for (const CountryEntity*& country : randomCountryEntity) {
    // Each is drawn by itself, so two ranks may hold the same country. They stay the same after
    // this start.
    country = tables.GetCountryEntity(ToText(Random().Range(0, countries)));
  }
  if (opensStartScreen) ShowPanelNew(PanelName::StartPanel);
}

void FairyUIManager::OnFrame() {
  if (Input().WasPressed(Key::Escape)) PressWayBack();
}

std::string FairyUIManager::FileOf(PanelName::Id panel) {
  return Format("windows/{0}/{1}.xml", PackageOf(panel), panel);
}

Ref<FairyUIBase> FairyUIManager::ShowPanelNew(PanelName::Id panel, std::shared_ptr<ActionItemBase> record) {
  // Tested before anything is changed: an id without a class leaves the records and the open
  // windows as they were.
  if (!Classes().Find(NameOf(panel))) {
    Log::Error("The window {0} can't be shown: no class of that name is registered", panel);
    return nullptr;
  }
  FinishClosing(GetPanelObj(panel));  // or its end would take the window away from under this show
  // Kept apart from the window, which drops its own record when it is hidden. ShowStopPanel opens
  // a screen again with this one.
  lastRecords[panel] = record;
  if (IsStoreList(panel)) StopPanel = panel;
  ReportIfWithoutLayer(panel);

  Ref<FairyUIBase> window = Find(panel);
  if (window) {
    // The record must be in place before RunShow, since the show step reads it through Argument.
    window->actionItemBase = std::move(record);
    window->mainUI->SetVisible(true);
    SetPanelIndex(LayerOf(panel), *window->mainUI);
  } else {
    window = Create(panel, record);
  }
  if (window) Guarded(NameOf(panel), [&] { window->RunShow(); });

  if (std::ranges::count(TrackedPages(), panel) > 0) curPage = panel;
  return window;
}

Ref<FairyUIBase> FairyUIManager::Create(PanelName::Id panel, const std::shared_ptr<ActionItemBase>& record) {
  // The component is built from the package, so that has to be loaded first.
  LoadPackage(PackageOf(panel));
  ChooseLetterForms();
  ui::Panel& component = Ui().Packages().Create(NameOf(PackageOf(panel)), NameOf(panel));
  if (!component) return nullptr;

  // The host is inactive until the component hangs in its layer: only then does the creation hook run.
  const Ref<FairyUIBase> window = &dynamic_cast<FairyUIBase&>(Classes().Find(NameOf(panel))->addTo(component.Host()));
  // These fields and the entry in openPanels are set before the component goes into its layer,
  // because that runs OnInit, which already uses mainUI.
  window->panel = panel;
  window->mainUI = &component;
  window->actionItemBase = record;
  openPanels[panel] = window;
  SetPanelParentByNodeType(LayerOf(panel), component);
  return window;
}

void FairyUIManager::HidePanelNew(PanelName::Id panel, const std::function<void()>& action, HideMode mode) {
  // Runs before the hide, and also when there is no such window.
  if (action) action();
  FairyUIBase* const window = FindOrReport(panel);
  if (!window) return;

  if (mode == HideMode::Destroy) {
    // Removed before the package is checked, or the window's own entry would keep its package
    // loaded. The hide step isn't run on this path.
    openPanels.Remove(panel);
    window->mainUI->Dispose();
    if (!CheckNoUIPanelShow(PackageOf(panel))) RemovePackage(PackageOf(panel));
  } else {
    // A loading window disappears at once, even if its own hide step would first play a
    // transition.
    if (SideOf(panel) == Side::Loading) window->mainUI->SetVisible(false);
    Guarded(NameOf(panel), [&] { window->DoHideAnimation(); });
  }

  // The frame around the weapon screens never stays alone. It may still be visible after its own hide, fading.
  if (panel != PanelName::GunModePanel && PanelIsShow(PanelName::GunModePanel) && !PanelIsShow(PanelName::PartsPanel) &&
      !PanelIsShow(PanelName::GunPanel)) {
    // This goes one level deep, since the condition above leaves out GunModePanel itself.
    HidePanelNew(PanelName::GunModePanel);
  }
}

// Finds hidden windows too. Null means that the window was not made yet or has been destroyed.
FairyUIBase* FairyUIManager::Find(PanelName::Id panel) const { return openPanels.ValueOr(panel, nullptr).Get(); }

FairyUIBase* FairyUIManager::FindOrReport(PanelName::Id panel) const {
  FairyUIBase* const window = Find(panel);
  if (!window) DebugUtil::Log("关闭页面不存在:{0}", panel);
  return window;
}

bool FairyUIManager::PanelIsShow(PanelName::Id panel) const {
  ReportIfWithoutLayer(panel);
  return GetPanelVisible(panel);
}

bool FairyUIManager::GetPanelVisible(PanelName::Id panel) const {
  const Ref<ui::Panel> component = GetPanelObj(panel);
  return component && component->Visible();
}

Ref<ui::Panel> FairyUIManager::GetPanelObj(PanelName::Id panel) const {
  // A panel without a layer in the table counts as having no component, even while its window is
  // open. So GetPanelVisible gives false for it.
  const FairyUIBase* const window = RowOf(panel).layer ? Find(panel) : nullptr;
  return window ? window->mainUI : nullptr;
}

void FairyUIManager::DestroyWhere(const std::function<bool(PanelName::Id)>& isChosen) {
  // The loop runs over a copy, because destroying a window takes its entry out of openPanels.
  const auto open = openPanels;
  for (const auto& [panel, window] : open) {
    if (isChosen(panel)) DestroyPanel(panel);
  }
}

void FairyUIManager::HideAllGameOutPanel(const std::function<void()>& endAction) {
  DestroyWhere([](PanelName::Id panel) { return SideOf(panel) == Side::Menus; });
  if (endAction) endAction();
}

void FairyUIManager::HideAllPanel(std::function<void()> overAction) {
  DestroyWhere([](PanelName::Id panel) {
    // The two spared windows are those of a language change, whose callback is still to come and
    // destroys them itself.
    return SideOf(panel) == Side::Menus && panel != PanelName::SetPanel && panel != PanelName::ConfirmWindow;
  });
  // The action waits a moment after the windows are gone, unlike the one of HideAllGameOutPanel,
  // which runs at once.
  if (overAction) After(Wait::Seconds(kOverActionDelay), std::move(overAction));
}

void FairyUIManager::HideAllGameOut(PanelName::Id kept, bool hide) {
  DestroyWhere([kept](PanelName::Id panel) { return SideOf(panel) == Side::Menus && panel != kept; });
  const Ref<ui::Panel> component = GetPanelObj(kept);
  // The kept window just becomes invisible here. Its hide step doesn't run, so it keeps its record
  // and still counts as open: its next show puts no cover over it.
  if (hide && component && SideOf(kept) == Side::Menus) component->SetVisible(false);
}

void FairyUIManager::HideAllGameIn() {
  DestroyWhere([](PanelName::Id panel) { return SideOf(panel) == Side::Mission; });
}

bool FairyUIManager::BagShow() const {
  // Windows that exist but are hidden don't count here.
  return !PanelIsShow(PanelName::AgentSuccessWindow) && !PanelIsShow(PanelName::AgentFailedWindow) &&
         !PanelIsShow(PanelName::ActivityRandomWindow);
}

bool FairyUIManager::IsStoreList(PanelName::Id panel) { return std::ranges::count(ReturnPanels(), panel) > 0; }

void FairyUIManager::HideAllStopPanel() {
  // A screen that is fading out has yet to open the next one, which would come up over the shop.
  for (const PanelName::Id panel : ReturnPanels()) FinishClosing(GetPanelObj(panel));
  // An entry whose window doesn't exist costs a line in the log and is passed over. StopPanel
  // keeps its value, so the way back is still known.
  for (const PanelName::Id panel : ReturnPanels()) HidePanelNew(panel);
  // Also screens to which no way leads back, like the older arsenal: they would show through the home screen ever
  // after.
  const auto open = openPanels;
  // A copy again, as hiding a window may change openPanels. The shop, which lies in the same
  // layer, is left up.
  for (const auto& [panel, window] : open) {
    const bool isScreen = LayerOf(panel) == GComNodeType::Front2 && panel != PanelName::ShopPanel;
    if (isScreen && !IsStoreList(panel) && GetPanelVisible(panel)) HidePanelNew(panel);
  }
}

void FairyUIManager::ShowStopPanel(PanelName::Id panel) {
  // The weapon library opens through its own method, with the weapon type kept here instead of a
  // stored record.
  if (panel == PanelName::WuqikuPanel) return ShowWeaponLibrary(TiaoZhuanType::HomeToWeapon, uIweaponType);
  // With its last record: the gun list must still know the level that it was opened for.
  ShowPanelNew(panel, LastRecord<ActionItemBase>(panel));
}

void FairyUIManager::SetPanelParentByNodeType(GComNodeType layer, ui::Panel& component) {
  component.FillParent();
  SetPanelIndex(layer, component);
}

void FairyUIManager::SetPanelIndex(GComNodeType layer, ui::Panel& component) { Layer(layer).AddChild(component); }

void FairyUIManager::LoadPackage(UIPackageName package) { Ui().Packages().Add(NameOf(package)); }

bool FairyUIManager::CheckUIpackageLoad(UIPackageName package) const { return Ui().Packages().Has(NameOf(package)); }

void FairyUIManager::RemovePackage(UIPackageName package) { Ui().Packages().Remove(NameOf(package)); }

// True while the package is still needed: HidePanelNew removes it on false. Hidden windows count
// as well, because they may be shown again without being built anew, and Common is needed in any
// case.
bool FairyUIManager::CheckNoUIPanelShow(UIPackageName package) const {
  const auto needsIt = [package](const auto& entry) { return entry.second && PackageOf(entry.first) == package; };
  return package == UIPackageName::Common || std::ranges::any_of(openPanels, needsIt);
}

const CountryEntity* FairyUIManager::GetRandomCountry() const {
  return GetRandomCountry(Random().Range(0, kRandomCountries));
}

const CountryEntity* FairyUIManager::GetRandomCountry(int rank) const {
  // Ranks run from 0 to kRandomCountries - 1; any other gives null, which callers have to expect.
  return rank >= 0 && rank < kRandomCountries ? randomCountryEntity[rank] : nullptr;
}
