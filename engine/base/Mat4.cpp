/*
 * Inverts a matrix through glm, testing the determinant first to avoid dividing by zero.
 */
#include "engine/base/Mat4.h"

#include <bit>
#include <glm/gtc/type_ptr.hpp>

Mat4 Inverse(const Mat4& matrix) {
  const glm::mat4 original = glm::make_mat4(matrix.Data());
  return glm::determinant(original) == 0 ? Mat4() : std::bit_cast<Mat4>(glm::inverse(original));
}
