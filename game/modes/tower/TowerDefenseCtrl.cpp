#include "game/modes/tower/TowerDefenseCtrl.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "game/core/AudioManager.h"
#include "game/core/DebugUtil.h"
#include "game/core/EventsManager.h"
#include "game/core/GameController.h"
#include "game/core/GameUtil.h"
#include "game/core/notifications/BehaviorAbleNotKill.h"
#include "game/data/rows/TowerDefenseEntity.h"
#include "game/hud/GiftStock.h"
#include "game/hud/HuodongTipInfoPanel.h"
#include "game/hud/displays/CombatMarks.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcEquip.h"
#include "game/npc/actions/Move.h"
#include "game/npc/actions/Spawn.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/modes/TowerDefenseMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/HuodongTipInfoPanel.h"
#include "game/ui/panels/NewFailPanel.h"
#include "game/ui/panels/NewVictoryPanel.h"
#include "game/ui/panels/PreparePanel.h"

namespace {

constexpr float kFrailHitPoints = 10;

constexpr int kLentRifle = 103;  // loads itself, so the crowd stays in the scope
constexpr int kLentLevel = 5;

constexpr int kArmourTips = 2;  // a night

constexpr int kMostLured = 3;

constexpr float kLastSeconds = 10;
constexpr float kSecondsOfLastWave = 34;  // enough for a stroll to the tree and a run to the farthest van
// Who is rid of a wave so late meets the last one at once, not two in a row.
constexpr float kBreathBeforeLastWave = 15;

// Two who take the same way don't walk in each other's skin, nor stand so at the tree.
void KeepToLane(NpcController& thief, int lane, Vec3 tree) {
  constexpr float kGoldenAngle = 137.5f;
  constexpr Vec3 kAside{0, 0, 0.6f};
  constexpr float kShareAtTree = 0.7f;  // where he still reaches the parcels
  const Vec3 shift = Quat::Euler({0, kGoldenAngle * static_cast<float>(lane), 0}) * kAside;
  Move* const way = thief.Object().Find<Move>();
  if (!way) return;
  for (MoveAction& leg : way->moveActions) {
    for (Vec3& point : leg.points.points) point += shift;
    for (Waypoint& stop : leg.waypoints) {
      const float outward = Dot(shift, stop.position - tree) < 0 ? -1.f : 1.f;
      stop.position += shift * (outward * kShareAtTree);
    }
  }
}

}  // namespace

void TowerDefenseCtrl::OnCreate() {
  Instance = this;
  GameController::Instance().missionType = MissionType::Tower;
  MissionDirector::OnCreate();
  // Only armour saves anybody here.
  EngineNotifications::BehaviorAbleNotKill.Add(this, [this] {
    AudioManager::Instance().PlaySound(GameSound::HitItem);
    if (CombatMarks::Open && armourTips++ < kArmourTips) {
      CombatMarks::Open->ShowKillTipItem("tower_armour", false, false);
    }
  });
  showScore = realScore = totalScore;
  wholeNight = missionTime;
  pile = Object().Descendant("Gifts");
  std::erase(templateNpcList, nullptr);
  for (const Ref<NpcController>& original : templateNpcList) original->SetInvincible(true);
}

std::string TowerDefenseCtrl::GetMissionID() const {
  const TowerDefenseEntity* const row = GameController::Instance().CurTowerEntity();
  return row ? row->id : "Tower_01_01";
}

bool TowerDefenseCtrl::CheckKillTarget(const NpcController* npc) const {
  return npc &&
         std::ranges::any_of(npcStatusList, [npc](const NpcStatus& thief) { return thief.npcCtrl.Get() == npc; });
}

// Armour may ask for a better rifle, but it never lets a beginner despair.
float TowerDefenseCtrl::HitPointsOf(const NpcController& npc) const {
  constexpr float kMostShots = 2;
  if (initAllNpcHp) return kFrailHitPoints;
  return std::min(npc.maxHp, kMostShots * WeaponManager::Instance().GetCurWeaponProperty().damage);
}

Payout TowerDefenseCtrl::Pay() {
  TowerDefenseMgr& nights = TowerDefenseMgr::Instance();
  Payout pay;
  nights.SucessWindowSet();
  nights.GetTowerDefenseCandy(showScore, pay.mission, pay.candy);
  const int stars = StarsOf(showScore);
  if (stars > 0 && nights.RegisterHeld(GetMissionID())) {
    pay.bonus = stars * Payout::Of({.reward = MissionsManager::Instance().GetDynamicReward()}).Total();
    ItemManager::Instance().AddItem(ItemType::Coin, pay.bonus);
  }
  return pay;
}

// ---- From state to state

void TowerDefenseCtrl::Begin() {
  SetCurMissionState(TowerDefenseMgr::Instance().WasPlayedToday() ? MissionState::Briefing : MissionState::CG);
}

