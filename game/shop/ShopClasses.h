/*
 * Declares the single call that registers the shop's classes.
 */
#pragma once

class ClassRegistry;

void RegisterShopClasses(ClassRegistry& classes);
