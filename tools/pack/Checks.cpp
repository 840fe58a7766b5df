/*
 * Loads the content kind by kind so that each loader can report its own mistakes, and then
 * compares what no single loader sees: levels, windows and their files, letters and fonts, text
 * ids and the language table. The tables are loaded in the middle, before the checks that look
 * things up in them. The checks here log a mistake and go on, so one run can report many.
 */
#include "tools/pack/Checks.h"

#include "engine/animation/AnimatorController.h"
#include "engine/audio/AudioClip.h"
#include "engine/base/Log.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Template.h"
#include "engine/scene/TreeReader.h"
#include "engine/storage/FileStore.h"
#include "engine/ui/format/Check.h"
#include "engine/ui/text/Fonts.h"
#include "engine/ui/text/Unicode.h"
#include "game/core/Language.h"
#include "game/data/ConfigManager.h"
#include "game/mission/LevelCheck.h"
#include "game/ui/FairyUIManager.h"

namespace {

// "templates/Npc/Man.xml" gives "Npc/Man".
std::vector<std::string> XmlNamesIn(std::string_view folder) {
  constexpr std::string_view kExtension = ".xml";
  std::vector<std::string> names;
  for (const std::string& path : Files().List(folder, kExtension)) {
    // The folder must end with its slash, because exactly its length is cut off in front.
    // "templates/Npc/Man.xml" has 21 characters, less 10 for the folder and 4 for the extension,
    // which leaves the 7 of "Npc/Man".
    names.push_back(path.substr(folder.size(), path.size() - folder.size() - kExtension.size()));
  }
  return names;
}

void CheckManager(const std::string& name) {
  const ClassRegistry::Entry* const entry = Classes().Find(name);
  if (!entry || !entry->addTo) {
    Log::Error("content/managers/{0}.xml:1: {0} is no registered component", name);
    return;
  }
  // The component needs an object to sit on while its data is read; both are gone when the
  // function ends.
  SceneObject object;
  ReadManagerData(entry->addTo(object));
}

void CheckWindowHasFile(PanelName::Id panel) {
  const std::string file = FairyUIManager::FileOf(panel);
  // A panel without a registered class is passed over, so only windows that the code can open need
  // a file.
  if (Classes().Find(NameOf(panel)) && !Files().Exists(file)) {
    Log::Error("content/{0}:1: the window {1} has a class, but not this file", file, panel);
  }
}

// Any text may come to stand in any typeface, and in capitals.
void CheckLetters(const LanguageEntity& row, const Language& language, ui::Fonts& fonts) {
  for (std::string_view rest = row.*language.column; !rest.empty();) {
    // The letter is cut out before TakeCharacter shortens the rest, which also moves the loop on;
    // the message needs it as text.
    const std::string_view letter = FirstCharacters(rest, 1);
    const char32_t code = TakeCharacter(rest);
    // The title face is asked only for the capital: "ä" needs a glyph in both text faces, but "Ä"
    // in the title face.
    if (fonts.Choose(ui::Typeface::Text, code).glyph && fonts.Choose(ui::Typeface::TextBold, code).glyph &&
        fonts.Choose(ui::Typeface::Title, ui::ToUpperCase(code)).glyph) {
      continue;
    }
    Log::Error("content/texts: no font has the letter \"{0}\" of {1} in {2}", letter, row.id, language.name);
  }
}

}  // namespace

void CheckContent() {
  for (const std::string& name : XmlNamesIn("animators/")) Resources().Load<AnimatorController>("animators/" + name);
  for (const std::string& path : Resources().PathsOfKind("effect")) LoadTemplate(path);
  for (const std::string& path : Resources().PathsOfKind("sound")) Resources().Load<AudioClip>(path);
  for (const std::string& path : XmlNamesIn("templates/")) LoadTemplate(path);
  for (const std::string& name : XmlNamesIn("scenes/")) ReadSceneFile(name);
  for (const std::string& name : XmlNamesIn("managers/")) CheckManager(name);

  ConfigManager& tables = ConfigManager::Instance();
  tables.Load();
  for (const std::string& name : XmlNamesIn("templates/Bundles/MissionPrefabs/")) CheckLevel(name);
  for (const PanelRow& row : PanelTable()) CheckWindowHasFile(row.panel);
  const std::shared_ptr<ui::Fonts> fonts = ui::Fonts::Get();
  for (const LanguageEntity& row : tables.lstLanguageEntity.GetList()) {
    for (const Language& language : Language::All()) CheckLetters(row, language, *fonts);
  }
  // The window check gets only a yes or no for each text id and so needs to know nothing of the
  // tables.
  ui::CheckWindows([&](const std::string& id) { return tables.GetLanguageEntity(id) != nullptr; });
}
