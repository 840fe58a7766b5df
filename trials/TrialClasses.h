#pragma once

class ClassRegistry;

void RegisterTrialClasses(ClassRegistry& classes);
