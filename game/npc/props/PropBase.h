#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/combat/PanicLevel.h"
#include "game/npc/IMonitored.h"
#include "game/npc/MonitorTargetInfo.h"

class EffectController;
class HighlightingCtrl;
class Material;
class NpcController;
class Renderer;
class TargetItem;
struct MissionEvent;
struct PropEntity;
enum class MissionState;

enum class ByPlayer { No, Yes };

// A thing in a level that can be set off, usually once: by a shot, a blast, a person or a hack. The kinds say what
// happens then; content/templates/Props has one template for each.
class PropBase : public Component, public IMonitored {
 public:
  // ---- Authored

  std::string id;                // of the Prop table
  bool guideProp = false;        // the tutorial points at it
  Ref<SceneObject> centerPoint;  // for that arrow and the cameras; the prop itself when unset
  Ref<Renderer> meshRenderer;    // what pulses; the model's first when unset
  bool shieldPlayer = false;     // the player's bullets and rockets don't set it off
  PanicLevel panicLevel = PanicLevel::None;
  float panicRadius = 0;
  MonitorTargetInfo monitorInfo;
  float brightnessSpeed = 0.5f;  // a second
  float brightnessOffset = 0.25f;
  Vec3 radiusEffectPosOffset;
  Vec3 radiusEffectRotOffset;

  // ---- While it runs

  const PropEntity* Entity = nullptr;
  Ref<TargetItem> guideAlertItem;  // the HUD's marker
  Event<> WentOff;

  // For a prop that is made by code: it becomes one of that row, with its model in place of any other.
  void Init(const PropEntity& row);

  void OnCreate() override;
  void OnStart() override;
  void OnLateFrame() override;

  bool IsTrigger() const { return isTrigger; }
  bool WasHacked() const { return monitorLaunched; }
  // What strikes people down when this goes off: itself, or the load that it lets go. Null when it only makes a noise,
  // opens or breaks.
  virtual const PropBase* Danger() const { return nullptr; }
  // Sets it off, unless that has happened or it is shielded.
  void OnHit(ByPlayer byPlayer);
  virtual void Trigger();

  // The pulse that marks a live prop, and the ring that shows its reach while the scope rests on it.
  void HandleBrightness(bool open);
  void HandleRadiusEffect(bool open);

  SceneObject& CurTransform() const override { return Object(); }
  const MonitorTargetInfo& GetMonitorInfo() override;
  SceneObject* GetCenterPoint() const override { return centerPoint.Get(); }
  void HandleOutline(bool show) override;
  bool Launched() override;

 protected:
  static constexpr std::string_view kDangerRing = "112";  // an effect for PlayRing

  virtual bool Pulses() const { return true; }
  // A kind with a ring calls PlayRing.
  virtual void ShowRing() {}
  virtual void MissionStateChangedCallback(MissionState /*oldState*/, MissionState /*curState*/) {}
  virtual void NotifEventCallback(const MissionEvent& /*event*/) {}

  // The three steps of Trigger, for kinds that take them at other times.
  void MarkTriggered();
  void MakePanic() const;
  void ThrowTriggered() const;

  // The same ring each time; `scale` counts when it is made. Null when the effect is missing.
  EffectController* PlayRing(std::string_view effectId, float scale);
  // For an effect on this prop that is to reach so far, however the prop is scaled.
  float ScaleForRadius(float metres) const;
  // An endless effect of the prop's own.
  static EffectController* PlayOn(SceneObject* parent, std::string_view effectId, Vec3 position, float scale);
  // The dead too: they ignore a hit.
  std::vector<Ref<NpcController>> NpcsWithin(float radius) const;

  Ref<SceneObject> model;

 private:
  void LoadModel();
  void FitColliders();
  void TakeModel();
  void ApplyBrightness(float value);

  std::vector<std::shared_ptr<Material>> materialList;
  Ref<HighlightingCtrl> hlCtrl;
  Ref<EffectController> radiusEffect;
  bool isTrigger = false;
  bool monitorLaunched = false;
  bool changeBrightness = false;
  float pulseSeconds = 0;

  DESCRIBE(PropBase, (Component), id, guideProp, centerPoint, meshRenderer, shieldPlayer, panicLevel, panicRadius,
           monitorInfo, brightnessSpeed, brightnessOffset, radiusEffectPosOffset, radiusEffectRotOffset)
};
