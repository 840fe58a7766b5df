/*
 * Checks whom an event calls, in which order, and what happens when the list changes or a handler
 * throws during a raise. Handlers append a character to a shared string, and Raise() returns and
 * empties it, so each result tells of one raise.
 */
#include "engine/base/Event.h"

#include <gmock/gmock.h>

#include <thread>

#include "engine/base/LogCapture.h"

namespace {

struct Ear : Tracked {
  Ear(std::string& heard, char name) : heard(heard), name(name) {}
  void Hear(int) { heard += name; }
  void Notice() { heard += '!'; }

  std::string& heard;
  char name;
};

struct SharpEar : Ear {
  using Ear::Ear;
};

class EventTest : public testing::Test {
 protected:
  std::string Raise(int value = 0) {
    event(value);
    return std::exchange(heard, {});
  }

  Event<int> event;
  std::string heard;
  Ear a{heard, 'a'};
  SharpEar b{heard, 'b'};
};

TEST_F(EventTest, RemovingTakesTheLastEqualHandler) {
  event.Add(&b, &SharpEar::Hear);
  event.Add(&a, &Ear::Hear);
  event.Add(&b, &SharpEar::Hear);
  event.Add(&b, &Ear::Notice);
  const Subscription spot = event.Add(&a, [this] { heard += '?'; });
  EXPECT_EQ(Raise(), "bab!?");

  // Matches what was added as SharpEar and takes the later of the two. The next line finds no such
  // handler and changes nothing, as does removing the spot twice.
  event.Remove(static_cast<Ear*>(&b), &Ear::Hear);
  event.Remove(&a, &Ear::Notice);
  event.Remove(spot);
  event.Remove(spot);
  EXPECT_EQ(Raise(), "ba!");
}

TEST_F(EventTest, ARaiseCallsTheListAsItStoodButSkipsTheDestroyed) {
  auto doomed = std::make_unique<Ear>(heard, 'd');
  event.Add(&a, [&] {
    // Replaces the whole list in mid-raise: b is still called from the old one, and "!" comes with
    // the next raise.
    event.Set(&a, &Ear::Notice);
    doomed.reset();
  });
  event.Add(&b, &Ear::Hear);
  event.Add(doomed.get(), &Ear::Hear);
  EXPECT_EQ(Raise(), "b");
  EXPECT_EQ(Raise(), "!");
}

TEST_F(EventTest, ANestedRaiseEndsFirst) {
  event.Add(&a, [this](int depth) {
    if (depth == 0) event(1);
  });
  event.Add(&a, [this](int depth) { heard += ToText(depth); });
  EXPECT_EQ(Raise(), "10");
}

TEST_F(EventTest, AFailureEndsAPlainRaiseButNotAGuardedOne) {
  LogCapture log;
  event.Add(&a, [] { throw std::runtime_error("jammed"); });
  event.Add(&b, &Ear::Hear);
  EXPECT_THROW(event(0), std::runtime_error);
  EXPECT_EQ(heard, "");
  event.RaiseGuarded("A click", 0);
  EXPECT_EQ(heard, "b");
  EXPECT_THAT(log.errors, testing::ElementsAre("A click failed: jammed"));
}

TEST_F(EventTest, NoSubscriptionIsLostAmongThreads) {
  constexpr std::size_t kThreads = 4, kEach = 200;
  {
    // The threads join when this scope ends, so all 4 * 200 handlers are in before the raise.
    std::vector<std::jthread> threads;
    for (std::size_t i = 0; i < kThreads; ++i) {
      threads.emplace_back([this] {
        for (std::size_t added = 0; added < kEach; ++added) event.Add(&a, &Ear::Hear);
      });
    }
  }
  EXPECT_EQ(Raise().size(), kThreads * kEach);
}

}  // namespace