void TowerDefenseCtrl::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  MissionDirector::MissionStateChangedCallback(oldState, curState);

  using enum MissionState;
  const auto moved = [&](MissionState from, MissionState to) { return oldState == from && curState == to; };
  if (moved(None, CG)) {
    PlayOpeningCG(GameUtil::ToInt(GameController::GetCgChristmas()));
  } else if (moved(None, Briefing) || moved(CG, Briefing)) {
    After(Wait::NextFrame(), [this] {
      if (CurMissionState() == Briefing) ShowBriefing();
    });
  } else if (moved(Sniping, Pass) || moved(Sniping, Fail)) {
    ShowSettlementWindow(curState == Pass);
  }
}

void TowerDefenseCtrl::ShowBriefing() {
  FairyUIManager& windows = FairyUIManager::Instance();
  windows.ShowPanelNew(PanelName::PreparePanel);
  if (WeaponManager::Instance().curWeaponID == ToText(kLentRifle)) return;
  windows.ShowWeaponTrial(MissionType::Tower, std::make_shared<WeaponTrial>(kLentRifle, kLentLevel),
                          /*isFree=*/!TowerDefenseMgr::Instance().FirstTimeDay(), /*isReplenish=*/false);
}

void TowerDefenseCtrl::BeginPlay() {
  TowerDefenseMgr::Instance().RegisterPlayTimes();
  TowerDefenseMgr::Instance().UpdatePrevPlayDate();
  TakeUpWeapon();
  FairyUIManager::Instance().ShowPanelNew(PanelName::HuodongTipInfoPanel);
  ShowStock();
  if (HuodongTipInfoPanel::Instance) HuodongTipInfoPanel::Instance->ShowStakes(totalScore, errorScore);
  AudioManager::Instance().PlaySound(UISound::MissionStart);
  SpawnNpc();
}

void TowerDefenseCtrl::PlayMusic() {
  if (music.audioClip) AudioManager::Instance().PlayMusic_Game(music);
}

void TowerDefenseCtrl::OnFrame() {
  MissionDirector::OnFrame();
  if (CurMissionState() != MissionState::Sniping) return;
  PlaceBubbles();

  const float before = std::exchange(missionTime, missionTime - Time().Delta());
  if (HuodongTipInfoPanel::Instance) HuodongTipInfoPanel::Instance->RefreshTimeText(missionTime);
  if (missionTime <= 0) return TowerEnd();
  if (before > kLastSeconds && missionTime <= kLastSeconds) {
    AudioManager::Instance().PlaySound(GameSound::CountDown, /*loop=*/true);
  }
  const bool isWaveDue = !isLastWave && ready2Spawn &&
                         (spawnTimer += Time().Delta()) >= spawnInterval / static_cast<float>(1 + std::max(lured, 0));
  if (!isLastWave && missionTime <= kSecondsOfLastWave + (isWaveDue ? kBreathBeforeLastWave : 0)) {
    isLastWave = true;
    SpawnNpc();
  } else if (IsOver()) {
    TowerEnd();
  } else if (isWaveDue) {
    SpawnNpc();
  }
}

// Nobody is left who could take a gift, or bring one back by his fall.
bool TowerDefenseCtrl::IsOver() const {
  return isLastWave &&
         std::ranges::none_of(npcStatusList, [](const NpcStatus& thief) { return thief.IsUp() && !thief.arrived; });
}

void TowerDefenseCtrl::TowerEnd() {
  SetCurMissionState(MissionState::Pass);
  ShowLastPicture();
  AudioManager::Instance().PlaySound(GameSound::TimeOver1);  // after the verdict, which silences all
}

// Whoever makes off with the last parcel; the feast; or the tree, with the little that is left.
void TowerDefenseCtrl::ShowLastPicture() {
  if (!cameraDeath) return;
  ClearAwayGear();
  const auto makesOff = [this](const NpcStatus& thief) {
    return thief.IsUp() && thief.parcels > 0 && !thief.arrived && cameraDeath->CanWatch(thief.npcCtrl->Object());
  };
  if (showScore == 0 && std::ranges::any_of(npcStatusList, makesOff)) return cameraDeath->Watch();
  if (StockOf(showScore) == GiftStock::Plenty) return HoldFeast();
  if (pile && cameraDeath->CanWatch(*pile)) cameraDeath->Watch();
}

// A wing that lies about would hide the tree.
void TowerDefenseCtrl::ClearAwayGear() const {
  for (NpcEquip* const piece : Object().FindAllBelow<NpcEquip>()) {
    const bool hasFallen = piece->Object().Parent() == &Object();
    if (hasFallen) piece->Object().SetActive(false);
  }
}

// Everybody has come to the tree, and looks into the last picture from both sides of it. The cut to it hides how.
void TowerDefenseCtrl::GatherRound(Vec3 tree) const {
  constexpr float kFirst = 38;  // degrees from the camera
  constexpr float kBetween = 19;
  constexpr float kNear = 3.8f;
  constexpr float kFar = 4.8f;
  const float front = Quat::LookRotation(Flat(cameraDeath->Object().Position() - tree)).EulerAngles().y;
  int place = 0;
  for (const Ref<NpcController>& citizen : nonTargetNpcList) {
    if (!citizen || !citizen->IsAlive()) continue;
    const float side = place % 2 == 0 ? 1.f : -1.f;
    const float angle = front + side * (kFirst + kBetween * static_cast<float>(place / 2));
    const float away = place / 2 % 2 == 0 ? kNear : kFar;
    citizen->Object().SetPosition(tree + Quat::Euler({0, angle, 0}) * (Vec3::Forward * away));
    citizen->Object().SetAngles({0, front, 0});
    ++place;
  }
}

