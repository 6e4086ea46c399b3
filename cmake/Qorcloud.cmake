# What every target of the project shares, and the few functions that declare targets.

set(CMAKE_CXX_STANDARD 17)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_POSITION_INDEPENDENT_CODE ON)
set(CMAKE_CXX_VISIBILITY_PRESET hidden)
set(CMAKE_VISIBILITY_INLINES_HIDDEN ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)
set(CMAKE_LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)
set(CMAKE_BUILD_RPATH_USE_ORIGIN ON)

find_program(CCACHE ccache)
if(CCACHE)
    # Precompiled headers need the sloppiness; the base folder lets work trees share one cache.
    set(CMAKE_CXX_COMPILER_LAUNCHER
        ${CMAKE_COMMAND} -E env CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
        CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${CCACHE})
endif()

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

set(QOR_WARNINGS -Wall -Wextra -Werror)
set(QOR_PRECOMPILED_LIBRARY ${CMAKE_CURRENT_LIST_DIR}/precompiled_library.h)
set(QOR_PRECOMPILED_CLIENT ${CMAKE_CURRENT_LIST_DIR}/precompiled_client.h)

# Our own code gets the warnings; the sources are found by pattern, so that a new file needs no entry anywhere.
function(qor_sources out)
    set(patterns)
    foreach(folder IN LISTS ARGN)
        list(APPEND patterns ${folder}/*.cpp ${folder}/*.h)
    endforeach()
    file(GLOB found CONFIGURE_DEPENDS ${patterns})
    set(${out} ${found} PARENT_SCOPE)
endfunction()

# qor_objects(NAME FOLDERS f... LINK l...): the compiled sources of one library, linked by it and by its tests.
function(qor_objects name)
    cmake_parse_arguments(ARG "" "" "FOLDERS;LINK" ${ARGN})
    qor_sources(sources ${ARG_FOLDERS})
    add_library(${name} OBJECT ${sources})
    target_compile_options(${name} PRIVATE ${QOR_WARNINGS})
    target_include_directories(${name} PUBLIC ${ARG_FOLDERS})
    target_link_libraries(${name} PUBLIC ${ARG_LINK})
    target_precompile_headers(${name} PRIVATE ${QOR_PRECOMPILED_LIBRARY})
endfunction()

# qor_library(NAME OBJECTS LINK l...): the shared library over those objects.
function(qor_library name objects)
    cmake_parse_arguments(ARG "" "" "LINK" ${ARGN})
    add_library(${name} SHARED $<TARGET_OBJECTS:${objects}>)
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/shared_usr/include)
    set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX)
    target_link_libraries(${name} PUBLIC ${ARG_LINK})
endfunction()

# qor_test(NAME [WITHOUT_QT] SOURCES s... LINK l...): one GoogleTest program, run by CTest; those without Qt are run by
# the thread sanitizer too.
function(qor_test name)
    cmake_parse_arguments(ARG "WITHOUT_QT" "TIMEOUT" "SOURCES;LINK" ${ARGN})
    if(NOT ARG_TIMEOUT)
        set(ARG_TIMEOUT 300)
    endif()
    add_executable(${name} ${ARG_SOURCES})
    target_compile_options(${name} PRIVATE ${QOR_WARNINGS})
    target_link_libraries(${name} PRIVATE ${ARG_LINK} GTest::gmock GTest::gmock_main)
    add_test(NAME ${name} COMMAND ${name})
    set_tests_properties(${name} PROPERTIES TIMEOUT ${ARG_TIMEOUT}
        ENVIRONMENT "QT_QPA_PLATFORM=offscreen;LSAN_OPTIONS=suppressions=${CMAKE_SOURCE_DIR}/tests/leaks.txt:print_suppressions=0;UBSAN_OPTIONS=print_stacktrace=1:halt_on_error=1;TSAN_OPTIONS=suppressions=${CMAKE_SOURCE_DIR}/tests/races.txt:halt_on_error=1")
    # GCC 12's sanitizer guesses where a plug-in keeps its thread-local data, and its leak check crashes on a wrong guess.
    set(asan_options intercept_tls_get_addr=0)
    if(name MATCHES "^test_client") # slower, but needed to tell the leaks of Qt's offscreen platform by their names
        string(APPEND asan_options :fast_unwind_on_malloc=0)
    endif()
    set_property(TEST ${name} APPEND PROPERTY ENVIRONMENT "ASAN_OPTIONS=${asan_options}")
    if(ARG_WITHOUT_QT)
        set_tests_properties(${name} PROPERTIES LABELS without_qt)
        add_dependencies(tests_without_qt ${name})
    endif()
endfunction()
