/*
 * Declares the one call that registers the tower mode's classes.
 */
#pragma once

class ClassRegistry;

void RegisterTowerClasses(ClassRegistry& classes);
