#pragma once

class MainController;
class XmlElement;

// A part of the level check. Complains at the controller's element when the drone's task can't be done, and when its
// gun could win or lose the rifle's part. Walls don't count: who is to be safe stands outside the gun's limits.
void CheckDrone(const XmlElement& controller, const MainController& campaign);
