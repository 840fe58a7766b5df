/*
 * Declares the function that registers the engine's component classes.
 */
#pragma once

class ClassRegistry;

void RegisterEngineClasses(ClassRegistry& classes);
