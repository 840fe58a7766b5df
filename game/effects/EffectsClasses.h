#pragma once

class ClassRegistry;

// The effects that content names.
void RegisterEffectsClasses(ClassRegistry& classes);
