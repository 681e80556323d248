# add_subsystem(FOLDER [DEPENDS FOLDER...] [PACKAGES PKG_CONFIG_NAME...] [LIBRARIES NAME...])
#
# Builds all sources below FOLDER into one object library. Object libraries, not archives: many
# classes only register themselves when the module loads, and a linker drops such objects from an
# archive because nothing refers to them.
function(add_subsystem folder)
    cmake_parse_arguments(ARG "" "" "DEPENDS;PACKAGES;LIBRARIES" ${ARGN})
    string(REPLACE "/" "_" name ${folder})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.c)
    list(FILTER sources EXCLUDE REGEX "/main\\.cpp$") # linked into its own program only
    if(NOT sources)
        return()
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
        if(TARGET ${dependency})
            target_link_libraries(${name} PUBLIC ${dependency})
            get_property(below GLOBAL PROPERTY SUBSYSTEMS_OF_${dependency})
            list(APPEND closure ${below})
        endif()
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
# "plugins" in the build folder, with the data that it brings beside it.
function(add_plugin folder name)
    set(source ${PROJECT_SOURCE_DIR}/products)
    set(target_folder ${PROJECT_BINARY_DIR}/plugins)
    add_library(${folder} MODULE ${source}/${folder}/Product.cpp)
    link_subsystems(${folder} plugin)
    set_target_properties(${folder} PROPERTIES PREFIX "" OUTPUT_NAME ${name}
                          LIBRARY_OUTPUT_DIRECTORY ${target_folder}
                          LINK_DEPENDS ${source}/exports.map)
    target_link_options(${folder} PRIVATE -Wl,-z,defs -Wl,--version-script=${source}/exports.map)
endfunction()
