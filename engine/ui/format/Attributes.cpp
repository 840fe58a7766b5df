/*
 * Translates attributes written as text into setters for objects. A table, built once, maps each
 * name to entries that hold a class test, a reader for the text and a neutral value.
 * `ReadAttribute` finds the entry that fits the object and reads the text straight away, so a bad
 * value is reported before anything is applied; the setter it returns carries the finished value.
 * `ResetAttribute` takes the same path with the neutral value.
 */
#include "engine/ui/format/Attributes.h"

#include <unordered_map>

#include "engine/ui/Ui.h"
#include "engine/ui/format/Values.h"
#include "engine/ui/objects/Graduation.h"
#include "engine/ui/paint/Picture.h"

namespace ui {
namespace {

// An empty result means that the text is no such value. Types that have an empty state of their
// own need a second optional inside for it.
template <class T>
using Reader = std::optional<T> (*)(std::string_view);

std::optional<std::string> ReadText(std::string_view text) { return std::string(text); }

// The empty text has to pass: it is the neutral value of `url` and `icon`, and a reset would
// otherwise get no setter. Other texts must name a known component or an existing picture.
std::optional<std::string> ReadUrl(std::string_view text) {
  const bool exists = text.empty() || Ui().Packages().IsComponent(text) || Picture::Exists(text);
  return exists ? ReadText(text) : std::nullopt;
}

template <class T>
std::optional<T> CopyOf(const T* value) {
  return value ? std::optional(*value) : std::nullopt;
}

std::optional<float> ReadRadius(std::string_view text) { return Ui().GetStyle().FindRadius(text); }
std::optional<float> ReadBorder(std::string_view text) { return Ui().GetStyle().FindBorder(text); }
std::optional<Shadow> ReadShadow(std::string_view text) { return CopyOf(Ui().GetStyle().FindShadow(text)); }
std::optional<TextLook> ReadType(std::string_view text) { return CopyOf(Ui().GetStyle().FindType(text)); }
// "none" becomes a number too, so a maximum can be lifted again through the same field that sets
// it.
std::optional<float> ReadLimit(std::string_view text) { return text == "none" ? kUnbounded : ReadSpace(text); }

// Null is a proper value here, meaning no look. "none" therefore gives an optional that holds
// null, while an unknown name gives an empty one and so gets reported.
std::optional<const ControlLook*> ReadLook(std::string_view text) {
  const ControlLook* look = Ui().GetStyle().FindControl(text);
  return look || text == "none" ? std::optional(look) : std::nullopt;
}

// "auto" leaves the value to the look, the ink or the object's nature.
template <class T, Reader<T> read>
std::optional<std::optional<T>> OrAuto(std::string_view text) {
  // "auto" fails in `read` and leaves `value` empty; `in_place` then makes the outer optional hold
  // that empty inner one. For a bool, "true" gives a held true, "auto" a held nothing, and a word
  // that is neither gives nothing at all.
  const std::optional<T> value = read(text);
  return value || text == "auto" ? std::optional<std::optional<T>>(std::in_place, value) : std::nullopt;
}

using Colors = std::pair<std::optional<Color>, std::optional<Color>>;

std::optional<Colors> ReadFill(std::string_view text) {
  const std::vector<std::string_view> words = Words(text);
  // Asked before the colours are read, since "auto" is a single word as well and would be taken
  // for a colour name.
  if (text == "auto") return Colors();
  if (words.empty() || words.size() > 2) return std::nullopt;
  // With one word, front and back are the same, so both ends of the fill get one colour. With two,
  // the first is `fill` and the second `fillEnd`. If either can't be read, the whole value is
  // refused.
  const Colors colors{ReadColor(words.front()), ReadColor(words.back())};
  return colors.first && colors.second ? std::optional(colors) : std::nullopt;
}

std::optional<std::optional<Axis>> ReadScroll(std::string_view text) {
  if (text == "vertical" || text == "horizontal") return text == "vertical" ? Axis::Y : Axis::X;
  // No axis is a value of its own, held as an empty inner optional; other words leave the outer
  // one empty.
  return text == "none" ? std::optional<std::optional<Axis>>(std::in_place) : std::nullopt;
}

// Changes one field of a record that its object takes only as a whole.
template <class Target, class Record, class Change>
void Edit(Target& object, const Record& (Target::*get)() const, void (Target::*set)(const Record&), Change change) {
  // A copy of the record as it is when the setter runs, not when the text was read. Setters for
  // different fields of one record can thus follow each other without undoing one another.
  Record record = (object.*get)();
  change(record);
  (object.*set)(record);
}

// The attributes by name. One name may have several entries, as `color` has for texts, images and
// graduations, and the object's class decides between them. The constructor fills the table, after
// which it is only read.
class Table {
 public:
  struct Entry {
    bool (*fits)(const Object&);
    // Gives an empty setter for a text that isn't a value of the attribute.
    std::function<Setter(std::string_view)> read;
    std::string_view neutral;  // the value that it has when nothing sets it
  };

