/*
 * Runs the booth: a routine clones figures onto the rail one after another, and a press knocks
 * over the one that has stood longest. A knocked figure reports back through its event, its points
 * go to GalleryScore, and the score's own event brings the new total to the board.
 */
#include "trials/gallery/Gallery.h"

#include <algorithm>

#include "engine/input/InputState.h"
#include "engine/scene/Clone.h"
#include "engine/ui/Ui.h"
#include "game/ui/FairyUIManager.h"
#include "trials/gallery/GalleryScore.h"

// A subscription needs no undoing: it ends with its listener.
void Gallery::OnCreate() { GalleryScore::Instance().Changed.Add(this, &Gallery::ShowPoints); }

void Gallery::OnStart() {
  board = &Ui().Packages().Create("Trials", "GalleryBoard");
  FairyUIManager::Instance().SetPanelParentByNodeType(GComNodeType::Front1, *board);
  // The points are stored between runs, so the board has to show them before the first hit.
  ShowPoints();
  StartRoutine(RunParade());
}

void Gallery::OnFrame() {
  const auto begins = [](const Touch& touch) { return touch.phase == TouchPhase::Began; };
  if (Input().WasPressed(Key::Space) || std::ranges::any_of(Input().Touches(), begins)) KnockForemost();
}

void Gallery::OnDestroy() {
  if (board) board->Dispose();
}

Routine Gallery::RunParade() {
  // An empty parade must end the routine: the loop would otherwise spin without ever reaching a
  // wait.
  while (!parade.empty()) {
    for (const Entrance& entrance : parade) {
      GalleryFigure& figure = Clone(*entrance.figure, rail.Get());
      // Speed is not among the figure's described fields, so the clone doesn't bring it along.
      figure.speed = speed;
      figure.Knocked.Add(this, &Gallery::OnKnocked);
      standing.emplace_back(&figure);
      co_await Wait::Seconds(entrance.pause);
      // Those that have left the booth have destroyed themselves, and read as absent.
      std::erase(standing, nullptr);
    }
  }
}

void Gallery::KnockForemost() {
  std::erase(standing, nullptr);
  if (standing.empty()) return;
  standing.front()->Knock();
  // The figure is still there while it falls; taking it out of the queue makes the next press hit
  // the one behind it.
  standing.pop_front();
}

void Gallery::OnKnocked(const GalleryFigure& figure) { GalleryScore::Instance().Add(figure.points); }

void Gallery::ShowPoints() {
  // The score can change before OnStart has made the board.
  if (board) board->Child<ui::Text>("points").SetText(ToText(GalleryScore::Instance().Points()));
}
