// The part of RacingCtrl that lays the road ahead of the car, and brings to life what stands on it.

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/scene/Clone.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameManager.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "game/modes/racing/road/RacingEffectCtrl.h"
#include "game/modes/racing/road/RacingObstacleCtrl.h"
#include "game/modes/racing/road/RacingObstaclePass.h"
#include "game/modes/racing/road/RacingStageCtrl.h"
#include "game/modes/racing/road/RacingTrackCtrl.h"
#include "game/modes/racing/windows/RacingFightPanel.h"
#include "game/modes/racing/zombies/RacingZombieCtrl.h"
#include "game/progression/VariousTimesManager.h"

namespace {

// TrackLength adds the same kStart, so the road laid and its measured length begin at one z.
constexpr Vec3 kRoadStart{0, 0, RoadJourney::kStart};
constexpr const char* kBurstTip = "tip038";

bool IsLowQuality() { return GameManager::Instance().PictureQuality() == PictureQualityType::Low; }

template <class Thing>
void Enlist(std::vector<Ref<Thing>>& list, Thing& thing) {
  // A thing whose apply is false stays off the list, and registering one twice leaves a single
  // entry.
  if (thing.apply && std::ranges::find(list, Ref(&thing)) == list.end()) list.emplace_back(&thing);
}

// Those that have been destroyed without a word go too.
template <class Thing>
void Strike(std::vector<Ref<Thing>>& list, const Thing& thing) {
  std::erase_if(list, [&](const Ref<Thing>& each) { return !each || each.Get() == &thing; });
}

}  // namespace

float RacingCtrl::GetViewObj() {
  return IsLowQuality() ? ConstsHelper::RACING_VIEW_OBJ_MIN : ConstsHelper::RACING_VIEW_OBJ_MAX;
}

// CameraRacing reads this once, in OnStart, for its clipping, while OnStep asks GetViewObj anew at
// each step.
float RacingCtrl::GetViewDis() {
  return IsLowQuality() ? ConstsHelper::RACING_VIEW_DISTANCE_MIN : ConstsHelper::RACING_VIEW_DISTANCE_MAX;
}

// False outside the Sniping state or without a car, so nothing counts as left behind then.
bool RacingCtrl::IsLeftBehind(const SceneObject& thing) {
  return IsSniping() && Instance && Instance->carCtrl &&
         thing.Position().z < Instance->carCtrl->Object().Position().z - kKeptBehind;
}

void RacingCtrl::LoadScene() {
  // TryLoadScene adds one piece at most and does nothing once the road is full or the stages have
  // run out, so a few calls too many do no harm.
  for (size_t i = 0; i < trackVisableCount; ++i) TryLoadScene();
}

void RacingCtrl::TryLoadScene() {
  const RacingStageCtrl* const next = trackList.size() < trackVisableCount ? GetRacingStageObj() : nullptr;
  if (!next) return;

  // A new piece joins the end of the last one, so trackList has to stay in road order, with the
  // farthest piece at the back.
  const Vec3 start = trackList.empty() ? kRoadStart : trackList.back()->End();
  // This copy of the stage is only a source: its track, zombies, obstacles and effects are copied
  // out of it, and then it is destroyed.
  RacingStageCtrl& stage = *Clone(next->Object(), &Object(), start).Find<RacingStageCtrl>();
  if (RacingTrackCtrl* const track = stage.CopyTrack(*this)) trackList.emplace_back(track);
  stage.CopyZombies(*this);
  stage.CopyObstacles(*this);
  stage.CopyEffects(*this);
  // Also the index of the next stage in a finite race, so it goes up even when the stage gave no
  // track.
  ++stageCount;
  DebugUtil::Log("{0}___{1}", stageCount, stage.Object().name);
  Destroy(stage.Object());
}

