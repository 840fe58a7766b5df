/*
 * Works out a person's expression each frame and hands it to his meshes as a set of numbers. The
 * clip that plays gives a mood, which a gasp, limpness or alarm can override. The mood picks a
 * target look, often from the temper he was given at the start, and the shown look eases towards
 * it. Turning the head, glancing and blinking run beside that on their own timers. The head turns
 * before the pupils are aimed, since they only make up for what it leaves.
 */
#include "game/npc/Face.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <ranges>
#include <string_view>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/npc/AnimId.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"

namespace {

// Not a fixed length: each frame closes passed / 0.18 of the gap that is left, about a tenth at 60
// frames a second, so a change starts fast and ends softly.
constexpr float kSecondsToChange = 0.18f;
constexpr float kSecondsOfGasp = 1.4f;
constexpr float kSecondsOfSurprise = 0.45f;  // its first part, before it hurts
constexpr float kSecondsOfBlink = 0.16f;
constexpr float kShareOfFall = 0.5f;     // after which a dying face goes slack
constexpr float kTurnsOfEyes = 14;       // a second
// Something 0.2 aside moves the pupils by 0.76. The limit of 1.6 is reached at about 0.42 aside,
// but already at 0.22 up or down.
constexpr Vec2 kGazeOfSine{3.8f, 7.2f};  // from how far aside and up something is, to how far the pupils move
constexpr float kFarthestGaze = 1.6f;
constexpr float kSyllables = 4.3f;  // a second

// Between blends just what is listed here. A feature left out would stay at its default in each
// blended look, whatever the tempers say.
constexpr float Face::Look::*kParts[] = {&Face::Look::open, &Face::Look::wide,  &Face::Look::smile,  &Face::Look::brows,
                                         &Face::Look::lids, &Face::Look::worry, &Face::Look::squint, &Face::Look::sneer,
                                         &Face::Look::skew, &Face::Look::cock};

Face::Look Between(const Face::Look& from, const Face::Look& to, float share) {
  Face::Look look;
  for (const auto part : kParts) look.*part = Lerp(from.*part, to.*part, share);
  return look;
}

}  // namespace

struct Face::Temper {
  Look calm, aiming, afraid, hurt, dead;
};

