/*
 * Declares the one call that registers the target practice classes.
 */
#pragma once

class ClassRegistry;

void RegisterTargetClasses(ClassRegistry& classes);
