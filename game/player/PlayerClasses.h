#pragma once

class ClassRegistry;

// The player and the gun in his hands.
void RegisterPlayerClasses(ClassRegistry& classes);
