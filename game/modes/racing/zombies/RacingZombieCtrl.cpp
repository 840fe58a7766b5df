/*
 * Runs a walker from his random look to his removal. Init picks and loads a model, gives him a
 * bearing of his own and starts him in Idle, from where he alternates with Seek until something
 * ends him. Steps drive the state machine, while frames move him, choose his mesh and set his
 * pallor. A blow leads through Die, which reports the score, to a ragdoll thrown from the car, and
 * DoDie clears it away. `timer` is shared by the states, so entering one has to reset it.
 */
#include "game/modes/racing/zombies/RacingZombieCtrl.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioClip.h"
#include "engine/base/Random.h"
#include "engine/physics/Ragdoll.h"
#include "engine/physics/RagdollRig.h"
#include "engine/storage/ResourceCache.h"
#include "engine/tween/Tweener.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/RacingZombieDead.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NpcEntity.h"
#include "game/effects/EffectManager.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "game/npc/NpcContent.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/PositionMgr.h"

namespace {

// Rows of the Npc table, by `RacingZombiesType`.
constexpr std::string_view kZombieModels[] = {"286 288 290", "282 283 287", "451 452 453 454", "151 152 153 154 155"};

// Several ids in a row are alternatives. A pair of state and build without a row has no animation:
// Man_Strong, for one, is listed for Idle alone.
constexpr struct {
  StateID state;
  NpcModel build;
  std::string_view ids;
} kZombieAnims[] = {
    {StateID::Idle, NpcModel::Man_Normal, "190 191"},     {StateID::Idle, NpcModel::Woman_Normal, "123 124"},
    {StateID::Idle, NpcModel::Man_Fat, "135 136"},        {StateID::Idle, NpcModel::Man_Strong, "145 146"},
    {StateID::Seek, NpcModel::Man_Normal, "239 240"},     {StateID::Seek, NpcModel::Woman_Normal, "209 210"},
    {StateID::Seek, NpcModel::Man_Fat, "217 218"},        {StateID::Run, NpcModel::Man_Normal, "831 832 833"},
    {StateID::Run, NpcModel::Woman_Normal, "804"},        {StateID::Jump, NpcModel::Man_Normal, "1001"},
    {StateID::Jump, NpcModel::Woman_Normal, "123"},       {StateID::Attack, NpcModel::Man_Normal, "323 324"},
    {StateID::Attack, NpcModel::Woman_Normal, "305 306"}, {StateID::Attack, NpcModel::Man_Fat, "307 308"},
};

constexpr float kSmallest = 0.9f;
constexpr float kTallest = 1.1f;
constexpr float kMostBent = 9;      // degrees
constexpr float kMostTurned = 55;   // away from where he walks
constexpr float kReachOut = 0.45f;  // of those who stand, with the arms of one who walks
constexpr float kFarAhead = 35;     // from here on he is some thirty pixels tall
constexpr float kPaleFrom = 8;
constexpr float kLeastPallor =
    0.001f;  // at none they would need another program, which would have to be made in the race
// Has to stay below `kRoadHalfWidth`, or KeepToRoad would move and turn him again at the next
// step.
constexpr float kBackOnRoad = 9.9f;
constexpr const char* kThud = "Audios/world/fall";
constexpr float kGrazed = 0.7f;  // metres from the middle of the car
constexpr const char* kDustAndPaper = "150";
constexpr float kDustSeconds = 2;
constexpr float kLiesSeconds = 4;
constexpr float kOutOfSight = 12;  // metres behind the car, where its camera is

// Without a list of them, which would be an allocation.
std::string AnyWordOf(std::string_view words, char between = ' ') {
  // "451 452 453 454" has three blanks, so four words. Skipping two leaves "453 454", of which
  // "453" is returned. The last word has no blank after it, and then the rest is taken whole.
  const int count = static_cast<int>(std::ranges::count(words, between)) + 1;
  for (int skipped = Random().Range(0, count); skipped > 0; --skipped) words.remove_prefix(words.find(between) + 1);
  return std::string(words.substr(0, words.find(between)));
}

// Null when there is no far model; ChooseMesh then leaves the near mesh in place.
std::shared_ptr<Mesh> FarMeshOf(const NpcEntity& row) {
  const SceneObject* const model = NpcContent::Load(row.prefab + "_far");
  return model ? model->FindBelow<SkinnedMeshRenderer>()->mesh : nullptr;
}

}  // namespace

