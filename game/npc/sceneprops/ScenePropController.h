#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/combat/PanicLevel.h"

class Animator;
class AudioClip;
class EffectController;
class HighlightingCtrl;
struct Blow;
struct ScenePropEntity;

// A breakable piece of the street. Unlike a `PropBase` it has hit points, only direct hits reach it, and the locator
// shows it. The kinds say what it does when it breaks; content/templates/SceneProps has a template for each row.
class ScenePropController : public Component {
 public:
  // ---- Authored

  std::string propEntityId;  // of the SceneProp table
  int modelIndex = 0;        // which of the row's models
  float maxHp = 1;
  bool invincible2Player = false;
  PanicLevel panicLevel = PanicLevel::None;  // for the kinds that make one
  float panicRadius = 0;
  Ref<SceneObject> arrowTips;  // a marker of the level's own, which goes with the tips
  bool showTips = true;        // of traps, triggers and switches
  bool useGps = true;

  // ---- While it runs

  float curHp = 1;
  bool isActive = false;  // it has gone off, and takes no more hits

  // The template of that model of the row; empty when the row has fewer.
  static std::string ModelPath(const ScenePropEntity& row, int index);

  void OnCreate() override;
  void OnStart() override;

  // At the last hit point it goes off, and then throws its death.
  void OnHit(const Blow& blow);
  // Something has touched its model.
  virtual void OnContact(Collider& /*other*/) {}

 protected:
  // A kind's own set-up, once the model is there.
  virtual void Init() {}
  // What a kind does when it goes off.
  virtual void DoLogic() {}
  // Once, when the locator first shows things, unless it has gone off by then.
  virtual void ShowTips() {}

  // For enums that follow the rows from `firstRow` on, after a value for none.
  template <class Kind>
  Kind KindByRow(int firstRow, Kind last) const {
    const int number = RowNumber() - firstRow + 1;
    return static_cast<Kind>(number > 0 && number <= static_cast<int>(last) ? number : 0);
  }
  int RowNumber() const;

  void RegisterTips(EffectController* effect);
  void ShowOutline();
  // Shows the model's broken shape, or plays its animator's "Destroy".
  void Break();
  void MakePanic() const;

  Ref<SceneObject> model;  // absent when row or model is missing
  Ref<Animator> animator;

 private:
  void LoadModel(const ScenePropEntity& row);
  void ShowTipsOnce();
  void HideTips();

  std::shared_ptr<AudioClip> hitClip;
  std::vector<Ref<EffectController>> tipsList;
  Ref<HighlightingCtrl> hlCtrl;
  bool gpsEffectd = false;

  DESCRIBE(ScenePropController, (Component), propEntityId, modelIndex, maxHp, invincible2Player, panicLevel,
           panicRadius, arrowTips, showTips, useGps)
};

// It only breaks.
class SceneDecoratePropController : public ScenePropController {
 protected:
  void DoLogic() override { Break(); }
};
