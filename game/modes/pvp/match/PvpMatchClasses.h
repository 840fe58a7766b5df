/*
 * Declares the function that enters the match components in a registry.
 */
#pragma once

class ClassRegistry;

void RegisterPvpMatchClasses(ClassRegistry& classes);