  Table() {
    DefineObject();
    DefinePlacement();
    DefineArrangement();
    DefineDecor();
    DefineText();
    DefinePictures();
    DefineControls();
  }

  // A later definition holds over an earlier one of the same name.
  const Entry* Find(const Object& object, std::string_view name) const {
    const auto found = entries.find(name);
    if (found == entries.end()) return nullptr;
    // Searches from the back, so the latest entry that fits wins. A known name with no fitting
    // entry gives null just like an unknown one: `ticks` exists, yet not for a text.
    const auto entry =
        std::find_if(found->second.rbegin(), found->second.rend(), [&](const Entry& one) { return one.fits(object); });
    // The pointer stays good, because nothing is added to the lists once the table is built.
    return entry == found->second.rend() ? nullptr : &*entry;
  }

 private:
  // `apply` is a setter, a public field or a function of object and value.
  template <class Target, class T, class Apply>
  void Define(std::string_view name, std::string_view neutral, Reader<T> read, Apply apply) {
    // Reading happens here, once for each text. The setter keeps a copy of the value and of
    // `apply`, so it can be used many times and outlive the text.
    const auto toSetter = [=](std::string_view text) -> Setter {
      const std::optional<T> value = read(text);
      if (!value) return {};
      return [apply, value = *value](Object& object) {
        // A field needs an assignment of its own: `std::invoke` on a pointer to a field takes just
        // the object and has no place for a value.
        if constexpr (std::is_member_object_pointer_v<Apply>) {
          // The cast checks nothing. It holds because `Find` hands out this entry only for objects
          // that pass `IsA<Target>`, so a setter must go to an object of the class it was read
          // for.
          static_cast<Target&>(object).*apply = value;
        } else {
          std::invoke(apply, static_cast<Target&>(object), value);
        }
      };
    };
    // The map keeps views of the name and the neutral value, so both must outlive the table. The
    // string literals below do.
    entries[name].push_back({IsA<Target>, toSetter, neutral});
  }

  template <class T, class Change>
  void DefinePlaced(std::string_view name, std::string_view neutral, Reader<T> read, Change change) {
    Define<Object>(name, neutral, read, [=](Object& object, const T& value) {
      Edit(object, &Object::GetPlacement, &Object::SetPlacement, [&](Placement& record) { change(record, value); });
    });
  }

  // Defines one field of `Span` under two names, one for each axis: `width` writes `spans.x.size`
  // and `height` writes `spans.y.size`.
  template <class T>
  void DefineSpan(std::string_view nameOnX, std::string_view nameOnY, std::string_view neutral, Reader<T> read,
                  T Span::*field) {
    DefinePlaced(nameOnX, neutral, read, [=](Placement& record, const T& value) { record.spans.x.*field = value; });
    DefinePlaced(nameOnY, neutral, read, [=](Placement& record, const T& value) { record.spans.y.*field = value; });
  }

  template <class Target, class Record>
  auto FieldsOf(const Record& (Target::*get)() const, void (Target::*set)(const Record&)) {
    // Remembers the getter and setter of the record, so each definition names just its field. `T`
    // is deduced from both the reader and the field, so a reader of the wrong type doesn't
    // compile.
    return [=, this]<class T>(std::string_view name, std::string_view neutral, Reader<T> read, T Record::*field) {
      Define<Target>(name, neutral, read, [=](Target& object, const T& value) {
        Edit(object, get, set, [&](Record& record) { record.*field = value; });
      });
    };
  }

  void DefineObject() {
    Define<Object>("visible", "true", TryParse<bool>, &Object::SetVisible);
    Define<Object>("touchable", "true", TryParse<bool>, &Object::SetTouchable);
    Define<Object>("opaque", "auto", OrAuto<bool, TryParse<bool>>, &Object::SetOpaque);
    Define<Object>("greyed", "false", TryParse<bool>, &Object::SetGreyed);
    Define<Object>("alpha", "1", TryParse<float>, &Object::SetAlpha);
    Define<Object>("scale", "1", TryParse<Vec2>, [](Object& object, Vec2 scale) { object.SetScale(scale); });
    Define<Object>("rotation", "0", TryParse<float>, &Object::SetRotation);
    Define<Object>("rotationY", "0", TryParse<float>, &Object::SetRotationY);
    Define<Object>("pivot", "0.5", TryParse<Vec2>, &Object::SetPivot);
    Define<Object>("pivotIsAnchor", "false", TryParse<bool>, &Object::SetPivotIsAnchor);
    Define<Object>("order", "0", TryParse<int>, &Object::SetOrder);
  }

