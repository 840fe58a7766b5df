/*
 * Declares the one call that registers the core room's classes.
 */
#pragma once

class ClassRegistry;

void RegisterCoreClasses(ClassRegistry& classes);
