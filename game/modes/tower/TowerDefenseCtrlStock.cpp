// The part of TowerDefenseCtrl that keeps the parcels: who has taken one, who brings it back, and whom that frightens.

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/render/Camera.h"
#include "engine/ui/stage/Markers.h"
#include "engine/ui/stage/Stage.h"
#include "game/core/AudioManager.h"
#include "game/core/EventsManager.h"
#include "game/core/notifications/TowerCostScoreAction.h"
#include "game/core/notifications/christmasActivityAction.h"
#include "game/effects/EffectController.h"
#include "game/effects/EffectManager.h"
#include "game/effects/KeepSmall.h"
#include "game/hud/FightPanel.h"
#include "game/hud/HuodongTipInfoPanel.h"
#include "game/hud/TargetUiShowItem.h"
#include "game/hud/displays/CombatMarks.h"
#include "game/modes/tower/GiftErrand.h"
#include "game/modes/tower/TowerDefenseCtrl.h"
#include "game/npc/Flinch.h"
#include "game/npc/NpcController.h"
#include "game/npc/PositionMgr.h"
#include "game/npc/actions/Move.h"

namespace {

constexpr int kGiftEmoji = 25;
constexpr float kCrown = 1.95f;  // above his feet: on the head, the bubble would swing out with every nod
constexpr float kBubbleRadius = 0.4f;
constexpr float kBubbleScale = 1.25f;
constexpr float kBubbleGrowth = 0.3f;  // with each further parcel: whom to stop first

constexpr float kSecondsOfRespect = 2;  // until somebody dares to fetch a parcel
constexpr float kErrand = 30;           // metres that he goes for it

constexpr float kLoudRadius = 25;  // of a blast
constexpr float kSingedRadius = 4;
constexpr char kDucks[] = "616";
constexpr float kDuckSeconds = 1.3f;
constexpr float kNearFall = 4.5f;      // somebody falls right beside them
constexpr float kColleagueFalls = 16;  // a thief sees it

// He ducks for a moment on his way. Who takes a parcel just now doesn't even look up.
void Startle(NpcController& thief) {
  const auto* const way = dynamic_cast<const Movement*>(thief.CurAction());
  // Only the walking animation may be cut short. Any other one, such as taking a parcel, plays on.
  if (!way || thief.curAnimId != way->MoveAnim()) return;
  thief.ChangeAnim(kDucks);
  thief.After(Wait::Seconds(kDuckSeconds), [&thief] {
    // By now he may have fallen, taken up another action or changed his animation, so everything
    // is checked again. The walk is read anew, as it may differ from the one he ducked out of.
    const auto* const after = dynamic_cast<const Movement*>(thief.CurAction());
    if (after && thief.IsAlive() && thief.curAnimId == kDucks) thief.ChangeAnim(after->MoveAnim());
  });
}

// It stays clear of his head, and nearly goes as he is aimed at.
void PlaceBubble(const TowerDefenseCtrl::NpcStatus& thief) {
  constexpr float kLeast = 0.35f;
  constexpr float kNear = 0.08f;  // shares of the screen's height from its middle
  constexpr float kFar = 0.3f;
  if (!thief.stealEmoji) return;
  float share = 1;
  if (const Camera* const view = Ui().WorldMarkers().View()) {
    const Vec3 head = view->WorldToViewportPoint(thief.npcCtrl->Object().Position() + Vec3::Up * kCrown);
    // Width is stretched by the aspect, so that both axes count in screen heights. At an aspect of
    // 2, a head at x 0.6 and y 0.5 is 0.2 away, which gives a share of about 0.7.
    const float away = Length(Vec2{(head.x - 0.5f) * view->Aspect(), head.y - 0.5f});
    share = Lerp(kLeast, 1, InverseLerp(kNear, kFar, away));
  }
  // One parcel gives 1.25, three give 1.85.
  const float usual = kBubbleScale + kBubbleGrowth * static_cast<float>(thief.parcels - 1);
  SceneObject& bubble = thief.stealEmoji->Object();
  const float scale = share * KeepSmall(bubble, usual);
  bubble.SetLocalScale(Vec3::One * scale);
  // The middle rises with the scale, so the lower edge stays at the crown: 2.35 at scale 1, 2.15
  // at scale 0.5.
  bubble.SetLocalPosition(Vec3::Up * (kCrown + kBubbleRadius * scale));
}

// Leaves `parcels` alone: `OnArrived` still has the count, and `OnDeath` clears it itself.
void BurstBubble(TowerDefenseCtrl::NpcStatus& thief) {
  if (thief.stealEmoji) thief.stealEmoji->Hide(/*destroy=*/true);
  if (thief.arrow) thief.arrow->Hide();
}

}  // namespace

