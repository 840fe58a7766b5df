#pragma once

// Makes them known to the `Game` that has just been constructed.
void RegisterAtticClasses();
