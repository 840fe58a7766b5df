/*
 * Fills described records from XML, taking fields from attributes and from child elements. Read
 * handles one record: it hands attributes to ReadText and children to ReadElement, which by the
 * type's kind goes on to ReadList, ReadMap, ReadShared or back to Read. ReadText reports nothing
 * itself but returns false, and its caller reports at the element concerned. A mistake doesn't
 * stop the reading of the rest, so one pass can report several. References and the names of other
 * classes are resolved by `linker` and `findClass`, and fail where these aren't set.
 */
#include "engine/storage/RecordReader.h"

#include <algorithm>

#include "engine/base/OrderedMap.h"

namespace {

using Kind = Type::Kind;

// What a designer should hear about a text that could not be read as this type.
std::string_view Complaint(const Type& type) {
  switch (type.kind) {
    case Kind::Optional: return Complaint(type.As<OptionalType>().Element());
    case Kind::List: return Complaint(type.As<ListType>().Element());
    case Kind::Reference: return "nothing that fits is at";
    case Kind::Asset: return "there is no such resource as";
    case Kind::Record:
    case Kind::Shared: return "needs an element of its own, not";
    case Kind::Plain:
    case Kind::Map: break;
  }
  return "can't be";
}

// The list of the record that holds records of that class; null when it has none.
const RecordType::Field* ListOf(std::string_view className, const RecordType& type) {
  const auto holdsThem = [&](const RecordType::Field& field) {
    if (field.type().kind != Kind::List) return false;
    const Type& item = field.type().As<ListType>().Element();
    return item.kind == Kind::Record && item.As<RecordType>().name == className;
  };
  // With several such lists, the first in field order gets the items. A list of shared records
  // doesn't count, only one that holds the records directly.
  const auto found = std::ranges::find_if(type.fields, holdsThem);
  return found == type.fields.end() ? nullptr : &*found;
}

}  // namespace

void ReportStrayText(const XmlElement& element) {
  const std::string_view text = Trim(element.Text());
  if (!text.empty()) element.Report("<{0}> takes no text, but holds '{1}'", element.Name(), text);
}

void RecordReader::Read(const XmlElement& element, const RecordType& type, void* record,
                        std::initializer_list<std::string_view> others) const {
  ReportStrayText(element);
  std::vector<std::string_view> fieldsSet;
  // A field set twice is reported, yet the later value is still read: with an attribute delay of 1
  // and a child delay of 2, the field ends as 2.
  const auto noteSet = [&](const XmlElement& place, std::string_view name) {
    if (std::ranges::find(fieldsSet, name) != fieldsSet.end()) place.Report("'{0}' is set twice", name);
    fieldsSet.push_back(name);
  };

  for (const auto& [name, text] : element.Attributes()) {
    fieldsSet.push_back(name);
    // These belong to the caller, as the key of a map entry does, even where the record has a
    // field of that name.
    if (std::ranges::find(others, name) != others.end()) continue;
    const RecordType::Field* const field = type.FindField(name);
    if (!field) {
      element.Report("{0} has no field '{1}'", type.name, name);
    } else if (!ReadText(text, field->type(), field->In(record))) {
      element.Report("{0}.{1}: {2} '{3}'", type.name, name, Complaint(field->type()), text);
    }
  }
  // Children named after a class instead of a field. They are gathered first because the list is
  // reset once, to their full number, before any is read.
  OrderedMap<const RecordType::Field*, std::vector<XmlElement>> bareItems;
  for (const XmlElement& child : element.Children()) {
    if (const RecordType::Field* const field = type.FindField(child.Name())) {
      noteSet(child, field->name);
      ReadElement(child, field->type(), field->In(record));
    } else if (const RecordType::Field* const list = ListOf(child.Name(), type)) {
      bareItems[list].push_back(child);
    } else {
      child.Report("{0} has no field '{1}'", type.name, child.Name());
    }
  }
  for (const auto& [field, items] : bareItems) {
    noteSet(items.front(), field->name);
    const auto& list = field->type().As<ListType>();
    list.Reset(field->In(record), items.size());
    for (std::size_t i = 0; i < items.size(); ++i) ReadElement(items[i], list.Element(), list.At(field->In(record), i));
  }
}

// An empty text takes away a reference or an asset that a template had set.
bool RecordReader::ReadText(std::string_view text, const Type& type, void* value) const {
  switch (type.kind) {
    case Kind::Plain: return type.As<PlainType>().Parse(text, value);
    case Kind::Optional: {
      const auto& optional = type.As<OptionalType>();
      return ReadText(text, optional.Element(), optional.Emplace(value));
    }
    case Kind::List: {
      const auto& list = type.As<ListType>();
      const std::vector<std::string_view> words = Words(text);
      list.Reset(value, words.size());
      bool good = true;
      // Without a short cut, so the words after a bad one are read too: "1 x 3" fills the first
      // and the third number, and still returns false.
      for (std::size_t i = 0; i < words.size(); ++i) good &= ReadText(words[i], list.Element(), list.At(value, i));
      return good;
    }
    case Kind::Map: {
      const auto& map = type.As<MapType>();
      map.Clear(value);
      return std::ranges::all_of(Words(text), [&](std::string_view pair) {
        // The first colon splits, so a value may hold further colons but a key can't. The first
        // bad pair ends the reading.
        const std::size_t colon = pair.find(':');
        void* const entry = colon == std::string_view::npos ? nullptr : map.Add(value, pair.substr(0, colon));
        return entry && ReadText(pair.substr(colon + 1), map.Element(), entry);
      });
    }
    case Kind::Reference:
      type.As<ReferenceType>().Point(value, nullptr);
      return text.empty() || (linker && linker(text, type.As<ReferenceType>(), value));
    // Load must come first: it is what takes the old asset away for an empty text, and testing the
    // text before it would skip that.
    case Kind::Asset: return type.As<AssetType>().Load(text, value) || text.empty();
    case Kind::Record:
    case Kind::Shared: break;
  }
  return false;
}

