/*
 * Turns the words of a condition into closures once, and then asks these from frame to frame. The
 * constructor cuts the words at "and", and ReadClause makes each part an event, a denial, or a
 * subject with a predicate. Words that make no sense therefore fail at reading and not in the
 * midst of play. Holds judges the present, while HasHeld queues its looks and answers with an
 * older one. The sightings are held by reference and must outlive the condition.
 */
#include "app/script/marksman/Condition.h"

#include <algorithm>
#include <unordered_map>

#include "app/script/Targets.h"
#include "app/script/marksman/Sightings.h"
#include "engine/base/Clock.h"
#include "game/combat/EventCue.h"
#include "game/combat/MissionCtrl.h"
#include "game/npc/NpcController.h"

namespace {

constexpr float kJustSeconds = 1;
constexpr float kStandingSpeed = 0.3f;

using Subject = std::function<SceneObject*(SceneObject* aimedAt)>;
using Place = std::function<Vec3(SceneObject* aimedAt)>;

// A name is looked up once, at reading, so its object must exist by then. "it" is settled anew at
// each asking.
Subject ReadSubject(std::string_view name) {
  if (name == "it") return [](SceneObject* aimedAt) { return aimedAt; };
  const Ref<SceneObject> object = FindNamed(name);
  if (!object) Fail("there is nothing named '{0}'", name);
  return [object](SceneObject*) { return object.Get(); };
}

// A name, or "X Z".
Place ReadPlace(Arguments words) {
  if (words.size() == 2) return [at = Vec3{Number(words[0]), 0, Number(words[1])}](SceneObject*) { return at; };
  if (words.size() != 1) Fail("a name, or X and Z, is wanted behind 'of'");
  return [subject = ReadSubject(words[0])](SceneObject* aimedAt) {
    const SceneObject* const object = subject(aimedAt);
    // Without an object the place is infinitely far away, so "within" is false for whatever
    // distance.
    return object ? object->Position() : Vec3::One * kInfinity;
  };
}

MissionEvent ReadEvent(std::string_view word) {
  std::optional<EventCue> cue = TryParse<EventCue>(word);
  if (!cue || !MissionCtrl::Current()) Fail("'{0}' is no event of a mission", word);
  cue->Bind(MissionCtrl::Current()->Object());
  return cue->event;
}

// Measures from one look to the next.
class Speedometer {
 public:
  float Of(const SceneObject& object) {
    Reading& last = readings[&object];
    // The first look at an object finds no time gone by and leaves its speed infinite, so it does
    // not pass for standing. A second look at the same moment gets the same speed again, without a
    // division by zero.
    if (const auto seconds = static_cast<float>(Time().Now(TimeBase::Game) - last.time); seconds > 0) {
      // The new reading is complete before it replaces the old one, so the distance is taken from
      // the old position: 0.004 m in 0.02 s is 0.2 m/s, which counts as standing.
      last = {Time().Now(TimeBase::Game), object.Position(), Distance(object.Position(), last.position) / seconds};
    }
    return last.speed;
  }

 private:
  struct Reading {
    double time = Time().Now(TimeBase::Game);
    Vec3 position;
    float speed = kInfinity;
  };

  // Keyed by object, because one clause about "it" is asked of several candidates in turn.
  std::unordered_map<const SceneObject*, Reading> readings;
};

// What a clause says of its subject.
std::function<bool(SceneObject& subject, SceneObject* aimedAt)> ReadPredicate(Arguments words) {
  const std::string_view verb = words[0];
  if (verb == "stands" && words.size() == 1) {
    return [meter = Speedometer()](SceneObject& subject, SceneObject*) mutable {
      return meter.Of(subject) < kStandingSpeed;
    };
  }
  if (verb == "plays" && words.size() == 2) {
    return [id = std::string(words[1])](SceneObject& subject, SceneObject*) {
      const NpcController* const person = subject.Find<NpcController>();
      return person && person->curAnimId == id;
    };
  }
  if (verb == "above" && words.size() == 2) {
    return [height = Number(words[1])](SceneObject& subject, SceneObject*) { return subject.Position().y > height; };
  }
  if (verb == "within" && words.size() > 3 && words[2] == "of") {
    return
        [metres = Number(words[1]), place = ReadPlace(words.subspan(3))](SceneObject& subject, SceneObject* aimedAt) {
          // Height does not count, so somebody on the floor above is as near as somebody beside
          // it.
          return Length(Flat(subject.Position() - place(aimedAt))) < metres;
        };
  }
  Fail("'{0}' says nothing that could be waited for", TextOf(words));
}

}  // namespace

Condition::Condition(Arguments words, const Sightings& sightings) {
  while (!words.empty()) {
    const std::size_t length = std::ranges::find(words, "and") - words.begin();
    clauses.push_back(ReadClause(words.first(length), sightings));
    // In "A and B" the length is 1 and the rest starts at B. Without an "and" the length is the
    // whole size, and the minimum keeps the rest from starting behind the end.
    words = words.subspan(std::min(length + 1, words.size()));
  }
}

Condition::Clause Condition::ReadClause(Arguments words, const Sightings& sightings) {
  if (words.empty()) Fail("a condition is missing");
  if (words[0] == "not") {
    // Denies its own clause and not what follows the next "and", as the words were cut there
    // before.
    return [denied = ReadClause(words.subspan(1), sightings)](SceneObject* aimedAt) { return !denied(aimedAt); };
  }
  if (words.size() == 1 || (words.size() == 2 && words[0] == "just")) {
    const float longest = words.size() == 1 ? kInfinity : kJustSeconds;
    return [&sightings, longest, event = ReadEvent(words.back())](SceneObject*) {
      // A plain event counts however long ago it was, one with "just" for a second. The strict
      // comparison rules out an infinite time in both cases.
      return sightings.SecondsSince(event) < longest;
    };
  }
  return [subject = ReadSubject(words[0]), predicate = ReadPredicate(words.subspan(1))](SceneObject* aimedAt) {
    SceneObject* const object = subject(aimedAt);
    // A missing subject makes the clause false, and so makes it true behind a "not".
    return object && predicate(*object, aimedAt);
  };
}

// Every clause is asked: some measure from look to look.
bool Condition::Holds(SceneObject* aimedAt) const {
  const auto holds = [aimedAt](const Clause& clause) { return clause(aimedAt); };
  return std::ranges::count_if(clauses, holds) == std::ssize(clauses);
}

bool Condition::HasHeld(SceneObject* aimedAt) {
  if (clauses.empty()) return true;
  looks.push_back({Time().Now(TimeBase::Game), Holds(aimedAt)});

  const double then = Time().Now(TimeBase::Game) - kReactionSeconds;
  while (looks.size() > 1 && looks[1].time <= then) looks.pop_front();
  // The front is the latest look that is at least a reaction old. With looks at 1.0, 1.3 and 1.5
  // and the time at 1.75, the one at 1.3 answers. Until the first look is that old, the answer is
  // no.
  return looks.front().time <= then && looks.front().held;
}
