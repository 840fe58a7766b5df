#include "game/menus/stage/PlayerNv.h"

#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/base/Random.h"
#include "engine/district/Places.h"
#include "engine/scene/Template.h"
#include "engine/storage/ResourceCache.h"
#include "game/core/GameObjectUtil.h"
#include "game/data/rows/PlayerRoleEntity.h"
#include "game/menus/stage/PreviewMgr.h"

namespace {

constexpr float kWalkSpeed = 1.5f;  // that of the clips
constexpr float kTurnRate = 8;      // the share of the remaining turn that a second would make

}  // namespace

PlayerNv* PlayerNv::Create(const PlayerRoleEntity& role, SceneObject* parent) {
  SceneObject* const model = CloneTemplate("Bundles/Player/" + role.prefab, parent);
  if (!model) return nullptr;
  GameObjectUtil::SetLayer(*model, "Layer_Player");
  PlayerNv& player = model->Add<PlayerNv>();
  player.playerRoleEntity = &role;
  return &player;
}

void PlayerNv::OnCreate() {
  animator = &Object().FindOrAdd<Animator>();
  animator->controller = Resources().Load<AnimatorController>("animators/Lead");
  ChangeState(State::FIDLE);
}

void PlayerNv::OnFrame() {
  if (!isOnStage) return;
  SceneObject& figure = Object();
  const Spot& goal = Goal();
  Quat facing = goal.rotation;
  if (m_State == State::COME || m_State == State::BACK) {
    figure.SetPosition(MoveTowards(figure.Position(), goal.position, kWalkSpeed * Time().Delta()));
    const Vec3 way = Flat(goal.position - figure.Position());
    if (way == Vec3::Zero) {
      ChangeState(m_State == State::COME ? State::FIDLE : State::BIDLE);
    } else {
      facing = Quat::LookRotation(way);
    }
  }
  figure.SetRotation(Slerp(figure.Rotation(), facing, kTurnRate * Time().Delta()));
}

const std::string& PlayerNv::RoleId() const { return playerRoleEntity->id; }

void PlayerNv::ChangeState(State state) {
  m_State = state;
  if (animator) animator->SetInteger("StateID", static_cast<int>(state));
}

void PlayerNv::Win() {
  if (m_State == State::FIDLE || m_State == State::BIDLE) ChangeState(State::WIN);
}

void PlayerNv::SetPlaces(const Place& back, const Place& front) {
  backSpot = {back.position, back.Rotation()};
  frontSpot = {front.position, front.Rotation()};
  if (std::exchange(isOnStage, true)) return;
  animator->phase = Random().Value();
  PreviewMgr::PlayerRoleSelected.Add(this, &PlayerNv::OnRoleSelected);
  PreviewMgr::PausePreviews.Add(this, &PlayerNv::OnPause);
}

void PlayerNv::TakePlace() { Object().SetPose(Goal().position, Goal().rotation); }

void PlayerNv::OnRoleSelected(const std::string& roleId) {
  const bool isChosen = roleId == RoleId();
  const bool isInFront = &Goal() == &frontSpot;
  if (isChosen != isInFront) ChangeState(isChosen ? State::COME : State::BACK);
}

void PlayerNv::OnPause(bool paused) {
  SetEnabled(!paused);
  animator->SetEnabled(!paused);
}
