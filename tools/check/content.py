"""Reads content/ for the checks, and collects what they find."""

import xml.etree.ElementTree as ElementTree
from pathlib import Path

# The kinds of reward codes, and the tables whose rows they name.
REWARD_TABLES = {"Item": "Item", "Weapon": "Weapon", "Equipment": "Equipment", "Prop": "GameItem",
                 "HomeItem": "HomeItem", "Role": "PlayerRole", "Car": "RacingCar"}


def integers(text, separator="|"):
    return [int(part) for part in text.split(separator)]


def parts(text, separator="|"):
    return [part for part in text.split(separator) if part]


class Place:
    """Somewhere in a file, where faults are reported."""

    def __init__(self, content, where):
        self.content = content
        self.where = where

    def expect(self, holds, fault):
        if not holds:
            self.content.faults.append(f"{self.where}: {fault}")
        return bool(holds)

    def names_texts(self, *ids):
        for text in filter(None, ids):
            self.expect(text in self.content.texts, f"there is no text {text}")

    def names_rows(self, table, *ids):
        for row in filter(None, ids):
            self.expect(row in self.content[table], f"{table} has no row {row}")

    def plays_cut_scenes(self, *ids):
        """A row of CG may come before its template, but nothing may play it until then."""
        self.names_rows("CG", *ids)
        for row in filter(None, map(self.content["CG"].get, ids)):
            template = f"templates/Prefabs/CG/{row.name}.xml"
            self.expect((self.content.folder / template).exists(), f"plays cut-scene {row.id}, but there is no {template}")

    def pays(self, codes, kinds="Item Weapon Equipment Prop HomeItem Role", several=True):
        """Reward codes of these kinds, joined by commas."""
        self.expect(several or "," not in codes, f"only one reward code may stand here: {codes}")
        for code in codes.split(","):
            kind, *rest = code.split("_")
            well_formed = len(rest) == (3 if kind == "Prop" else 2) and rest[-1].isdigit() and int(rest[-1]) > 0
            if not self.expect(kind in kinds.split() and well_formed, f"bad reward code '{code}'"):
                continue
            row = self.content[REWARD_TABLES[kind]].get(rest[0])
            if self.expect(row, f"the reward {code} names nothing") and kind == "Weapon":
                self.expect(row.flag("use"), f"the reward {code} is a weapon that is not in the game")


class Row(Place):
    """Its cells are its attributes."""

    def __init__(self, content, where, cells):
        super().__init__(content, where)
        self.cells = cells

    def __getitem__(self, column):
        return self.cells.get(column, "")

    def __getattr__(self, column):
        return self.cells[column]

    def flag(self, column):
        return self[column] == "True"

    def number(self, column):
        return float(self[column] or 0)


class Table(Place):
    """Its rows in order; `in` and `get` go by the first column."""

    def __init__(self, content, path):
        super().__init__(content, path)
        header, *lines = path.read_text(encoding="utf-8-sig").splitlines()
        self.columns = header.split("\t")
        self.rows = [Row(content, f"{path}:{number}", dict(zip(self.columns, line.split("\t"))))
                     for number, line in enumerate(lines, 2) if line and not line.startswith("#")]
        self.by_id = {row[self.columns[0]]: row for row in self.rows}

    def __iter__(self):
        return iter(self.rows)

    def __len__(self):
        return len(self.rows)

    def __getitem__(self, index):
        return self.rows[index]

    def __contains__(self, row_id):
        return row_id in self.by_id

    def get(self, row_id):
        return self.by_id.get(row_id)

    def column(self, name):
        return [row[name] for row in self]

    def has_rows(self, ids):
        """For rows that the game's code asks for by id."""
        for row_id in ids.split():
            self.expect(row_id in self, f"the game needs a row {row_id}")

    def counts(self, column, first, last=None):
        last = first + len(self) - 1 if last is None else last
        self.expect(self.column(column) == [str(number) for number in range(first, last + 1)],
                    f"{column} must count from {first} to {last}")

    def columns_name_texts(self, columns):
        for row in self:
            row.names_texts(*(row[column] for column in columns.split()))


class Manager(Place):
    def __init__(self, content, path):
        super().__init__(content, path)
        self.name = path.stem
        self.root = ElementTree.parse(path).getroot()


class Content:
    """content["Mission"] is a table. The packing tool has already checked the tables' columns, types and ids."""

    def __init__(self, folder):
        self.folder = Path(folder)
        self.faults = []
        self.untranslated = []
        self.tables = {path.stem: Table(self, path) for path in sorted(self.folder.glob("tables/*.tsv"))}
        self.resources = Table(self, self.folder / "resources.tsv")
        self.managers = {path.stem: Manager(self, path) for path in sorted(self.folder.glob("managers/*.xml"))}
        self.texts = {row.id: row for path in sorted(self.folder.glob("texts/*.tsv"))
                      for row in Table(self, path) if row["EN"]}

    def __getitem__(self, name):
        return self.tables[name]

    def playable_scenes(self):
        return {row.name for row in self["Scene"] if row.flag("apply")}
