#pragma once

class ClassRegistry;

// What levels are scripted with: the campaign's controller and the actions.
void RegisterLevelClasses(ClassRegistry& classes);
