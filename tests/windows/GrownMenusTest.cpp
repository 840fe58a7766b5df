/*
 * Passes 20 missions in a fresh game for each of six menus, opens the menu, and proofreads its
 * texts in every language on a narrow and a wide screen.
 */
#include <gmock/gmock.h>

#include "engine/render/RenderWorld.h"
#include "engine/ui/Ui.h"
#include "game/core/GameController.h"
#include "game/core/LoadingSceneManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ActivityPanel.h"
#include "game/ui/panels/ChoosePanel.h"
#include "game/ui/panels/GunPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/ShopPanel.h"
#include "tests/support/GameTest.h"
#include "tests/support/TextProof.h"

namespace {

// Offers, festivals and modes add texts to these menus that a new player doesn't see.
TEST(EveryWindow, FitsEveryLanguageOnceAllIsUnlocked) {
  for (const PanelName::Id panel : {PanelName::HomePanel, PanelName::MapPanel, PanelName::ShopPanel,
                                    PanelName::ActivityPanel, PanelName::ChoosePanel, PanelName::GunPanel}) {
    GameTest game;
    game.Frames();
    // Goes in rising order and makes each mission the current one before its pass is registered.
    // The table must have all levels from 1 to 20, since each pointer is dereferenced.
    for (int level = 1; level <= 20; ++level) {
      const MissionEntity* const mission = ConfigManager::Instance().GetMissionEntity(1, level);
      GameController::Instance().SetCurMissionEntity(mission);
      MissionsManager::Instance().RegisterMainPass(mission->id);
    }
    // Comes after the passes, so that the menu is built with what they unlock.
    LoadingSceneManager::Instance().LoadUI(panel);
    ASSERT_TRUE(game.AdvanceUntil([] { return !LoadingSceneManager::IsLoading(); }));
    for (const int screenWidth : {960, 1680}) {
      SCOPED_TRACE(Format("{0}, {1} x 720", panel, screenWidth));
      Rendering().SetScreenSize(screenWidth, 720);
      game.Advance(1.5);
      const Ref<ui::Panel> window = FairyUIManager::Instance().GetPanelObj(panel);
      // A menu that isn't on show ends the whole test, and the menus after it aren't looked at.
      ASSERT_TRUE(window && window->IsShown());
      for (const std::string& fault : ProofreadInEveryLanguage(*window)) ADD_FAILURE() << fault;
    }
  }
}

}  // namespace
