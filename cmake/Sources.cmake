# Sources are found by pattern, so that people who work side by side don't meet in one list. Those of a folder compile as
# one, which reads their headers once: so a file-local name must be unique in its folder.

# add_sources(TARGET FOLDER... [MATCHING PATTERN] [EXCEPT FOLDER] [ROOT FOLDER]): the folders lie below a root that is on
# the target's include path, by default the project's.
function(add_sources target)
  cmake_parse_arguments(PARSE_ARGV 1 arg "" "MATCHING;EXCEPT;ROOT" "")
  if(NOT arg_MATCHING)
    set(arg_MATCHING *.cpp)
  endif()
  if(NOT arg_ROOT)
    set(arg_ROOT ${PROJECT_SOURCE_DIR})
  endif()
  list(TRANSFORM arg_UNPARSED_ARGUMENTS REPLACE "(.+)" "${arg_ROOT}/\\1/${arg_MATCHING}" OUTPUT_VARIABLE patterns)
  file(GLOB_RECURSE sources RELATIVE ${arg_ROOT} CONFIGURE_DEPENDS ${patterns})
  list(FILTER sources EXCLUDE REGEX "^${arg_EXCEPT}/")

  set(batches)
  foreach(source IN LISTS sources)
    cmake_path(GET source PARENT_PATH folder)
    string(REPLACE / _ batch ${folder})
    list(APPEND batches ${batch})
    string(APPEND lines_${batch} "#include \"${source}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES batches)

  # CMake's own unity files hold absolute paths, so that two checkouts could not share a compiler cache.
  cmake_path(GET arg_ROOT FILENAME root_name)
  if(arg_ROOT STREQUAL PROJECT_SOURCE_DIR)
    set(root_name sources)
  endif()
  foreach(batch IN LISTS batches)
    set(file ${PROJECT_BINARY_DIR}/batches/${target}/${root_name}/${batch}.cpp)
    file(CONFIGURE OUTPUT ${file} CONTENT "${lines_${batch}}" @ONLY)
    target_sources(${target} PRIVATE ${file})
  endforeach()
  target_link_libraries(${target} PRIVATE common_headers)
  file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/CMakeFiles/${target}.dir/cmake_pch.hxx.gch.sum CONTENT "see cmake/cached")
endfunction()
