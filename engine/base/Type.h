#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/Enum.h"
#include "engine/base/Tracked.h"

class RecordType;

// What the description of a class says about a field, with the C++ type erased: readers, writers and the cloner are
// ordinary functions that switch on the kind, compiled once. `TypeOf<T>()` (TypeOf.h) gives the Type of a T; every
// `void*` here points at such a T.
class Type {
 public:
  enum class Kind { Plain, Optional, List, Map, Record, Shared, Reference, Asset };

  explicit Type(Kind kind) : kind(kind) {}
  virtual ~Type() = default;

  template <class Derived>
  const Derived& As() const {
    return static_cast<const Derived&>(*this);
  }

  const Kind kind;
};

// Whatever has a FromText and a ToText, and enums.
class PlainType : public Type {
 public:
  enum class Form { Bool, Number, Enum, Text };  // Text: also vectors, colours, curves, dates

  explicit PlainType(Form form) : Type(Kind::Plain), form(form) {}

  // An enum is read by name or by number, and printed by number.
  virtual bool Parse(std::string_view text, void* value) const = 0;
  virtual std::string Print(const void* value) const = 0;
  virtual void Assign(const void* from, void* to) const = 0;

  const Form form;
};

// std::optional
class OptionalType : public Type {
 public:
  OptionalType() : Type(Kind::Optional) {}

  virtual const Type& Element() const = 0;
  virtual const void* Get(const void* optional) const = 0;  // null when absent
  virtual void* Emplace(void* optional) const = 0;
  virtual void Reset(void* optional) const = 0;
};

// std::vector
class ListType : public Type {
 public:
  ListType() : Type(Kind::List) {}

  virtual const Type& Element() const = 0;
  virtual std::size_t Count(const void* list) const = 0;
  // Leaves it with that many default elements.
  virtual void Reset(void* list, std::size_t count) const = 0;
  virtual void* At(void* list, std::size_t index) const = 0;
  const void* At(const void* list, std::size_t index) const { return At(const_cast<void*>(list), index); }
};

// OrderedMap with plain keys, which are seen as text; an enum by its name.
class MapType : public Type {
 public:
  MapType() : Type(Kind::Map) {}

  virtual const Type& Element() const = 0;
  virtual std::size_t Count(const void* map) const = 0;
  virtual std::string KeyAt(const void* map, std::size_t index) const = 0;
  virtual const void* ValueAt(const void* map, std::size_t index) const = 0;
  virtual void Clear(void* map) const = 0;
  // The value's place, good until the next one is added; null for a bad key.
  virtual void* Add(void* map, std::string_view key) const = 0;
};

// A described class.
class RecordType : public Type {
 public:
  struct Field {
    std::string_view name;
    const Type& (*type)();
    void* (*locate)(void* record);

    void* In(void* record) const { return locate(record); }
    const void* In(const void* record) const { return locate(const_cast<void*>(record)); }
  };
  struct Function {
    std::string_view name;
    bool (*call)(void* record, std::string_view argument);  // false for a bad argument
  };

  // A const function without arguments that gives a plain value. Saved records write it and never read it.
  struct Property {
    std::string_view name;
    const Type& (*type)();
    std::string (*print)(const void* record);
  };

  explicit RecordType(const std::type_info& id);

  // Null when there is none.
  const Field* FindField(std::string_view fieldName) const;
  const Function* FindFunction(std::string_view functionName) const;

  const std::type_info& id;
  const std::string name;     // without the classes and namespaces around it
  std::vector<Field> fields;  // those of the bases first
  std::vector<Function> functions;
  std::vector<Property> properties;
  std::shared_ptr<Record> (*makeShared)() = nullptr;  // of classes derived from Record
};

// A std::shared_ptr to a described record, which may be of a derived class.
class SharedType : public Type {
 public:
  struct Target {
    const void* record = nullptr;  // null when empty
    const std::type_info* id = nullptr;
  };

  SharedType() : Type(Kind::Shared) {}

  virtual const RecordType& Element() const = 0;
  virtual Target Get(const void* pointer) const = 0;
  // Gives it a new record of that class; null when that doesn't fit.
  virtual void* Emplace(void* pointer, const RecordType& type) const = 0;
  virtual void Reset(void* pointer) const = 0;
};

// Ref
class ReferenceType : public Type {
 public:
  ReferenceType() : Type(Kind::Reference) {}

  virtual Tracked* Get(const void* reference) const = 0;
  // Says whether the target is of the class wanted; otherwise the reference is left empty.
  virtual bool Point(void* reference, Tracked* target) const = 0;
};

// A std::shared_ptr to an Asset.
class AssetType : public Type {
 public:
  AssetType() : Type(Kind::Asset) {}

  // Says whether there is such an asset.
  virtual bool Load(std::string_view path, void* pointer) const = 0;
  virtual void Assign(const void* from, void* to) const = 0;
};

// "EventsManager::Event"
std::string FullClassName(const std::type_info& id);
// "Event"
std::string ClassName(const std::type_info& id);
