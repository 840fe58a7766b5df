/*
 * Declares the function that enters the progression managers in a registry.
 */
#pragma once

class ClassRegistry;

void RegisterProgressionClasses(ClassRegistry& classes);
