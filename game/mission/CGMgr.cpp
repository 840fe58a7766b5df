/*
 * Finds a cut-scene by its id, clones its template below this manager and starts the clone, which
 * then keeps its own time. `cgCtrl` holds that clone until Clear removes it. The mask and the
 * curtain are windows opened through FairyUIManager, with the callbacks and settings passed in
 * their items.
 */
#include "game/mission/CGMgr.h"

#include "engine/scene/Template.h"
#include "game/core/DebugUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/CGEntity.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/CGMaskPanel.h"
#include "game/ui/panels/CGPanel.h"
#include "game/ui/records/CGMaskPanelItem.h"
#include "game/ui/records/CGPanelItem.h"

namespace {

// Lets the caller's curtain close before it is told to go on.
constexpr float kSecondsOfAMissingOne = 1;

// Null when there is none.
const CGCtrl* FindCutScene(int id) {
  const CGEntity* const row = ConfigManager::Instance().GetCGEntity(ToText(id));
  // An id without a row is no error and isn't logged, unlike a row whose template or CGCtrl is
  // missing.
  if (!row) return nullptr;
  const std::shared_ptr<Template> original = Resources().TryLoad<Template>("Prefabs/CG/" + row->name);
  const CGCtrl* const cutScene = original ? original->Root().Find<CGCtrl>() : nullptr;
  if (!cutScene) DebugUtil::LogError("cg null!");
  return cutScene;
}

}  // namespace

void CGMgr::PlayCG(int id, CGMoment moment, Callback inited, Callback played) {
  const CGCtrl* const original = FindCutScene(id);
  if (!original) {
    if (inited) inited();
    After(Wait::RealSeconds(kSecondsOfAMissingOne), std::move(played));
    return;
  }
  cgCtrl = &Clone(*original, &Object());
  cgCtrl->Init(id, moment, std::move(inited), std::move(played));
  // Needs `cgCtrl` to be set, as the window's type is read from it.
  ShowMaskPanel(id);
}

void CGMgr::Clear() {
  if (!cgCtrl) return;
  // Before the object goes, because only its CGCtrl knows which scene and bundle to give back.
  cgCtrl->ReleaseScene();
  Destroy(cgCtrl->Object());
}

void CGMgr::ShowMaskPanel(int id) const {
  auto item = std::make_shared<CGMaskPanelItem>();
  item->panelType = cgCtrl ? cgCtrl->cGPanelType : CGPanelType::None;
  item->CGid = id;
  FairyUIManager::Instance().ShowPanelNew(PanelName::CGMaskPanel, item);
}

void CGMgr::ShowCGPanel(Curtain curtain, Callback closed, Callback opening) {
  auto item = std::make_shared<CGPanelItem>();
  item->autoClose = curtain == Curtain::OpensByItself;
  item->showComplete = std::move(closed);
  item->hideStart = std::move(opening);
  FairyUIManager::Instance().ShowPanelNew(PanelName::CGPanel, item);
}
