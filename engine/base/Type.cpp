/*
 * Looks up the members of a described class by name and makes readable class names out of
 * type_info. The constructor sets only the identity and name; the lists that the lookups search
 * start empty. Pointers they return lead into those lists and hold only while these don't change.
 */
#include "engine/base/Type.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>

RecordType::RecordType(const std::type_info& id) : Type(Kind::Record), id(id), name(ClassName(id)) {}

const RecordType::Field* RecordType::FindField(std::string_view fieldName) const {
  const auto found = std::ranges::find(fields, fieldName, &Field::name);
  return found == fields.end() ? nullptr : &*found;
}

// From the end, where the most derived class has its own.
const RecordType::Function* RecordType::FindFunction(std::string_view functionName) const {
  const auto found = std::ranges::find(functions.rbegin(), functions.rend(), functionName, &Function::name);
  return found == functions.rend() ? nullptr : &*found;
}

std::string FullClassName(const std::type_info& id) {
  // The demangler allocates with malloc, hence the deleter; on failure it gives null and the raw
  // name is used.
  const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(id.name(), nullptr, nullptr, nullptr),
                                                    std::free);
  return name ? name.get() : id.name();
}

std::string ClassName(const std::type_info& id) {
  const std::string name = FullClassName(id);
  // Searches back from the first '<', so that colons in template arguments don't count:
  // "Game::List<Base::Item>" gives "List<Base::Item>". Without a '<' it searches from the end.
  const std::size_t colon = name.rfind(':', name.find('<'));
  return colon == std::string::npos ? name : name.substr(colon + 1);
}
