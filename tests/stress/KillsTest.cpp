#include <gmock/gmock.h>

#include "engine/base/WallClock.h"
#include "engine/ui/stage/Probe.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/notifications/MissionPass.h"
#include "game/data/SaveManager.h"
#include "game/npc/NpcController.h"
#include "tests/support/Visitor.h"

namespace {

using Owned = std::map<std::string, int>;

// " Coin -500 Diamond 5"
std::string DifferenceOf(const Owned& before, Owned after) {
  for (const auto& [name, amount] : before) after[name] -= amount;
  std::string text;
  for (const auto& [name, amount] : after) text += amount == 0 ? "" : Format(" {0} {1}", name, amount);
  return text;
}

bool GainsAny(Owned before, const Owned& after) {
  return std::ranges::any_of(after, [&](const auto& holding) { return holding.second > before[holding.first]; });
}

bool DiffersBesideThePurse(PreferenceValues before, PreferenceValues after) {
  for (PreferenceValues* values : {&before, &after}) values->erase(SaveManager::Encrypt("ItemDatas"));
  return before != after;
}

// He taps until something is paid, and watches it to its end. Then the game is started on what a kill would have left
// at moments of that time.
class Kills : public testing::Test, public Visitor {
 protected:
  static constexpr double kLongestShow = 9;  // of a wheel, a box or a video

  struct Moment {
    std::string deed;
    PreferenceValues stored;
    DateTime time;
    Owned owned;  // as the screen could show it
  };

  // A mission pays when it is won, and its extra tasks once the last picture has settled them. What enemies drop in a
  // run is paid piece by piece, and without a mark: the run itself is never stored.
  enum class Pay { Once, AsMission, AsLoot };

  void Watch(const std::function<std::string()>& deed, Pay pay = Pay::Once) {
    std::vector<Moment> seen;
    PreferenceValues stored = Prefs().Committed();
    Owned owned = Holdings();
    std::vector<std::string> payments;
    afterFrame = [&] {
      if (Prefs().All() == stored && !OneIn(200)) return;
      Moment now{"", Prefs().Committed(), DateTime::UtcNow(), Holdings()};
      if (now.owned != owned) {
        payments.push_back(DifferenceOf(owned, now.owned));
        const bool isTrade = payments.back().find(" -") != std::string::npos && GainsAny(owned, now.owned);
        EXPECT_TRUE(isTrade || pay == Pay::AsLoot || DiffersBesideThePurse(stored, now.stored))
            << payments.back() << " is stored alone: without its goods, or the mark that it was claimed";
      }
      stored = Prefs().All();
      owned = now.owned;
      seen.push_back(std::move(now));
    };
    const std::string name = deed();
    Wait(0.7);
    if (ui::FindShown("BuyBgWindow")) Wait(kLongestShow);
    if (!payments.empty()) Wait(kLongestShow);
    afterFrame = nullptr;
    if (payments.empty()) return;

    Announce(Format("paid by {0}:{1}", name, payments.front()));
    if (pay != Pay::AsLoot) {
      EXPECT_THAT(payments, testing::SizeIs(testing::Le(pay == Pay::AsMission ? 2u : 1u)))
          << name << ": a kill between these would part price and goods";
    }
    for (Moment& moment : seen) {
      moment.deed = name;
      moments.push_back(std::move(moment));
    }
  }

  void TapAndWatch(int taps) {
    for (int tap = 0; tap < taps; ++tap) Watch([this] { return TapAnything(); });
  }

  // Shoots whoever can be shot, until that window tells how it went.
  void ShootUntil(std::string_view result) {
    for (int second = 0; second < 90 && !ui::FindShown(result); ++second) {
      if (MissionCtrl::IsSniping()) {
        for (NpcController* const foe : MissionCtrl::Current()->Object().FindAllBelow<NpcController>()) {
          if (!foe->IsAlive()) continue;
          foe->OnHit(
              {.damage = 1e6f, .point = foe->Object().Position(), .hitPos = HitPos::Body, .hitType = HitType::Bullet});
        }
      }
      Wait(1);
    }
    EXPECT_TRUE(ui::FindShown(result)) << "he doesn't win";
  }

  // What he had is there, and coming back to the place pays nothing again.
  void KillAtEachMoment(const Haunt& haunt) {
    for (const Moment& moment : std::exchange(moments, {})) {
      SCOPED_TRACE(Announce("kill after " + moment.deed));
      RestartOn(moment.stored, [&] { DeviceClock().Set(moment.time); });
      EXPECT_EQ(DifferenceOf(moment.owned, Holdings()), "");
      Visit(haunt);
      EXPECT_EQ(DifferenceOf(moment.owned, Holdings()), "") << "on coming back";
      ++kills;
    }
  }

  std::vector<Moment> moments;
  int kills = 0;
};

TEST_F(Kills, InTheMenusLoseNothingAndPayNothingTwice) {
  const PreferenceValues start = Prefs().All();
  for (size_t visit = 0; IsLongRun() ? visit < Haunts().size() : kills < 8; ++visit) {
    ASSERT_LT(visit, 100u) << "he finds nothing to pay for";
    const Haunt& haunt = IsLongRun() ? Haunts()[visit] : AnyOf(Haunts());
    SCOPED_TRACE(haunt.name);
    RestartOn(start);
    Visit(haunt);
    TapAndWatch(8);
    KillAtEachMoment(haunt);
  }
}

TEST_F(Kills, AroundAVictoryLoseNothingAndPayNothingTwice) {
  const std::pair<MissionType, const char*> missions[] = {
      {MissionType::Main, "Main_03_20"},
      {MissionType::Main, "Main_01_04"},
      {MissionType::Tower, "Tower_01_01"},
      {MissionType::Agent, "Agent_fountain_5"},
      {MissionType::Target, "Target_01_01"},
      {MissionType::Racing, "Racing_01_01"},
      {MissionType::Pvp, "1"},
  };
  for (const auto& [mode, row] : std::span(missions).first(IsLongRun() ? std::size(missions) : 1)) {
    SCOPED_TRACE(row);
    ASSERT_TRUE(Enter(mode, row));
    const int killsBefore = kills;
    const auto win = [&] {
      if (mode == MissionType::Agent) {
        ShootUntil("AgentSuccessWindow");
      } else if (mode == MissionType::Pvp) {
        ShootUntil("PvpAccomplishWindow");
      } else {
        EngineNotifications::RaiseMissionPass();
      }
      Wait(kLongestShow);
      return Format("winning {0}", row);
    };
    Watch(win, mode == MissionType::Agent ? Pay::AsLoot : Pay::AsMission);
    TapAndWatch(3);
    KillAtEachMoment(Haunts().front());
    EXPECT_GT(kills, killsBefore) << "it pays nothing";
  }
}

}  // namespace
