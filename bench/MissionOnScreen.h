#pragma once

#include <benchmark/benchmark.h>

#include "engine/input/InputState.h"
#include "engine/platform/Display.h"
#include "engine/render/RenderWorld.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Probe.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "tests/support/GameTest.h"

constexpr float kSecondsToSettle = 4;  // until the HUD has come in and everybody is on his way

// All that the player sees of a campaign mission: the district, its people, his gun or scope, and the HUD.
struct MissionOnScreen {
  std::unique_ptr<Display> display = Display::Open({.title = "", .offscreen = true});
  GameTest game;

  // Returns when play has settled; or false, with the benchmark skipped.
  bool Start(benchmark::State& state, const std::string& missionId, PictureQualityType quality) {
    constexpr float kLongestFilm = 60;
    if (!display) {
      state.SkipWithError("There is no way to draw");
      return false;
    }
    Rendering().Attach(*display);
    GameManager::Instance().SetPictureQuality(quality);
    game.LoadMission(missionId);
    GameController::Instance().UpdatePicQuality();
    game.AdvanceUntil([] { return MissionCtrl::CurrentState() != MissionState::CG; }, kLongestFilm);
    for (const char* const name : {"ActivityWeaponWindow/btn_ads", "PreparePanel/btn_execute"}) {
      game.Advance(1);
      if (ui::Object* const button = ui::FindShown(name)) button->Click();
    }
    if (!game.AdvanceUntil(MissionCtrl::IsSniping)) {
      state.SkipWithError((missionId + " doesn't begin").c_str());
      return false;
    }
    game.Advance(kSecondsToSettle);
    return true;
  }

  void ZoomIn() {
    constexpr float kNotchesToFullZoom = 30;
    Input().MouseWheel(kNotchesToFullZoom);
    game.Advance(2);
  }

  void Draw() { game.game->Frame(GameTest::kFrameSeconds, Picture::Draw); }
};
