#pragma once

class SceneObject;

// Each frame, for a sign over somebody: through a strong scope, or from nearby, it would hide whom it marks. Gives the
// scale that it then has, at most `usual`.
float KeepSmall(SceneObject& sign, float usual);
