# A module is a folder under src/ built as one library. It can include the headers of the modules that it links, and of
# those that they link, but of no others: each module's headers are reached through a folder that holds nothing but a
# link to it.

include_directories(${CMAKE_SOURCE_DIR}/cmake)
add_library(precompiled STATIC ${CMAKE_SOURCE_DIR}/cmake/precompiled.cpp)
target_link_libraries(precompiled PUBLIC Qt6::Widgets Qt6::Network)
target_precompile_headers(precompiled PRIVATE <precompiled.h>)

# The precompiled header of the tests, which includes GoogleMock.
add_library(precompiled_test STATIC ${CMAKE_SOURCE_DIR}/cmake/precompiled.cpp)
target_link_libraries(precompiled_test PUBLIC Qt6::Widgets Qt6::Network GTest::gmock)
target_precompile_headers(precompiled_test PRIVATE <precompiled.h> <readable.h>)

# velmora_units(RESULT FOLDER) makes one source file for FOLDER and for each folder below it, which includes all .cpp
# files of that folder, so that their headers are compiled once. The files of a folder therefore see each other's
# unnamed namespaces and using directives. CMake's own unity build uses absolute paths, with which checkouts could not
# share the compiler's cache.
function(velmora_units result folder)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  set(units)
  foreach(source ${sources})
    cmake_path(GET source PARENT_PATH unit)
    cmake_path(RELATIVE_PATH unit BASE_DIRECTORY ${CMAKE_SOURCE_DIR})
    string(MAKE_C_IDENTIFIER ${unit} unit)
    cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_BINARY_DIR}/units)
    string(APPEND lines_${unit} "#include \"${source}\"\n")
    list(APPEND units ${unit})
  endforeach()
  list(REMOVE_DUPLICATES units)
  foreach(unit ${units})
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/units/${unit}.cpp CONTENT "${lines_${unit}}" @ONLY)
  endforeach()
  list(TRANSFORM units REPLACE ".+" "${CMAKE_BINARY_DIR}/units/\\0.cpp")
  set(${result} ${units} PARENT_SCOPE)
endfunction()

# velmora_library(NAME FOLDER LINKS ...) builds FOLDER/**.cpp as a library whose headers are included as "NAME/File.h".
function(velmora_library name folder)
  cmake_parse_arguments(ARG "" "" "LINKS" ${ARGN})
  velmora_units(sources ${folder})
  file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/include/${name})
  file(CREATE_LINK ${folder} ${CMAKE_BINARY_DIR}/include/${name}/${name} SYMBOLIC)
  if(sources)
    add_library(${name} ${sources})
    target_include_directories(${name} PUBLIC ${CMAKE_BINARY_DIR}/include/${name})
    target_link_libraries(${name} PUBLIC Qt6::Widgets Qt6::Network ${ARG_LINKS})
    target_precompile_headers(${name} REUSE_FROM precompiled)
  else()
    add_library(${name} INTERFACE)
    target_include_directories(${name} INTERFACE ${CMAKE_BINARY_DIR}/include/${name})
    target_link_libraries(${name} INTERFACE Qt6::Widgets Qt6::Network ${ARG_LINKS})
  endif()
endfunction()

# velmora_module(NAME LINKS ...) builds the module src/NAME.
function(velmora_module name)
  velmora_library(${name} ${CMAKE_SOURCE_DIR}/src/${name} ${ARGN})
endfunction()

# velmora_app_module(FOLDER LINKS ...) builds a module that has a configuration of its own and is linked into the app.
# The module's name is the last part of its folder: "house" for trades/house.
function(velmora_app_module folder)
  cmake_path(GET folder FILENAME name)
  velmora_library(${name} ${CMAKE_SOURCE_DIR}/src/${folder} ${ARGN})
  set_property(GLOBAL APPEND PROPERTY VELMORA_MODULES ${name})
endfunction()

