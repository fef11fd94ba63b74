# cmake --install build/release --prefix FOLDER: the programs, the two libraries, the app's own files, and the
# headers by which an app enters the player. docs/app.cpp needs no others.
install(TARGETS mirovel-desktop mirovel-check mirovel mirovel-platform RUNTIME DESTINATION bin LIBRARY DESTINATION lib)

install(DIRECTORY resources DESTINATION share/mirovel PATTERN *.svg EXCLUDE PATTERN *.py EXCLUDE)
install(DIRECTORY ${CMAKE_BINARY_DIR}/java DESTINATION share/mirovel FILES_MATCHING PATTERN *.class)

file(GLOB_RECURSE headers CONFIGURE_DEPENDS platform/*.h)
list(FILTER headers EXCLUDE REGEX "/platform/desktop/")
install(FILES ${headers} players/cpp/code/shell/EngineRenderer.h DESTINATION include/mirovel)

get_target_property(folders java INTERFACE_SYSTEM_INCLUDE_DIRECTORIES)
list(APPEND folders ${LUA_INCLUDE_DIRS})
list(JOIN folders " -I" folders)
file(GENERATE OUTPUT mirovel.pc CONTENT "prefix=\${pcfiledir}/../..
Name: mirovel
Description: Plays interactive picture books
Version: 1
Cflags: -I\${prefix}/include/mirovel -I${folders}
Libs: -L\${prefix}/lib -Wl,-rpath,\${prefix}/lib -lmirovel -lmirovel-platform
")
install(FILES ${CMAKE_BINARY_DIR}/mirovel.pc DESTINATION lib/pkgconfig)
