# Code that would only be typing is made from lists, by the scripts beside this file.
#
# They run while CMake configures, so their headers exist before anything compiles, and again whenever a script or one
# of its inputs changes. They write only files whose text has changed, so a new line in a list rebuilds little.

find_package(Python3 REQUIRED COMPONENTS Interpreter)

set(GENERATED_DIR ${CMAKE_BINARY_DIR}/generated)  # on the include path; its .cpp files belong to the game

# Runs `SCRIPT.py OUTPUT_FOLDER INPUT...`; inputs are named from the project's root.
function(generate script)
  set(path ${CMAKE_CURRENT_FUNCTION_LIST_DIR}/${script}.py)
  set_property(DIRECTORY ${PROJECT_SOURCE_DIR} APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS
               ${path} ${CMAKE_CURRENT_FUNCTION_LIST_DIR}/output.py ${ARGN})
  execute_process(COMMAND ${Python3_EXECUTABLE} -B ${path} ${GENERATED_DIR} ${ARGN}
                  WORKING_DIRECTORY ${PROJECT_SOURCE_DIR} COMMAND_ERROR_IS_FATAL ANY)
endfunction()

generate(tables content/tables/schema.txt)
generate(notifications game/core/EngineNotifications.tsv)
generate(panels content/windows/windows.txt)

# Both only hide from a casual look: put nothing secret into tables or saved records.
set(TABLE_KEY "Marchbank and Daughter, by appointment" CACHE STRING "Scrambles the packed tables")
set(SAVE_KEY_SUFFIX "Marchbank_Ledger" CACHE STRING "16 characters of the save cipher's key; a change orphans all saves")
configure_file(${CMAKE_CURRENT_LIST_DIR}/BuildSettings.h.in ${GENERATED_DIR}/game/data/BuildSettings.h @ONLY)
