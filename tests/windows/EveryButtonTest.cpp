/*
 * Presses the buttons of the built windows and looks for crashes, exceptions, errors and negative
 * stocks, then checks that the ways back return to a screen already passed. ButtonsOf finds what a
 * finger can press, Press touches it, and TryInACopy runs the trial in a child process. The
 * parent's game stays where it was, so the pointers gathered there remain good for the next trial.
 * Copies start copies of their own to go deeper, and a failure climbs through the exit codes to
 * the test.
 */
#include <gmock/gmock.h>
#include <sys/wait.h>

#include <cstdio>
#include <set>

#include "engine/input/InputState.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Probe.h"
#include "game/core/LoadingSceneManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/ActivityType.h"
#include "game/progression/ItemManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/panels/ActivityPanel.h"
#include "game/ui/panels/CountryWindow.h"
#include "game/ui/panels/GameTipPlusWindow.h"
#include "game/ui/panels/GameTipWindow.h"
#include "game/ui/panels/GuidPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/PVPMainPanel.h"
#include "game/ui/panels/StartPanel.h"
#include "game/ui/panels/ZhuangTaiLanWindow.h"
#include "game/ui/panels/ZhuangtaiWindow.h"
#include "tests/support/StartProcess.h"
#include "tests/support/WindowOpenings.h"
#include "trials/Progress.h"

// Each button is pressed in a copy of the process: it meets its window untouched, and the game needn't boot anew.
namespace {

constexpr double kSettling = 1.5;  // seconds

// Passed EXPECTs aren't recorded, so a rise means a failure; a SUCCEED() inside a trial would
// count as one too.
int FailuresSoFar() { return testing::UnitTest::GetInstance()->current_test_info()->result()->total_part_count(); }

// The copy prints its own failures.
void TryInACopy(const std::function<void()>& trial) {
  // Text still buffered here would be inherited by the copy and printed twice.
  std::fflush(nullptr);
  const pid_t copy = StartProcess([&] {
    // The copy inherits the failures that the parent had before, so only a rise over them counts.
    const int before = FailuresSoFar();
    EXPECT_NO_THROW(trial());
    // _Exit flushes nothing, and it runs no destructors or exit handlers on the inherited state.
    std::fflush(nullptr);
    if (FailuresSoFar() > before) std::_Exit(EXIT_FAILURE);
  });
  int status = 0;
  ASSERT_EQ(waitpid(copy, &status, 0), copy);
  // Zero needs a normal exit with code 0. In a nested copy this failure raises the copy's own
  // count, so the one above it fails as well.
  EXPECT_EQ(status, 0) << (WIFSIGNALED(status) ? "the game has crashed" : "see above");
}

// Those that a finger reaches, at once or after scrolling.
void GatherButtons(ui::Object& object, bool scrolls, std::vector<ui::Object*>& buttons) {
  if (!object.IsReachable()) return;
  // Below a scroller a button counts even when no point of it can be touched now; elsewhere it
  // needs one.
  if (object.WantsClick() && (scrolls || ui::TouchPointOf(object))) buttons.push_back(&object);
  if (const auto* const panel = dynamic_cast<ui::Panel*>(&object)) {
    for (ui::Object* const child : panel->Children()) GatherButtons(*child, scrolls || panel->GetScroller(), buttons);
  }
}

std::vector<ui::Object*> ButtonsOf(PanelName::Id panel) {
  std::vector<ui::Object*> buttons;
  const Ref<ui::Panel> window = FairyUIManager::Instance().GetPanelObj(panel);
  if (window) GatherButtons(*window, false, buttons);
  return buttons;
}

// Asks what is shown, not what can be touched, so AwaitButtonsOf can tell a window without buttons
// from one whose buttons are out of reach.
bool ShowsAButton(const ui::Object& object) {
  if (!object.IsShown()) return false;
  const auto* const panel = dynamic_cast<const ui::Panel*>(&object);
  return object.WantsClick() ||
         (panel && std::ranges::any_of(panel->Children(), [](ui::Object* child) { return ShowsAButton(*child); }));
}

// What a first visit lays over a window.
void CloseLessonsOver(PanelName::Id panel) {
  FairyUIManager& windows = FairyUIManager::Instance();
  if (panel != PanelName::GuidPanel && windows.PanelIsShow(PanelName::GuidPanel)) {
    GuidManager::Instance().HideGuidPanel_New();
  }
  for (const PanelName::Id lesson :
       {PanelName::GameTipWindow, PanelName::GameTipPlusWindow, PanelName::CountryWindow}) {
    if (lesson != panel && windows.PanelIsShow(lesson)) windows.DestroyPanel(lesson);
  }
}

void OwnEverything() {
  ItemManager::Instance().AddAllReward(
      "Item_Coin_900000,Item_Diamond_9000,Item_Token_90000,Item_Candy_9000,Item_AirdropBox_20,Item_LuxuryBox_20",
      Popup::No);
  for (const WeaponEntity& row : ConfigManager::Instance().lstWeaponEntity) {
    if (row.use) WeaponManager::Instance().UnlockWeapon(row.id);
  }
}

void Press(GameTest& game, ui::Object& button) {
  const std::optional<Vec2> point = ui::TouchPointOf(button);
  // Buttons that would need scrolling first have no touch point and are clicked directly.
  if (!point) return button.Click();
  Input().FingerDown(0, Ui().RootToTouch(*point));
  game.Frames();
  Input().FingerUp(0, Ui().RootToTouch(*point));
}

NAMED_ENUM(Career, New, Finished);

class EveryButton : public testing::TestWithParam<std::tuple<Career, WindowPlace>> {
 protected:
  // Goes on with the buttons that a press brings out, as a tab does. `known` are those of the pages before.
  void PressAllOf(PanelName::Id panel, std::set<const ui::Object*> known = {}, int pressesLeft = 2) {
    // Two rounds: the window's own buttons, then those that a press brought out. The copies of the
    // second round come back here with 0.
    if (pressesLeft == 0) return;
    std::vector<ui::Object*> buttons = ButtonsOf(panel);
    // Puts the whole page into `known` before the first press. If a tab shows A, B and C, and A
    // and B were known, the next round presses C alone.
    std::erase_if(buttons, [&](const ui::Object* button) { return !known.insert(button).second; });
    for (ui::Object* const button : buttons) {
      SCOPED_TRACE(button->Path());
      TryInACopy([&] {
        Press(game, *button);
        SettleAndCheck();
        PressAllOf(panel, known, pressesLeft - 1);
      });
    }
  }

