/*
 * Turns the calls for help, kills and deaths of a team match into short lines from the player's
 * mates, and marks opponents on the way. Every line goes through Say, which keeps one silence
 * timer and one list of used wordings for all of them, so a line that comes too soon is dropped,
 * not queued. Urgent news first sets secondsOfSilence to 0 to get past that timer. OnFrame has to
 * run each frame: it counts both timers down, takes old words off and keeps the menace marked.
 */
#include "game/modes/pvp/match/TeamTalk.h"

#include <algorithm>
#include <utility>

#include "engine/base/Random.h"
#include "game/core/AudioManager.h"
#include "game/modes/pvp/match/PvpMultiCtrl.h"
#include "game/modes/pvp/match/PvpMultiVirtualPlayerCtrl.h"
#include "game/modes/pvp/match/PvpPlayerCtrl.h"
#include "game/modes/pvp/match/PvpScoreInfoPanel.h"

namespace {

constexpr float kSecondsOfWord = 2.5f;
constexpr float kSecondsBetweenWords = 10;
constexpr int kKillsOfMenace = 2;

}  // namespace

void TeamTalk::OnFrame() {
  if (menace && match.selfCtrl->IsAlive()) menace->ShowAsTarget();  // the HUD has lost its marks when he comes back
  secondsOfSilence -= Time().Delta();
  // The first test makes this clear the words just once, in the frame in which their time runs
  // out. After GiveWay the time is already 0, so the words that replaced a mate's stay up.
  if (secondsOfWord > 0 && (secondsOfWord -= Time().Delta()) <= 0) match.pvpScoreInfoPanel->ShowWords("");
}

// Not over the bar of a new life. A text holds several wordings, "Thank you|Much obliged".
bool TeamTalk::Say(PvpMultiVirtualPlayerCtrl& mate, std::string_view textId, const std::string& name) {
  if (secondsOfSilence > 0 || !match.selfCtrl->IsAlive() || match.selfCtrl->IsInvincible()) return false;
  std::vector<std::string> wordings = Split(FairyUIBase::TranslateText(textId), '|');
  // The list holds wordings as they were before a name went in, so one used about one opponent is
  // not used again about another.
  std::erase_if(wordings, [this](const std::string& words) { return std::ranges::count(said, words) > 0; });
  if (wordings.empty()) return false;
  const std::string& words = said.emplace_back(wordings[Random().Index(wordings.size())]);
  secondsOfWord = kSecondsOfWord;
  secondsOfSilence = kSecondsBetweenWords;
  AudioManager::Instance().PlaySound(UISound::ChangeMonitor);
  if (mate.IsAlive()) mate.ShowOutline();  // so that one sees who speaks
  match.pvpScoreInfoPanel->ShowWords(Format("{0}: {1}", mate.player.nickname, Format(words, name)));
  return true;
}

void TeamTalk::CallForHelp(PvpMultiVirtualPlayerCtrl& mate, PvpMultiVirtualPlayerCtrl& attacker) {
  if (!Say(mate, "pvp_word_pinned")) return;
  callsForHelp = &mate;
  attacker.ShowOutline();
}

void TeamTalk::CommentOn(PvpMultiVirtualPlayerCtrl& fallen, PvpMultiVirtualPlayerCtrl* killer) {
  if (fallen.camp == PvpCamp::Allied) {
    killer->ShowOutline();
    Say(fallen, "pvp_word_marked");
    return;
  }
  if (!killer && fallen.killsOfLife >= kKillsOfMenace) {
    secondsOfSilence = 0;
    PvpMultiVirtualPlayerCtrl* const mate = LivingMate();
    if (mate && Say(*mate, "pvp_word_stopped", fallen.player.nickname)) return;
  }
  if (!fallen.killTarget) return;
  // Null when the target has no such component, which the last line below takes to mean the player
  // himself.
  auto* const saved = fallen.killTarget->Find<PvpMultiVirtualPlayerCtrl>();
  if (!killer && saved && saved->IsAlive()) {
    if (callsForHelp.Get() == saved) secondsOfSilence = 0;
    Say(*saved, "pvp_word_thanks");
  }
  if (killer && !saved) Say(*killer, "pvp_word_covered");
}

void TeamTalk::WatchFor(PvpMultiVirtualPlayerCtrl& killer) {
  // Without a menace two kills are enough. Later a killer must beat the present one's count, so 3
  // against 3 changes nothing.
  const int most = menace ? menace->killsOfLife : kKillsOfMenace - 1;
  if (menace == &killer || killer.killsOfLife <= most) return;
  if (menace) menace->HideAsTarget();
  menace = &killer;
  secondsOfSilence = 0;
  if (PvpMultiVirtualPlayerCtrl* const mate = LivingMate()) Say(*mate, "pvp_word_menace", killer.player.nickname);
}

void TeamTalk::StopWatchingFor(const PvpMultiVirtualPlayerCtrl& fallen) {
  if (menace.Get() == &fallen) std::exchange(menace, nullptr)->HideAsTarget();
}

PvpMultiVirtualPlayerCtrl* TeamTalk::LivingMate() const {
  const auto isMate = [](const Ref<PvpMultiVirtualPlayerCtrl>& other) {
    return other->camp == PvpCamp::Allied && other->IsAlive();
  };
  const auto mate = std::ranges::find_if(match.virtualPlayerCtrlList, isMate);
  return mate == match.virtualPlayerCtrlList.end() ? nullptr : mate->Get();
}

void TeamTalk::TellHowItStands() {
  PvpMultiVirtualPlayerCtrl* const mate = LivingMate();
  if (!mate) return;
  const bool isLevel = match.alliedKillNum == match.enemyKillNum;
  Say(*mate, isLevel ? "pvp_word_level" : match.CheckWin(PvpCamp::Allied) ? "pvp_word_ahead" : "pvp_word_behind");
}
