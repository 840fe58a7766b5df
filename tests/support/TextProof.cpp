/*
 * Measures how a window's texts sit in each language. CollectTexts wraps the visible fields in
 * ProofedText, which looks up the rows they came from in the Phrasebook. While English still
 * shows, NoteSurroundings records which boxes hold a text and which texts it stays clear of;
 * FindFault later compares with these. For each language FaultsIn puts in the translations, checks
 * them, and lets TrySeries put other texts of the same kind in the box. The collected vector must
 * keep its size once the surroundings are noted, because neighbours are pointers into it.
 */
#include "tests/support/TextProof.h"

#include <algorithm>
#include <map>
#include <optional>
#include <set>

#include "engine/ui/Ui.h"
#include "engine/ui/text/Unicode.h"
#include "game/core/Language.h"
#include "game/data/ConfigManager.h"

namespace {

constexpr float kReadingSize = 14;  // the smallest type, shrunk to 80 %
constexpr float kLeeway = 3;        // a line is higher than its letters
// A series is tried from its longest text down, until so many have fitted.
constexpr int kFitsThatSuffice = 4;

// Texts that take turns in one box. "#" is any number. A box is tried with the first series that has what it shows.
// clang-format off
const std::vector<std::vector<std::string_view>> kSeries = {
    {"Racing_#_#_name"}, {"Racing_#_#_desc"}, {"Racing_#_#_title"}, {"Tower_#_#_title"}, {"Tower_#_#_desc"},
    {"Target_#_#_title"}, {"Target_#_#_desc"}, {"Photo_#_#_name"}, {"Photo_#_#_desc"},
    {"Main_#_#_name", "Special_#_#_name", "Photo_#_#_name", "Racing_#_#_name", "Tower_#_#_title", "Target_#_#_title"},
    {"Main_#_#_desc", "Special_#_#_desc", "Photo_#_#_desc", "Racing_#_#_desc", "Tower_#_#_desc", "Target_#_#_desc"},
    {"Main_#_#_title", "Special_#_#_title", "Photo_#_#_title", "Racing_#_#_title"},
    {"Main_#_#_tip", "Special_#_#_tip", "Photo_#_#_tip", "Racing_#_#_tip"},
    {"tip#_title"}, {"tip#_info"}, {"loading_tip_#"}, {"city_#"}, {"country_#"}, {"pvp_rankName#"},
    {"wanted_#_name"}, {"wanted_#_job"}, {"wanted_#_desc"}, {"role#_buff"},
    {"popup_lose_desc#", "popup_cameralose_desc#", "Main_#_#_lost", "Main_#_#_shot", "Main_#_#_hurt", "Special_#_#_lost", "racing_wrecked"},
    {"equip_#_name"}, {"equip_#_desc", "equip_set#_desc"}, {"agentcard_#", "agentcard_#_once"}, {"card_#_#_desc"},
    {"skill_#_name"}, {"skill_#_desc"}, {"workbench_#_desc"}, {"errand_#"}, {"errand_level_#"},
    {"extra_bullets", "extra_bullet", "extra_head", "extra_one_head", "extra_unseen", "extra_unseen_him",
     "extra_unseen_clerks", "extra_unseen_captain", "extra_kills", "extra_bouncers", "extra_accidents", "extra_alive", "extra_together",
     "extra_drums", "extra_boxes", "extra_alarms", "extra_hydrants", "extra_falls", "extra_drops", "extra_blown_up"},
    {"home_offer_rifle", "danceking_title#", "shop_day_coin", "shop_day_diamond", "shop_extra", "shop_fell", "shop_ice", "shop_start_#"},
    {"task_#", "task_week_#"}, {"activity_#_title"}, {"activity_#_short"}, {"activity_#_desc"}};
// clang-format on

using TextRows = std::vector<const LanguageEntity*>;

// Turns a run of digits into one "#", so "Main_01_02_tip" becomes "Main_#_#_tip", the form in
// which kSeries lists it.
std::string ShapeOfId(std::string_view id) {
  std::string shape;
  for (const char letter : id) {
    const bool isDigit = letter >= '0' && letter <= '9';
    if (!isDigit || !shape.ends_with('#')) shape += isDigit ? '#' : letter;
  }
  return shape;
}

// To a text that ends in a blank, like "Age: ", the game appends something.
std::string PatternOf(const LanguageEntity& row, const Language& language) {
  return language.TextOf(row) + (row.EN.ends_with(' ') ? "{0}" : "");
}

// What stands in the places of "Level {0} of {1}", if the text was made from that pattern.
std::optional<std::vector<std::string>> ArgumentsIn(std::string_view text, std::string_view pattern) {
  // For "Level 3 of 12" and "Level {0} of {1}", "Level " is dropped first, then " of " marks the
  // end of "3", and "12" is the rest, as nothing follows {1}. Text and pattern are then both
  // empty, so they match.
  std::vector<std::string> arguments;
  for (size_t place = pattern.find('{'); place != std::string_view::npos; place = pattern.find('{')) {
    if (!text.starts_with(pattern.substr(0, place))) return std::nullopt;
    text.remove_prefix(place);
    pattern.remove_prefix(pattern.find('}') + 1);
    const size_t end = pattern.empty() ? text.size() : text.find(pattern.substr(0, pattern.find('{')));
    if (end == std::string_view::npos) return std::nullopt;
    arguments.emplace_back(text.substr(0, end));
    text.remove_prefix(end);
  }
  return text == pattern ? std::optional(arguments) : std::nullopt;
}

// A row of the table, and what fills its places.
struct Wording {
  TextRows candidates;  // several where rows have the same English; none for numbers and names
  std::vector<std::string> arguments;
};

// The table of texts, looked up from what a window shows. It is the same in every game, so it is indexed once.
class Phrasebook {
 public:
  static const Phrasebook& Get() {
    static const Phrasebook book;
    return book;
  }