void RacingZombieCtrl::Preload() {
  for (const std::string_view ids : kZombieModels) {
    for (const std::string_view id : Words(ids)) {
      const NpcEntity* const row = ConfigManager::Instance().GetNpcEntity(id);
      // The mesh is dropped here; the call is made for the loading.
      if (row && NpcContent::Load(row->prefab)) FarMeshOf(*row);
    }
  }
  for (const char* const build : {"man", "woman", "fat", "strong"}) Resources().Load<RagdollRig>(build);
  EffectManager::Instance().GetEffectCtrl(kDustAndPaper, /*dependent=*/false);
}

void RacingZombieCtrl::OnCreate() {
  hasSkeleton = false;
  npcFSMMgr.emplace(*this);
}

void RacingZombieCtrl::Init() {
  if (RacingCtrl::Instance) carCtrl = RacingCtrl::Instance->carCtrl;
  npcEntityId = GetModelID();
  curHp = maxHp;
  LoadModel();
  // Later steps use the model and the car without asking, so he can't stay without either.
  if (!npcModel || !carCtrl) return Recycle();
  npcModel->SetLocalScale(npcModel->LocalScale() * Random().Range(kSmallest, kTallest));
  InitBody();
  // Has to precede InitAction and StandAsNoOther, which both draw on OwnShare and so on this
  // phase.
  animator->phase = Random().Value();  // those of a file have one name, and would walk in step
  nearMesh = npcModelCtrl->smr_Default->mesh;
  farMesh = FarMeshOf(*npcEntity);
  InitAction();
  StandAsNoOther();
}

// Each has turned and bent in his own way. But one who will jump on the car has to face it.
void RacingZombieCtrl::StandAsNoOther() {
  if (type == RacingZombiesType::Chase) return;
  // A share of 0 turns him 55 degrees one way, 0.5 not at all, and one near 1 almost 55 the other
  // way. The model is turned and not the object, whose forward direction is the one he walks in.
  npcModel->SetLocalAngles({OwnShare(11) * kMostBent, Lerp(-kMostTurned, kMostTurned, OwnShare(17)),
                            Lerp(-kMostBent, kMostBent, OwnShare(29))});
}

// The fraction of a multiple: a phase of 0.37 gives 0.07 for 11, 0.29 for 17 and 0.73 for 29. The
// same `which` gives the same man the same share each time, as long as his phase stands.
float RacingZombieCtrl::OwnShare(float which) const { return Repeat(animator->phase * which, 1); }

void RacingZombieCtrl::InitAction() { npcFSMMgr->ChangeState(StateID::Idle); }

std::string RacingZombieCtrl::GetModelID() const {
  if (!randomModel && !npcEntityId.empty()) return npcEntityId;
  const std::string kind = AnyWordOf(kZombieModels[static_cast<int>(type)]);
  const NpcEntity* const row = ConfigManager::Instance().GetNpcEntity(kind);
  // The kind itself takes part in the draw: 286 with heads "7|8" becomes "286|7|8", and each of
  // the three is equally likely.
  return row && !row->heads.empty() ? AnyWordOf(Format("{0}|{1}", kind, row->heads), '|') : kind;
}

std::string RacingZombieCtrl::GetAnim(StateID state) const {
  for (const auto& anims : kZombieAnims) {
    if (anims.state == state && anims.build == npcModelCtrl->GetModelType()) return AnyWordOf(anims.ids);
  }
  return {};
}

GameSound RacingZombieCtrl::GetHitedSoundIndex() const {
  constexpr GameSound kGroans[] = {GameSound::ZombieHited_1, GameSound::ZombieHited_2, GameSound::ZombieHited_3};
  return kGroans[Random().Range(0, static_cast<int>(std::size(kGroans)))];
}

void RacingZombieCtrl::OnStep() { DoLogic(Time().Delta()); }

