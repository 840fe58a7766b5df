/*
 * Judges a photo mission from events. Causes of a loss are checked against the fail elements a
 * frame later; the first broken rule is recorded, and OnFrame raises it once. Successful pictures
 * shorten the list of wanted subjects, and the pass is raised when enough of them have been
 * counted. Init must come before the events, since the handlers use the controller and the rules.
 */
#include "game/mission/photo/PhotoJudgeCtrl.h"

#include <algorithm>
#include <functional>
#include <numeric>

#include "game/core/EventsManager.h"
#include "game/core/notifications/BehaviorAbleDie.h"
#include "game/core/notifications/MissionOverTime.h"
#include "game/core/notifications/PhotoFail.h"
#include "game/core/notifications/PhotoOver.h"
#include "game/core/notifications/PhotoPass.h"
#include "game/core/notifications/PlayerBulletExhaust.h"
#include "game/mission/MainController.h"
#include "game/mission/TargetTests.h"

void PhotoJudgeCtrl::Init(MainController& controller, PassElement pass, std::vector<FailElement> fails) {
  missionCtrl = &controller;
  passElement = std::move(pass);
  failElements = std::move(fails);
}

void PhotoJudgeCtrl::OnStart() {
  using enum PhotoFailType;
  EventsManager::Instance().NotifEvent.Add(this, &PhotoJudgeCtrl::HandleNotifEvent);
  // The order matters, as the first broken rule is kept: if a level has both rules and a target
  // was shot, the loss is 目标非意外死亡 and not the more general 目标死亡.
  EngineNotifications::BehaviorAbleDie.Add(this, [this] { JudgeNextFrame({目标非意外死亡, 目标死亡}); });
  EngineNotifications::MissionOverTime.Add(this, [this] { JudgeNextFrame({关卡超时}); });
  // Goes straight to Fail and past IsBroken, which would ask for a rule in the level.
  EngineNotifications::PlayerBulletExhaust.Add(this, [this] { After(Wait::NextFrame(), [this] { Fail(子弹耗尽); }); });
  EngineNotifications::PhotoOver.Add(this, &PhotoJudgeCtrl::PhotoOverCallback);
}

void PhotoJudgeCtrl::OnFrame() {
  // recordedFail stays set, so ableJudge is what keeps the loss from being raised again in each
  // frame.
  if (ableJudge && recordedFail) Fail(*recordedFail);
}

void PhotoJudgeCtrl::KeepPrint(const PhotoShot& shot) {
  // Pairs compare their first part first, so any wanted picture ranks before any unwanted one,
  // whatever their scores.
  const auto worth = [](const PhotoShot& one) { return std::pair(one.isWanted, one.score); };
  // The place is behind all equals, so of two pictures of the same worth the earlier stays ahead.
  // A fourth print then pushes out the last.
  prints.insert(std::ranges::upper_bound(prints, worth(shot), std::greater(), worth), shot);
  if (prints.size() > kPrintsKept) prints.pop_back();
  // The score counts for the average even if the print was just dropped.
  scores.push_back(shot.score);
}

int PhotoJudgeCtrl::AverageScore() const {
  // The division drops the fraction: 7 and 8 give 7.
  return scores.empty() ? 0 : std::reduce(scores.begin(), scores.end()) / static_cast<int>(scores.size());
}

bool PhotoJudgeCtrl::CheckPassElement(const PhotoElement& element) const {
  return std::ranges::count(passElement.photoElementList, element) > 0;
}

bool PhotoJudgeCtrl::Wants(const SceneObject& object) const {
  return std::ranges::any_of(passElement.photoElementList,
                             [&](const PhotoElement& element) { return element.obj == &object; });
}

bool PhotoJudgeCtrl::IsShownUp(const SceneObject& object) const {
  const bool isOver = curPhotoNum >= passElement.targetPhotoNum;
  // One person can be wanted under several ids. After the first of his pictures he still hides,
  // until the others are taken or the mission has its number.
  return std::ranges::count(ticked, &object, &Ref<SceneObject>::Get) > 0 && (isOver || !Wants(object));
}

bool PhotoJudgeCtrl::TargetsKilled(const std::vector<Ref<SceneObject>>& targets) const {
  return TargetTests::AllOf<IBehaviorAble>(targets, TargetTests::IsIn(missionCtrl->DieBehaviorAbleList));
}

bool PhotoJudgeCtrl::TargetsArrived(const std::vector<Ref<SceneObject>>& targets) const {
  return TargetTests::AllOf<IBehaviorAble>(targets, TargetTests::IsIn(missionCtrl->ArrivedBehaviorAbleList));
}

void PhotoJudgeCtrl::HandleNotifEvent(const MissionEvent& event) {
  if (event.eventType == MissionEventType::到达终点) JudgeNextFrame({FailType::目标抵达终点});
}

void PhotoJudgeCtrl::PhotoOverCallback(SceneObject* object, int id, bool success) {
  std::vector<PhotoElement>& wanted = passElement.photoElementList;
  const auto subject = std::ranges::find(wanted, PhotoElement{object, id});
  if (!success || subject == wanted.end()) return;
  // Taking the subject off the list keeps a second picture of the same moment from counting again,
  // unless it is listed twice.
  wanted.erase(subject);
  ticked.emplace_back(object);
  if (++curPhotoNum >= passElement.targetPhotoNum) EngineNotifications::RaisePhotoPass();
}

void PhotoJudgeCtrl::JudgeNextFrame(std::vector<FailType> types) {
  After(Wait::NextFrame(), [this, types = std::move(types)] {
    for (const FailType type : types) {
      if (!recordedFail && IsBroken(type)) recordedFail = type;
    }
  });
}

bool PhotoJudgeCtrl::IsBroken(FailType type) const {
  using namespace TargetTests;
  const auto rule = std::ranges::find(failElements, type, &FailElement::type);
  // Without a rule of this kind the event costs the player nothing.
  if (rule == failElements.end()) return false;
  switch (type) {
    case FailType::目标非意外死亡: return AnyOf<IBehaviorAble>(rule->Targets, WasShot);
    case FailType::目标死亡: return AnyOf<IBehaviorAble>(rule->Targets, IsDead);
    case FailType::目标抵达终点: return AnyOf<IBehaviorAble>(rule->Targets, IsIn(missionCtrl->ArrivedBehaviorAbleList));
    case FailType::子弹耗尽:
    // Here the rule has no targets to ask about: that it exists is enough, and the result is true.
    case FailType::关卡超时: break;
  }
  return true;
}

void PhotoJudgeCtrl::Fail(FailType type) {
  // Closed before the event is raised, so OnFrame adds no loss of its own after this one.
  ableJudge = false;
  EngineNotifications::RaisePhotoFail(type);
}
