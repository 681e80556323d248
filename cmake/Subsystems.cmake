# add_subsystem(FOLDER [DEPENDS FOLDER...] [PACKAGES PKG_CONFIG_NAME...] [LIBRARIES NAME...]
#               [WITHOUT SUBFOLDER...])
#
# Builds all sources below FOLDER into one object library. Object libraries, not archives: many
# classes only register themselves when the module loads, and a linker drops such objects from an
# archive because nothing refers to them.
function(add_subsystem folder)
    cmake_parse_arguments(ARG "" "" "DEPENDS;PACKAGES;LIBRARIES;WITHOUT" ${ARGN})
    string(REPLACE "/" "_" name ${folder})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.c)
    list(FILTER sources EXCLUDE REGEX "/main\\.cpp$") # linked into its own program only
    foreach(part ${ARG_WITHOUT})
        list(FILTER sources EXCLUDE REGEX "/${folder}/${part}/")
    endforeach()

    if(NOT sources)
        set(sources ${PROJECT_BINARY_DIR}/HeadersOnly.cpp) # an object library needs a source
        file(CONFIGURE OUTPUT ${sources} CONTENT "")
    endif()

    add_library(${name} OBJECT ${sources})
    target_include_directories(${name} PUBLIC ${PROJECT_SOURCE_DIR} ${PROJECT_SOURCE_DIR}/platform/include)
    target_link_libraries(${name} PUBLIC Threads::Threads ${CMAKE_DL_LIBS} ${ARG_LIBRARIES})
    foreach(package ${ARG_PACKAGES})
        if(NOT TARGET PkgConfig::${package})
            pkg_check_modules(${package} REQUIRED IMPORTED_TARGET GLOBAL ${package})
        endif()
        target_link_libraries(${name} PUBLIC PkgConfig::${package})
    endforeach()

    set(closure ${name})
    foreach(dependency ${ARG_DEPENDS})
        string(REPLACE "/" "_" dependency ${dependency})
        target_link_libraries(${name} PUBLIC ${dependency})
        get_property(below GLOBAL PROPERTY SUBSYSTEMS_OF_${dependency})
        list(APPEND closure ${below})
    endforeach()
    list(REMOVE_DUPLICATES closure)
    set_property(GLOBAL PROPERTY SUBSYSTEMS_OF_${name} ${closure})
endfunction()

# link_subsystems(TARGET FOLDER...) links the objects of the subsystems and of all they build on.
function(link_subsystems target)
    set(all "")
    foreach(folder ${ARGN})
        string(REPLACE "/" "_" name ${folder})
        get_property(closure GLOBAL PROPERTY SUBSYSTEMS_OF_${name})
        list(APPEND all ${closure})
    endforeach()
    list(REMOVE_DUPLICATES all)
    target_link_libraries(${target} PRIVATE ${all})
endfunction()

# add_plugin(FOLDER NAME) builds the product in products/FOLDER into the plug-in file NAME below
# "plugins" in the build folder. The folder with its data stands beside it: what all products have,
# what is made for them, and what this one adds.
function(add_plugin folder name)
    set(products ${PROJECT_SOURCE_DIR}/products)
    set(plugins ${PROJECT_BINARY_DIR}/plugins)
    add_library(${folder} MODULE ${products}/${folder}/Product.cpp ${products}/Editor.cpp
                ${products}/KeepStatics.cpp)
    link_subsystems(${folder} plugin/vst/entry plugin_gui plugin_host)
    set_target_properties(${folder} PROPERTIES PREFIX "" OUTPUT_NAME ${name}
                          LIBRARY_OUTPUT_DIRECTORY ${plugins}
                          LINK_DEPENDS ${products}/exports.map)
    target_link_options(${folder} PRIVATE -Wl,-z,defs -Wl,--wrap=__cxa_atexit
                        -Wl,--version-script=${products}/exports.map)

    file(GLOB_RECURSE files CONFIGURE_DEPENDS ${products}/data/* ${products}/${folder}/data/*)
    set(copied ${PROJECT_BINARY_DIR}/${folder}.data)
    add_custom_command(OUTPUT ${copied} DEPENDS ${files} made_data ${MADE_DATA_STAMP} VERBATIM
                       COMMAND ${CMAKE_COMMAND} -E rm -rf "${plugins}/${name} data"
                       COMMAND ${CMAKE_COMMAND} -E copy_directory ${products}/data ${MADE_DATA}
                               ${products}/${folder}/data "${plugins}/${name} data"
                       COMMAND ${CMAKE_COMMAND} -E touch ${copied})
    add_custom_target(${folder}_data DEPENDS ${copied})
    add_dependencies(${folder} ${folder}_data)
    add_dependencies(products ${folder})
endfunction()
