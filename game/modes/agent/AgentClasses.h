/*
 * Declares the function that registers the agent classes with a `ClassRegistry`.
 */
#pragma once

class ClassRegistry;

void RegisterAgentClasses(ClassRegistry& classes);
