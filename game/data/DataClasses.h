/*
 * Declares the registration call; the forward declaration spares includers the registry's header.
 */
#pragma once

class ClassRegistry;

void RegisterDataClasses(ClassRegistry& classes);