// He moves in frames, as the car is drawn and the camera follows: in steps he would judder against them.
void RacingZombieCtrl::OnFrame() {
  // A dead body is moved by its ragdoll, and DoDie decides when it goes.
  if (CurStateID() == StateID::Die) return;
  if (RacingCtrl::IsLeftBehind(Object())) return Recycle();
  ChooseMesh();
  Pale();
  const bool isOnFoot = CurStateID() == StateID::Seek || CurStateID() == StateID::Run;
  if (isOnFoot) Object().SetPosition(Object().Position() + Object().Forward() * (CurMoveSpeed() * Time().Delta()));
}

void RacingZombieCtrl::ChooseMesh() {
  if (!farMesh || !carCtrl) return;
  // Measured along the road and signed, so one behind the car has the near mesh too.
  const bool isFar = Object().Position().z - carCtrl->Object().Position().z > kFarAhead;
  npcModelCtrl->smr_Default->mesh = isFar ? farMesh : nearMesh;
}

// At 60 metres a second one has to know them by their pale skin, before they have a face.
void RacingZombieCtrl::Pale() const {
  const float ahead = Object().Position().z - carCtrl->Object().Position().z;
  for (const std::shared_ptr<Material>& material : npcModelCtrl->smr_Default->Materials()) {
    // Halfway between the two distances, at 21.5 metres, the pallor is 0.5. At 8 metres and nearer
    // the floor of 0.001 holds.
    material->SetFloat("_Pallor", std::max(InverseLerp(kPaleFrom, kFarAhead, ahead), kLeastPallor));
  }
}

void RacingZombieCtrl::Recycle() {
  // He leaves the race's keeping before his object is destroyed.
  if (RacingCtrl::Instance) RacingCtrl::Instance->RemoveZombie(*this);
  Destroy(Object());
}

void RacingZombieCtrl::Enter(StateID state) {
  timer = 0;
  ChangeAnim(GetAnim(state));
}

// ---- Standing and walking

void RacingZombieCtrl::OnIdle() {
  stateDuration = Random().Range(idleDurationMin, idleDurationMax);
  Enter(StateID::Idle);
  // After Enter, so that it replaces the standing animation. His share doesn't change, so the same
  // man reaches out whenever he stands.
  if (OwnShare(23) < kReachOut) ShowAnim(npcModelCtrl->GetModelType() == NpcModel::Woman_Normal ? "209" : "239");
}

void RacingZombieCtrl::DoIdle(float dt) {
  if ((timer += dt) >= stateDuration) npcFSMMgr->ChangeState(StateID::Seek);
}

void RacingZombieCtrl::OnSeek() {
  stateDuration = Random().Range(walkDurationMin, walkDurationMax);
  if (seekType != SeekType::Random) {
    // 0 is the way the car drives, 180 is towards it.
    Face(seekType == SeekType::Forward ? 0 : 180);
  } else if (std::abs(Object().Position().x) <= RacingCarCtrl::kRoadHalfWidth) {
    // Drawn just for one on the road. Beyond its edge he keeps his facing, and KeepToRoad turns
    // him back as he walks.
    Face(Random().Range(0.0f, 360.0f));
  }
  Enter(StateID::Seek);
}

void RacingZombieCtrl::DoSeek(float dt) {
  if ((timer += dt) >= stateDuration) return npcFSMMgr->ChangeState(StateID::Idle);
  if (seekType == SeekType::Random) KeepToRoad();
}

void RacingZombieCtrl::KeepToRoad() {
  Vec3 position = Object().Position();
  if (std::abs(position.x) <= RacingCarCtrl::kRoadHalfWidth) return;
  const float side = position.x < 0 ? -1 : 1;
  position.x = side * kBackOnRoad;
  Object().SetPosition(position);
  // From x = -12 he is put at -9.9 and given a yaw from 0 to 180, which points to the middle or
  // along the edge. On the other side the sign is reversed.
  Face(-side * Random().Range(0.0f, 180.0f));
}

void RacingZombieCtrl::AvoidObstacle() {
  if (CurStateID() != StateID::Seek) return;
  // Kept from now on: with Forward or Back the next OnSeek would face him the old way again,
  // perhaps at the same obstacle.
  seekType = SeekType::Random;
  Object().SetRotation(Quat::Euler({0, 180, 0}) * Object().Rotation());
}

void RacingZombieCtrl::Face(float yaw) { Object().SetRotation(Quat::Euler({0, yaw, 0})); }

