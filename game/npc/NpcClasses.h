/*
 * Lets a caller register the people's classes without including their headers.
 */
#pragma once

class ClassRegistry;

void RegisterNpcClasses(ClassRegistry& classes);
