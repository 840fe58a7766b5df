/*
 * Lays out a board whose buttons each open one of the game's shared dialogs. OnStart creates the
 * board, hangs it into a front node and ties an action to each button. The two tips report back
 * through NoteAnswer, the language buttons go through AskForLanguage, and the loading screens run
 * as a routine over many frames. OnDestroy disposes of the board.
 */
#include "trials/DialogDesk.h"

#include "engine/ui/Ui.h"
#include "game/progression/VariousTimesManager.h"
#include "game/ui/ActivityLoadingPanel.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/LoadingPanel.h"
#include "game/ui/panels/ActivityLoadingPanel.h"
#include "game/ui/panels/BuyBgWindow.h"
#include "game/ui/panels/ConfirmWindow.h"
#include "game/ui/panels/LoadingPanel.h"
#include "game/ui/panels/VisionLowWindow.h"
#include "game/ui/records/confirmBase.h"

namespace {

constexpr float kReplySeconds = 1.5f;
constexpr int kEnglish = 0;
constexpr int kChinese = 1;

}  // namespace

void DialogDesk::OnStart() {
  FairyUIManager& windows = FairyUIManager::Instance();
  board = &Ui().Packages().Create("Trials", "DialogDesk");
  windows.SetPanelParentByNodeType(GComNodeType::Front1, *board);
  const auto on = [this](std::string_view button, auto action) { board->Child(button).SetClick(action); };

  // The actions run long after OnStart has returned. They may capture `windows` by reference
  // because it refers to the manager itself; a local object caught this way would be gone by then.
  on("tip", [&] { windows.ShowTipWindow("trial_tip", "7"); });
  on("message", [&] { windows.UPController(*board, windows.GetLanguageStr("trial_message")); });
  on("game_tip", [this] { GuidManager::Instance().ShowGameTipWindow("tip009", [this] { NoteAnswer(); }); });
  on("gift", [this] { VariousTimesManager::Instance().ShowGameTipPluseWindow("tip013", [this] { NoteAnswer(); }); });
  on("version", [&] { windows.ShowPanelNew(PanelName::VisionLowWindow); });
  on("wait", [&] {
    windows.ShowPanelNew(PanelName::BuyBgWindow);
    // Counted in real seconds, so that the pause button, which stops the game's time, doesn't keep
    // the window open.
    After(Wait::RealSeconds(kReplySeconds), [&] { windows.HidePanelNew(PanelName::BuyBgWindow); });
  });
  on("loading", [this] { StartRoutine(Load(PanelName::LoadingPanel)); });
  on("agent_loading", [this] { StartRoutine(Load(PanelName::ActivityLoadingPanel)); });
  on("english", [this] { AskForLanguage(kEnglish); });
  on("chinese", [this] { AskForLanguage(kChinese); });
  // The button is a toggle: time runs at 0 while it is selected and at 1 when it is let out.
  on("pause", [this] { Time().Slow(*this, board->Child<ui::Button>("pause").Selected() ? 0 : 1); });
}

void DialogDesk::OnDestroy() {
  // There is no board if OnStart never ran.
  if (board) board->Dispose();
}

// Counts first, so the first answer shows 1.
void DialogDesk::NoteAnswer() { board->Child<ui::Text>("answers").SetText(ToText(++answers)); }

void DialogDesk::AskForLanguage(int index) {
  auto choice = std::make_shared<confirmBase>();
  choice->languageindex = index;
  FairyUIManager::Instance().ShowPanelNew(PanelName::ConfirmWindow, choice);
}

Routine DialogDesk::Load(PanelName::Id screen) {
  FairyUIManager::Instance().ShowPanelNew(screen);
  for (int percent = 0; percent <= 100; ++percent) {
    // Whichever screen isn't there has a null pointer, so both are tried. They are read anew each
    // frame, as a screen may come or go while the routine waits. From 0 to 100 the bar takes 101
    // frames.
    if (LoadingPanel::Instance) LoadingPanel::Instance->SetLoadBar(percent);
    if (ActivityLoadingPanel::self) ActivityLoadingPanel::self->SetValue(percent);
    co_await Wait::NextFrame();
  }
  // Holds its own copy of the screen's id, since it may be called when the routine and its
  // variables are gone.
  const auto close = [screen] { FairyUIManager::Instance().DestroyPanel(screen); };
  if (LoadingPanel::Instance) LoadingPanel::Instance->SetBarComplete(close);
  if (ActivityLoadingPanel::self) ActivityLoadingPanel::self->SetBarComplete(close);
}
