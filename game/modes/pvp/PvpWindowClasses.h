/*
 * Declares the one call that registers the match windows' classes.
 */
#pragma once

class ClassRegistry;

void RegisterPvpWindowClasses(ClassRegistry& classes);