// ---- His end

void RacingZombieCtrl::OnHit(const Blow& blow) {
  // One who is dead already is neither scored nor thrown a second time.
  if (!IsAlive()) return;
  SetCurHitType(blow.hitType);
  // Die comes before the throw: OnDie stops the tweens that would pull at the body, and reads the
  // head's place while he is still where he was struck.
  npcFSMMgr->ChangeState(StateID::Die);
  FlyOff();
}

// Ahead of the car at first, or nobody would see it: into the air, or aside. None comes towards the camera, where he
// would hide the road, and all land beside it.
void RacingZombieCtrl::FlyOff() {
  const float aside = Object().Position().x - carCtrl->Object().Position().x;
  // Gives 1 or -1 even when he is exactly in the middle, so he is always thrown to a side.
  const float side = std::copysign(1.0f, aside);
  const float speed = carCtrl->Speed.z;
  Vec3 way;
  if (carCtrl->IsBursting()) {
    // Scaled by the car's speed: at 30 he flies ahead at 30.6 to 34.2, and so stays in front of it
    // at first.
    way = {side * Random().Range(2.0f, 11.0f), Random().Range(14.0f, 19.0f), speed * Random().Range(1.02f, 1.14f)};
  } else if (std::abs(aside) > kGrazed) {
    // Struck by the flank, say 1.2 metres from the middle, he goes wide and low. He may be up to 3
    // slower than the car, since he is out of its way.
    way = {side * Random().Range(11.0f, 15.0f), Random().Range(6.0f, 9.0f), speed - Random().Range(0.0f, 3.0f)};
  } else if (Random().Range(0, 2) == 0) {
    // Struck near the middle, he goes by even chance either high, at about the car's speed, or
    // lower and farther ahead.
    way = {side * Random().Range(5.0f, 8.0f), Random().Range(15.0f, 17.0f), speed + Random().Range(0.0f, 3.0f)};
  } else {
    way = {side * Random().Range(3.0f, 6.0f), Random().Range(11.0f, 14.0f), speed + Random().Range(3.0f, 7.0f)};
  }
  // Off before the ragdoll starts, or the animation and the physics would both pose the bones.
  animator->SetEnabled(false);
  GameObjectUtil::SetLayer(Object(), Layer_Dead);
  npcModelCtrl->SetRagdollState(RagdollState::Ragdolled);
  npcModelCtrl->Limbs().Throw(way, {-Random().Range(5.0f, 11.0f), Random().Range(-4.0f, 4.0f), -side * 6});
  EffectManager::Instance().PlayEffect(kDustAndPaper, BoneNode(HumanBone::Hips), {}, {}, /*scale=*/1, kDustSeconds);
  AudioManager::Instance().PlaySound3D(Resources().Load<AudioClip>(kThud), Object().Position());
}

void RacingZombieCtrl::OnDie() {
  timer = 0;
  curHp = 0;
  // A chaser may die in mid-leap, and its completion would otherwise put him back into Attack.
  Tweens().KillAll(Object());

  const bool isChaser = type == RacingZombiesType::Chase;
  const float score =
      isChaser ? ConstsHelper::RACING_SCORE_ZOMBIE_LEVEL_2_RATIO : ConstsHelper::RACING_SCORE_ZOMBIE_LEVEL_1_RATIO;
  // Without the racing camera there is no place on the screen to give, and the notification isn't
  // raised.
  if (const Ref<CameraRacing> view = RacingCtrl::Instance->cameraRacing) {
    const Vec3 head = PositionMgr::GetLocalPosHited(*view->camera, view->Shown(BoneNode(HumanBone::Head)->Position()));
    EngineNotifications::RaiseRacingZombieDeadShow(isChaser ? 2 : 1, head, ToInt(score));
  }
  SetShadowVisable(false);
}

void RacingZombieCtrl::DoDie(float dt) {
  // Taken from the hips, since the ragdoll carries the bones away from the object. With the car at
  // 500 and the hips at 487 he is 13 metres behind and goes at once, even before his four seconds
  // are over.
  const float behind = carCtrl->Object().Position().z - BoneNode(HumanBone::Hips)->Position().z;
  if ((timer += dt) > kLiesSeconds || behind > kOutOfSight) Recycle();
}
