# "cmake --install" gives one folder with all that the client needs beside Debian's own packages.

install(TARGETS Qorcloud startQorcloud QorSdkManager wqControl wqIM wqAV wqTrans DESTINATION .)
set_target_properties(Qorcloud QorSdkManager wqControl wqIM wqAV wqTrans PROPERTIES INSTALL_RPATH $ORIGIN)
install(DIRECTORY qorchat/resources/beside/ ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/Skin
                  ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/Translations DESTINATION .)
file(READ qorchat/resources/drawings/logo.svg logo)
string(REPLACE currentColor "#414d68" logo "${logo}")
file(CONFIGURE OUTPUT ${QOR_APPLICATION_ID}.svg CONTENT "${logo}" @ONLY)
install(FILES ${CMAKE_BINARY_DIR}/${QOR_APPLICATION_ID}.svg DESTINATION .)

# What "scripts/add-to-desktop" needs on the computer of whoever uses the client.
install(PROGRAMS scripts/add-to-desktop scripts/take-links scripts/packages DESTINATION scripts)
install(FILES packages.txt DESTINATION .)
install(CODE "execute_process(COMMAND \"${CMAKE_SOURCE_DIR}/scripts/add-libraries\"
                                      \"\$ENV{DESTDIR}\${CMAKE_INSTALL_PREFIX}\"
                              COMMAND_ERROR_IS_FATAL ANY)")
