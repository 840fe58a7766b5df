/*
 * Declares the call that enters the prop classes in a registry.
 */
#pragma once

class ClassRegistry;

void RegisterPropClasses(ClassRegistry& classes);
