#pragma once

#include <string>

// Logs, with file and line, what the reader of templates can't know to be wrong in the level of that name: events that
// nobody throws, animations and routes that don't exist, rules that can never be met, targets too far for the scope.
// The tables must be loaded.
void CheckLevel(const std::string& name);
