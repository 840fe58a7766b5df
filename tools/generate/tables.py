"""Makes the row classes, ConfigManager's lists and the packing tool's description of the tables.

tables.py OUTPUT_FOLDER SCHEMA
"""

import sys
from dataclasses import dataclass, field

from output import Output

ON_USE = "on-use"


@dataclass
class ColumnType:
    name: str  # of its member of the C++ ColumnType, and of the parser's reader
    declaration: str


TYPES = {
    "text": ColumnType("Text", "std::string {};"),
    "integer": ColumnType("Integer", "int {} = 0;"),
    "real": ColumnType("Real", "float {} = 0;"),
    "flag": ColumnType("Flag", "bool {} = false;"),
}


@dataclass
class Column:
    name: str
    type: ColumnType
    note: str


@dataclass
class Table:
    name: str
    list_name: str
    note: str
    columns: list = field(default_factory=list)

    @property
    def row(self):
        return f"{self.name}Entity"

    @property
    def model(self):
        return f"{self.name}DBModel"

    @property
    def on_use(self):
        return self.list_name == ON_USE

    @property
    def member(self):
        return f"lst{self.row}" if self.on_use else self.list_name


def read_schema(path):
    tables = []
    with open(path, encoding="utf-8") as file:
        for number, line in enumerate(file, 1):
            entry, _, note = line.partition("#")
            words = entry.split()
            if not words:
                continue
            if len(words) != 2 or not words[0].isidentifier():
                sys.exit(f"{path}:{number}: expected a table and its list, or a column and its type")
            if not line[0].isspace():
                tables.append(Table(*words, note.strip()))
            elif tables and words[1] in TYPES:
                tables[-1].columns.append(Column(words[0], TYPES[words[1]], note.strip()))
            else:
                sys.exit(f"{path}:{number}: a column stands below its table and is one of {', '.join(TYPES)}")
    for table in tables:
        if not table.columns or table.columns[0].name != "id":
            sys.exit(f"{path}: the first column of {table.name} must be id")
    return tables


def lines(items):
    return "\n".join(items)


def row_header(table):
    own = [column for column in table.columns if column.name != "id"]
    declarations = [column.type.declaration.format(column.name) for column in own]
    width = max(map(len, declarations), default=0)
    fields = (f"  {text:{width}}  // {column.note}" if column.note else f"  {text}"
              for text, column in zip(declarations, own))
    return f"""#pragma once

#include "game/data/AbstractEntity.h"

// {table.note}
struct {table.row} : AbstractEntity {{
  static constexpr const char* kFileName = "{table.name}.data";
  static {table.row} Create(const GameDataTableParser& parser);

{lines(fields)}
}};
"""


def lists_header(tables):
    on_use = [table for table in tables if table.on_use]
    return f"""#pragma once

#include "game/data/AbstractDBModel.h"

// Whoever reads a row includes its header, "game/data/rows/NameEntity.h": so a new column rebuilds nobody else.
{lines(sorted(f"struct {table.row};" for table in tables))}

{lines(f"using {table.model} = AbstractDBModel<{table.row}>;" for table in tables)}

// The rows of every table: the generated half of ConfigManager.
class ConfigTables {{
 public:
  // Empty until ConfigManager::Load has read them.
{lines(f"  {table.model} {table.member};" for table in tables if not table.on_use)}

  // Read when first asked for. One that can't be read is logged and empty.
{lines(f"  const {table.model}& {table.name}Rows();" for table in on_use)}

 protected:
  ConfigTables();
  ~ConfigTables();

  // Stops at the first table that can't be read, and throws.
  void LoadTables();

 private:
{lines(f"  {table.model} {table.member};" for table in on_use)}
}};
"""


def create_function(table):
    reads = (f'  row.{column.name} = parser.{column.type.name}("{column.name}");' for column in table.columns)
    return f"""{table.row} {table.row}::Create(const GameDataTableParser& parser) {{
  {table.row} row;
{lines(reads)}
  return row;
}}
"""


def on_use_function(table):
    return f"""const {table.model}& ConfigTables::{table.name}Rows() {{
  {table.member}.TryLoadData();
  return {table.member};
}}
"""


def lists_source(tables):
    return f"""#include "game/data/ConfigTables.h"

#include "game/data/GameDataTableParser.h"
{lines(sorted(f'#include "game/data/rows/{table.row}.h"' for table in tables))}

ConfigTables::ConfigTables() = default;
ConfigTables::~ConfigTables() = default;

void ConfigTables::LoadTables() {{
{lines(f"  {table.member}.LoadData();" for table in tables if not table.on_use)}
}}

{lines(on_use_function(table) for table in tables if table.on_use)}
{lines(map(create_function, tables))}"""


def column_array(table):
    columns = (f'    {{"{column.name}", ColumnType::{column.type.name}}},' for column in table.columns)
    return f"constexpr ColumnSchema k{table.name}Columns[] = {{\n{lines(columns)}\n}};\n"


def schemas_source(tables):
    return f"""#include "game/data/TableSchema.h"

namespace {{

{lines(map(column_array, tables))}
constexpr TableSchema kTables[] = {{
{lines(f'    {{"{table.name}", k{table.name}Columns}},' for table in tables)}
}};

}}  // namespace

std::span<const TableSchema> TableSchemas() {{ return kTables; }}
"""


def main(folder, schema):
    tables = read_schema(schema)
    with Output(folder, source=schema) as output:
        for table in tables:
            output.write(f"game/data/rows/{table.row}.h", row_header(table))
        output.write("game/data/ConfigTables.h", lists_header(tables))
        output.write("game/data/ConfigTables.cpp", lists_source(tables))
        output.write("game/data/TableSchema.cpp", schemas_source(tables))


if __name__ == "__main__":
    main(*sys.argv[1:])
