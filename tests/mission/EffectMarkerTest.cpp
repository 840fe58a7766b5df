/*
 * Checks when the markers that people bear, bubbles and locks, come and go. The fixture is itself
 * a LevelStage: a test writes people with an Effect, sends a signal, lets time pass and asks
 * HasMarker, while Shown reads from the log which bubbles there have been.
 */
#include <gmock/gmock.h>

#include "game/core/EventsManager.h"
#include "game/effects/EffectController.h"
#include "tests/support/LevelStage.h"

namespace {

class EffectMarkers : public testing::Test, public LevelStage {
 protected:
  static std::string Bubbles(std::string_view name, std::string_view position, std::string_view entries) {
    return Person(name, position,
                  Format(R"(<Effect><EffectAction triggerEvents="signal:go">
      <effectElement type="emoji" time="4.5">{0}</effectElement></EffectAction></Effect>)",
                         entries));
  }
  bool HasMarker(std::string_view name) const {
    const auto shows = [](const EffectController* marker) { return marker->Object().IsActive(); };
    return std::ranges::any_of(Npc(name).Object().FindAllBelow<EffectController>(), shows);
  }
  // The ids of all bubbles so far.
  std::string Shown() const {
    // One character is taken after the prefix, so ids in these tests must have a single digit.
    constexpr std::string_view kStart = "Emoji Effect: EmojiID:";
    std::string ids;
    for (const std::string& line : log.lines) {
      if (line.starts_with(kStart)) ids += line[kStart.size()];
    }
    return ids;
  }
};

TEST_F(EffectMarkers, GoRoundInOrderWithoutThoseShownOnceUntilTheirTimeIsUp) {
  Play("", Bubbles("A", "0 0 0", R"(<EffectParam id="1" duration="1"/><EffectParam id="2" duration="1" once="true"/>
                                    <EffectParam id="3" duration="1"/>)"));
  Signal("A", "go");
  Advance(4.4);
  EXPECT_TRUE(HasMarker("A"));
  Advance(3);
  EXPECT_FALSE(HasMarker("A"));
  // Turns begin at 0, 1, 2, 3 and 4 s; the second round leaves out 2, which is marked once. The
  // element's 4.5 s cut the fifth turn short.
  EXPECT_EQ(Shown(), "12313");
}

TEST_F(EffectMarkers, ALockStaysForItsTime) {
  Play("", Person("A", "0 0 0", R"(<Effect><EffectAction triggerEvents="signal:go" delay="1">
      <effectElement type="lock" time="2"><EffectParam duration="9"/></effectElement></EffectAction></Effect>)"));
  Signal("A", "go");
  // The checks fall at 0.9, 1.8, 2.7 and 3.6 s. The lock shows from 1 to 3 s: the element's time
  // of 2 ends it, not the entry's duration of 9.
  for (const bool isShown : {false, true, true, false}) {
    Advance(0.9);
    EXPECT_EQ(HasMarker("A"), isShown);
  }
}

TEST_F(EffectMarkers, EndWithTheirBearerAndNeverHideAnothers) {
  constexpr std::string_view kEntry = R"(<EffectParam id="1" duration="9"/>)";
  Play("", Bubbles("A", "0 0 0", kEntry) + Bubbles("B", "5 0 0", kEntry));
  Signal("A", "go");
  Advance(0.5);
  EventsManager::Instance().ThrowEvent(MissionEventType::关闭特效, nullptr, &Npc("A").Object());
  EXPECT_FALSE(HasMarker("A"));

  // B gets the bubble that A has given back, and still has it when A's next turn ends.
  Signal("A", "go");
  Advance(1);
  Signal("B", "go");
  Advance(3.5);
  // A's turn ended at 4.5 s, while B's, begun 1 s later, runs to 5.5 s.
  EXPECT_TRUE(HasMarker("B"));

  // B's bubble had 1 s left and the check comes after 0.5 s, so the hit must have ended it, and
  // the new signal must bring no other.
  Strike("B", HitType::Npc);
  Signal("B", "go");
  Advance(0.5);
  EXPECT_FALSE(HasMarker("B"));
}

}  // namespace
