find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(GTest CONFIG REQUIRED)
find_package(benchmark REQUIRED)

pkg_check_modules(packages REQUIRED IMPORTED_TARGET
  bullet epoxy freetype2 harfbuzz libpng nettle openal pugixml sdl2 sqlite3 vorbisfile zlib)

# For the engine alone: the game includes no header of these.
add_library(engine_libraries INTERFACE)
target_link_libraries(engine_libraries INTERFACE PkgConfig::packages Threads::Threads meshoptimizer stb tinygltf)
