/*
 * Declares the registration call; the registry needs no more than a forward declaration.
 */
#pragma once

class ClassRegistry;

void RegisterSdkClasses(ClassRegistry& classes);