  // A window that is gone or shows no button passes; one that shows buttons must let a finger
  // reach at least one before the time is up.
  void AwaitButtonsOf(PanelName::Id panel) {
    const bool came = game.AdvanceUntil(
        [panel] {
          // Repeated at each try, as a lesson may come up while the window is still opening.
          CloseLessonsOver(panel);
          return !ButtonsOf(panel).empty();
        },
        6);
    const Ref<ui::Panel> window = FairyUIManager::Instance().GetPanelObj(panel);
    EXPECT_TRUE(came || !window || !ShowsAButton(*window)) << "no finger reaches any of its buttons";
  }

  void SettleAndCheck() {
    game.Advance(kSettling);
    EXPECT_TRUE(game.AdvanceUntil([] { return !LoadingSceneManager::IsLoading(); })) << "the loading doesn't end";
    Check();
  }

  void Check() {
    EXPECT_THAT(game.TakeErrors(), testing::IsEmpty());
    for (const ItemType item : EnumValues<ItemType>()) {
      if (item == ItemType::None) continue;
      EXPECT_GE(ItemManager::Instance().GetItem(item), 0) << NameOf(item);
    }
  }

  std::vector<PanelName::Id> panels = BuiltWindows();
  GameTest game;
};

TEST_P(EveryButton, CanBePressedWithoutHarm) {
  // Leaves the windows of one place, which is loaded once for all of them. Each place needs at
  // least one built window, since front() below is taken from what is left.
  std::erase_if(panels, [](PanelName::Id panel) { return PlaceOf(panel) != std::get<WindowPlace>(GetParam()); });
  game.Frames();
  if (std::get<Career>(GetParam()) == Career::Finished) {
    PrepareFinishedCampaign();
    OwnEverything();
  }
  GoToPlaceOf(game, panels.front());
  SettleAndCheck();

  for (const PanelName::Id panel : panels) {
    SCOPED_TRACE(NameOf(panel));
    TryInACopy([&] {
      OpenWindow(panel);
      game.Advance(kSettling);
      AwaitButtonsOf(panel);
      Check();
      PressAllOf(panel);
    });
  }
}

INSTANTIATE_TEST_SUITE_P(, EveryButton,
                         testing::Combine(testing::ValuesIn(EnumValues<Career>()),
                                          testing::ValuesIn(EnumValues<WindowPlace>())),
                         [](const auto& test) {
                           return Format("{0}In{1}", std::get<Career>(test.param), std::get<WindowPlace>(test.param));
                         });

// ---- The ways back

using Screen = std::set<std::string>;

// The two bars are left out, so they neither tell screens apart nor have their buttons pressed in
// WaysBack.
Screen OnShow() {
  Screen windows;
  for (const auto& [panel, package, layer] : PanelTable()) {
    const bool isBar = panel == PanelName::ZhuangtaiWindow || panel == PanelName::ZhuangTaiLanWindow;
    if (!isBar && FairyUIManager::Instance().GetPanelVisible(panel)) windows.emplace(NameOf(panel));
  }
  return windows;
}

bool LeadsBack(const ui::Object* button) {
  constexpr std::string_view kNames[] = {"btn_back", "btn_return", "btn_close", "btn_quit", "btn_quxiao", "btn_cancel"};
  return std::ranges::count(kNames, button->name) > 0;
}

class WaysBack : public testing::TestWithParam<PanelName::Id> {
 protected:
  static std::vector<ui::Object*> Buttons() {
    std::vector<ui::Object*> buttons;
    for (const std::string& window : OnShow()) {
      const std::vector<ui::Object*> own = ButtonsOf(PanelName::Id{window});
      buttons.insert(buttons.end(), own.begin(), own.end());
    }
    return buttons;
  }

