#pragma once

// Makes them, and those of the attic, known to the `Game` that has just been constructed.
void RegisterTrialClasses();