bool TowerDefenseCtrl::NpcStatus::IsUp() const { return npcCtrl && npcCtrl->IsAlive(); }

void TowerDefenseCtrl::PlaceBubbles() const {
  for (const NpcStatus& thief : npcStatusList) PlaceBubble(thief);
}

// ---- The stock

void TowerDefenseCtrl::HandleNotifEvent(const MissionEvent& event) {
  NpcController* const npc = event.sender ? event.sender->Find<NpcController>() : nullptr;
  if (!npc || CurMissionState() != MissionState::Sniping) return;

  // Null for a citizen. The branch for a death comes first and takes him all the same, since his
  // fall costs a gift.
  NpcStatus* const thief = StatusOf(npc);
  if (event.eventType == MissionEventType::目标死亡) {
    OnDeath(*npc);
  } else if (event.eventType == MissionEventType::偷取 && thief) {
    OnStolen(*thief);
  } else if (event.eventType == MissionEventType::到达终点 && thief) {
    OnArrived(*thief);
  } else {
    return;
  }
  // Any of the three events can be the one that the next wave waits for. The flag is only raised
  // here; `SpawnNpc` lowers it.
  if (CheckSpawnAble()) ready2Spawn = true;
}

// The result points into the vector, so it must not be kept across `SpawnNpc`, which erases and
// appends.
TowerDefenseCtrl::NpcStatus* TowerDefenseCtrl::StatusOf(const NpcController* npc) {
  const auto found =
      std::ranges::find_if(npcStatusList, [npc](const NpcStatus& thief) { return thief.npcCtrl.Get() == npc; });
  return found == npcStatusList.end() ? nullptr : &*found;
}

void TowerDefenseCtrl::OnStolen(NpcStatus& thief) {
  // Only the first parcel creates the bubble and the arrow. Further ones make the bubble grow in
  // `PlaceBubble`.
  if (++thief.parcels == 1) {
    thief.stealEmoji = EffectManager::Instance().CreateEmojiEffect(
        kGiftEmoji, &thief.npcCtrl->Object(), Vec3::Up * kCrown, Vec3::Zero, kBubbleScale, /*perspective=*/false);
    if (FightPanel::Instance) thief.arrow = FightPanel::Instance->SetTargetUiShow(thief.npcCtrl->Object());
  }
  // `realScore` stays, as the gifts can still be won back. From 30 and 30, a theft of 5 leaves 25
  // shown and 30 real; his arrival makes it 25 and 25, his fall 30 and 30.
  SetShowScore(showScore - stealScore);
  EngineNotifications::RaiseTowerCostAction(stealScore, false);
  // The line above may have ended the night at 0, and then this sound would play over the verdict.
  if (CurMissionState() == MissionState::Sniping) AudioManager::Instance().PlaySound(GameSound::Minus);
}

void TowerDefenseCtrl::OnArrived(NpcStatus& thief) {
  // A second arrival would take his parcels off the stock again.
  if (std::exchange(thief.arrived, true)) return;
  SetRealScore(realScore - thief.parcels * stealScore);
  BurstBubble(thief);
  ShowStock();
}

void TowerDefenseCtrl::OnDeath(NpcController& npc) {
  const Vec3 place = npc.Object().Position();
  TellCitizens("duck", place, kNearFall);
  for (const NpcStatus& thief : npcStatusList) {
    // The fallen thief is still in the list, so he is left out by hand, as is one who is ducking
    // already.
    const bool isCalm = thief.IsUp() && thief.npcCtrl.Get() != &npc && thief.npcCtrl->curAnimId != kDucks;
    if (!isCalm || Distance(thief.npcCtrl->Object().Position(), place) > kColleagueFalls) continue;
    thief.npcCtrl->Object().FindOrAdd<Flinch>().Startle(place);
  }
  // What has arrived is lost for good, so only a thief still on his way gives anything back.
  if (NpcStatus* const thief = StatusOf(&npc); thief && thief->parcels > 0 && !thief->arrived) {
    BurstBubble(*thief);
    // Emptied in the same step, so a repeated event for this death can't pay twice. Two parcels at
    // 5 bring back 10.
    const int wonBack = std::exchange(thief->parcels, 0) * stealScore;
    SetShowScore(showScore + wonBack);
    EngineNotifications::RaiseChristmasAction(PositionMgr::GetLocalPosHited(npc.Object().Position()), wonBack);
    AudioManager::Instance().PlaySound(GameSound::TargetScore);
    // Held as a `Ref` and tested later, because the fallen may be gone before the wait is over.
    After(Wait::Seconds(kSecondsOfRespect), [this, fallen = Ref(&npc)] {
      if (fallen) SendForParcelOf(*fallen);
    });
  } else if (std::ranges::any_of(nonTargetNpcList, [&npc](const auto& citizen) { return citizen.Get() == &npc; })) {
    // The real stock goes first, because `SetShowScore` draws the difference between the two and
    // may end the night. At 25 shown and 30 real, the thieves' share stays 5; the other way round,
    // it would be drawn as 6.
    SetRealScore(realScore - errorScore);
    SetShowScore(showScore - errorScore);
    EngineNotifications::RaiseTowerCostAction(errorScore, true);
    if (CombatMarks::Open) CombatMarks::Open->ShowKillTipItem("hitError_citizen", false, false);
  }
}

