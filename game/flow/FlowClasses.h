/*
 * Declares the function through which the flow components are registered.
 */
#pragma once

class ClassRegistry;

void RegisterFlowClasses(ClassRegistry& classes);
