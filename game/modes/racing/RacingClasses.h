/*
 * Declares the one call that registers the racing classes.
 */
#pragma once

class ClassRegistry;

void RegisterRacingClasses(ClassRegistry& classes);