# velmora_test(NAME LINKS ...) builds tests/NAME/**.cpp as one program, which CTest runs without a display.
function(velmora_test name)
  cmake_parse_arguments(ARG "" "" "LINKS" ${ARGN})
  velmora_units(sources ${CMAKE_SOURCE_DIR}/tests/${name})
  if(NOT sources)
    return()
  endif()
  add_executable(test_${name} ${sources})
  target_compile_options(test_${name} PRIVATE -Wno-subobject-linkage)  # GCC takes the included .cpp files for headers
  target_link_libraries(test_${name} PRIVATE sandbox test_support ${ARG_LINKS})
  target_precompile_headers(test_${name} REUSE_FROM precompiled_test)
  add_test(NAME ${name} COMMAND test_${name})
  set_tests_properties(${name} PROPERTIES ENVIRONMENT "QT_QPA_PLATFORM=offscreen" TIMEOUT 1800)
endfunction()

# velmora_bench(NAME LINKS ... [BRIEFLY ...]) builds bench/NAME.cpp, which is run by hand. `./check --long` also runs
# it, with the arguments BRIEFLY, which make it short, to see that it still works.
function(velmora_bench name)
  cmake_parse_arguments(ARG "" "" "LINKS;BRIEFLY" ${ARGN})
  add_executable(bench_${name} ${CMAKE_SOURCE_DIR}/bench/${name}.cpp)
  target_link_libraries(bench_${name} PRIVATE sandbox benchmark::benchmark ${ARG_LINKS})
  target_precompile_headers(bench_${name} REUSE_FROM precompiled)
  if(VELMORA_LONG_TESTS)
    if(NOT ARG_BRIEFLY)
      set(ARG_BRIEFLY --benchmark_min_time=0.001)
    endif()
    add_test(NAME bench_${name} COMMAND bench_${name} ${ARG_BRIEFLY})
    set_tests_properties(bench_${name} PROPERTIES ENVIRONMENT "QT_QPA_PLATFORM=offscreen" TIMEOUT 900
                         FAIL_REGULAR_EXPRESSION "ERROR OCCURRED")
  endif()
endfunction()

# velmora_gb2312(MODULE) generates the character table that the module's Gb2312.cpp includes.
function(velmora_gb2312 module)
  set(table ${CMAKE_BINARY_DIR}/generated/Gb2312Table.inc)
  file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/generated)
  add_executable(makeGb2312 ${CMAKE_SOURCE_DIR}/tools/makeGb2312.cpp)
  target_compile_options(makeGb2312 PRIVATE -fno-sanitize=all)
  target_link_options(makeGb2312 PRIVATE -fno-sanitize=all)
  add_custom_command(OUTPUT ${table} COMMAND makeGb2312 ${table} DEPENDS makeGb2312 VERBATIM)
  target_sources(${module} PRIVATE ${table})
  target_include_directories(${module} PRIVATE ${CMAKE_BINARY_DIR}/generated)
endfunction()

# velmora_pinyin(MODULE) generates the database of pinyin readings that the module reads at run time.
function(velmora_pinyin module)
  set(folder ${CMAKE_BINARY_DIR}/assets/res/zhcndb)
  set(readings /usr/share/unicode/Unihan_Readings.txt.bz2)
  if(NOT EXISTS ${readings})
    message(WARNING "No pinyin search: ${readings} is missing (package unicode-data)")
    return()
  endif()
  file(MAKE_DIRECTORY ${folder})
  add_executable(makePinyin ${CMAKE_SOURCE_DIR}/tools/makePinyin.cpp)
  target_link_libraries(makePinyin PRIVATE Qt6::Core SQLiteCpp SQLite::SQLite3)
  target_compile_options(makePinyin PRIVATE -fno-sanitize=all)
  target_link_options(makePinyin PRIVATE -fno-sanitize=all)
  add_custom_command(OUTPUT ${folder}/zhcn
                     COMMAND sh -c [[bzcat "$0" | "$1" "$2"]] ${readings} $<TARGET_FILE:makePinyin> ${folder}/zhcn
                     DEPENDS makePinyin ${readings} COMMENT "Making the table of pinyin readings" VERBATIM)
  add_custom_target(pinyin ALL DEPENDS ${folder}/zhcn)
  add_dependencies(${module} pinyin)
endfunction()