const RacingStageCtrl* RacingCtrl::GetRacingStageObj() const {
  if (stageElements.empty()) return nullptr;
  if (!infinite) {
    const auto& stages = stageElements.front().stageList;
    // A finite race takes its stages in order and then gets null, which stops the laying: with
    // five stages, a stageCount of 5 yields none.
    return stageCount < std::ssize(stages) ? stages[stageCount].Get() : nullptr;
  }

  const int number = stageCount + 1;
  // Bands must rise by index, and each holds until the next begins. With indices 1, 4 and 9, stage
  // number 5 falls into the second band; from 9 on no pair matches, and the last band serves for
  // good.
  const auto band = std::ranges::adjacent_find(stageElements, [number](const auto& one, const auto& following) {
    return one.index <= number && number < following.index;
  });
  const auto& stages = (band == stageElements.end() ? stageElements.back() : *band).stageList;
  return stages.empty() ? nullptr : stages[Random().Index(stages.size())].Get();
}

// Where the finish lies, for a finite race with at least one piece laid. With five stages, pieces
// of 100 and a finish 60 into the last, it is kStart + 460. A finish that is switched off counts
// too.
float RacingCtrl::TrackLength() const {
  const auto& stages = stageElements.front().stageList;
  const RacingObstaclePass* const finish = stages.back()->Object().FindBelow<RacingObstaclePass>(Inactive::Include);
  const float piece = trackList.front()->EndPoint->LocalPosition().z;  // all are alike
  return RoadJourney::kStart + static_cast<float>(stages.size() - 1) * piece +
         (finish ? finish->Object().LocalPosition().z : 0);
}

void RacingCtrl::RemoveTrack(RacingTrackCtrl& track) {
  // A track that is no longer listed is ignored, so a second call neither destroys nor lays
  // anything. Erasing comes before TryLoadScene, which lays a piece only when there is room in the
  // list.
  if (std::erase(trackList, Ref(&track)) == 0) return;
  Destroy(track.Object());
  TryLoadScene();
}

void RacingCtrl::RegisterPassTrack() {
  ++passTrack;
  const auto& zones = trackSpeedElements.trackSpeedElementList;
  // Zones count tracks from 1, and passTrack + 1 is the one being entered: after the first is
  // passed, this looks for trackIndex 2. The match is exact, so a zone adds its speed just once.
  const auto zone = std::ranges::find(zones, passTrack + 1, &TrackSpeedElements::TrackSpeedElement::trackIndex);
  if (zone != zones.end()) carCtrl->IncreaseMaxSpeed(zone->speedAdd, trackSpeedElements.speedLimit);
  if (passTrack == 1 && VariousTimesManager::Instance().GetGameTipTimes(kBurstTip) == 0) OfferFirstBurst();
}

void RacingCtrl::OfferFirstBurst() {
  // The energy goes in before the panel checks its guide, so the check finds it there.
  carCtrl->AddEnergy(carCtrl->maxEnergy);
  if (fightPanel) fightPanel->CheckGuidDash();
}

void RacingCtrl::OnStep() {
  if (!carCtrl) return;
  const float horizon = carCtrl->Object().Position().z + GetViewObj();
  // Things near enough are switched on, and nothing is switched off here. A reference to something
  // gone gives false, which keeps the obstacle loop from using it.
  const auto wake = [horizon](const auto& thing) {
    const bool isNear = thing && thing->Object().Position().z < horizon;
    if (isNear) thing->Object().SetActive(true);
    return isNear;
  };
  for (const Ref<RacingZombieCtrl>& zombie : zombieList) wake(zombie);
  for (const Ref<RacingObstacleCtrl>& obstacle : obstacleList) {
    // This runs at every step while the obstacle is near, not just when it wakes.
    if (wake(obstacle)) obstacle->ShowChildEffects();
  }
  for (const Ref<RacingEffectCtrl>& effect : effectList) wake(effect);
}

void RacingCtrl::RegisterZombie(RacingZombieCtrl& zombie) { Enlist(zombieList, zombie); }

void RacingCtrl::RegisterObstacle(RacingObstacleCtrl& obstacle) { Enlist(obstacleList, obstacle); }

void RacingCtrl::RegisterEffect(RacingEffectCtrl& effect) { Enlist(effectList, effect); }

void RacingCtrl::RemoveZombie(RacingZombieCtrl& zombie) { Strike(zombieList, zombie); }

void RacingCtrl::RemoveObstacle(RacingObstacleCtrl& obstacle) { Strike(obstacleList, obstacle); }

void RacingCtrl::RemoveEffect(RacingEffectCtrl& effect) { Strike(effectList, effect); }