  Wording Recognize(const ui::Text& field) const {
    // From the surest sign to the vaguest: the field's own id names a single row, equal English
    // may name several, and a pattern comes last because it must also yield the arguments.
    if (const auto row = byId.find(field.TextId()); row != byId.end()) return {{&row->second}, {}};
    if (const auto rows = byEnglish.find(field.GetText()); rows != byEnglish.end()) return {rows->second, {}};
    for (const std::string& pattern : patterns) {
      if (const auto arguments = ArgumentsIn(field.GetText(), pattern)) return {byEnglish.at(pattern), *arguments};
    }
    return {};
  }

  // The longest first; empty for a text that has its box to itself.
  TextRows SeriesOf(const LanguageEntity& row, const Language& language) const {
    const auto found = seriesOfShape.find(ShapeOfId(row.id));
    TextRows rows = found == seriesOfShape.end() ? TextRows{} : series[found->second];
    std::ranges::stable_sort(rows, std::greater{}, [&](const auto* one) { return (one->*language.column).size(); });
    return rows;
  }

 private:
  Phrasebook() : series(kSeries.size()) {
    for (size_t i = 0; i < kSeries.size(); ++i) {
      // The first series that lists a shape keeps it: "Racing_#_#_name" is tried with racing names
      // alone, "Main_#_#_name" with the mixed series.
      for (const std::string_view shape : kSeries[i]) seriesOfShape.try_emplace(std::string(shape), i);
    }
    for (const LanguageEntity& original : ConfigManager::Instance().lstLanguageEntity.GetList()) {
      // The rows are copied into a map, whose nodes stay put, so the pointers in byEnglish and
      // series hold as long as the book. A repeated id yields the row already there.
      const LanguageEntity& row = byId.emplace(original.id, original).first->second;
      const std::string english = PatternOf(row, Language::All().front());
      byEnglish[english].push_back(&row);
      // A bare "{0}" would match whatever a window shows, so it isn't tried as a pattern.
      if (Contains(english, "{0") && english != "{0}") patterns.push_back(english);
      const std::string shape = ShapeOfId(row.id);
      for (size_t i = 0; i < kSeries.size(); ++i) {
        if (std::ranges::count(kSeries[i], shape) > 0) series[i].push_back(&row);
      }
    }
    // Otherwise "Level {0}" could claim "Level 3 of 12", with "3 of 12" as its argument, before
    // "Level {0} of {1}" had its turn.
    std::ranges::stable_sort(patterns, std::greater{}, &std::string::size);
  }

  std::map<std::string, LanguageEntity> byId;
  std::map<std::string, TextRows> byEnglish;
  std::vector<std::string> patterns;  // the most telling first
  std::map<std::string, size_t> seriesOfShape;
  std::vector<TextRows> series;
};

struct Area {
  Vec2 low;
  Vec2 high;

