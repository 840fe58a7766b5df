#pragma once

class PlayerController;
struct Blow;

// Whoever is shot in a mission turns to him who did it, and drops to the ground with his rifle beside him. There he
// lies, with the place still before his eyes. A nest needs no floor for that: it gets one. Then the picture cuts to the
// shooter, if he can be seen.
void FallDown(PlayerController& player, const Blow& lethal);
