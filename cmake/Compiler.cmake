# One set of flags for all code, the tests included.
if(NOT CMAKE_BUILD_TYPE)
    set(CMAKE_BUILD_TYPE Release)
endif()
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_POSITION_INDEPENDENT_CODE ON)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

# Hosts load both plug-ins into one process. Nothing of one may be found by the other, so all is
# hidden and no object is merged across modules.
set(CMAKE_C_VISIBILITY_PRESET hidden)
set(CMAKE_CXX_VISIBILITY_PRESET hidden)
set(CMAKE_VISIBILITY_INLINES_HIDDEN ON)
add_compile_options($<$<COMPILE_LANG_AND_ID:CXX,GNU>:-fno-gnu-unique>)

add_compile_options($<$<COMPILE_LANGUAGE:CXX>:-Wall> $<$<COMPILE_LANGUAGE:CXX>:-Wextra>)
# Some code silences warnings that only g++ has.
add_compile_options($<$<COMPILE_LANG_AND_ID:CXX,Clang>:-Wno-unknown-warning-option>)

# The libraries that draw text and OpenGL cannot be loaded into a process a second time. A plug-in that
# a host unloads stays, and they with it.
set(CMAKE_MODULE_LINKER_FLAGS "${CMAKE_MODULE_LINKER_FLAGS} -Wl,-z,nodelete")

# Every build and machine gives the same samples: no fused operations.
add_compile_options(-ffp-contract=off)

set(SANITIZERS "" CACHE STRING "Sanitizers to build with, separated by commas")
if(SANITIZERS)
    add_compile_options(-O1 -g1 -fno-omit-frame-pointer -fsanitize=${SANITIZERS}
                        -fno-sanitize-recover=all -D_GLIBCXX_ASSERTIONS)
    add_link_options(-fsanitize=${SANITIZERS})
endif()

# When g++ 12 optimises, it reports overlapping copies inside std::string and uses of counted pointers
# after their deletion that cannot happen. The builds with sanitizers keep both warnings.
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU" AND NOT SANITIZERS)
    add_compile_options($<$<COMPILE_LANGUAGE:CXX>:-Wno-restrict>
                        $<$<COMPILE_LANGUAGE:CXX>:-Wno-use-after-free>)
endif()

# Warnings are errors where the project is developed, with the sanitizers, and in CI. Compilers newer than
# Debian 13's will have new ones, which shall stop nobody.
if((SANITIZERS OR DEFINED ENV{CI}) AND CMAKE_CXX_COMPILER_VERSION VERSION_LESS 15)
    set(CMAKE_COMPILE_WARNING_AS_ERROR ON)
endif()
