/*
 * Runs a lead in the menus: his states, his walk between back and front, his gaze, and the fit of
 * his hands to the gun. ChangeState sets a state together with its clock, the animator's number
 * and the weapon's visibility, so states should change through it. OnFrame ends the timed states
 * and walks him, and OnLateFrame then corrects the arms that the clips have posed. A lead from
 * Create has no places, tap shapes or stage notices until SetPlaces is called.
 */
#include "game/menus/stage/PlayerNv.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/base/Text.h"
#include "engine/district/Places.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/render/Camera.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/storage/ResourceCache.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/data/rows/PlayerRoleEntity.h"
#include "game/menus/roles/RoleGuide.h"
#include "game/menus/stage/PlayerMod.h"
#include "game/menus/stage/PreviewMgr.h"
#include "game/npc/Face.h"
#include "game/npc/ForeHand.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

// A centimetre up, so that the shadow doesn't share a plane with the floor.
constexpr Vec3 kShadowOnStage{0, 0.01f, 0};
constexpr float kWalkSpeed = 1.5f;
constexpr float kTurnRate = 8;  // the share of the remaining turn that a second would make
constexpr float kPoseEnterSeconds = 1.2f;
constexpr float kPoseSeconds = 2;
constexpr float kCheerSeconds = 3.6f;
constexpr float kSceneSeconds = 24;  // of each way to stand in front

// Metres. Who waits at the back is small on the screen, and gets room for a thumb.
constexpr float kTapHeight = 2;
constexpr float kTapRadiusAtBack = 0.42f;
constexpr float kTapRadiusInFront = 0.3f;

// In a gun's axes: its grip's middle, and how his right hand turns about that and moves aside to hold it.
constexpr Vec3 kGrip{0, -0.04f, -0.055f};
constexpr Vec3 kBesideGrip{0.01f, 0, 0};
const Quat kHandOnGrip = Quat::Euler(18, 20, 0);

// By the number of his role, from 1.
constexpr std::array<Face::Look, 5> kFacesAtEase = {{
    {.wide = 0.3f, .smile = 0.55f, .brows = 0.3f, .lids = 0.14f, .squint = 0.35f, .skew = 0.55f},   // open
    {.wide = 0.15f, .smile = 0.4f, .brows = -0.1f, .lids = 0.16f, .squint = 0.15f, .cock = 0.45f},  // cool
    {.wide = 0.4f, .smile = 0.8f, .brows = 0.1f, .lids = -0.3f, .squint = 0.3f},                    // hearty
    {.wide = 0.3f, .smile = 0.7f, .brows = 0.3f, .lids = -0.4f, .squint = 0.2f, .skew = 0.4f},      // cheeky
    {.smile = -0.2f, .brows = -0.15f, .lids = 0.22f, .squint = 0.25f, .skew = 0.3f, .cock = 0.4f}   // dry
}};

constexpr std::array<Face::Look, 5> kJoyfulFaces = {{
    {.open = 0.3f, .wide = 0.55f, .smile = 0.9f, .brows = 0.4f, .lids = 0.1f, .squint = 0.45f},
    {.wide = 0.25f, .smile = 0.7f, .brows = -0.1f, .lids = 0.2f, .squint = 0.4f, .skew = 0.5f, .cock = 0.5f},
    {.open = 0.45f, .wide = 0.85f, .smile = 1, .brows = 0.2f, .squint = 0.7f},
    {.open = 0.35f, .wide = 0.6f, .smile = 1, .brows = 0.55f, .squint = 0.35f, .skew = 0.4f},
    {.wide = 0.2f, .smile = 0.5f, .brows = 0.25f, .lids = 0.2f, .squint = 0.4f, .skew = 0.5f, .cock = 0.6f},
}};

// Whether any of his cloth has another pattern than that of jeans. As include/Person.glsl reads it, `uv` tells.
bool HasOtherPattern(const Mesh& figure) {
  constexpr int kFirstPattern = 2;
  constexpr int kDenim = 6;
  return std::ranges::any_of(figure.uvs, [](Vec2 uv) {
    // The whole part of `uv.y` is the pattern: 3.2 gives 3 and counts, 6.5 gives 6, which is
    // denim, and what lies below 2 is no pattern here.
    const int pattern = static_cast<int>(uv.y);
    return pattern >= kFirstPattern && pattern != kDenim;
  });
}

// The states whose clips have the hands on a weapon.
bool IsArmed(PlayerNv::State state) {
  using enum PlayerNv::State;
  return state == COME || state == FIDLE || state == POSE_ENTER || state == POSE || state == WIN;
}

}  // namespace

