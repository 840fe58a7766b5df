/*
 * Declares the function that registers the menus' classes.
 */
#pragma once

class ClassRegistry;

void RegisterMenusClasses(ClassRegistry& classes);
