/*
 * Declares the registration of UI classes, needing only ClassRegistry's name.
 */
#pragma once

class ClassRegistry;

void RegisterUiClasses(ClassRegistry& classes);
