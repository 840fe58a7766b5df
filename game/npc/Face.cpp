#include "game/npc/Face.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <span>
#include <string_view>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/npc/AnimId.h"
#include "game/npc/KillMgr.h"

namespace {

constexpr float kSecondsToChange = 0.18f;
constexpr float kSecondsOfGasp = 1.4f;
constexpr float kSecondsOfBlink = 0.16f;
constexpr float kShareOfFall = 0.5f;  // after which a dying face goes slack
constexpr float kTurnsOfEyes = 14;    // a second
constexpr float kSyllables = 4.3f;    // a second

using Manners = std::array<Face::Look, 3>;
constexpr Manners kAfraid = {{{.open = 0.30f, .wide = 0.7f, .smile = -0.6f, .brows = 0.8f, .lids = -0.9f, .worry = 1},
                              {.open = 0.10f, .wide = 0.9f, .smile = -0.8f, .brows = 0.5f, .lids = -0.7f, .worry = 1},
                              {.open = 0.45f, .brows = 1, .lids = -1, .worry = 0.6f}}};
constexpr Manners kHurt = {{{.open = 0.38f, .wide = 0.9f, .smile = -0.5f, .brows = -1, .lids = 0.7f, .worry = 0.5f},
                            {.open = 0.12f, .wide = 1, .smile = -0.7f, .brows = -0.8f, .lids = 0.9f, .worry = 0.3f},
                            {.open = 0.45f, .wide = 0.2f, .smile = -0.3f, .brows = 0.4f, .lids = -0.4f, .worry = 1}}};

}  // namespace

void Face::OnStart() {
  animator = Object().Find<Animator>();
  std::string whose;
  for (const SceneObject* node = &Object(); node; node = node->Parent()) whose += node->name;
  chance.Seed(std::hash<std::string>()(whose));
  manner = chance.Range(0, static_cast<int>(kAfraid.size()));
  rest = chance.Range(-0.15f, 0.3f);
  untilBlink = chance.Range(0.f, 4.f);
}

void Face::Gasp() { gaspLeft = kSecondsOfGasp; }

// What a clip shows, where that is more than its family tells. `content/art/people/README.md` lists them.
Face::Mood Face::MoodOf(const std::string& clip) {
  constexpr std::pair<std::string_view, Mood> kMoods[] = {
      {"104", Mood::Intent},         {"103", Mood::Intent},   {"112", Mood::Intent},   {"113", Mood::Intent},
      {"114", Mood::Intent},         {"117", Mood::Intent},   {"206", Mood::Intent},   {"803", Mood::Afraid},
      {"208", Mood::Talking},        {"604", Mood::Talking},  {"605", Mood::Talking},  {"606", Mood::Talking},
      {"612", Mood::Talking},        {"636", Mood::Scolding}, {"601", Mood::Hurt},     {"616", Mood::Afraid},
      {"617", Mood::Afraid},         {"618", Mood::Afraid},   {"619", Mood::Afraid},   {"637", Mood::Afraid},
      {"620", Mood::Cheerful},       {"621", Mood::Cheerful}, {"622", Mood::Cheerful}, {"627", Mood::Asleep},
      {"special_4", Mood::Cheerful}, {"win", Mood::Cheerful}};
  const auto* const found = std::ranges::find(kMoods, clip, &std::pair<std::string_view, Mood>::first);
  if (found != std::end(kMoods)) return found->second;
  switch (AnimId(clip).family) {
    case StateID::Attack: return Mood::Intent;
    case StateID::Hurt:
    case StateID::Die: return Mood::Hurt;
    case StateID::Drop: return Mood::Afraid;
    default: return Mood::Calm;
  }
}

