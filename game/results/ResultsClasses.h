/*
 * Declares a registration whose caller supplies and keeps the registry.
 */
#pragma once

class ClassRegistry;

void RegisterResultsClasses(ClassRegistry& classes);
