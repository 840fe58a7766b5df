#pragma once

class ClassRegistry;

// The catalogue of weapons, the parts of their models, and the effects.
void RegisterArmsClasses(ClassRegistry& classes);
