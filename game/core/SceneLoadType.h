#pragma once

// Where a transition leads: to the menus, or into a mission.
enum class SceneLoadType { Ui, Scene };
