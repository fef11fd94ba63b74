# folder(name [USES target…] [LINKS library…])
#
# Makes the folder of the calling CMakeLists.txt one target. Others reach its headers only by listing it
# under USES, so an include against the direction of the arrows in the architecture doesn't compile.
# LINKS are what only the folder itself knows: libraries that its headers don't show.
# The objects end up in one of the two shared libraries: that of the platform, or the player's.
function(folder name)
    cmake_parse_arguments(ARG "" "" "USES;LINKS" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
    add_library(${name} OBJECT ${sources})
    target_include_directories(${name} PUBLIC ${CMAKE_CURRENT_SOURCE_DIR})
    target_link_libraries(${name} PUBLIC ${ARG_USES} PRIVATE ${ARG_LINKS})
    if(CMAKE_CURRENT_SOURCE_DIR MATCHES "^${CMAKE_SOURCE_DIR}/platform/")
        set_property(GLOBAL APPEND PROPERTY platform_folders ${name})
    else()
        set_property(GLOBAL APPEND PROPERTY player_folders ${name})
    endif()
endfunction()
