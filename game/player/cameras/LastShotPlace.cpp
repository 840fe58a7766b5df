#include "game/player/cameras/LastShotPlace.h"

#include <algorithm>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/cameras/LastWord.h"
#include "game/player/cameras/LyingFigure.h"
#include "game/player/cameras/PlaceSearch.h"

namespace {

using Extent = LastShotPlace::Extent;

constexpr int kTurnStep = 20;

// A kind of picture: where the camera may stand, in metres from him, and between which turns from the end where his
// head is. Each mission has its own favourite. All but the one from above are low enough for a horizon.
struct Kind {
  float nearestHead;  // degrees
  float farthestFromHead;
  float aside;
  float above;
  float size;  // of what the picture shows at least
  Extent extent = Extent::Whole;
  float cost = 0;
};
constexpr Kind kKinds[] = {{72, 120, 1.2f, 0.32f, 0.56f, Extent::Bust},       // beside his face, near the ground
                           {48, 78, 1.3f, 0.4f, 0.58f, Extent::Bust},         // all his length behind his face
                           {55, 115, 1.7f, 0.42f, 0.72f},                     // as one who comes upon him sees him
                           {60, 115, 1.25f, 0.52f, 0.6f, Extent::Bust},       // over an arm that he has flung up
                           {60, 115, 1.2f, 0.68f, 0.62f, Extent::Bust, 4},    // likewise
                           {40, 130, 0.8f, 1.7f, 0.8f, Extent::Whole, 110}};  // from above, where walls are near
constexpr int kFavourites = 2;                                                // the first of them
constexpr float kSizeOfSitter = 0.75f;
constexpr float kFartherFromSitter = 1.6f;  // whose legs come towards the lens
constexpr int kWithBackdrop = 0;            // that the mission names: of those, the one with most of the place
constexpr float kLongLens = 2.2f;           // and from so many times as far, which brings the two together
// Where none of them is good.
constexpr Kind kLastResorts[] = {
    {0, 180, 2.4f, 0.9f, 0.9f, Extent::Whole, 36}, {0, 180, 1.9f, 0.65f, 0.9f, Extent::Whole, 37},
    {0, 180, 1.9f, 1.3f, 0.9f, Extent::Whole, 45}, {0, 180, 1.1f, 2.6f, 1.15f, Extent::Whole, 90},
    {0, 180, 4.5f, 3.6f, 1.5f, Extent::Whole, 75}, {0, 180, 3, 5.5f, 1.6f, Extent::Whole, 100}};
constexpr float kCostOfOtherKind = 22;
constexpr float kCostOfSoles = 40;  // they would hide his face
constexpr float kSideOn = 78;       // likewise: he would lie there like a log, where he could lead into the place
constexpr float kCostOfSideOn = 32;
constexpr float kSteep = 0.5f;  // above him by aside: the picture ends at the knees of who stands behind him
constexpr float kCostOfSteepWithCompany = 45;
// On the line of the shot, which was open, as through a long lens.
constexpr float kMetresOnLine[] = {7, 12, 20, 35};
constexpr float kSizeOnLine = 1.9f;
constexpr float kCostOfLine = 12;
constexpr float kCostOfSteepLine = 70;  // if it comes from right above: one sees only what he lies on
constexpr float kBackdropHeight = 0.7f;

// What a place is worth.
constexpr float kWorthOfFace = 140;
constexpr float kFaceInProfile = 0.6f;  // the cosine of the angle from which one knows him; more is worth no more
constexpr float kFaceCovered = -0.8f;   // as if he looked away
constexpr float kCostOfUpsideDown = 110;
constexpr float kUpsideDown = 0.35f;  // the cosine of the angle from his crown: there a face begins to be hard to read
constexpr float kWorthOfSight = 12;
constexpr float kWorthOfWhole = 220;
constexpr float kWorthOfOpenView = 170;
constexpr float kWorthOfClearHead = 60;
constexpr float kWorthOfClearChest = 25;
constexpr float kWorthOfDepth = 60;  // behind him; from above, one sees only what he lies on
constexpr float kWorthOfLongLens = 10;
constexpr float kWorthOfNamedBackdrop = 70;  // by the mission
constexpr float kWorthOfBackdropInMiddle = 25;
constexpr float kWorthOfHeadAtSide = 8;         // that the mission prefers
constexpr float kWorthOfSameSide = 4;           // as the picture before
constexpr float kWorthOfSameHeading = 55;       // likewise: whoever falls to the left doesn't lie to the right
constexpr float kHeadingBeforeBackdrop = 0.4f;  // of that, where the mission says what is to be seen behind him
constexpr float kWorthOfOpenSide = 5;

// What can be told without looking for what stands before him.
std::vector<LastShotPlace> PlacesAbout(const LyingFigure& figure, const SceneObject* backdrop, float size,
                                       const LastShotPlace::Previous& previous, int taste) {
  const Vec3 trunk = figure.trunk;
  const Vec3 along = Normalize(Flat(figure.body.front().center - figure.body.back().center));
  const Kind& favourite = kKinds[backdrop ? kWithBackdrop : taste % kFavourites];
  const auto* const tableau = figure.person.Object().Find<Tableau>();
  const Vec3 openSide = tableau ? tableau->OpenSide() : Vec3::Zero;
  const Vec3 toBackdrop = backdrop ? Normalize(Flat(backdrop->Position() - trunk)) : Vec3::Zero;
  const float headSide = LastShotPlace::HeadIn(taste) == Tableau::HeadAt::Left ? 1 : -1;
  const bool isSitting = figure.IsSitting();
  const bool hasCompany = LastWord::IsAwaited();  // behind a small star he would be the larger one
  // From beside his head one sees as well as from square to him which way he lies.
  constexpr float kTellsHeading = 1.7f;
  std::vector<LastShotPlace> places;
  const auto consider = [&](Vec3 place, float shown, Extent extent, float worth) {
    if (!Vantage::HasRoom(place)) return;
    const Vec3 toPlace = Normalize(place - figure.body.front().center);
    const float most = Lerp(kFaceInProfile, kFaceCovered, figure.ShareOfFaceCovered(place));
    worth += kWorthOfFace * std::min(Dot(figure.GazeTowards(place), toPlace), most);
    worth -= kCostOfUpsideDown * std::max(0.0f, Dot(figure.Crown(), toPlace) - kUpsideDown);
    places.push_back({place, shown, extent, worth});
  };
  const Quat first = backdrop ? Quat::LookRotation(-toBackdrop) : Quat();
  for (int turn = 0; turn < 360; turn += kTurnStep) {
    const Vec3 side = first * Quat::Euler(0, static_cast<float>(turn), 0) * Vec3::Forward;
    const float depth = Vantage::DepthBehind(trunk + Vec3::Up * kBackdropHeight, -side);
    const float toHead = Angle(side, along);
    const float across = Dot(along, Cross(Vec3::Up, side));
    const float told = !backdrop && toHead < 90 ? Clamp(kTellsHeading * across, -1, 1) : across;
    const float worthOfSide =
        kWorthOfHeadAtSide * headSide * across + LastShotPlace::WorthOfHeading(previous, told, backdrop) +
        kWorthOfSameSide * Dot(side, Normalize(Flat(previous.eye - trunk))) + kWorthOfOpenSide * Dot(side, openSide) -
        kWorthOfNamedBackdrop * Dot(side, toBackdrop) - (backdrop && turn == 0 ? kWorthOfBackdropInMiddle : 0);
    const auto stand = [&](const Kind& kind, float cost) {
      // Who sits is best seen from his feet.
      if (!isSitting && (toHead < kind.nearestHead || toHead > kind.farthestFromHead)) return;
      if (!isSitting && !backdrop && kind.extent == Extent::Whole && toHead > kSideOn) cost += kCostOfSideOn;
      if (hasCompany && kind.above > kSteep * kind.aside) cost += kCostOfSteepWithCompany;
      if (kind.extent == Extent::Whole && figure.ShowsSoles(figure.body[1].center + side)) cost += kCostOfSoles;
      const float worthOfBackdrop = kWorthOfDepth * depth * std::max(0.0f, 1 - kind.above / kind.aside);
      const float shown = isSitting ? std::max(kind.size, kSizeOfSitter) : kind.size;
      const float metres = isSitting ? kFartherFromSitter * size : size;
      const Vec3 offset = (side * kind.aside + Vec3::Up * kind.above) * metres;
      const Extent extent = isSitting ? Extent::Whole : kind.extent;
      consider(trunk + offset, shown * size, extent, worthOfSide + worthOfBackdrop - cost);
      if (!backdrop || &kind != &favourite || hasCompany) return;
      const Vec3 farther = (side * (kind.aside * kLongLens) + Vec3::Up * kind.above) * size;
      consider(trunk + farther, shown * size, extent, worthOfSide + worthOfBackdrop - cost + kWorthOfLongLens);
    };
    for (const Kind& kind : kKinds) stand(kind, kind.cost + (&kind == &favourite ? 0 : kCostOfOtherKind));
    for (const Kind& kind : kLastResorts) stand(kind, kCostOfOtherKind + kind.cost);
  }
  if (const Ref<PlayerController> player = PlayerController::Instance; player && player->playerCamera) {
    const Vec3 line = player->playerCamera->Object().Position() - trunk;
    for (const float metres : kMetresOnLine) {
      if (metres < Length(line)) {
        const float cost = kCostOfLine + kCostOfSteepLine * Normalize(line).y;
        consider(trunk + Normalize(line) * metres, kSizeOnLine, Extent::Whole, -cost);
      }
    }
  }
  return places;
}

}  // namespace

