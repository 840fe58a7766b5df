#pragma once

#include <array>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/TSingleton.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/PanelTable.h"
#include "game/ui/WindowShortcuts.h"
#include "game/ui/WindowTexts.h"
#include "game/ui/records/ActionItemBase.h"

struct CountryEntity;

// Keep makes a window invisible and reuses it at its next show; Destroy makes it anew then.
enum class HideMode { Keep, Destroy };

// Opens and closes every window of the game, by name. There is no stack: a window that is covered stays where it is in
// its layer. A window is "open" from its first show until it is destroyed, whether visible or not.
//
// Its bases add the shortcuts to particular windows, with the ways back from them, and all that concerns texts.
class FairyUIManager : public TSingleton<FairyUIManager>, public WindowShortcuts, public WindowTexts {
 public:
  static constexpr int kRandomCountries = 100;

  PanelName::Id StopPanel;       // the last window shown of those that the shop returns to
  PanelName::Id curPage;         // the last shown of the tracked pages
  bool opensStartScreen = true;  // off when the game is started in another scene

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  // ---- One window

  // The file of the content that lays it out. Packing fails if a window has a class and no file.
  static std::string FileOf(PanelName::Id panel);
  // Makes the window unless it is open, hands it the record, brings it to the top of its layer and runs its show step.
  // One that is on its way out ends that first.
  // None for a window that has no class, which is an error, or that destroyed itself meanwhile.
  Ref<FairyUIBase> ShowPanelNew(PanelName::Id panel, std::shared_ptr<ActionItemBase> record = nullptr);
  // `action` runs first, even if the window is not open.
  void HidePanelNew(PanelName::Id panel, const std::function<void()>& action = {}, HideMode mode = HideMode::Keep);
  void DestroyPanel(PanelName::Id panel) { HidePanelNew(panel, {}, HideMode::Destroy); }

  // Open and visible. PanelIsShow also reports a window that has no layer.
  bool PanelIsShow(PanelName::Id panel) const;
  bool GetPanelVisible(PanelName::Id panel) const;
  // None when the window is not open; GetPanel logs that.
  Ref<ui::Panel> GetPanelObj(PanelName::Id panel) const;
  template <class Window>
  Ref<Window> GetPanel(PanelName::Id panel) const {
    return dynamic_cast<Window*>(FindOrReport(panel));
  }

  // With which a window was last shown; it outlasts the window.
  template <class Record>
  std::shared_ptr<Record> LastRecord(PanelName::Id panel) const {
    return std::dynamic_pointer_cast<Record>(lastRecords.ValueOr(panel, nullptr));
  }

  // ---- Many windows

  // Destroys the windows of the menus, and then calls `endAction`.
  void HideAllGameOutPanel(const std::function<void()>& endAction = {});
  // The same but for the settings and their question; `overAction` follows 0.1 s of game time later.
  void HideAllPanel(std::function<void()> overAction = {});
  // The same but for one, which is made invisible if `hide` is set.
  void HideAllGameOut(PanelName::Id kept, bool hide);
  // Destroys the windows of a mission, and the masks.
  void HideAllGameIn();
  // Whether no window is up that the bag must not cover.
  bool BagShow() const;

  // ---- The windows that the shop returns to

  static bool IsStoreList(PanelName::Id panel);
  void HideAllStopPanel();
  void ShowStopPanel(PanelName::Id panel);

  // ---- Layers and packages

  ui::Panel& Layer(GComNodeType layer) const { return *layers[static_cast<size_t>(layer)]; }
  // Each makes the component the topmost of the layer.
  void SetPanelParentByNodeType(GComNodeType layer, ui::Panel& component);
  void SetPanelIndex(GComNodeType layer, ui::Panel& component);

  void LoadPackage(UIPackageName package);
  bool CheckUIpackageLoad(UIPackageName package) const;
  void RemovePackage(UIPackageName package);
  // Whether the package is still needed: Common always, any other while one of its windows is open.
  bool CheckNoUIPanelShow(UIPackageName package) const;

  // ---- Flags for made-up players, drawn once at the start. None where the table lacks the row drawn.

  const CountryEntity* GetRandomCountry() const;
  const CountryEntity* GetRandomCountry(int rank) const;

 private:
  static constexpr size_t kLayerCount = static_cast<size_t>(GComNodeType::FrontLoad) + 1;

  FairyUIBase* Find(PanelName::Id panel) const;
  FairyUIBase* FindOrReport(PanelName::Id panel) const;
  Ref<FairyUIBase> Create(PanelName::Id panel, const std::shared_ptr<ActionItemBase>& record);
  void DestroyWhere(const std::function<bool(PanelName::Id)>& isChosen);

  OrderedMap<PanelName::Id, Ref<FairyUIBase>> openPanels;
  OrderedMap<PanelName::Id, std::shared_ptr<ActionItemBase>> lastRecords;
  std::array<Ref<ui::Panel>, kLayerCount> layers;
  std::array<const CountryEntity*, kRandomCountries> randomCountryEntity{};
};
