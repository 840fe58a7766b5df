/*
 * Gives physics tests short ways to put a named object with a collider or other component into the
 * scene. The helpers return the component, and the object is reached through it.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/SphereCollider.h"
#include "engine/scene/World.h"
#include "tests/support/TestEngine.h"

class PhysicsFixture : public testing::Test, public TestEngine {
 protected:
  template <class T>
  static T& Make(const std::string& name, Vec3 position) {
    SceneObject& object = Objects().Create(name);
    object.SetPosition(position);
    return object.Add<T>();
  }

  static SphereCollider& MakeBall(const std::string& name, Vec3 position, float radius) {
    auto& ball = Make<SphereCollider>(name, position);
    ball.radius = radius;
    return ball;
  }

  // Two triangles, 200 metres square, whose mesh lies off its object's origin.
  static MeshCollider& MakeGround() {
    // The object's -5 and the mesh's 5 cancel out, so the surface is at y = 0. A query that
    // ignored the object's place would be five metres off.
    auto& ground = Make<MeshCollider>("ground", {0, -5, 0});
    ground.mesh = std::make_shared<CollisionMesh>(
        std::vector<Vec3>{{-100, 5, -100}, {-100, 5, 100}, {100, 5, 100}, {100, 5, -100}},
        std::vector<uint32_t>{0, 1, 2, 0, 2, 3});
    return ground;
  }
};
