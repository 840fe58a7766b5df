/*
 * Shows the line-up of both camps and counts down to the start. DoShowAnimation fills the lists
 * from the argument, lets ShowStake find out whether this is a pause between rounds, and sets the
 * countdown by that. OnFrame then runs it down and rewrites the number when the whole second
 * changes, until Begin closes the panel. The hideAction that came with the argument is run by
 * DoHideAnimation, not by Begin.
 */
#include "game/modes/pvp/results/PvpMissionBiefingPanel.h"

#include "engine/base/Clock.h"
#include "engine/input/InputState.h"
#include "engine/ui/Ui.h"
#include "game/modes/pvp/match/PvpRules.h"
#include "game/modes/pvp/results/Duellists.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/pieces/PlayerLook.h"

namespace {

constexpr int kLineUpSeconds = 5;
constexpr int kSecondsBetweenRounds = 3;  // when both know each other
constexpr const char* kManners[] = {"pvp_manner_patient", "pvp_manner_quick", "pvp_manner_steady"};

}  // namespace

void PvpMissionBiefingPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const auto item = Argument<PvpBriefingItem>();
  // Without an argument the standings are empty: no rows, no manner and, as there are no kills,
  // the longer countdown.
  const PvpStandings standings = item ? item->standings : PvpStandings();
  Duellists::Show(*mainUI, standings);  // so that the player knows whom to look for
  // The size of the allied camp alone picks the lists for both camps.
  const bool isTeam = standings.allied.size() > 1;
  ShowSide(isTeam ? "list_team" : "list_id", standings.allied);
  ShowSide(isTeam ? "list_team2" : "list_id2", standings.enemy);
  if (!standings.enemy.empty()) {
    const PvpRules::Manner manner = PvpRules::MannerOf(standings.enemy.front().player.level);
    // The value of the enum is the index, so kManners must keep the order of PvpRules::Manner.
    GetChild<ui::Text>("text_manner").SetTextId(kManners[static_cast<int>(manner)]);
  }
  // Has to come before the countdown is set, because it decides isBetweenRounds.
  ShowStake(standings);
  firstSecond = isBetweenRounds ? kSecondsBetweenRounds : kLineUpSeconds;
  daojishi = static_cast<float>(firstSecond);
  ShowSecond(firstSecond);
  PlaySound(UISound::CountDown);
  GetTransition("show").Play();
}

void PvpMissionBiefingPanel::DoHideAnimation() {
  // Fetched before the base class hides the panel, so that hideAction is at hand afterwards.
  const auto item = Argument<PvpBriefingItem>();
  FairyUIBase::DoHideAnimation();
  if (item && item->hideAction) item->hideAction();
}

void PvpMissionBiefingPanel::OnFrame() {
  daojishi -= Time().Delta();
  if (daojishi < 0 || (isBetweenRounds && Input().IsTapped())) return Begin();
  // The cast cuts off the fraction: 4.98 reads 4, and the whole last second reads 0. That is why
  // the panel ends below zero and not when the number becomes 0.
  const int second = static_cast<int>(daojishi);
  if (second == secondShown) return;
  // The first number gives way at once, and the show has sounded for both.
  if (secondShown != firstSecond) {
    GetTransition("daojishi").Play();
    PlaySound(UISound::CountDown);
  }
  ShowSecond(second);
}

void PvpMissionBiefingPanel::Begin() {
  HideCurPanel();
  PlaySound(UISound::PvpStart);
}

void PvpMissionBiefingPanel::ShowSide(std::string_view listName, const std::vector<PvpPlayerRecord>& records) {
  ui::List& list = GetChild<ui::List>(listName);
  list.SetCount(static_cast<int>(records.size()));
  for (int index = 0; index < list.Count(); ++index) {
    const Player& player = records[index].player;
    ui::Panel& row = list.Row(index);
    row.GetController("self").SetPage(records[index].isSelf);
    row.Child<ui::Text>("text_id").SetText(player.nickname);
    row.Child<ui::Loader>("Gloader_Country").SetUrl(PlayerLook::Flag(player.country));
    row.Child<ui::Loader>("Gloader_weapon").SetUrl(WeaponManager::GetWeaponIcon(player.weapon));
    // Rows without a figure are allowed; Find gives null for them and the figure is skipped.
    if (ui::Image* const figure = row.Find<ui::Image>("img_figure")) {
      Duellists::ShowMember(*figure, records[index], index);
    }
  }
}

// Between two rounds of a duel one sees what the next decides.
void PvpMissionBiefingPanel::ShowStake(const PvpStandings& standings) {
  const int own = standings.Kills(PvpCamp::Allied);
  const int other = standings.Kills(PvpCamp::Enemy);
  // Each kill counts as a round played. No kills at all means that the match has not begun, and
  // the rest of the score is left alone.
  isBetweenRounds = own + other > 0;
  GetChild("com_score").SetVisible(isBetweenRounds);
  GetChild<ui::Text>("com_count/text_daojishi").SetTextId(isBetweenRounds ? "pvp_game_start" : "pvp_countdown");
  if (!isBetweenRounds) return GetChild<ui::Text>("text_title").SetTextId("对局详情");

  // At 1 to 0 one round is over, so this announces round 2.
  GetChild<ui::Text>("text_title").SetText(Format(TranslateText("pvp_next_round"), own + other + 1));
  GetChild<ui::Text>("com_score/text_own").SetText(ToText(own));
  GetChild<ui::Text>("com_score/text_other").SetText(ToText(other));
  // At 1 to 0 this is the first ally, whose name goes into the match point text. On a tie the
  // enemy is picked but the name is not used. The chosen camp must have a record, as front() needs
  // one.
  const PvpPlayerRecord& leader = own > other ? standings.allied.front() : standings.enemy.front();
  GetChild<ui::Text>("com_score/text_stake")
      .SetText(own == other ? TranslateText("pvp_last_round")
                            : Format(TranslateText("pvp_match_point"), leader.player.nickname));
}

void PvpMissionBiefingPanel::ShowSecond(int second) {
  secondShown = second;
  // Two digits, so 4 reads 04. At 0 the number's group gives way to the start text.
  GetChild<ui::Text>("com_count/text_time").SetText(Format("{0:D2}", second));
  GetChild("com_count/group_coldTime").SetVisible(second > 0);
  GetChild<ui::Text>("com_count/text_start").SetVisible(second == 0);
}
