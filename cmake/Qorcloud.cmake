# What every target of the project shares, and the few functions that declare targets.

set(CMAKE_CXX_STANDARD 17)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_POSITION_INDEPENDENT_CODE ON)
set(CMAKE_CXX_COMPILE_OPTIONS_PIE -fPIC) # Programs and libraries share precompiled headers.
set(CMAKE_CXX_VISIBILITY_PRESET hidden)
set(CMAKE_VISIBILITY_INLINES_HIDDEN ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)
set(CMAKE_LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bin)
set(CMAKE_BUILD_RPATH_USE_ORIGIN ON)

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_CURRENT_LIST_DIR}/compile ${CMAKE_SOURCE_DIR})
    if(CMAKE_CXX_COMPILER_ID STREQUAL Clang) # CMake would also name the header by a full path, which ccache can't share.
        set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -Xclang -include-pch -Xclang <PCH_FILE>)
    endif()
endif()

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

# GCC 14 takes what a function picks from a container for a part of its other arguments, and Clang 19 warns of what
# std::stable_sort itself calls.
set(QOR_WARNINGS -Wall -Wextra -Werror
    "$<IF:$<CXX_COMPILER_ID:GNU>,-Wno-dangling-reference,-Wno-deprecated-declarations>")

# qor_precompiled(KIND LINK l...): compiles cmake/precompiled_KIND.h once, for the targets that name it in qor_compile.
function(qor_precompiled kind)
    cmake_parse_arguments(ARG "" "" "LINK" ${ARGN})
    add_library(precompiled_${kind} OBJECT EXCLUDE_FROM_ALL ${CMAKE_SOURCE_DIR}/cmake/precompiled.cpp)
    # Without times, since an updated package may bring headers that are older than this.
    target_compile_options(precompiled_${kind} PRIVATE ${QOR_WARNINGS}
                           "$<$<CXX_COMPILER_ID:Clang>:SHELL:-Xclang -fno-pch-timestamp>")
    target_link_libraries(precompiled_${kind} PRIVATE ${ARG_LINK})
    # Without its folder, so that work trees share what they have compiled.
    target_precompile_headers(precompiled_${kind} PRIVATE <precompiled_${kind}.h>)
    target_include_directories(precompiled_${kind} PRIVATE ${CMAKE_SOURCE_DIR}/cmake)
endfunction()

# qor_compile(TARGET KIND): our own code, with the warnings and the precompiled header of its kind.
function(qor_compile target kind)
    target_compile_options(${target} PRIVATE ${QOR_WARNINGS})
    target_include_directories(${target} PRIVATE ${CMAKE_SOURCE_DIR}/cmake)
    target_precompile_headers(${target} REUSE_FROM precompiled_${kind})
endfunction()

# qor_automoc(TARGET): runs Qt's generators, also for a file that was only added.
function(qor_automoc target)
    set_target_properties(${target} PROPERTIES AUTOMOC ON)
    get_target_property(sources ${target} SOURCES)
    if(NOT "${sources}" STREQUAL "${${target}_KNOWN_SOURCES}")
        file(REMOVE ${CMAKE_CURRENT_BINARY_DIR}/${target}_autogen/timestamp)
        set(${target}_KNOWN_SOURCES "${sources}" CACHE INTERNAL "")
    endif()
    # Else moc, and with it every compilation, would wait for all libraries that the target links.
    set_target_properties(${target} PROPERTIES AUTOGEN_ORIGIN_DEPENDS OFF)
endfunction()

# The sources are found by pattern, so that a new file needs no entry anywhere.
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
    qor_compile(${name} library)
    target_include_directories(${name} PUBLIC ${ARG_FOLDERS})
    target_link_libraries(${name} PUBLIC ${ARG_LINK})
endfunction()

# qor_library(NAME OBJECTS LINK l...): the shared library over those objects.
function(qor_library name objects)
    cmake_parse_arguments(ARG "" "" "LINK" ${ARGN})
    add_library(${name} SHARED $<TARGET_OBJECTS:${objects}>)
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/shared_usr/include)
    set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX)
    target_link_libraries(${name} PUBLIC ${ARG_LINK})
endfunction()