  static Area Of(ui::Object& object, Rect part) {
    // Two opposite corners may change places on the way to the root, so low and high are sorted
    // out afterwards.
    const Vec2 a = object.ToRoot({part.x, part.y});
    const Vec2 b = object.ToRoot({part.x + part.width, part.y + part.height});
    return {{std::min(a.x, b.x), std::min(a.y, b.y)}, {std::max(a.x, b.x), std::max(a.y, b.y)}};
  }
  static Area Of(ui::Object& object) { return Of(object, {0, 0, object.Size().x, object.Size().y}); }

  // A box from 0 to 100 holds ink from -2 to 102, but not ink that reaches 103.
  bool Holds(const Area& other) const {
    return other.low.x > low.x - kLeeway && other.low.y > low.y - kLeeway && other.high.x < high.x + kLeeway &&
           other.high.y < high.y + kLeeway;
  }
  // Both texts have blank space above and below their letters, so more overlap is let pass in
  // height than in width: 5 shared across is a collision only if more than 6 is shared in height.
  bool Meets(const Area& other) const {
    return std::min(high.x, other.high.x) - std::max(low.x, other.low.x) > kLeeway &&
           std::min(high.y, other.high.y) - std::max(low.y, other.low.y) > 2 * kLeeway;
  }
};

// One text of the window. What it keeps clear of in English, it must keep clear of in every language.
class ProofedText {
 public:
  explicit ProofedText(ui::Text& field)
      : field(&field),
        english(field.GetText()),
        englishId(field.TextId()),
        wording(Phrasebook::Get().Recognize(field)) {}

  void NoteSurroundings(std::span<ProofedText> all) {
    const Area ink = Ink();
    // Boxes that the English text already overruns are not held against a translation. The walk
    // ends at a scroller, whose contents may be larger than itself.
    for (ui::Panel* box = field->Parent(); box && !box->GetScroller(); box = box->Parent()) {
      if (Area::Of(*box).Holds(ink)) boxes.push_back(box);
    }
    for (ProofedText& other : all) {
      // Texts in different scrollers can move against each other, so their distance now says
      // nothing.
      if (&other != this && other.Scroller() == Scroller() && !other.Ink().Meets(ink)) neighbours.push_back(&other);
    }
  }

  // Of rows with the same English, the one that is shortest in that language: the others may belong elsewhere.
  const LanguageEntity* RowIn(const Language& language) const {
    if (wording.candidates.empty()) return nullptr;
    return std::ranges::min(wording.candidates, {}, [&](const auto* one) { return language.TextOf(*one).size(); });
  }

  void Show(const LanguageEntity* row, const Language& language) {
    // Numbers and names have no row, and stay as the window set them.
    if (!row) return;
    shownId = row->id;
    std::vector<FormatArgument> arguments(wording.arguments.begin(), wording.arguments.end());
    // A series may bring in a row with a place that the field's own text lacked; the number 10
    // then fills it.
    arguments.resize(std::max<size_t>(arguments.size(), 1), FormatArgument(10));
    field->SetText(FormatList(PatternOf(*row, language), arguments));
  }

  const std::string& Name() const { return field->name; }

  // A field that was set by id gets the id back rather than the plain words.
  void Restore() { englishId.empty() ? field->SetText(english) : field->SetTextId(englishId); }

  // Empty if all is well.
  std::string Fault() {
    const std::string fault = FindFault();
    if (fault.empty()) return {};
    return Format("{0} {1}: \"{2}\" in {3}", shownId, fault, Replace(field->GetText(), "\n", "&"), field->Path());
  }

 private:
  const ui::Panel* Scroller() const {
    const ui::Panel* box = field->Parent();
    while (box && !box->GetScroller()) box = box->Parent();
    return box;
  }

  Area Ink() {
    layout.SetText(field->GetText());
    layout.SetLook(field->Look());
    layout.SetBox(field->Size());
    return Area::Of(*field, layout.Extent());
  }

