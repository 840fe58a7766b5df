/*
 * Offers the one call that enters the mission's classes in a registry.
 */
#pragma once

class ClassRegistry;

void RegisterMissionClasses(ClassRegistry& classes);
