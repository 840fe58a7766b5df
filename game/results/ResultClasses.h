/*
 * Declares the registration of result classes; a reference needs no full ClassRegistry.
 */
#pragma once

class ClassRegistry;

void RegisterResultClasses(ClassRegistry& classes);
