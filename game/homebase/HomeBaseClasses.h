/*
 * Lets a caller register these windows without including their headers.
 */
#pragma once

class ClassRegistry;

void RegisterHomeBaseClasses(ClassRegistry& classes);
