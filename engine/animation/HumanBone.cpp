/*
 * Puts an underscore before each capital but the first, then lowers all: RightToes gives
 * right_toes.
 */
#include "engine/animation/HumanBone.h"

#include "engine/base/Text.h"

std::string NodeNameOf(HumanBone bone) {
  std::string name;
  for (char letter : NameOf(bone)) {
    if (letter >= 'A' && letter <= 'Z' && !name.empty()) name += '_';
    name += letter;
  }
  return ToLower(name);
}
