/*
 * Gives code that holds a value only as a void pointer the means to parse, print, fill and take
 * apart that value. TypeOf hands out one lasting constant object per C++ type, and the compiler
 * picks the Erased specialization behind it. Containers ask TypeOf for their element's type, so a
 * caller walks from a record through its fields down to values that convert to text. A void
 * pointer carries no type, so it must point to exactly the type whose object receives it.
 */
#pragma once

#include <boost/describe/members.hpp>
#include <boost/mp11/algorithm.hpp>
#include <concepts>
#include <optional>
#include <type_traits>

#include "engine/base/EnumWords.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "engine/base/Text.h"
#include "engine/base/Type.h"

// Turns descriptions into Types. It costs compile time and needs the types of all fields complete, so only source files
// that register classes, or read or write a record, include it.

template <class T>
concept IsDescribed = requires {
  typename T::Described;
};

// Declared ahead of the Erased classes because their members call it, while its body needs them
// complete.
template <class T>
const std::conditional_t<IsDescribed<T>, RecordType, Type>& TypeOf();

// Defined in engine/storage/ResourceCache.h, which comes with every class of assets that can be loaded.
template <class T>
std::shared_ptr<T> LoadAsset(std::string_view path);

namespace type_of {

template <class T>
T& Cast(void* value) {
  return *static_cast<T*>(value);
}

template <class T>
const T& Cast(const void* value) {
  return *static_cast<const T*>(value);
}

// An enum takes a word, if it has names, or a number, which need not match an enumerator. On
// failure an enum keeps the value it had.
template <class T>
bool ParsePlain(std::string_view text, T& value) {
  if constexpr (std::is_enum_v<T>) {
    std::optional<T> read;
    if constexpr (NamedEnum<T>) read = EnumFromWord<T>(Trim(text));
    if (const std::optional<int> number = TryParse<int>(text)) read = static_cast<T>(*number);
    if (read) value = *read;
    return read.has_value();
  } else {
    return FromText(text, value);
  }
}

template <class T>
class Erased final : public PlainType {
 public:
  // Bool is tested first because it also counts as arithmetic and would otherwise pass for a
  // number. What fits none of the tests, such as Vec3, goes by its text.
  Erased()
      : PlainType(std::same_as<T, bool>     ? Form::Bool
                  : std::is_enum_v<T>       ? Form::Enum
                  : std::is_arithmetic_v<T> ? Form::Number
                                            : Form::Text) {}

  bool Parse(std::string_view text, void* value) const override { return ParsePlain(text, Cast<T>(value)); }
  std::string Print(const void* value) const override {
    // Enums are written as numbers: an enumerator of value 2 prints "2", which ParsePlain reads
    // back whether or not the enum has words.
    if constexpr (std::is_enum_v<T>) {
      return ToText(static_cast<int>(Cast<T>(value)));
    } else {
      return ToText(Cast<T>(value));
    }
  }
  void Assign(const void* from, void* to) const override { Cast<T>(to) = Cast<T>(from); }
};

template <class T>
class Erased<std::optional<T>> final : public OptionalType {
  using Optional = std::optional<T>;

 public:
  const Type& Element() const override { return TypeOf<T>(); }
  const void* Get(const void* optional) const override {
    return Cast<Optional>(optional) ? &*Cast<Optional>(optional) : nullptr;
  }
  void* Emplace(void* optional) const override { return &Cast<Optional>(optional).emplace(); }
  void Reset(void* optional) const override { Cast<Optional>(optional).reset(); }
};

template <class T>
class Erased<std::vector<T>> final : public ListType {
  using List = std::vector<T>;
  static_assert(!std::same_as<T, bool>, "the elements of a std::vector<bool> have no address");

 public:
  using ListType::At;

  const Type& Element() const override { return TypeOf<T>(); }
  std::size_t Count(const void* list) const override { return Cast<List>(list).size(); }
  // A new list replaces the old one, so its elements start value-initialized and addresses taken
  // from At before are invalid.
  void Reset(void* list, std::size_t count) const override { Cast<List>(list) = List(count); }
  void* At(void* list, std::size_t index) const override { return &Cast<List>(list)[index]; }
};

template <class Key, class T>
class Erased<OrderedMap<Key, T>> final : public MapType {
  using Map = OrderedMap<Key, T>;

 public:
  const Type& Element() const override { return TypeOf<T>(); }
  std::size_t Count(const void* map) const override { return Cast<Map>(map).size(); }
  std::string KeyAt(const void* map, std::size_t index) const override {
    return Format("{0}", Cast<Map>(map).begin()[index].first);
  }
  const void* ValueAt(const void* map, std::size_t index) const override {
    return &Cast<Map>(map).begin()[index].second;
  }
  void Clear(void* map) const override { Cast<Map>(map).clear(); }
  // The key is parsed before the map is touched, so text that is no key adds nothing and gives
  // null. Otherwise the caller fills the value at the returned address.
  void* Add(void* map, std::string_view text) const override {
    Key key{};
    return ParsePlain(text, key) ? &Cast<Map>(map)[key] : nullptr;
  }
};

template <class T>
class Erased<Ref<T>> final : public ReferenceType {
 public:
  Tracked* Get(const void* reference) const override { return dynamic_cast<Tracked*>(Cast<Ref<T>>(reference).Get()); }
  // The cast turns a target of an unrelated class into null, which is then assigned, so a mismatch
  // clears the reference instead of keeping its old target.
  bool Point(void* reference, Tracked* target) const override {
    return static_cast<bool>(Cast<Ref<T>>(reference) = dynamic_cast<T*>(target));
  }
};

template <class T>
requires std::derived_from<T, Asset>
class Erased<std::shared_ptr<T>> final : public AssetType {
  using Pointer = std::shared_ptr<T>;

