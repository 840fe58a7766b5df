/*
 * Declares the function that registers the activities' windows and panels.
 */
#pragma once

class ClassRegistry;

void RegisterActivitiesClasses(ClassRegistry& classes);