std::optional<LastShotPlace> LastShotPlace::For(const LyingFigure& figure, const SceneObject* backdrop, float size,
                                                const Previous& previous, int taste) {
  return PlaceSearch::Best(
      PlacesAbout(figure, backdrop, size, previous, taste), -kInfinity,
      {[&](LastShotPlace& one) {
         const float seen = figure.ShareSeen(one.place);
         one.worth -= seen < kLeastOfHimSeen ? kInfinity : kWorthOfSight * (1 - seen);
       },
       [&](LastShotPlace& one) {
         one.worth -= kWorthOfSight * 2 * Vantage::ShareBehindPeople(one.place, figure.body, figure.person);
       },
       [&](LastShotPlace& one) {
         constexpr float kAboutHead = 0.27f;
         constexpr float kAboutChest = 0.35f;
         one.worth -= kWorthOfClearHead * Vantage::ShareHiddenAbout(one.place, figure.body.front().center, kAboutHead) +
                      kWorthOfClearChest * Vantage::ShareHiddenAbout(one.place, figure.trunk, kAboutChest);
       },
       [&](LastShotPlace& one) { one.worth -= kWorthOfWhole * figure.ShareCrossed(one.place); },
       [&](LastShotPlace& one) {
         const Vec3 lowest = figure.IsSitting() ? figure.body[1].center : figure.trunk;  // that must be clear
         one.worth -= kWorthOfOpenView * ShareOfForeground(one.place, lowest, one.size);
       }});
}

float LastShotPlace::WorthOfHeading(const Previous& previous, float heading, bool hasBackdrop) {
  return kWorthOfSameHeading * (hasBackdrop ? kHeadingBeforeBackdrop : 1) * previous.heading * heading;
}

// Which way round he lies changes more slowly than the kinds of pictures.
Tableau::HeadAt LastShotPlace::HeadIn(int taste) {
  return taste / 2 % 2 == 0 ? Tableau::HeadAt::Left : Tableau::HeadAt::Right;
}

int LastShotPlace::TasteInPoses(int taste) { return taste + taste / kFavourites; }

float LastShotPlace::ShareOfForeground(Vec3 place, Vec3 subject, float size) {
  constexpr float kAspect = 1.78f;
  return Vantage::ShareOfForeground(place, subject, size * kHalfHeight / Distance(place, subject), kAspect);
}
