#pragma once

#include "engine/scene/Template.h"
#include "trials/workshop/bullet/CameraFinalBullet.h"
#include "trials/workshop/bullet/SnipeBullet.h"

// Sends a `SnipeFinalBullet` the way that the camera looks, as far as `hurtPos` is away.
class Test_FinalBullet : public Component {
 public:
  inline static Ref<Test_FinalBullet> Instance;

  Ref<CameraFinalBullet> camera;
  Vec3 hurtPos;

  void OnCreate() override { Instance = this; }

  void CreateFinalBullet() {
    if (SceneObject* const bullet = CloneTemplate("Prefabs/Weapon/SnipeFinalBullet_Special")) {
      bullet->Find<SnipeBullet>()->Init(camera->Anchor(), camera->Object().Forward(), hurtPos);
    }
  }

  DESCRIBE(Test_FinalBullet, (Component), camera, hurtPos, CreateFinalBullet)
};
