/*
 * Turns values into JSON and back by walking their type descriptions. WriteJsonValue and
 * ReadJsonValue pick a helper by the type's kind, and the helpers for lists, maps, optionals and
 * records call them again for what lies inside. Plain values pass through text in both directions.
 * A reader returns false at the first misfit, which ends the whole read, whereas writing a shared
 * record of another class throws.
 */
#include "engine/storage/JsonRecord.h"

#include <stdexcept>

namespace {

Json WritePlain(const PlainType& type, const std::string& text) {
  if (type.form == PlainType::Form::Text) return text;
  if (type.form == PlainType::Form::Bool) return ParseBool(text);
  // Whole numbers are tried before reals, so that they keep all 64 bits. A double is exact only up
  // to 2^53: 9007199254740993 would become 9007199254740992.
  if (const std::optional<int64_t> integer = TryParse<int64_t>(text)) return *integer;
  if (const std::optional<double> real = TryParse<double>(text)) return *real;
  return {};  // not finite: it loads as the constructor's value instead of spoiling the record
}

Json WriteList(const ListType& type, const void* list) {
  Json::List items;
  for (size_t i = 0; i < type.Count(list); ++i) items.push_back(WriteJsonValue(type.Element(), type.At(list, i)));
  return items;
}

Json WriteMap(const MapType& type, const void* map) {
  Json::Map members;
  for (size_t i = 0; i < type.Count(map); ++i) {
    members.emplace_back(type.KeyAt(map, i), WriteJsonValue(type.Element(), type.ValueAt(map, i)));
  }
  return members;
}

Json WriteRecord(const RecordType& type, const void* record) {
  Json::Map members;
  for (const RecordType::Field& field : type.fields) {
    members.emplace_back(field.name, WriteJsonValue(field.type(), field.In(record)));
  }
  for (const RecordType::Property& property : type.properties) {
    members.emplace_back(property.name, WritePlain(property.type().As<PlainType>(), property.print(record)));
  }
  return members;
}

Json WriteOptional(const OptionalType& type, const void* optional) {
  const void* value = type.Get(optional);
  // Null stands for an empty optional and also for a held value that itself writes null, such as a
  // NaN. Both load as empty.
  return value ? WriteJsonValue(type.Element(), value) : Json();
}

Json WriteShared(const SharedType& type, const void* pointer) {
  const SharedType::Target target = type.Get(pointer);
  if (!target.record) return {};
  // ReadShared can only make the field's own class, so a record of another one would lose its
  // class and its extra fields on loading. The write stops instead.
  if (*target.id != type.Element().id) throw std::logic_error("JSON can't keep the class of " + ClassName(*target.id));
  return WriteRecord(type.Element(), target.record);
}

// A scalar is turned into text and parsed by the type, so a member may differ in kind from its
// field: the text "3" and the number 3 both fill an int.
bool ReadPlain(const Json& json, const PlainType& type, void* value) {
  if (json.IsText()) return type.Parse(json.AsText(), value);
  if (json.IsBool()) return type.Parse(ToText(json.AsBool()), value);
  if (json.IsInteger()) return type.Parse(ToText(json.AsInt64()), value);
  if (json.IsDouble()) return type.Parse(ToText(json.AsDouble()), value);
  if (json.IsNull()) type.Parse("", value);  // which only a text accepts
  return json.IsNull();
}

bool ReadList(const Json& json, const ListType& type, void* list) {
  const Json::List& items = json.AsList();
  // All items exist before the first is read, so none moves while nested reads fill it. A wrong
  // kind of JSON is noticed only in the last line, after this reset.
  type.Reset(list, items.size());
  for (size_t i = 0; i < items.size(); ++i) {
    if (!ReadJsonValue(items[i], type.Element(), type.At(list, i))) return false;
  }
  return json.IsList() || json.IsNull();
}

bool ReadMap(const Json& json, const MapType& type, void* map) {
  type.Clear(map);
  for (const auto& [key, member] : json.AsMap()) {
    void* value = type.Add(map, key);
    if (!value || !ReadJsonValue(member, type.Element(), value)) return false;
  }
  return json.IsMap() || json.IsNull();
}

bool ReadRecord(const Json& json, const RecordType& type, void* record) {
  // The JSON's members lead, not the type's fields, which is how a field without a member keeps
  // its value.
  for (const auto& [name, member] : json.AsMap()) {
    const RecordType::Field* field = type.FindField(name);
    if (field && !ReadJsonValue(member, field->type(), field->In(record))) return false;
  }
  return json.IsMap() || json.IsNull();
}

bool ReadOptional(const Json& json, const OptionalType& type, void* optional) {
  // Emptied first, so that a record inside starts anew: members missing from the JSON leave the
  // constructor's values, not those of the old content.
  type.Reset(optional);
  return json.IsNull() || ReadJsonValue(json, type.Element(), type.Emplace(optional));
}

bool ReadShared(const Json& json, const SharedType& type, void* pointer) {
  type.Reset(pointer);
  if (json.IsNull()) return true;
  void* record = type.Emplace(pointer, type.Element());
  return record && ReadRecord(json, type.Element(), record);
}

}  // namespace

Json WriteJsonValue(const Type& type, const void* value) {
  switch (type.kind) {
    case Type::Kind::Plain: return WritePlain(type.As<PlainType>(), type.As<PlainType>().Print(value));
    case Type::Kind::Optional: return WriteOptional(type.As<OptionalType>(), value);
    case Type::Kind::List: return WriteList(type.As<ListType>(), value);
    case Type::Kind::Map: return WriteMap(type.As<MapType>(), value);
    case Type::Kind::Record: return WriteRecord(type.As<RecordType>(), value);
    case Type::Kind::Shared: return WriteShared(type.As<SharedType>(), value);
    case Type::Kind::Reference:
    case Type::Kind::Asset: break;  // They mean nothing outside this run.
  }
  return {};
}

bool ReadJsonValue(const Json& json, const Type& type, void* value) {
  switch (type.kind) {
    case Type::Kind::Plain: return ReadPlain(json, type.As<PlainType>(), value);
    case Type::Kind::Optional: return ReadOptional(json, type.As<OptionalType>(), value);
    case Type::Kind::List: return ReadList(json, type.As<ListType>(), value);
    case Type::Kind::Map: return ReadMap(json, type.As<MapType>(), value);
    case Type::Kind::Record: return ReadRecord(json, type.As<RecordType>(), value);
    case Type::Kind::Shared: return ReadShared(json, type.As<SharedType>(), value);
    case Type::Kind::Reference:
    case Type::Kind::Asset: break;
  }
  // References and assets accept just the null that WriteJsonValue gives them, and keep what they
  // hold.
  return json.IsNull();
}
