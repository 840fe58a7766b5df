"""The texts: code names none that is missing, and each translation says what the English says, with the same places and
markup."""

import re
import zlib
from collections import Counter

from content import Place, Table

# The languages, and their columns of the table Language.
COLUMNS = {"Afrikaans": "MY", "ChineseSimplified": "CN_s", "ChineseTraditional": "TC", "French": "FR", "German": "DE",
           "Indonesian": "RI", "Japanese": "JP", "Portuguese": "PT", "Romanian": "HD", "Russian": "RU", "Spanish": "ES"}
STAMP = "#from"

# Calls that take a text's id. Where one is put together, no literal is the whole id.
NAMING = re.compile(r"\b(?:TranslateText|GetLanguageStr|SetTextId|SetTitleId|ShowTipWindow)\(((?:[^()]|\([^()]*\))*)\)")
LITERAL = re.compile(r'"([^"\n]+)"')


def stamp_of(english):
    """Kept beside a translation, it tells when the English has changed."""
    return f"{zlib.crc32(english.encode()) & 0xFFFF:04x}"


def marks_in(text):
    """Places, tags, line breaks, and any brace or bracket that is left over."""
    return Counter(re.findall(r"\{[^{}]*\}|\[[^\[\]]*\]|[&{}\[\]]", text))


def mismatch(english, translation):
    """What keeps the translation from standing in for the English, if anything."""
    if marks_in(translation) != marks_in(english):
        return f"its places and markup differ from those of \"{english}\""
    if english.endswith(" ") and not translation.endswith((" ", "：")):
        return "something is appended to it, so it must end in a blank"
    return None


def originals(content):
    """The English texts by id. The languages' own names are the same for everybody."""
    own_names = {f"language_{language}" for language in ["English", *COLUMNS]}
    return {text: row.EN for text, row in content.texts.items() if text not in own_names}


def path_of(content, language):
    return content.folder / "texts" / "languages" / f"{language}.tsv"


def lacking(content, language):
    """The ids that have no translation, or one of an older English."""
    table = Table(content, path_of(content, language))
    return [text for text, english in originals(content).items()
            if text not in table or table.get(text)[STAMP] != stamp_of(english)]


def check_texts_in_code(content):
    for file in sorted(content.folder.parent.glob("game/**/*.cpp")):
        for named in NAMING.findall(file.read_text(encoding="utf-8")):
            if "+" not in named and "Format(" not in named:
                Place(content, file).names_texts(*LITERAL.findall(named))


def check_translations(content):
    english = originals(content)
    for language, column in COLUMNS.items():
        table = Table(content, path_of(content, language))
        for row in table:
            if row.expect(row.id in english, f"there is no English text {row.id}") and row.expect(row[column], "it is empty"):
                fault = row[STAMP] == stamp_of(english[row.id]) and mismatch(english[row.id], row[column])
                row.expect(not fault, f"{row.id}: {fault}")

        if ids := lacking(content, language):
            content.untranslated.append(f"{table.where}: {len(ids)} texts are missing or out of date: {', '.join(ids[:3])} ... "
                                        f"(tools/translate todo {language})")
