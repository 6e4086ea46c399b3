# The functions that declare tests.

include(GoogleTest)

qor_precompiled(library_test LINK nlohmann_json::nlohmann_json spdlog::spdlog fmt::fmt GTest::gmock)
qor_precompiled(client_test LINK client_qt nlohmann_json::nlohmann_json GTest::gmock Qt5::Test)
# The tests themselves need no speed, and compile in half of the time without optimisation.
target_compile_options(precompiled_library_test PRIVATE -O0)
target_compile_options(precompiled_client_test PRIVATE -O0)

# Built alone by the thread sanitizer's preset.
add_custom_target(tests_without_qt)

# qor_compile_test(TARGET [WITHOUT_QT]): code of the tests, which names its own headers from here: "support/waiting.h".
function(qor_compile_test target)
    if("WITHOUT_QT" IN_LIST ARGN)
        qor_compile(${target} library_test)
        target_link_libraries(${target} PRIVATE spdlog::spdlog fmt::fmt)
    else()
        qor_compile(${target} client_test)
        qor_automoc(${target})
        target_link_libraries(${target} PRIVATE client_qt Qt5::Test)
    endif()
    target_compile_options(${target} PRIVATE -O0)
    target_include_directories(${target} PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    target_link_libraries(${target} PRIVATE GTest::gmock nlohmann_json::nlohmann_json)
endfunction()

# qor_test(NAME [WITHOUT_QT] [ALONE] [PROCESSORS n] [TIMEOUT seconds] SOURCES s... LINK l...): one GoogleTest program. CTest runs each of its tests
# in a process of its own, and counts n cores for it; with ALONE, one after another.
# Those without Qt are run by the thread sanitizer too.
function(qor_test name)
    cmake_parse_arguments(ARG "WITHOUT_QT;ALONE" "PROCESSORS;TIMEOUT" "SOURCES;LINK" ${ARGN})
    add_executable(${name} ${ARG_SOURCES})
    target_link_libraries(${name} PRIVATE ${ARG_LINK} support_failureslast GTest::gmock_main)
    if(NOT ARG_TIMEOUT)
        set(ARG_TIMEOUT 600)
    endif()
    set(properties TIMEOUT ${ARG_TIMEOUT})
    if(ARG_PROCESSORS)
        list(APPEND properties PROCESSORS ${ARG_PROCESSORS})
    endif()
    if(ARG_ALONE)
        list(APPEND properties RESOURCE_LOCK ${name})
    endif()
    if(ARG_WITHOUT_QT)
        qor_compile_test(${name} WITHOUT_QT)
        list(APPEND properties LABELS without_qt)
        add_dependencies(tests_without_qt ${name})
    else()
        qor_compile_test(${name})
    endif()
    string(REGEX REPLACE "^test_" "" prefix ${name})
    gtest_discover_tests(${name} TEST_PREFIX ${prefix}. NO_PRETTY_VALUES DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 120
                         PROPERTIES ${properties})
endfunction()
