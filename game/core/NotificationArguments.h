#pragma once

#include <functional>
#include <string>

#include "engine/base/Event.h"
#include "engine/base/Vector.h"

// The types that notifications carry. The hub never looks into them, and nearly every file includes it: so they are
// only declared here, and a change to one of them rebuilds no one but its users.

class IBehaviorAble;
class NpcController;
class SceneObject;
class VitalPartCtrl;
struct BundleInfo;
struct KillTipElement;

enum class AgentStatisticsType;
enum class ExtraPropType;
enum class HitPos;
enum class HitType;
enum class ItemType;
enum class MissionFailType;
enum class MissionState;
enum class PhotoFailType;
enum class PlayerView;
enum class SceneLoadType;
