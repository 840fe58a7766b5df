#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Ref.h"

class PvpMultiCtrl;
class PvpMultiVirtualPlayerCtrl;

// What his mates tell the player in a team match, and the opponents whom they mark for him. They speak now and then,
// and say nothing twice.
class TeamTalk {
 public:
  explicit TeamTalk(PvpMultiCtrl& match) : match(match) {}

  void OnFrame();
  // Other words have taken the place of a mate's.
  void GiveWay() { secondsOfWord = 0; }

  // A mate under fire may tell the player, and marks who it is. Who is saved then says his thanks at once.
  void CallForHelp(PvpMultiVirtualPlayerCtrl& mate, PvpMultiVirtualPlayerCtrl& attacker);
  // What a mate has to say to a death in which he and the player had a part. No killer is the player. A mate who falls
  // to somebody marks him for the others.
  void CommentOn(PvpMultiVirtualPlayerCtrl& fallen, PvpMultiVirtualPlayerCtrl* killer);
  // Has that opponent killed often enough in this life, he is the one to stop: a mate names him to the player, and he
  // wears a mark until he falls.
  void WatchFor(PvpMultiVirtualPlayerCtrl& killer);
  void StopWatchingFor(const PvpMultiVirtualPlayerCtrl& fallen);
  void TellHowItStands();

 private:
  // Says whether he was heard. The text may have a place for a name.
  bool Say(PvpMultiVirtualPlayerCtrl& mate, std::string_view textId, const std::string& name = {});
  PvpMultiVirtualPlayerCtrl* LivingMate() const;

  PvpMultiCtrl& match;
  Ref<const PvpMultiVirtualPlayerCtrl> callsForHelp;
  Ref<PvpMultiVirtualPlayerCtrl> menace;  // the one to stop
  float secondsOfWord = 0;                // for which a mate's word is still up
  float secondsOfSilence = 0;             // until the next
  std::vector<std::string> said;
};
