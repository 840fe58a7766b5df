/*
 * Declares the call that enters the HUD's classes into a registry.
 */
#pragma once

class ClassRegistry;

void RegisterHudClasses(ClassRegistry& classes);
