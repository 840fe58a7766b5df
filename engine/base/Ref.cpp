/*
 * Holds the throw that Ref uses for absent targets, and checks at compile time that a Ref can be
 * copied bytewise.
 */
#include "engine/base/Ref.h"

#include <stdexcept>

static_assert(std::is_trivially_copyable_v<Ref<Tracked>>, "routines rely on it: see Wait::Until");

void ThrowAbsentObject() { throw std::runtime_error("an absent object was used"); }
