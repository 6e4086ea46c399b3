# "cmake --install" gives one folder with all that the client needs beside Debian's own packages.

install(TARGETS Qorcloud startQorcloud QorSdkManager wqControl wqIM wqAV wqTrans DESTINATION .)
set_target_properties(Qorcloud QorSdkManager wqControl wqIM wqAV wqTrans PROPERTIES INSTALL_RPATH $ORIGIN)
install(DIRECTORY qorchat/resources/beside/ ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/Skin
                  ${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/Translations DESTINATION .)
file(READ qorchat/resources/drawings/logo.svg logo)
string(REPLACE currentColor "#414d68" logo "${logo}")
file(CONFIGURE OUTPUT ${QOR_APPLICATION_ID}.svg CONTENT "${logo}" @ONLY)
install(FILES ${CMAKE_BINARY_DIR}/${QOR_APPLICATION_ID}.svg DESTINATION .)

# The entry names the folder, which is known only when it is installed.
install(CODE "
    set(QOR_APPLICATION_ID ${QOR_APPLICATION_ID})
    get_filename_component(FOLDER \"\${CMAKE_INSTALL_PREFIX}\" ABSOLUTE)
    configure_file(\"${CMAKE_CURRENT_LIST_DIR}/client.desktop.in\"
                   \"\$ENV{DESTDIR}\${FOLDER}/${QOR_APPLICATION_ID}.desktop\" @ONLY)")
