#pragma once

#include <string>

#include "engine/storage/Json.h"

// An optional JSON object among the installation's files. One that is missing, malformed or too large reads as null,
// and is logged once.
Json ReadInstalledJson(const std::string& path);
