/*
 * A light is in `Rendering().lights` from its enabling to its disabling.
 */
#include "engine/render/Light.h"

#include "engine/render/RenderWorld.h"

void Light::OnEnable() { Rendering().lights.push_back(this); }

void Light::OnDisable() { std::erase(Rendering().lights, this); }