PlayerNv* PlayerNv::Create(const PlayerRoleEntity& role, SceneObject* parent) {
  const SceneObject* const prefab = PlayerRoleMgr::GetPlayerRole(role.id);
  // A role without a model yields null, which the caller has to expect.
  if (!prefab) return nullptr;
  SceneObject& model = GameObjectUtil::Clone(*prefab, parent);
  // Comes before the component is added, because its OnCreate passes the layer on to the weapon's
  // object.
  GameObjectUtil::SetLayer(model, "Layer_Player");
  PlayerNv& player = model.Add<PlayerNv>();
  // OnCreate has already run, as the use of `animator` below requires, so it must not ask for
  // RoleId.
  player.playerRoleEntity = &role;
  const int number = ParseInt(role.id);
  player.animator->SetInteger("RoleID", number);
  PutAtEase(*player.face, number);
  return &player;
}

void PlayerNv::PutAtEase(Face& face, int role) {
  // Role 5 takes index 4, while 0 and 6 are turned away and leave the face as it was. The check
  // measures one table for both, so they have to stay equally long.
  if (role < 1 || role > std::ssize(kFacesAtEase)) return;
  face.atEase = kFacesAtEase[role - 1];
  face.joyful = kJoyfulFaces[role - 1];
}

void PlayerNv::PutInLimelight(SceneObject& figure) {
  for (SkinnedMeshRenderer* const body : figure.FindAllBelow<SkinnedMeshRenderer>()) {
    Material& look = body->OwnMaterial();
    look.SetShader("Portrait");
    // One vertex with another pattern is enough for 0. A body without a mesh gets 1.
    look.SetFloat("_OnlyDenim", body->mesh && HasOtherPattern(*body->mesh) ? 0 : 1);
  }
}

void PlayerNv::OnCreate() {
  animator = &Object().FindOrAdd<Animator>();
  face = &Object().FindOrAdd<Face>();
  PutInLimelight(Object());
  animator->controller = Resources().Load<AnimatorController>("animators/Lead");
  // A skeleton without this bone leaves `weapon` null, which is why later steps test it.
  if (SceneObject* const hand = animator->Bone("right_prop")) {
    weapon = &hand->AddChild("Weapon");
    // The leads' camera picks by layer, so the new object takes that of the lead.
    weapon->layer = Object().layer;
    const Quat back = Inverse(kHandOnGrip);  // see CloseHandRoundGrip
    // The exact inverse of the move in CloseHandRoundGrip, which carries the prop along with the
    // hand. The gun's point kGrip + kBesideGrip lies at kGrip here, and the hand's move brings it
    // back to kGrip + kBesideGrip, so the gun ends where the clip had it. Change one of the two
    // and the other has to follow.
    weapon->SetLocalPose(kGrip - back * (kGrip + kBesideGrip), back);
    weapon->Add<PlayerMod>();
  }
  // Comes last, since it passes the state to the animator and the weapon set up above.
  ChangeState(State::FIDLE);
}

void PlayerNv::OnFrame() {
  secondsInState += Time().Delta();
  if (m_State == State::WIN && secondsInState >= kCheerSeconds) ChangeState(State::FIDLE);
  if (m_State == State::FIDLE) {
    // Changes between the two ways by the clock of the state: 0 up to 24 s, 1 up to 48 s, and at
    // 50 s 2 % 2 = 0 again.
    animator->SetInteger("Turn", static_cast<int>(secondsInState / kSceneSeconds) % 2);
  }
  MeetTheEye();
  // The spots that Walk heads for are set along with this flag.
  if (!isOnStage) return;
  Walk();
  if (m_State == State::POSE_ENTER && secondsInState >= kPoseEnterSeconds) ChangeState(State::POSE);
  // A special pose isn't ended by the clock; it holds until something else changes the state.
  if (m_State == State::POSE && !HasSpecialPose() && secondsInState >= kPoseSeconds) ChangeState(State::FIDLE);
}

// Clips lay his right hand flat beside the grip. The gun stays where they have it, and the hand closes round that.
void PlayerNv::CloseHandRoundGrip() {
  constexpr float kCurl = -60;  // degrees: more would tear his knuckles
  const SceneObject* const prop = weapon->Parent();
  const SceneObject* const hand = animator->Bone(HumanBone::RightHand);
  SceneObject* const fingers = animator->Bone("right_fingers");
  if (!prop || !hand || !fingers) return;
  const Quat gun = prop->Rotation();
  // The wrist is taken into the prop's axes and measured from the grip, so that the turn goes
  // about the grip and not about the prop's origin. Then it moves aside and returns to the world.
  const Vec3 wrist = prop->ToWorld(kHandOnGrip * (prop->ToLocal(hand->Position()) - kGrip) + kGrip + kBesideGrip);
  // `kHandOnGrip` is a turn in the gun's axes; between `gun` and its inverse it becomes the same
  // turn in the world's, which can be put before the hand's rotation.
  pose.PutHand(*animator, HumanBone::RightHand, wrist, gun * kHandOnGrip * Inverse(gun) * hand->Rotation());
  // The hand is read after PutHand has moved it. Taking off the fingers' present rotation makes a
  // turn that ends at the hand's rotation plus the curl, however the clip held them.
  pose.Turn(*fingers, hand->Rotation() * Quat::AngleAxis(kCurl, Vec3::Forward) * Inverse(fingers->Rotation()));
}

