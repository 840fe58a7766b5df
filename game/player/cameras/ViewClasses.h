#pragma once

class ClassRegistry;

// Cameras, the reticle, image effects and lights.
void RegisterViewClasses(ClassRegistry& classes);
