/*
 * Declares the one call that registers the arsenal's classes.
 */
#pragma once

class ClassRegistry;

void RegisterArsenalClasses(ClassRegistry& classes);