namespace {

// Chosen by index with a seeded draw, so adding, removing or moving a temper gives many people
// another face. Designators have to keep the order in which Look declares its fields.
constexpr std::array<Face::Temper, 6> kTempers = {{
    {// kind
     .calm = {.smile = 0.55f, .brows = 0.15f, .squint = 0.3f},
     .aiming = {.wide = -0.5f, .brows = -0.7f, .squint = 0.6f},
     .afraid = {.open = 0.55f, .wide = -0.35f, .smile = -0.5f, .brows = 1, .lids = -1, .worry = 1},
     .hurt = {.open = 0.4f, .wide = 0.8f, .smile = -0.7f, .brows = -0.8f, .lids = 0.85f, .worry = 0.7f, .squint = 1},
     .dead = {.open = 0.2f, .wide = -0.35f, .smile = -0.15f, .lids = 0.75f}},
    {// stern
     .calm = {.smile = -0.45f, .brows = -0.55f, .lids = 0.08f},
     .aiming = {.wide = 0.3f, .smile = -0.5f, .brows = -1, .squint = 0.7f, .sneer = 0.6f},
     .afraid = {.open = 0.3f, .wide = 0.8f, .smile = -1, .brows = 0.3f, .lids = -0.8f, .worry = 0.9f, .sneer = 0.4f},
     .hurt = {.open = 0.2f, .wide = 1, .smile = -0.8f, .brows = -1, .lids = 0.6f, .squint = 0.8f, .sneer = 1},
     .dead = {.open = 0.15f, .wide = -0.35f, .smile = -0.2f, .lids = 0.55f}},
    {// tired
     .calm = {.smile = -0.3f, .lids = 0.35f, .worry = 0.25f},
     .aiming = {.smile = -0.3f, .brows = -0.6f, .lids = 0.3f, .squint = 0.4f},
     .afraid = {.open = 0.4f, .smile = -0.8f, .brows = 0.8f, .lids = -0.7f, .worry = 1},
     .hurt = {.open = 0.55f, .wide = 0.1f, .smile = -0.5f, .brows = 0.2f, .lids = 0.8f, .worry = 1},
     .dead = {.open = 0.26f, .wide = -0.35f, .smile = -0.2f, .lids = 0.65f}},
    {// anxious
     .calm = {.wide = -0.25f, .smile = -0.2f, .lids = -0.2f, .worry = 0.6f},
     .aiming = {.wide = 0.4f, .smile = -0.6f, .brows = -0.4f, .worry = 0.9f, .squint = 0.3f},
     .afraid = {.open = 0.85f, .wide = -0.1f, .smile = -0.4f, .brows = 1, .lids = -1, .worry = 1},
     .hurt = {.open = 0.75f, .wide = 0.3f, .smile = -0.6f, .brows = 0.5f, .lids = -0.5f, .worry = 1},
     .dead = {.open = 0.23f, .wide = -0.35f, .smile = -0.25f, .brows = 0.2f, .lids = 0.6f, .worry = 0.3f}},
    {// proud
     .calm = {.smile = -0.3f, .brows = 0.15f, .lids = 0.25f, .cock = 0.45f},
     .aiming = {.smile = -0.5f, .brows = -0.7f, .lids = 0.15f, .squint = 0.4f, .cock = 0.6f},
     .afraid = {.open = 0.15f, .wide = 0.5f, .smile = -1, .brows = 0.7f, .lids = -1, .worry = 0.8f},
     .hurt = {.open = 0.25f, .wide = 0.6f, .smile = -1, .brows = -0.6f, .lids = 0.4f, .sneer = 0.8f, .cock = 0.5f},
     .dead = {.open = 0.13f, .wide = -0.35f, .smile = -0.25f, .lids = 0.55f, .cock = 0.2f}},
    {// sly
     .calm = {.smile = 0.25f, .brows = -0.1f, .squint = 0.4f, .skew = 0.7f, .cock = 0.4f},
     .aiming = {.smile = 0.4f, .brows = -0.8f, .squint = 0.8f, .skew = 0.9f},
     .afraid = {.open = 0.35f, .wide = 0.2f, .smile = -0.8f, .brows = 0.9f, .lids = -0.9f, .worry = 0.7f, .skew = 0.4f},
     .hurt = {.open = 0.35f, .wide = 0.7f, .smile = -0.4f, .brows = -0.9f, .lids = 0.7f, .squint = 0.8f, .skew = 0.9f},
     .dead = {.open = 0.18f, .wide = -0.35f, .smile = -0.2f, .lids = 0.6f, .skew = 0.2f}},
}};

}  // namespace

void Face::OnStart() {
  animator = Object().Find<Animator>();
  // The names from here up to the root make the seed, so the same person in the same place gets
  // the same temper, side and rhythm of blinks each time he is set up. The draws below share one
  // sequence: a new one between them changes those after it.
  for (const SceneObject* node = &Object(); node; node = node->Parent()) whose += node->name;
  chance.Seed(std::hash<std::string>()(whose));
  temper = &kTempers[chance.Range(0, static_cast<int>(kTempers.size()))];
  // Which way a crooked mouth and a cocked brow go.
  side = chance.Value() < 0.5f ? -1.f : 1.f;
  untilBlink = chance.Range(0.f, 4.f);
}

// A second gasp starts the time over instead of adding to it: 0.45 s of surprise, then 0.95 s of
// pain.
void Face::Gasp() { gaspLeft = kSecondsOfGasp; }