void RecordReader::ReadElement(const XmlElement& element, const Type& type, void* value, std::string_view other) const {
  const bool hasChildren = !element.Children().empty();
  if (type.kind == Kind::Record) {
    Read(element, type.As<RecordType>(), value, {other});
  } else if (type.kind == Kind::Shared) {
    ReadShared(element, type.As<SharedType>(), value, other);
  } else if (type.kind == Kind::Optional) {
    ReadElement(element, type.As<OptionalType>().Element(), type.As<OptionalType>().Emplace(value), other);
  } else if (element.Attributes().size() > (other.empty() ? 0 : 1)) {
    // One attribute is allowed when the caller has its own. Counting is enough, as ReadMap has
    // found the key before it passes the name: a key and one more make 2 > 1, and the value isn't
    // read.
    element.Report("<{0}> is no record and takes no attributes", element.Name());
  } else if (type.kind == Kind::List && hasChildren) {
    // Without children, a list or a map is read from its text further down, so an empty element
    // empties it.
    ReadList(element, type.As<ListType>(), value);
  } else if (type.kind == Kind::Map && hasChildren) {
    ReadMap(element, type.As<MapType>(), value);
  } else if (hasChildren || !ReadText(element.Text(), type, value)) {
    element.Report("<{0}>: {1} '{2}'", element.Name(), Complaint(type), element.Text());
  }
}

void RecordReader::ReadList(const XmlElement& element, const ListType& type, void* list) const {
  ReportStrayText(element);
  const Type& itemType = type.Element();
  const std::string_view itemName =
      itemType.kind == Kind::Record ? std::string_view(itemType.As<RecordType>().name) : "item";
  const std::vector<XmlElement> items = element.Children();
  // Misnamed children count too: if the second of three is wrong, the list still has three items,
  // and the second stays as Reset made it.
  type.Reset(list, items.size());
  for (std::size_t i = 0; i < items.size(); ++i) {
    if (itemType.kind == Kind::Shared) {
      ReadOfNamedClass(items[i], itemType.As<SharedType>(), type.At(list, i));
    } else if (items[i].Name() == itemName) {
      ReadElement(items[i], itemType, type.At(list, i));
    } else {
      items[i].Report("<{0}> holds <{1}>, not <{2}>", element.Name(), itemName, items[i].Name());
    }
  }
}

void RecordReader::ReadMap(const XmlElement& element, const MapType& type, void* map) const {
  type.Clear(map);
  for (const XmlElement& item : element.Children()) {
    const std::optional<std::string_view> key = item.Attribute("key");
    if (void* const value = key ? type.Add(map, *key) : nullptr) {
      // Names the attribute already used, so that reading the item doesn't report it as unknown or
      // unwanted.
      ReadElement(item, type.Element(), value, "key");
    } else {
      item.Report("an entry of <{0}> needs a key that fits", element.Name());
    }
  }
}

// `<action delay="2"/>` is a record of the field's own class, `<action><Flee/></action>` one of the class named.
void RecordReader::ReadShared(const XmlElement& element, const SharedType& type, void* pointer,
                              std::string_view other) const {
  const std::vector<XmlElement> children = element.Children();
  const bool hasFields = element.Attributes().size() > (other.empty() ? 0 : 1);
  // A lone child that is no field names the class. An attribute besides the caller's, a second
  // child or a child named like a field means the field's own class, and so does an empty element.
  if (!hasFields && children.size() == 1 && !type.Element().FindField(children[0].Name())) {
    ReadOfNamedClass(children[0], type, pointer);
  } else if (void* const record = type.Emplace(pointer, type.Element())) {
    Read(element, type.Element(), record, {other});
  } else {
    element.Report("<{0}> must hold one kind of {1}", element.Name(), type.Element().name);
  }
}

void RecordReader::ReadOfNamedClass(const XmlElement& element, const SharedType& type, void* pointer) const {
  const RecordType* named = &type.Element();
  // The field's own class is taken without asking `findClass`, so it works even where that isn't
  // set.
  if (element.Name() != named->name) named = findClass ? findClass(element.Name()) : nullptr;
  if (void* const record = named ? type.Emplace(pointer, *named) : nullptr) {
    // Read by the description of the class named, so that the fields it adds are found.
    Read(element, *named, record);
  } else {
    element.Report("{0} is no registered kind of {1}", element.Name(), type.Element().name);
  }
}