  void PressAndSettle(ui::Object& button) {
    Press(game, button);
    Settle();
  }
  // One lesson may follow another.
  void Settle() {
    // Four rounds of 0.75 seconds. StartPanel is no lesson, so none is spared.
    for (int lesson = 0; lesson < 4; ++lesson) {
      game.Advance(kSettling / 2);
      CloseLessonsOver(PanelName::StartPanel);
    }
  }

  // Into all that the screen offers, on from there, and back. A window that leads on may be passed over on the way.
  void Explore(int steps, std::vector<Screen> passed = {}) {
    // `passed` is a copy per call, so a branch knows just the screens on its own path.
    const Screen here = OnShow();
    passed.push_back(here);
    for (ui::Object* const button : Buttons()) {
      if (LeadsBack(button)) continue;
      SCOPED_TRACE(button->Path());
      TryInACopy([&] {
        PressAndSettle(*button);
        const Screen there = OnShow();
        const bool hasLeft = LoadingSceneManager::Instance().loadType == SceneLoadType::Scene;
        // A video, and the result of a match, which leads to the next one.
        const bool leadsOn = there.contains("BuyBgWindow") || there.contains("PVPupPanel");
        // If all the windows there were here already, nothing new has opened and there is no way
        // back to try.
        if (hasLeft || leadsOn || std::ranges::includes(here, there)) return;
        // Goes deeper in further copies, so this process still stands at `there` afterwards.
        if (steps > 1) Explore(steps - 1, passed);
        // Allows one press more than there are screens passed, so 2 when only `here` was, and
        // stops at any of them. A popup that stays up is accepted only while the windows of `here`
        // are still shown with it.
        for (size_t press = 0; press <= passed.size() && std::ranges::count(passed, OnShow()) == 0; ++press) GoBack();
        // A popup may have no way out but its own.
        EXPECT_TRUE(std::ranges::count(passed, OnShow()) > 0 ||
                    (OnShow() == there && std::ranges::includes(there, here)))
            << "he stands before " << testing::PrintToString(OnShow());
      });
    }
  }

  void GoBack() {
    const std::vector<ui::Object*> buttons = Buttons();
    const auto back = std::ranges::find_if(buttons, LeadsBack);
    // Without a way back nothing happens, and Explore judges the screen as it stands.
    if (back != buttons.end()) PressAndSettle(**back);
  }

  GameTest game;
};

TEST_P(WaysBack, LeadToWhereThePlayerStood) {
  game.Frames();
  PrepareFinishedCampaign();
  OwnEverything();
  FairyUIManager::Instance().curActivityType = static_cast<int>(ActivityType::Agent);  // whose warning has a way out
  LoadingSceneManager::Instance().LoadUI(GetParam());
  ASSERT_TRUE(game.AdvanceUntil([] { return !LoadingSceneManager::IsLoading(); }));
  Settle();
  Explore(2);
}

INSTANTIATE_TEST_SUITE_P(, WaysBack,
                         testing::Values(PanelName::HomePanel, PanelName::MapPanel, PanelName::ActivityPanel,
                                         PanelName::PVPMainPanel),
                         [](const auto& test) { return std::string(NameOf(test.param)); });

}  // namespace