// What a clip shows, where that is more than its family tells. `content/art/people/README.md` lists them.
Face::Mood Face::MoodOf(const std::string& clip) {
  // Exact ids come before the prefixes and the family below, so a clip listed here can differ from
  // the rest of its family.
  constexpr std::pair<Mood, std::string_view> kMoods[] = {
      {Mood::Wary, "103|111|115|207|646|648|650|805"},
      {Mood::Intent, "104|112|113|114|117|206"},
      {Mood::Talking, "208|604|605|606|612"},
      {Mood::Scolding, "636|311|312"},
      {Mood::Afraid, "213|616|617|618|619|637|642|643|644|645|647|649|803"},
      {Mood::Hurt, "601"},
      {Mood::Cheerful, "620|621|622|spin"},
      {Mood::Asleep, "627|651|652|653"}};
  for (const auto& [mood, clips] : kMoods) {
    for (const auto each : std::views::split(clips, '|')) {
      if (std::ranges::equal(each, clip)) return mood;
    }
  }
  if (clip.starts_with("special")) return Mood::Cheerful;
  // Has to be asked before "win", which would match these clips too.
  if (clip.starts_with("win_barely")) return Mood::Relieved;
  if (clip.starts_with("win")) return Mood::Triumphant;
  if (clip.starts_with("fail")) return Mood::Beaten;
  switch (AnimId(clip).family) {
    case StateID::Attack: return Mood::Intent;
    case StateID::Hurt:
    case StateID::Die: return Mood::Hurt;
    case StateID::Drop: return Mood::Afraid;
    default: return Mood::Calm;
  }
}

// Whoever has heard a shot is no longer at ease, even if he still stands there as before.
Face::Mood Face::PresentMood() const {
  // Pain shows only through a face at ease or on guard; a stronger mood, or talk, keeps its own
  // look.
  if (isInPain && (mood == Mood::Calm || mood == Mood::Wary)) return Mood::Hurt;
  if (mood != Mood::Calm && mood != Mood::Talking) return mood;
  const auto* const body = Object().Find<NpcModelController>();
  const bool isAlarmed = body && body->npcCtrl && body->npcCtrl->EffectedPanic();
  // Alarm replaces Talking as well, and with that the lips stop, since only the moods Talking and
  // Scolding speak.
  return isAlarmed ? Mood::Wary : mood;
}

Face::Look Face::LookOfWinner(bool isRelieved) const {
  constexpr Look kJoy{.open = 0.2f, .wide = 0.8f, .smile = 0.75f, .brows = 0.25f, .squint = 0.5f};
  constexpr Look kSigh{.open = 0.25f, .wide = -0.4f, .brows = 0.45f, .lids = 0.55f, .worry = 0.8f};
  constexpr float kAfterglow = 0.45f;
  const float seen = animator->NormalizedTime();
  // From 0.62 to 0.87 of the clip the joy dies down, but only by 0.55: the remaining 0.45 stays on
  // his face to the end.
  const float fades = SmoothStep(Clamp01((seen - 0.62f) / 0.25f));
  const Look before = isRelieved ? kSigh : atEase.value_or(temper->calm);
  // A sure winner lights up between 0.08 and 0.26 of the clip, a relieved one between 0.5 and
  // 0.68, after his sigh.
  const float lightsUp = SmoothStep(Clamp01((seen - (isRelieved ? 0.5f : 0.08f)) / 0.18f));
  const Look joy = Between(before, joyful.value_or(kJoy), lightsUp);
  return Between(joy, atEase.value_or(temper->calm), (1 - kAfterglow) * fades);
}

Face::Look Face::LookOf(Mood shownMood) const {
  switch (shownMood) {
    case Mood::Wary: return {.smile = -0.4f, .brows = -0.5f, .lids = 0.1f, .squint = 0.6f, .cock = 0.7f};
    case Mood::Intent: return temper->aiming;
    case Mood::Cheerful: return {.open = 0.4f, .wide = 0.7f, .smile = 1, .brows = 0.3f, .lids = 0.15f, .squint = 0.9f};
    case Mood::Triumphant: return LookOfWinner(/*isRelieved=*/false);
    case Mood::Relieved: return LookOfWinner(/*isRelieved=*/true);
    case Mood::Scolding: return {.wide = 0.3f, .smile = -0.6f, .brows = -1, .squint = 0.4f, .sneer = 0.8f};
    case Mood::Afraid: return temper->afraid;
    case Mood::Struck: return {.open = 0.45f, .wide = 0.2f, .brows = 1, .lids = -1, .worry = 0.5f};
    case Mood::Hurt: return temper->hurt;
    // Here and for the calm and joyful looks, one set for this person goes before that of his
    // temper or the common one.
    case Mood::Limp: return dead.value_or(temper->dead);
    case Mood::Beaten: return {.smile = -0.9f, .lids = 0.35f, .worry = 0.8f};
    case Mood::Asleep: return {.smile = temper->calm.smile, .lids = 1};
    default: return atEase.value_or(temper->calm);
  }
}