  void DefinePlacement() {
    DefineSpan("width", "height", "auto", ReadSize, &Span::size);
    DefineSpan("minWidth", "minHeight", "0", ReadSpace, &Span::minSize);
    DefineSpan("maxWidth", "maxHeight", "none", ReadLimit, &Span::maxSize);
    DefineSpan("left", "top", "none", ReadDistance, &Span::start);
    DefineSpan("right", "bottom", "none", ReadDistance, &Span::end);
    DefineSpan("x", "y", "none", ReadDistance, &Span::center);
    // One value fills both axes within a single edit, so the object receives its placement once
    // and not twice.
    DefinePlaced("margin", "0", ReadSides, [](Placement& record, const PerAxis<Sides>& margin) {
      record.spans.x.margin = margin.x;
      record.spans.y.margin = margin.y;
    });
    const auto define = FieldsOf(&Object::GetPlacement, &Object::SetPlacement);
    define("self", "auto", &ReadEnum<Align>, &Placement::self);
    define("keepRoom", "false", &TryParse<bool>, &Placement::keepRoom);
    define("optional", "false", &TryParse<bool>, &Placement::optional);
  }

  void DefineArrangement() {
    const auto define = FieldsOf(&Panel::GetArrangement, &Panel::SetArrangement);
    define("layout", "free", &ReadEnum<Flow>, &Arrangement::flow);
    define("padding", "0", &ReadSides, &Arrangement::padding);
    define("gap", "0", &ReadGap, &Arrangement::gap);
    define("justify", "start", &ReadEnum<Justify>, &Arrangement::justify);
    define("align", "auto", &ReadEnum<Align>, &Arrangement::align);
    define("columns", "1", &TryParse<int>, &Arrangement::columns);
    Define<Panel>("clip", "false", TryParse<bool>, &Panel::SetClipped);
    Define<Panel>("scroll", "none", ReadScroll, &Panel::SetScrollAxis);
    Define<Panel>("snap", "false", TryParse<bool>, &Panel::snaps);
  }

  void DefineDecor() {
    const auto define = FieldsOf(&Panel::GetDecor, &Panel::SetDecor);
    define("look", "none", &ReadLook, &Decor::control);
    define("gradient", "down", &ReadEnum<Gradient>, &Decor::gradient);
    define("stops", "0 1", &TryParse<Vec2>, &Decor::stops);
    define("radius", "auto", &OrAuto<float, ReadRadius>, &Decor::radius);
    define("border", "auto", &OrAuto<float, ReadBorder>, &Decor::border);
    define("borderColor", "auto", &OrAuto<Color, ReadColor>, &Decor::borderColor);
    define("shadow", "auto", &OrAuto<Shadow, ReadShadow>, &Decor::shadow);
    define("ink", "auto", &OrAuto<Color, ReadColor>, &Decor::ink);
    // Sets two fields from one text, which `FieldsOf` can't do. "auto" empties both.
    Define<Panel>("fill", "auto", ReadFill, [](Panel& panel, const Colors& colors) {
      Edit(panel, &Panel::GetDecor, &Panel::SetDecor,
           [&](Decor& decor) { std::tie(decor.fill, decor.fillEnd) = colors; });
    });
  }

  void DefineText() {
    // A leading "@" marks an id, which is passed on without the sign: "@start" becomes the id
    // "start". Other texts are shown as they stand, including the empty one that a reset gives.
    Define<Text>("text", "", ReadText, [](Text& text, const std::string& value) {
      value.starts_with('@') ? text.SetTextId(value.substr(1)) : text.SetText(value);
    });
    // The neutral value is the name of a type, so the style must know "body"; without it a reset
    // would get an empty setter.
    Define<Text>("type", "body", ReadType, &Text::SetType);
    Define<Text>("color", "auto", OrAuto<Color, ReadColor>, &Text::SetColor);
    const auto define = FieldsOf(&Text::Look, &Text::SetLook);
    define("fontSize", "22", &TryParse<float>, &TextLook::size);
    define("bold", "false", &TryParse<bool>, &TextLook::bold);
    define("upper", "false", &TryParse<bool>, &TextLook::upperCase);
    define("markup", "false", &TryParse<bool>, &TextLook::markup);
    define("textAlign", "left", &ReadEnum<TextAlign>, &TextLook::align);
    define("textVAlign", "middle", &ReadEnum<TextVAlign>, &TextLook::valign);
    define("fit", "wrap", &ReadEnum<TextFit>, &TextLook::fit);
    define("outline", "0", &TryParse<float>, &TextLook::outline);
    define("outlineColor", "#000000", &ReadColor, &TextLook::outlineColor);
    // Takes no "auto", unlike the `shadow` of a panel. "none" is looked up as a name, so the style
    // has to define a shadow called that for a reset to work.
    define("shadow", "none", &ReadShadow, &TextLook::shadow);
  }

