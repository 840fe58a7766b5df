/*
 * Makes the engine's own component classes known to a ClassRegistry, in groups: sound and tweens,
 * physics, animation and effects, rendering, and text in the scene. The Engine's constructor calls
 * it once, on the registry among its services, before it returns and a scene can be loaded.
 */
#include "engine/EngineClasses.h"

#include "engine/animation/Animator.h"
#include "engine/animation/SequencePlayer.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioSource.h"
#include "engine/district/District.h"
#include "engine/effects/DecalRenderer.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/effects/TrailRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CharacterJoint.h"
#include "engine/physics/ColliderGroup.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Ragdoll.h"
#include "engine/physics/Rigidbody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/physics/Spline.h"
#include "engine/render/Bend.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Outline.h"
#include "engine/render/OutlineEffect.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/tween/TweenAnimation.h"
#include "engine/ui/text/SceneText.h"

// Add takes the classes as template arguments, so they are fixed when this is compiled, and their
// headers are included above for that. A new engine class needs both its header and a place in one
// of these calls.
void RegisterEngineClasses(ClassRegistry& classes) {
  classes.Add<AudioListener, AudioSource, TweenAnimation>();
  classes.Add<BoxCollider, CapsuleCollider, CharacterJoint, ColliderGroup, MeshCollider, Ragdoll, Rigidbody,
              SphereCollider, Spline>();
  classes.Add<Animator, DecalRenderer, ParticleSystem, SequencePlayer, TrailRenderer>();
  classes.Add<Bend, Camera, District, Light, MeshRenderer, Outline, OutlineEffect, SkinnedMeshRenderer>();
  classes.Add<SceneText>();
}
