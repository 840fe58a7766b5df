#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

struct TableError : std::runtime_error {
  TableError(const std::string& path, const std::string& fault) : runtime_error("The table " + path + " " + fault) {}
};

// The packed form of a table: a zlib stream of its scrambled image. The image holds the counts of rows and columns
// and then every cell as a counted text; the first row names the columns, the next two are reserved.
namespace TableFile {

using Cells = std::vector<std::string>;

inline constexpr int kHeaderRows = 3;

// Where a table's file ("Mission.data") lies among the packed files.
std::string PathOf(std::string_view fileName);

// Scrambles or unscrambles with the build's table key.
std::string Xor(std::string bytes);

// The bytes of a file with these records. Cells that a record lacks are empty.
std::string Pack(const Cells& columnNames, const std::vector<Cells>& records);

// The image inside a packed file. Throws a TableError when that is missing or damaged.
std::string ReadImage(const std::string& path);

}  // namespace TableFile
