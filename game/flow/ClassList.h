#pragma once

class ClassRegistry;

// Every class of the game that content or a lower floor may name: the lists of all rooms.
void RegisterGameClasses(ClassRegistry& classes);
