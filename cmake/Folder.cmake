# folder(name [USES target…] [LINKS library…] [SHOWS header…])
#
# Makes the folder of the calling CMakeLists.txt, with its subfolders, one target. Others reach its headers by their
# bare names, and only by listing it under USES, so an include against the direction of the arrows in the architecture
# doesn't compile. With SHOWS they reach only these headers; the rest are the folder's own.
# LINKS are what only the folder itself knows: libraries that its headers don't show.
# The objects end up in one of the two shared libraries: that of the platform, or the player's.
function(folder name)
    cmake_parse_arguments(ARG "" "" "USES;LINKS;SHOWS" ${ARGN})
    units(sources)
    add_library(${name} OBJECT ${sources})
    target_link_libraries(${name} PUBLIC ${ARG_USES} PRIVATE ${ARG_LINKS})

    header_folders(folders headers)
    if(ARG_SHOWS)
        target_include_directories(${name} PRIVATE ${folders} INTERFACE ${CMAKE_CURRENT_BINARY_DIR}/shown)
        list(TRANSFORM ARG_SHOWS PREPEND ${CMAKE_CURRENT_SOURCE_DIR}/ OUTPUT_VARIABLE headers)
        foreach(header ${headers})
            cmake_path(GET header FILENAME file)
            write_includes(${CMAKE_CURRENT_BINARY_DIR}/shown/${file} ${header})
        endforeach()
    else()
        target_include_directories(${name} PUBLIC ${folders})
    endif()
    claim_header_names(${headers})

    if(CMAKE_CURRENT_SOURCE_DIR MATCHES "^${CMAKE_SOURCE_DIR}/platform/")
        set_property(GLOBAL APPEND PROPERTY platform_folders ${name})
    else()
        set_property(GLOBAL APPEND PROPERTY player_folders ${name})
    endif()
endfunction()

# What to compile for all .cpp files below the calling CMakeLists.txt. The files of one directory become one unit, so
# that the inline code of their headers is generated once; names in their anonymous namespaces must therefore differ.
function(units result)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp)
    if(MIROVEL_UNITS)
        list(TRANSFORM sources REPLACE "/[^/]*$" "" OUTPUT_VARIABLE directories)
        list(REMOVE_DUPLICATES directories)
        set(sources "")
        foreach(directory ${directories})
            file(GLOB files ${directory}/*.cpp)
            file(RELATIVE_PATH name ${CMAKE_CURRENT_SOURCE_DIR}/.. ${directory})
            string(REPLACE / - name ${name})
            write_includes(${CMAKE_CURRENT_BINARY_DIR}/${name}.cpp ${files})
            list(APPEND sources ${CMAKE_CURRENT_BINARY_DIR}/${name}.cpp)
        endforeach()
    endif()
    set(${result} ${sources} PARENT_SCOPE)
endfunction()

# The headers below the calling CMakeLists.txt, and the directories that hold them.
function(header_folders folders_result headers_result)
    file(GLOB_RECURSE headers CONFIGURE_DEPENDS *.h)
    list(TRANSFORM headers REPLACE "/[^/]*$" "" OUTPUT_VARIABLE folders)
    list(REMOVE_DUPLICATES folders)
    set(${folders_result} ${folders} PARENT_SCOPE)
    set(${headers_result} ${headers} PARENT_SCOPE)
endfunction()

# Includes are bare names: of two headers of one name, the order of the search would pick one.
function(claim_header_names)
    foreach(header ${ARGN})
        cmake_path(GET header FILENAME name)
        get_property(other GLOBAL PROPERTY header_${name})
        if(other)
            message(FATAL_ERROR "Two headers are called ${name}:\n  ${other}\n  ${header}")
        endif()
        set_property(GLOBAL PROPERTY header_${name} ${header})
    endforeach()
endfunction()

# A file that includes others. Relative paths let clones share the compiler cache, which CMake's own unity builds don't.
function(write_includes file)
    cmake_path(GET file PARENT_PATH directory)
    set(text "")
    foreach(included ${ARGN})
        file(RELATIVE_PATH path ${directory} ${included})
        string(APPEND text "#include \"${path}\"\n")
    endforeach()
    file(CONFIGURE OUTPUT ${file} CONTENT "${text}" @ONLY)
endfunction()
