/*
 * Shows the success of a run or of an endless race, and decides where its buttons lead.
 * DoShowAnimation settles `outcome` from the window's argument and AgentMgr; the page shown and
 * the way Next goes on both follow from it. A race fills its own figures through ShowRace, while a
 * run leaves that to ShowRun. The confetti goes on in a routine of its own.
 */
#include "game/results/run/AgentSuccessWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/GameMode.h"
#include "game/progression/ItemType.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/results/MissionExit.h"
#include "game/results/run/RunExit.h"
#include "game/ui/panels/ActivityWindow.h"
#include "game/ui/panels/TicketWindow.h"
#include "game/ui/pieces/WindowEffect.h"
#include "game/ui/records/EndlessRaceItem.h"

namespace {

constexpr double kKilometre = 1000;
constexpr float kConfettiInterval = 3.2f;

}  // namespace

void AgentSuccessWindow::OnInit() {
  RunResultWindow::OnInit();
  GetChild("btn_next").SetClick(this, &AgentSuccessWindow::Next);
  GetChild("btn_again").SetClick([this] {
    PlaySound(UISound::Click);
    // The price is one ticket. If it cannot be had, the ticket window opens and this one stays, so
    // the player can try again.
    if (!MissionExit::Restart({ItemType::Ticket, 1})) return ShowPanel(PanelName::TicketWindow);
    DestoryCurPanel();
  });
  GetChild("btn_quit").SetClick([] {
    PlaySound(UISound::Cancel);
    ShowPanel(PanelName::ActivityWindow);
  });
}

void AgentSuccessWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  AudioManager::Instance().StopMusic();
  PlaySound(UISound::Win);

  const auto race = Argument<EndlessRaceItem>();
  // A race record decides by itself. Without one, a current level means a turn within the region,
  // and none means that the region is done.
  outcome = race ? Outcome::Race : AgentMgr::Instance().CurLevel() ? Outcome::Turn : Outcome::Region;
  GetController("outcome").SetPage(static_cast<int>(outcome));
  GetController("EventType").SetPage(race != nullptr);
  if (race) {
    ShowLead(true);
    ShowRace(*race);
  } else {
    ShowRun(true);
  }
  // Celebrate has no end of its own, so a second showing would otherwise add a second loop of
  // confetti.
  StopAllRoutines();
  StartRoutine(Celebrate());
}

void AgentSuccessWindow::ShowRace(const EndlessRaceItem& race) const {
  const auto distance = [](int metres) {
    // Metres become kilometres with two decimals: 1500 gives "1.50" and the unit. The divisor is a
    // double, so the fraction is kept.
    return Format("{0:f2} {1}", metres / kKilometre, TranslateText("racing_unit"));
  };
  const auto compare = [this](std::string_view label, bool isBest, const std::string& best) {
    GetChild(label).GetController("record").SetPage(isBest);
    GetChild(label).Child<ui::Text>("title").SetText(isBest ? TranslateText("range_new_best")
                                                            : Format("{0} {1}", TranslateText("range_best"), best));
  };
  GetChild<ui::Text>("text_miles").SetText(distance(race.maxDis));
  // Equalling the best counts as a new best, whether or not the stored best already includes this
  // race.
  compare("lab_best_score", race.score >= race.bestScore, NumConversion(race.bestScore));
  compare("lab_best_miles", race.maxDis >= race.bestDis, distance(race.bestDis));
  const AgentRewardEntity tokens{.type = ItemType::Token, .count = race.tokens};
  // A race pays tokens alone, passed as a list of one that points at the local above.
  ShowScoreAndRewards(race.score, {&tokens, 1});
}

Routine AgentSuccessWindow::Celebrate() {
  while (true) {
    for (const char* side : {"SuccessLihua", "SuccessLihua_right"}) {
      WindowEffect::Play(GetChild<ui::Graph>(side), "UISpine/SuccessLihua");
    }
    co_await Wait::RealSeconds(kConfettiInterval);
  }
}

void AgentSuccessWindow::Next() {
  PlaySound(UISound::Click);
  switch (outcome) {
    case Outcome::Turn: return RunExit::NextTurn();
    case Outcome::Region: return RunExit::Collect();
    // A race has no next turn and no region to collect, so the window closes and the mode says
    // which menu to return to.
    case Outcome::Race: DestoryCurPanel(); MissionExit::ToMenus(CurrentMode().rules.wayBack);
  }
}