// Whoever strolls nearest. If nobody does, the snow keeps it.
void TowerDefenseCtrl::SendForParcelOf(NpcController& thief) const {
  const Vec3 place = thief.Object().Position();
  // Whoever doesn't stroll counts as endlessly far, so he loses to anyone who does, and the limit
  // below refuses him if nobody does. A citizen busy with a `GiftErrand` is not in a `Move`, so he
  // isn't sent again.
  const auto distance = [place](const Ref<NpcController>& citizen) {
    const bool strolls = citizen && citizen->IsAlive() && dynamic_cast<const Move*>(citizen->CurAction());
    return strolls ? Distance(citizen->Object().Position(), place) : std::numeric_limits<float>::max();
  };
  const auto nearest = std::ranges::min_element(nonTargetNpcList, {}, distance);
  // With no citizens `nearest` is the end of the list, so that test must come before it is read.
  if (!pile || nearest == nonTargetNpcList.end() || distance(*nearest) > kErrand) return;
  (*nearest)->Object().FindOrAdd<GiftErrand>().Begin(thief, pile->Position());
}

void TowerDefenseCtrl::SetShowScore(int score) {
  showScore = std::max(score, 0);
  ShowStock();
  // Comes last, so that the stock is drawn before the state changes and the last picture is
  // chosen.
  if (showScore == 0) TowerEnd();
}

void TowerDefenseCtrl::ShowStock() const {
  if (HuodongTipInfoPanel::Instance) HuodongTipInfoPanel::Instance->ShowGifts(showScore, realScore - showScore);
  if (!pile || totalScore <= 0) return;
  const int parcels = pile->ChildCount();
  // Rounded up, so that the last gift still shows a parcel. With 30 gifts and 7 parcels, 1 gift
  // leaves 1 parcel, 25 leave 6, and only 0 leaves none.
  const int left = (showScore * parcels + totalScore - 1) / totalScore;
  for (int i = 0; i < parcels; ++i) pile->Child(i)->SetActive(i < left);
}

void TowerDefenseCtrl::SetRealScore(int score) { realScore = std::max(score, 0); }

// ---- The citizens

// None of them leaves, but who is near throws himself down. A thief only does so if he feels it.
void TowerDefenseCtrl::CreatePanic(Vec3 position, float radius, PanicLevel level, const SceneObject* source) {
  MissionDirector::CreatePanic(position, radius, level, source);
  // However far the panic reaches, citizens beyond 25 metres stay on their feet: a radius of 40 is
  // cut to 25, one of 10 stays.
  TellCitizens("duck", position, std::min(radius, kLoudRadius));
  for (const NpcStatus& thief : npcStatusList) {
    if (thief.IsUp() && Distance(thief.npcCtrl->Object().Position(), position) < kSingedRadius) Startle(*thief.npcCtrl);
  }
}

// The living within `radius`, its edge included. `HoldFeast` passes the largest float to reach
// them all.
void TowerDefenseCtrl::TellCitizens(const char* signal, Vec3 place, float radius) const {
  for (const Ref<NpcController>& citizen : nonTargetNpcList) {
    if (!citizen || !citizen->IsAlive() || Distance(citizen->Object().Position(), place) > radius) continue;
    Tell(citizen->Object(), signal);
  }
}

void TowerDefenseCtrl::Tell(SceneObject& whom, const char* signal) {
  EventsManager::Instance().ThrowEvent(MissionEventType::触发事件, nullptr, &whom, {signal});
}
