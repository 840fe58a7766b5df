#pragma once

class Animator;

// A clip knows nothing of walls. An arm or a leg that it has put through one is turned back to his side, as far as it
// must be. Whoever went limp with it would hang there.
void FreeCaughtLimbs(const Animator& figure);
