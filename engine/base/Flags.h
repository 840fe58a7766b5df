#pragma once

#include <deque>

#include "engine/base/TypeOf.h"

// A list of booleans that can be a described field, which a std::vector<bool> can't.
using Flags = std::deque<bool>;

template <>
class type_of::Erased<Flags> final : public ListType {
 public:
  using ListType::At;

  const Type& Element() const override { return TypeOf<bool>(); }
  std::size_t Count(const void* list) const override { return Cast<Flags>(list).size(); }
  void Reset(void* list, std::size_t count) const override { Cast<Flags>(list) = Flags(count); }
  void* At(void* list, std::size_t index) const override { return &Cast<Flags>(list)[index]; }
};