 public:
  // The old asset is let go first, so an empty path or a failed load leaves null and returns
  // false. A class without a suitable static Load ignores the path and ends the same way.
  bool Load([[maybe_unused]] std::string_view path, void* pointer) const override {
    Cast<Pointer>(pointer).reset();
    if constexpr (requires { T::Load(std::string()); }) {
      if (!path.empty()) Cast<Pointer>(pointer) = LoadAsset<std::remove_const_t<T>>(path);
    }
    return Cast<Pointer>(pointer) != nullptr;
  }
  void Assign(const void* from, void* to) const override { Cast<Pointer>(to) = Cast<Pointer>(from); }
};

template <class T>
requires(!std::derived_from<T, Asset>) class Erased<std::shared_ptr<T>> final : public SharedType {
  using Pointer = std::shared_ptr<T>;

 public:
  const RecordType& Element() const override { return TypeOf<T>(); }
  // For a polymorphic T, address and type are those of the most derived object, because that
  // class's RecordType casts the address to its own class. A base pointer could have another
  // offset.
  Target Get(const void* pointer) const override {
    const T* const record = Cast<Pointer>(pointer).get();
    if (!record) return {};
    if constexpr (std::is_polymorphic_v<T>) return {dynamic_cast<const void*>(record), &typeid(*record)};
    return {record, &typeid(T)};
  }
  // A Record comes from the factory of the requested type; without a factory, or if the type does
  // not derive from T, the pointer stays null. For other classes only T itself can be made.
  void* Emplace(void* pointer, const RecordType& type) const override {
    Reset(pointer);
    if constexpr (std::derived_from<T, Record>) {
      if (type.makeShared) Cast<Pointer>(pointer) = std::dynamic_pointer_cast<T>(type.makeShared());
    } else if (type.id == typeid(T)) {
      Cast<Pointer>(pointer) = std::make_shared<T>();
    }
    return const_cast<void*>(Get(pointer).record);
  }
  void Reset(void* pointer) const override { Cast<Pointer>(pointer).reset(); }
};

template <IsDescribed T>
class Erased<T> final : public RecordType {
 public:
  Erased() : RecordType(typeid(T)) {
    Collect<T>();
    if constexpr (std::derived_from<T, Record> && std::default_initializable<T>) {
      makeShared = []() -> std::shared_ptr<Record> { return std::make_shared<T>(); };
    }
  }

 private:
  template <class Class>
  void Collect() {
    if constexpr (IsDescribed<Class>) {
      using namespace boost::describe;
      using namespace boost::mp11;
      using Described = typename Class::Described;
      // Bases go first, so inherited members precede the class's own. describe_members is not
      // asked for inherited ones, hence the recursion.
      CollectBases(typename Described::DescribedBases());
      mp_for_each<describe_members<Described, mod_public>>([this](auto member) { AddField(member); });
      mp_for_each<describe_members<Described, mod_public | mod_function>>(
          [this](auto member) { AddFunction(member, member.pointer); });
    }
  }

  template <class... Bases>
  void CollectBases(boost::mp11::mp_list<Bases...>) {
    (Collect<Bases>(), ...);
  }

  template <class Member>
  void AddField(Member) {
    using Value = std::remove_reference_t<decltype(std::declval<T&>().*Member::pointer)>;
    // TypeOf is wrapped in a function to be called later: a record may hold a list of shared
    // pointers to its own class, and asking now would re-enter the static still under
    // construction.
    fields.push_back({Member::name, []() -> const Type& { return TypeOf<Value>(); },
                      [](void* record) -> void* { return &(Cast<T>(record).*Member::pointer); }});
  }

  // The signature picks the overload: no argument and not const makes an action that ignores its
  // text, const a readable property, one argument an action fed from text. Other shapes match none
  // and do not compile.
  template <class Member, class Class, class Result>
  void AddFunction(Member, Result (Class::*)()) {
    functions.push_back({Member::name, [](void* record, std::string_view) {
                           (Cast<T>(record).*Member::pointer)();
                           return true;
                         }});
  }

  template <class Member, class Class, class Result>
  void AddFunction(Member, Result (Class::*)() const) {
    properties.push_back({Member::name, []() -> const Type& { return TypeOf<Result>(); },
                          [](const void* record) {
                            const Result value = (Cast<T>(record).*Member::pointer)();
                            return Erased<Result>().Print(&value);
                          }});
  }

  template <class Member, class Class, class Result, class Argument>
  void AddFunction(Member, Result (Class::*)(Argument)) {
    functions.push_back({Member::name, [](void* record, std::string_view text) {
                           using Given = std::remove_cvref_t<Argument>;
                           std::conditional_t<std::same_as<Given, std::string_view>, std::string, Given> argument{};
                           // Empty text skips parsing and passes the default, so a float argument
                           // becomes 0. Text that does not parse returns false without calling the
                           // method.
                           if (!text.empty() && !ParsePlain(text, argument)) return false;
                           (Cast<T>(record).*Member::pointer)(argument);
                           return true;
                         }});
  }
};

}  // namespace type_of

template <class T>
const std::conditional_t<IsDescribed<T>, RecordType, Type>& TypeOf() {
  static const type_of::Erased<T> type;
  return type;
}
