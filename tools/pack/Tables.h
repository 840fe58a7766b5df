#pragma once

#include <filesystem>
#include <vector>

class PackedFolder;

// Whether a file, named from the content folder, is one that PackTables reads. Such a file is not shipped as it is.
bool IsTableSource(const std::filesystem::path& path);

// Checks content/tables and content/texts against the schema and writes the files that the game reads. The tables are
// those of the first folder; every folder may bring texts.
void PackTables(const std::vector<std::filesystem::path>& contents, PackedFolder& packed);
