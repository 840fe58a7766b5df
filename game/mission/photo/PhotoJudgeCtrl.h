#pragma once

#include <optional>
#include <vector>

#include "game/mission/photo/PhotoRules.h"
#include "game/mission/photo/PhotoShot.h"

class MainController;
struct MissionEvent;

// Decides when a photo mission is won or lost, and raises `PhotoPass` or `PhotoFail`. It ticks off the subjects that
// the HUD reports. Like the rifle's judge it looks one frame after each cause of a loss, and asks only the first fail
// element of a kind.
class PhotoJudgeCtrl : public Component {
 public:
  using FailType = PhotoFailType;
  using PassElement = PhotoPassElement;
  using FailElement = PhotoFailElement;

  static constexpr std::size_t kPrintsKept = 3;  // each is as large as the screen

  std::vector<PhotoShot> prints;        // his best pictures, the best first, for the result
  std::optional<FailType> CurFailType;  // what ended the mission; the controller enters it

  void Init(MainController& controller, PassElement pass, std::vector<FailElement> fails);
  void OnStart() override;
  void OnFrame() override;

  void KeepPrint(const PhotoShot& shot);
  // Of all his pictures; 0 without any.
  int AverageScore() const;
  // Whether a picture of that subject is still wanted.
  bool CheckPassElement(const PhotoElement& element) const;
  // Whether any picture of that person or thing is.
  bool Wants(const SceneObject& object) const;
  // Whether that person has been shown up, and need not hide his face any more.
  bool IsShownUp(const SceneObject& object) const;
  // Never true without targets.
  bool TargetsKilled(const std::vector<Ref<SceneObject>>& targets) const;
  bool TargetsArrived(const std::vector<Ref<SceneObject>>& targets) const;

 private:
  void HandleNotifEvent(const MissionEvent& event);
  void PhotoOverCallback(SceneObject* object, int id, bool success);
  void JudgeNextFrame(std::vector<FailType> types);
  bool IsBroken(FailType type) const;
  void Fail(FailType type);

  Ref<MainController> missionCtrl;
  PassElement passElement;  // a subject leaves its list when it is ticked off
  std::vector<FailElement> failElements;
  int curPhotoNum = 0;
  std::vector<int> scores;
  std::vector<Ref<SceneObject>> ticked;  // whom the counted pictures show
  std::optional<FailType> recordedFail;  // the first that was found
  bool ableJudge = true;                 // until a loss has been raised
};
