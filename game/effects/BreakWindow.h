#pragma once

struct Ray;

// Brings down what the ray comes to of a house's window. False if there is none within `length`, or no glass left in
// it.
bool BreakWindow(const Ray& way, float length);
