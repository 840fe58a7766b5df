#pragma once

#include "engine/base/Math.h"

class MainController;
class XmlElement;

// The level check's part for a player with the camera, whose eye is given. It complains at the controller's element
// when the mission can't be won, or only by luck.
void CheckPhotoRules(const XmlElement& controller, const MainController& mission, Vec3 eye);
