#pragma once

class Camera;
class SceneObject;

// What a mission was lost by: the world pales in that camera's picture, and only the subject and what burns or bleeds
// keep their colours. Those come from the camera that it returns, and show through what covers them if that clears the
// depth. Without a subject all pales, and there is no such camera.
Camera* PaleTheWorld(Camera& camera, SceneObject* subject);
