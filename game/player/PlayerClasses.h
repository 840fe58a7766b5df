/*
 * Declares the one call that registers the player's components.
 */
#pragma once

class ClassRegistry;

void RegisterPlayerClasses(ClassRegistry& classes);