// His fall may have met something, and left his clip, before that has shown him dead.
bool Face::HasGoneLimp() const {
  const auto* const body = Object().Find<NpcModelController>();
  const bool hasFallen = isDying && animator->NormalizedTime() > kShareOfFall;
  return isSlack || hasFallen || !animator->IsEnabled() || (body && body->state == RagdollState::Ragdolled);
}

// Phrases with pauses between them, and no two syllables alike.
void Face::Speak(Look& look) const {
  // Below a sine of -0.6 this is 0 and the mouth rests, for about 1.4 s of each 4.8 s. The smile
  // of his temper shifts the phase, so that people of different tempers don't talk in step.
  const float phrase = Clamp01(1.5f * std::sin(clock * 1.3f + temper->calm.smile * 20) + 0.9f);
  const float syllable = std::abs(std::sin(clock * kSyllables * kPi)) * (0.7f + 0.3f * std::sin(clock * 5.1f));
  // The mouth's opening is replaced, while width and brows are added to, so a scolding face still
  // frowns as it speaks.
  look.open = 0.8f * phrase * syllable;
  look.wide += 0.5f * phrase * std::sin(clock * 7.7f);
  look.brows += 0.35f * phrase * std::sin(clock * 1.9f);
}

// Eyes jump from one thing to the next, and mostly back to who or what is ahead. Who aims looks at nothing else.
void Face::LookAbout(float seconds) {
  untilGlance -= seconds;
  if (untilGlance <= 0) {
    const bool looksAhead = mood == Mood::Intent || chance.Value() < (watched ? 0.85f : 0.55f);
    // An offset from whatever he watches, not a direction of its own: zero means straight at it,
    // or straight ahead if there is nothing.
    glance = looksAhead ? Vec2{0, 0} : Vec2{chance.Range(-1.f, 1.f), chance.Range(-0.5f, 0.3f)};
    untilGlance = mood == Mood::Afraid ? chance.Range(0.2f, 0.7f) : chance.Range(0.6f, 2.8f);
  }
  // The clamp keeps a long frame from carrying the eyes past their goal.
  gaze = gaze + (GazeAtWatched() + glance - gaze) * Clamp01(kTurnsOfEyes * seconds);
}

void Face::TurnHead(float seconds) {
  constexpr float kSecondsToTurn = 0.7f;
  constexpr float kShareOfNeck = 0.3f;
  // Comes before anything is measured, and also when nobody is watched: the turn has to start from
  // the clip's own pose, or it would add up from frame to frame.
  pose.TakeBack();
  turned = MoveTowards(turned, watched ? attention : 0, seconds / kSecondsToTurn);
  const SceneObject* const eyes = turned > 0 && watched ? animator->Bone("eyes") : nullptr;
  if (!eyes) return;
  const Quat turn = Quat::FromTo(eyes->Forward(), watched->Position() - eyes->Position());
  // Neck and head share one turn: for something 60 degrees aside, at full attention, 18 fall to
  // the neck and 42 to the head.
  pose.Turn(*animator, HumanBone::Neck, Slerp({}, turn, turned * kShareOfNeck));
  pose.Turn(*animator, HumanBone::Head, Slerp({}, turn, turned * (1 - kShareOfNeck)));
}