Face::Look Face::LookOf(Mood mood) const {
  switch (mood) {
    case Mood::Intent: return {.smile = -0.2f, .brows = -0.7f, .lids = 0.25f};
    case Mood::Cheerful: return {.open = 0.25f, .wide = 0.6f, .smile = 1, .brows = 0.3f, .lids = 0.2f};
    case Mood::Scolding: return {.wide = 0.2f, .smile = -0.4f, .brows = -1};
    case Mood::Afraid: return kAfraid[manner];
    case Mood::Hurt: return kHurt[manner];
    case Mood::Limp: return {.open = 0.16f, .lids = 0.6f};
    case Mood::Asleep: return {.smile = rest, .lids = 1};
    default: return {.smile = rest};
  }
}

// Phrases with pauses between them, and no two syllables alike.
void Face::Speak(Look& look) const {
  const float phrase = Clamp01(1.5f * std::sin(clock * 1.3f + rest * 20) + 0.9f);
  const float syllable = std::abs(std::sin(clock * kSyllables * kPi)) * (0.7f + 0.3f * std::sin(clock * 5.1f));
  look.open = 0.8f * phrase * syllable;
  look.wide += 0.5f * phrase * std::sin(clock * 7.7f);
  look.brows += 0.35f * phrase * std::sin(clock * 1.9f);
}

// Eyes jump from one thing to the next, and mostly back to who or what is ahead.
void Face::LookAbout() {
  untilGlance -= Time().Delta();
  if (untilGlance <= 0) {
    const bool looksAhead = chance.Value() < 0.55f;
    glance = looksAhead ? Vec2{0, 0} : Vec2{chance.Range(-1.f, 1.f), chance.Range(-0.5f, 0.3f)};
    untilGlance = mood == Mood::Afraid ? chance.Range(0.2f, 0.7f) : chance.Range(0.6f, 2.8f);
  }
  gaze = gaze + (glance - gaze) * Clamp01(kTurnsOfEyes * Time().Delta());
}

void Face::OnLateFrame() {
  if (!animator || animator->speed == 0) return;  // statues
  // The film of a shot, which slows all else, would end before he knew.
  const float passed = Time().Delta() * (gaspLeft > 0 ? KillMgr::RealTimePace() : 1);
  clock += passed;
  if (clip != animator->ClipName()) {
    clip = animator->ClipName();
    mood = MoodOf(clip);
    isDying = AnimId(clip).family == StateID::Die;
  }
  gaspLeft -= passed;
  const bool hasFallen = isDying && animator->NormalizedTime() > kShareOfFall;
  const bool isLimp = hasFallen || !animator->IsEnabled();
  Look look = LookOf(gaspLeft > 0 ? Mood::Hurt : isLimp ? Mood::Limp : mood);
  const bool speaks = !isLimp && gaspLeft <= 0 && (mood == Mood::Talking || mood == Mood::Scolding);
  if (speaks) Speak(look);

  const float share = Clamp01(passed / (speaks ? kSecondsToChange / 4 : kSecondsToChange));
  const auto change = [share](float& value, float goal) { value += (goal - value) * share; };
  change(shown.open, look.open);
  change(shown.wide, look.wide);
  change(shown.smile, look.smile);
  change(shown.brows, look.brows);
  change(shown.lids, look.lids);
  change(shown.worry, look.worry);

  float lids = shown.lids;
  if (!isLimp) {
    LookAbout();
    untilBlink -= passed;
    if (untilBlink < 0) lids = std::max(lids, std::sin(-untilBlink / kSecondsOfBlink * kPi));
    if (untilBlink < -kSecondsOfBlink) untilBlink = chance.Range(1.5f, 5.5f);
  }
  if (bodies.empty() || !bodies.front()) {  // a duellist changes his clothes
    bodies.clear();
    for (SkinnedMeshRenderer* const body : Object().FindAllBelow<SkinnedMeshRenderer>()) bodies.emplace_back(body);
  }
  const Vec4 mouthAndBrows{shown.open, shown.wide, shown.smile, shown.brows};
  for (const Ref<SkinnedMeshRenderer>& body : bodies) {
    if (body) body->features = {mouthAndBrows, {lids, shown.worry, gaze.x, gaze.y}};
  }
}