// His left palm comes below his rifle's fore-end, unless his clip has it elsewhere.
void PlayerNv::OnLateFrame() {
  constexpr float kHolds = 0.07f;  // metres from his fist to the fore-end
  constexpr float kLetsGo = 0.14f;
  constexpr float kAlong = 0.02f;   // so far he may move it: before it lies the bipod
  constexpr float kAside = 0.003f;  // to where his fingers come up: they go round the stock, not into it
  // Stands before the early returns, so that the last frame's corrections are withdrawn even while
  // the weapon is hidden.
  pose.TakeBack();
  if (!weapon || !weapon->IsActive()) return;
  CloseHandRoundGrip();
  const SceneObject* const fist = animator->Bone("left_prop");
  const SceneObject* const hand = animator->Bone(HumanBone::LeftHand);
  if (!fist || !hand) return;
  // The fore-end is looked up when the weapon changes, not in each frame. Without one the left
  // hand stays as the clip has it.
  if (const std::string& gun = WeaponManager::Instance().curWeaponID; gun != held) {
    held = gun;
    foreEnd = ForeHand::PlaceAt(WeaponManager::GetWeaponName(gun));
  }
  if (!foreEnd) return;
  const Vec3 fistOnGun = weapon->ToLocal(fist->Position());
  // The hand keeps its own place along the gun within 2 cm of the fore-end: with that at 0.30 and
  // the fist at 0.35, it goes to 0.32.
  const Vec3 place{foreEnd->x + kAside, foreEnd->y, std::clamp(fistOnGun.z, foreEnd->z - kAlong, foreEnd->z + kAlong)};
  // Fades the correction in, or the hand would snap when a clip brings it near: nothing at 0.14 m,
  // half at 0.105 m, all of it at 0.07 m.
  const float share = SmoothStep(InverseLerp(kLetsGo, kHolds, Distance(fistOnGun, place)));
  if (share <= 0) return;
  const Vec3 wrist = ForeHand::WristFor(*animator, weapon->ToWorld(place), hand->Rotation());
  pose.PutHand(*animator, HumanBone::LeftHand, Lerp(hand->Position(), wrist, share), hand->Rotation());
}

// Whoever stands in front looks at the player.
void PlayerNv::MeetTheEye() {
  constexpr float kAttention = 0.9f;  // whatever he is busy with, his face stays with the player
  face->attention = m_State == State::FIDLE ? kAttention : 0;
  if (!IsInFront()) {
    face->watched = nullptr;
  } else if (!face->watched) {
    // The search is made once he is in front and repeated each frame until a camera is found,
    // which he then watches until he leaves. It takes one that draws his layer, as the leads'
    // camera does.
    const auto sees = [this](const Camera* camera) { return camera->cullingMask.Has(Object().layer); };
    const std::vector<Camera*> cameras = Objects().FindAll<Camera>();
    const auto lens = std::ranges::find_if(cameras, sees);
    if (lens != cameras.end()) face->watched = &(*lens)->Object();
  }
}

void PlayerNv::Walk() {
  SceneObject& figure = Object();
  const Spot& goal = Goal();
  Quat facing = goal.rotation;
  if (m_State == State::COME || m_State == State::BACK) {
    figure.SetPosition(MoveTowards(figure.Position(), goal.position, kWalkSpeed * Time().Delta()));
    const Vec3 way = Flat(goal.position - figure.Position());
    // MoveTowards ends exactly on the goal, so zero means arrival. In that frame `facing` stays
    // the goal's own rotation, and LookRotation isn't given a direction without length.
    if (way == Vec3::Zero) {
      ChangeState(m_State == State::COME ? State::FIDLE : State::BIDLE);
    } else {
      facing = Quat::LookRotation(way);
    }
  }
  // Runs while he stands, too, so a turn that isn't finished on arrival is completed afterwards. A
  // frame of 0.02 s makes 0.16 of what remains.
  figure.SetRotation(Slerp(figure.Rotation(), facing, kTurnRate * Time().Delta()));
}

