set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

add_compile_options(-Wall -Wextra -Wnon-virtual-dtor -Woverloaded-virtual -Wsuggest-override)
# Records are filled by naming the fields that matter; and g++ 12 sees overlapping copies in every `"text" + string`.
add_compile_options(-Wno-missing-field-initializers -Wno-restrict)
# It takes every source of a batch for a header.
add_compile_options(-Wno-subobject-linkage)

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

find_program(CCACHE ccache)
if(CCACHE)
  add_compile_options(-fpch-deps)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${PROJECT_SOURCE_DIR}/cmake/cached)
endif()

# Only headers that never change, and that nearly every file needs.
add_library(common_headers INTERFACE)
target_precompile_headers(common_headers INTERFACE
  <algorithm> <array> <atomic> <cmath> <coroutine> <functional> <map> <memory> <mutex> <optional> <ranges> <set>
  <span> <string> <unordered_map> <unordered_set> <variant> <vector>
  <boost/describe/class.hpp> <boost/describe/members.hpp> <boost/mp11/algorithm.hpp>)