  void DefinePictures() {
    Define<Loader>("url", "", ReadUrl, &Loader::SetUrl);
    Define<Image>("color", "auto", OrAuto<Color, ReadColor>, &Image::SetColor);
    Define<Image>("fit", "contain", ReadEnum<Fit>, &Image::SetFit);
    Define<Image>("zoom", "1", TryParse<float>, &Image::SetZoom);
    Define<Image>("mirrored", "false", TryParse<bool>, &Image::SetMirrored);
    Define<Image>("amount", "1", TryParse<float>, &Image::SetFillAmount);
    Define<Image>("direction", "right", ReadEnum<FillDirection>, &Image::SetFillDirection);
    // The same name as for texts and images, but a graduation takes no "auto" and goes back to a
    // named colour.
    Define<Graduation>("color", "line_hi", ReadColor, &Graduation::SetColor);
    Define<Graduation>("ticks", "0", TryParse<int>, &Graduation::SetDialTicks);
    Define<Graduation>("tick", "1 10", TryParse<Vec2>, &Graduation::SetTickSize);
  }

  void DefineControls() {
    Define<Label>("title", "", ReadText, [](Label& label, const std::string& value) {
      value.starts_with('@') ? label.SetTitleId(value.substr(1)) : label.SetTitle(value);
    });
    Define<Label>("icon", "", ReadUrl, &Label::SetIcon);
    Define<Button>("selected", "false", TryParse<bool>, &Button::SetSelected);
    Define<Button>("toggle", "false", TryParse<bool>, &Button::toggles);
    Define<Button>("instant", "false", TryParse<bool>, &Button::instant);
    Define<ProgressBar>("min", "0", TryParse<float>, &ProgressBar::SetMin);
    Define<ProgressBar>("max", "100", TryParse<float>, &ProgressBar::SetMax);
    Define<ProgressBar>("value", "0", TryParse<float>, &ProgressBar::SetValue);
    Define<ProgressBar>("direction", "right", ReadEnum<FillDirection>, &ProgressBar::SetDirection);
    Define<ProgressBar>("caption", "percent", ReadEnum<Caption>, &ProgressBar::SetCaption);
    Define<Slider>("jump", "true", TryParse<bool>, &Slider::jumps);
    // The names stand in one text, parted as `Words` parts them, and replace the riders as a
    // whole.
    Define<Slider>("riders", "", ReadText, [](Slider& slider, const std::string& names) {
      const std::vector<std::string_view> words = Words(names);
      slider.SetRiders({words.begin(), words.end()});
    });
    Define<List>("count", "0", TryParse<int>, &List::SetCount);
    Define<List>("select", "false", TryParse<bool>, &List::selectsRows);
    // Goes one way: "false" changes nothing, so neither that value nor a reset undoes
    // `MakeVirtual`.
    Define<List>("virtual", "false", TryParse<bool>, [](List& list, bool isVirtual) {
      if (isVirtual) list.MakeVirtual();
    });
  }

  std::unordered_map<std::string_view, std::vector<Entry>> entries;
};

// Built at the first call and not at program start, then shared by all lookups.
const Table& Attributes() {
  static const Table table;
  return table;
}

}  // namespace

Setter ReadAttribute(const Object& object, const Blueprint::Attribute& attribute) {
  const Table::Entry* entry = Attributes().Find(object, attribute.name);
  // The two ways to fail end in the same empty setter but in different reports: no entry means the
  // name is wrong for this element, an entry without a setter means the value is.
  Setter setter = entry ? entry->read(attribute.value) : Setter();
  if (!entry) attribute.source.Report("this element has no attribute {0}", attribute.name);
  if (entry && !setter) attribute.source.Report("{0} can't be \"{1}\"", attribute.name, attribute.value);
  return setter;
}

Setter ResetAttribute(const Object& object, std::string_view name) {
  const Table::Entry* entry = Attributes().Find(object, name);
  // The neutral text goes through the attribute's own reader, so `alpha` is reset by reading "1".
  // Each neutral value must therefore be one that its reader accepts, as a refusal isn't reported
  // here.
  return entry ? entry->read(entry->neutral) : Setter();
}

}  // namespace ui