const std::string& PlayerNv::RoleId() const { return playerRoleEntity->id; }

void PlayerNv::ChangeState(State state) {
  m_State = state;
  // The timed states are measured from here, so setting the same state again starts its time anew.
  secondsInState = 0;
  if (animator) animator->SetInteger(ConstsHelper::StateID, static_cast<int>(state));
  // Activation also runs PlayerMod::OnEnable, so a weapon equipped while his hands were empty
  // appears when he is armed again.
  if (weapon) weapon->SetActive(IsArmed(state));
}

void PlayerNv::Win(Cheer cheer) {
  // A walk, a pose or a running cheer isn't cut short.
  if (m_State != State::FIDLE && m_State != State::BIDLE) return;
  // Set before the state, so that the animator knows which cheer to play when it changes.
  animator->SetInteger("Cheer", static_cast<int>(cheer));
  ChangeState(State::WIN);
}

void PlayerNv::Pose() {
  // Requests in other states are dropped. A lead sold for diamonds passes through POSE_ENTER for
  // 1.2 s; the others go straight to POSE and leave it after 2 s.
  if (m_State == State::FIDLE) ChangeState(HasSpecialPose() ? State::POSE_ENTER : State::POSE);
}

SceneObject* PlayerNv::Head() const { return animator->Bone("head"); }

bool PlayerNv::HasSpecialPose() const { return PlayerRoleMgr::GetType(RoleId()) == ItemType::Diamond; }

void PlayerNv::SetPlaces(const Place& back, const Place& front) {
  backSpot = {back.position, back.Rotation()};
  frontSpot = {front.position, front.Rotation()};
  // A later call just moves the spots. The shapes, the shadow and the listeners below are made
  // once, or they would pile up.
  if (std::exchange(isOnStage, true)) return;
  animator->groundSpeed = kWalkSpeed;
  AddCollider(PlayerNvCollider::ColliderType::B_IDLE, kTapRadiusAtBack);
  AddCollider(PlayerNvCollider::ColliderType::F_IDLE, kTapRadiusInFront);
  if (SceneObject* const shadow = CloneTemplate("Prefabs/NpcModel/NpcShadow", &Object())) {
    // Taken off the leads' layer, so that the leads' camera doesn't draw it.
    GameObjectUtil::SetLayer(*shadow, Layer_Scene);
    shadow->SetLocalPosition(kShadowOnStage);
  }
  PreviewMgr::PlayerRoleSelected.Add(this, &PlayerNv::OnRoleSelected);
  PreviewMgr::PausePreviews.Add(this, &PlayerNv::OnPause);
}

void PlayerNv::WaitAt(const Place& back) {
  backSpot = {back.position, back.Rotation()};
  // Someone who waits walks over to his new spot. In other states it is just noted for his way
  // back.
  if (m_State == State::BIDLE && Object().Position() != backSpot.position) ChangeState(State::BACK);
}

void PlayerNv::TakePlace() {
  // There is no way left to walk after the jump, so BACK ends here. COME can stay, because the
  // next Walk finds him at his goal and makes it FIDLE.
  if (m_State == State::BACK) ChangeState(State::BIDLE);
  Object().SetPose(Goal().position, Goal().rotation);
}

void PlayerNv::AddCollider(PlayerNvCollider::ColliderType type, float radius) {
  SceneObject& holder = Object().AddChild("Collider");
  holder.layer = Object().layer;
  CapsuleCollider& shape = holder.Add<CapsuleCollider>();
  // A trigger can be hit by the tap's ray without pushing anything.
  shape.isTrigger = true;
  // Half the height up, so that the 2 m capsule reaches from his feet to 2 m above them.
  shape.center = {0, kTapHeight / 2, 0};
  shape.height = kTapHeight;
  shape.radius = radius;

  PlayerNvCollider& mark = holder.Add<PlayerNvCollider>();
  mark.playerNV = this;
  mark.colliderType = type;
  // Lets CameraPreview::Tap tell the lead whom the guide names without comparing ids.
  mark.guidPlayer = RoleId() == RoleGuide::kRole;
}

void PlayerNv::OnRoleSelected(const std::string& roleId) {
  const bool isChosen = roleId == RoleId();
  // Acts on a change of side alone: a lead chosen again while in front, or passed over while at
  // the back, keeps his state and its clock.
  if (isChosen != IsInFront()) ChangeState(isChosen ? State::COME : State::BACK);
}

void PlayerNv::OnPause(bool paused) {
  // Stops OnFrame and with it `secondsInState`, so a pose or cheer goes on after the pause with
  // the time it had left.
  SetEnabled(!paused);
  animator->SetEnabled(!paused);
}
