/*
 * Declares the function that adds the side modes' classes to a registry.
 */
#pragma once

class ClassRegistry;

void RegisterSideModesClasses(ClassRegistry& classes);