// Seen from far enough for the fireworks above the tree. The fallen are cleared away first.
void TowerDefenseCtrl::HoldFeast() const {
  SceneObject* const top = Object().Descendant("Star");
  if (!pile || !top) return;
  cameraDeath->offsetTrans = feastView;
  if (cameraDeath->CanWatch(*top)) {
    cameraDeath->Watch();
    GatherRound(pile->Position());
  }
  Tell(*pile, "feast");
  TellCitizens("cheer", pile->Position(), std::numeric_limits<float>::max());
  for (const NpcStatus& thief : npcStatusList) {
    if (!thief.IsUp()) {
      if (thief.npcCtrl) thief.npcCtrl->Object().SetActive(false);
    } else if (thief.parcels == 0) {
      Tell(thief.npcCtrl->Object(), "caught");
    }
  }
}

void TowerDefenseCtrl::ShowSettlementWindow(bool won) {
  if (std::exchange(settlemented, true)) return;
  ResultDue();
  FairyUIManager::Instance().HidePanelNew(PanelName::HuodongTipInfoPanel);
  After(Wait::Seconds(won ? settlementIntervalPass : settlementIntervalFail), [this, won] {
    if (CurMissionState() == MissionState::None) return;
    FairyUIManager::Instance().ShowPanelNew(won ? PanelName::NewVictoryPanel : PanelName::NewFailPanel);
  });
}

// ---- The waves

void TowerDefenseCtrl::SpawnNpc() {
  ready2Spawn = false;
  spawnTimer = 0;
  if (curWave >= maxWave) return;

  std::erase_if(npcStatusList, [](NpcStatus& thief) {
    const bool isDone = !thief.IsUp() || thief.arrived;
    if (isDone && thief.npcCtrl) thief.npcCtrl->Hide();
    return isDone;
  });

  if (curWave > 0) lured = HowManyAreLured(stockAtWave - showScore);
  stockAtWave = showScore;
  ++curWave;
  std::vector<Ref<NpcController>> pool = WhoMayCome();
  for (int left = DrawWaveSize(); left > 0 && !pool.empty(); --left) {
    const NpcController& original = *GameUtil::TakeRandom(pool);
    NpcController& thief =
        Spawn::SpawnCopyOf(original, original.Object().Parent(), Format("{0}-{1}", original.Name(), curWave));
    if (pile) KeepToLane(thief, thievesSoFar++, pile->Position());
    npcStatusList.push_back({&thief});
  }
  Tell(Object(), isLastWave ? "lastWave" : "wave");
  if (HuodongTipInfoPanel::Instance) HuodongTipInfoPanel::Instance->ShowWave(curWave, isLastWave);
  if (curWave == maxWave) DebugUtil::Log("All wave completed.");
}

// One more after each wave that cost no gift, and one fewer than usual after one that cost several.
int TowerDefenseCtrl::HowManyAreLured(int giftsLost) const {
  if (giftsLost <= 0) return std::min(lured + 1, kMostLured);
  return giftsLost > stealScore ? -1 : 0;
}

// Until the last wave comes.
float TowerDefenseCtrl::ShareOfNight() const {
  return Clamp01((wholeNight - missionTime) / std::max(wholeNight - kSecondsOfLastWave, 1.0f));
}

// Neighbours in the list: those at its beginning first, and at last those at its end.
std::vector<Ref<NpcController>> TowerDefenseCtrl::WhoMayCome() const {
  const auto begin = templateNpcList.begin();
  const int beforeLast = std::max(static_cast<int>(templateNpcList.size()) - maxNpcCount, 0);
  if (isLastWave) return {begin + beforeLast, templateNpcList.end()};
  const int count = std::min(maxNpcCount + kMostLured, beforeLast);
  const int first = RoundToInt(static_cast<float>(beforeLast - count) * ShareOfNight());
  return {begin + first, begin + first + count};
}

// By chance between the level's limits, but nearer to the upper one as the night goes on.
int TowerDefenseCtrl::DrawWaveSize() const {
  if (isLastWave) return maxNpcCount + std::min(lured, 0);
  const int usual = RoundToInt(Lerp(minNpcCount, maxNpcCount, std::sqrt(ShareOfNight())));
  return Clamp(usual + Random().Range(-1, 2), minNpcCount, maxNpcCount) + lured;
}

bool TowerDefenseCtrl::CheckSpawnAble() const {
  return !npcStatusList.empty() && std::ranges::all_of(npcStatusList, [this](const NpcStatus& thief) {
    return !thief.IsUp() || (spawnType == SpawnType::Steal ? thief.parcels > 0 : thief.arrived);
  });
}
