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

# With these settings all checkouts on a machine share one cache. No two runs of g++ give the same precompiled header, so
# the cache must not look at its bytes: it reads a constant `.sum` beside it (see `add_sources`), and learns from
# -fpch-deps which headers went into it.
find_program(CCACHE ccache)
if(CCACHE)
  add_compile_options(-fpch-deps)
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${PROJECT_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
      CCACHE_INODECACHE=1 CCACHE_PCH_EXTSUM=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()

# Only headers that never change, and that nearly every file needs.
add_library(common_headers INTERFACE)
target_precompile_headers(common_headers INTERFACE
  <algorithm> <array> <atomic> <cmath> <coroutine> <functional> <map> <memory> <mutex> <optional> <ranges> <set>
  <span> <string> <unordered_map> <unordered_set> <variant> <vector>
  <boost/describe/class.hpp> <boost/describe/members.hpp> <boost/mp11/algorithm.hpp>)