Vec2 Face::GazeAtWatched() const {
  const SceneObject* const eyes = watched ? animator->Bone("eyes") : nullptr;
  if (!eyes) return {0, 0};
  const Vec3 way = Inverse(eyes->Rotation()) * Normalize(watched->Position() - eyes->Position());
  const Vec2 turned{way.x * kGazeOfSine.x, way.y * kGazeOfSine.y};
  // What is out of reach is given up, not followed to the limit: at 0.3 aside the pupils move by
  // 1.14, at 0.5 they would need 1.9 and look straight ahead instead.
  const bool isWithinReach = way.z > 0 && std::abs(turned.x) < kFarthestGaze && std::abs(turned.y) < kFarthestGaze;
  return isWithinReach ? turned : Vec2{0, 0};
}

void Face::OnLateFrame() {
  if (!animator || (animator->speed == 0 && !isAghast)) return;  // statues
  // The film of a shot, which slows all else, would end before he knew.
  const float passed = Time().Delta() * (gaspLeft > 0 || isAghast ? KillMgr::RealTimePace() : 1);
  clock += passed;
  TurnHead(passed);
  // Mood and isDying are worked out only when the clip changes, and hold until the next one.
  if (clip != animator->ClipName()) {
    clip = animator->ClipName();
    mood = MoodOf(clip);
    isDying = AnimId(clip).family == StateID::Die;
  }
  gaspLeft -= passed;
  const bool isLimp = HasGoneLimp();
  // The first that applies wins. A gasp goes before limpness, so one who is shot dead still shows
  // surprise and pain before his face goes slack; isSlack skips even that. Being aghast gives way
  // to both.
  const Mood seen = isSlack                                          ? Mood::Limp
                    : gaspLeft > kSecondsOfGasp - kSecondsOfSurprise ? Mood::Struck
                    : gaspLeft > 0                                   ? Mood::Hurt
                    : isLimp                                         ? Mood::Limp
                    : isAghast                                       ? Mood::Struck
                                                                     : PresentMood();
  Look look = LookOf(seen);
  const bool speaks = seen == Mood::Talking || seen == Mood::Scolding;
  if (speaks) Speak(look);

  // Speech eases four times as fast: a syllable lasts about 0.23 s, and at the usual pace the lips
  // would hardly move.
  const float share = Clamp01(passed / (speaks ? kSecondsToChange / 4 : kSecondsToChange));
  // Mirrored in the target, before the blend. The shown look is already mirrored, and turning it
  // over again would flip it each frame.
  look.skew *= side;
  look.cock *= side;
  shown = Between(shown, look, share);

  // The blink goes into this copy only. In the shown look it would be blended into the next frames
  // and leave the lids heavy.
  float lids = shown.lids;
  // Once he is limp the eyes stay as they last looked, and no blink begins or ends.
  if (!isLimp) {
    LookAbout(passed);
    untilBlink -= passed;
    // Who aims doesn't blink, nor anybody in slow motion: his eyes would stay shut for a good part of the film.
    if (seen == Mood::Intent || KillMgr::IsSlowMotion()) untilBlink = std::max(untilBlink, 0.0f);
    // Below zero the timer measures the blink itself: at -0.08 the sine is 1 and the eyes are
    // shut, at -0.16 they are open again. The larger value wins, so a blink never lifts lids that
    // already hang lower.
    if (untilBlink < 0) lids = std::max(lids, std::sin(-untilBlink / kSecondsOfBlink * kPi));
    if (untilBlink < -kSecondsOfBlink) untilBlink = chance.Range(1.5f, 5.5f);
  }
  // If the first mesh is gone, all are looked up again; while none is found, that happens each
  // frame.
  if (bodies.empty() || !bodies.front()) {  // a duellist changes his clothes
    bodies.clear();
    for (SkinnedMeshRenderer* const body : Object().FindAllBelow<SkinnedMeshRenderer>()) bodies.emplace_back(body);
  }
  const Vec4 mouthAndBrows{shown.open, shown.wide, shown.smile, shown.brows};
  const Vec4 rest{shown.squint, shown.sneer, shown.skew, shown.cock};
  for (const Ref<SkinnedMeshRenderer>& body : bodies) {
    // The places within the three vectors are fixed for whoever reads the features. The lids come
    // from the copy with the blink, and the gaze travels beside them.
    if (body) body->features = {mouthAndBrows, {lids, shown.worry, gaze.x, gaze.y}, rest};
  }
}