  std::string FindFault() {
    // Ink also fills layout with the field's present text, look and size, and the checks below
    // read it, so it goes first.
    const Area ink = Ink();
    const ui::TextLook& look = field->Look();
    const Vec2 room = field->Size();
    // Two lines of size 20 and line height 1.2 need 48; an extent 38.4 high means a scale of 0.8,
    // hence letters of 16, which still pass.
    const float scale = layout.Extent().height / (layout.LineCount() * look.size * look.lineHeight);
    if (scale < 0.99f && look.size * scale < kReadingSize) return Format("shrinks to {0:0}", look.size * scale);
    // Numbers and names are held to reading size alone, as they have no translation to blame.
    if (wording.candidates.empty()) return {};

    if (look.fit == ui::TextFit::Ellipsis && layout.Measure().x > room.x + 1) return "is cut off";
    if (layout.LineCount() > 1 && layout.Extent().height > room.y + kLeeway) return "has too many lines";
    // WidestWord measures without a box, so at full size; it is scaled like the text before it is
    // compared with the room.
    if (layout.LineCount() > 1 && WidestWord() * scale > room.x + 1) return "is broken inside a word";
    for (ui::Panel* const box : boxes) {
      if (!Area::Of(*box).Holds(ink)) return "runs out of its box";
    }
    for (ProofedText* const other : neighbours) {
      if (other->Ink().Meets(ink)) return Format("runs into \"{0}\"", other->field->GetText());
    }
    return {};
  }

  float WidestWord() const {
    std::string words;
    char32_t before = ' ';
    // With a line break wherever one is allowed, the width of the column is that of its widest
    // unbreakable piece.
    for (std::string_view rest = field->GetText(); !rest.empty();) {
      const char32_t letter = TakeCharacter(rest);
      if (ui::MayBreakBetween(before, letter)) words += '\n';
      AppendCharacter(words, before = letter);
    }
    ui::TextLayout column;
    column.SetLook(field->Look());
    column.SetText(words);
    return column.Measure().x;
  }

  ui::Text* field;
  std::string english;
  std::string englishId;
  Wording wording;
  std::string shownId = "(no row)";
  ui::TextLayout layout;
  std::vector<ui::Panel*> boxes;
  std::vector<ProofedText*> neighbours;
};

void CollectTexts(ui::Object& object, std::vector<ProofedText>& texts) {
  if (!object.IsShown() || object.Alpha() == 0) return;
  if (auto* const field = dynamic_cast<ui::Text*>(&object); field && !field->GetText().empty()) {
    texts.emplace_back(*field);
  } else if (const auto* const panel = dynamic_cast<ui::Panel*>(&object)) {
    for (ui::Object* const child : panel->Children()) CollectTexts(*child, texts);
  }
}

void TrySeries(ProofedText& text, const TextRows& series, const Language& language, std::set<std::string>& faults) {
  int fits = 0;
  // Texts with faults don't count towards the four: if the two longest fail and the next four fit,
  // six are tried. The length of a string tells its width only roughly, so a single fit proves
  // little.
  for (const LanguageEntity* const row : series) {
    text.Show(row, language);
    const std::string fault = text.Fault();
    if (!fault.empty()) faults.insert(fault);
    if (fault.empty() && ++fits == kFitsThatSuffice) break;
  }
  // The field gets its own text back, since its neighbours are still to be measured against it.
  text.Show(text.RowIn(language), language);
}

std::set<std::string> FaultsIn(const Language& language, std::span<ProofedText> texts) {
  // The whole window changes language before anything is measured, because neighbours must be
  // compared in the same one.
  for (ProofedText& text : texts) text.Show(text.RowIn(language), language);
  std::set<std::string> faults;
  std::set<std::string> triedSeries;  // the rows of a list are all alike
  for (ProofedText& text : texts) {
    faults.insert(text.Fault());
    const LanguageEntity* const row = text.RowIn(language);
    // A list of twenty rows tries a series once for fields of the same name and shape, while each
    // row's own text was checked above.
    if (row && triedSeries.insert(ShapeOfId(row->id) + text.Name()).second) {
      TrySeries(text, Phrasebook::Get().SeriesOf(*row, language), language, faults);
    }
  }
  faults.erase("");
  return faults;
}

}  // namespace

std::vector<std::string> ProofreadInEveryLanguage(ui::Panel& window) {
  std::vector<ProofedText> texts;
  CollectTexts(window, texts);
  for (ProofedText& text : texts) text.NoteSurroundings(texts);

  std::vector<std::string> report;
  for (const Language& language : Language::All()) {
    for (const std::string& fault : FaultsIn(language, texts)) {
      report.push_back(Format("{0}: {1}", language.name, fault));
    }
  }
  for (ProofedText& text : texts) text.Restore();
  return report;
}
