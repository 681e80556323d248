# The files of the plug-ins' data folders that are made during the build: the pictures of the default
# skin and the manual. They lie in MADE_DATA, and MADE_DATA_STAMP is newer than all of them.

# add_build_tool(NAME PKG_CONFIG_NAME) builds tools/NAME. It is no part of what is tested, and runs
# without the sanitizers in every build.
function(add_build_tool name package)
    file(GLOB sources CONFIGURE_DEPENDS tools/${name}/*.cpp)
    add_executable(${name} ${sources})
    target_include_directories(${name} PRIVATE ${PROJECT_SOURCE_DIR})
    target_link_libraries(${name} PRIVATE PkgConfig::${package})
    target_compile_options(${name} PRIVATE -fno-sanitize=all)
    target_link_options(${name} PRIVATE -fno-sanitize=all)
endfunction()

add_build_tool(artwork cairo)
add_build_tool(manual pangocairo)

set(MADE_DATA ${PROJECT_BINARY_DIR}/data)
set(MADE_DATA_STAMP ${PROJECT_BINARY_DIR}/data.made)
set(docs ${PROJECT_SOURCE_DIR}/docs)
add_custom_command(OUTPUT ${MADE_DATA_STAMP} VERBATIM
                   DEPENDS artwork manual ${docs}/manual.md ${docs}/editor.png
                   COMMAND ${CMAKE_COMMAND} -E rm -rf ${MADE_DATA}
                   COMMAND artwork ${MADE_DATA}/Skins/default
                   COMMAND manual ${docs}/manual.md ${MADE_DATA}/manual.pdf
                   COMMAND ${CMAKE_COMMAND} -E touch ${MADE_DATA_STAMP})
add_custom_target(made_data DEPENDS ${MADE_DATA_STAMP})
