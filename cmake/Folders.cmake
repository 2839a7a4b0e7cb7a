# Files of one folder read much the same headers, and that takes the compiler longer than their own code. With joined
# sources it reads them once for several neighbours. Apart, a small change is compiled sooner, and a file that lacks an
# include is noticed. Joined files share their nameless namespaces: names there differ within a folder.
option(JOIN_SOURCES "Compile several files of a folder at once" OFF)
# In bytes. What templates make is compiled once for each joined file, so few large ones are ready sooner than many.
set(JOINED_SIZE 300000)

# join_sources(VARIABLE NAME) replaces the list of files by files that include them, when sources are joined.
# They name each other as seen from the project's root, so that all copies of the project share the compiler cache.
function(join_sources variable name)
  if(NOT JOIN_SOURCES)
    return()
  endif()
  set(total 0)
  foreach(source ${${variable}})
    file(SIZE ${source} size)
    math(EXPR total "${total} + ${size}")
  endforeach()
  math(EXPR count "1 + ${total} / ${JOINED_SIZE}")
  set(before 0)
  foreach(source ${${variable}})
    file(SIZE ${source} size)
    # Each goes where its middle lies when the whole is cut into even pieces.
    math(EXPR piece "(${before} + ${size} / 2) * ${count} / ${total}")
    math(EXPR before "${before} + ${size}")
    file(RELATIVE_PATH path ${CMAKE_SOURCE_DIR} ${source})
    string(APPEND text_${piece} "#include \"${path}\"\n")
    list(APPEND pieces ${piece})
  endforeach()
  list(REMOVE_DUPLICATES pieces)
  foreach(piece ${pieces})
    set(file ${CMAKE_CURRENT_BINARY_DIR}/joined/${name}-${piece}.cpp)
    file(CONFIGURE OUTPUT ${file} CONTENT "${text_${piece}}" @ONLY)
    list(APPEND joined ${file})
  endforeach()
  set(${variable} ${joined} PARENT_SCOPE)
endfunction()

# folder_library(NAME LIBRARY...) makes one library of all sources below the current folder. What it uses must lie in
# the libraries that it names: see stands_alone. FOLDER_OPTIONS are for the compiler.
function(folder_library name)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp)
  if(sources)
    join_sources(sources ${name})
    add_library(${name} STATIC ${sources})
    target_link_libraries(${name} PUBLIC ${ARGN})
    target_compile_options(${name} PRIVATE ${FOLDER_OPTIONS})
    use_system_headers(${name} system-headers)
  else()
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${ARGN})
  endif()
endfunction()

# stands_alone(FOLDER) links all of a folder's library with what it names, and nothing else: a use of a folder that it
# does not stand on fails here.
function(stands_alone folder)
  string(REPLACE "/" "-" name ${folder})
  add_executable(${name}-alone ${CMAKE_SOURCE_DIR}/cmake/alone.cpp)
  target_link_libraries(${name}-alone PRIVATE $<LINK_LIBRARY:WHOLE_ARCHIVE,${name}>)
  target_link_options(${name}-alone PRIVATE -s)
endfunction()

# folder_tests(FOLDER LIBRARY...) makes one test program of all sources in tests/FOLDER.
function(folder_tests folder)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  if(NOT sources)
    return()
  endif()
  string(REPLACE "/" "-" name "test-${folder}")
  add_executable(${name} ${sources})
  target_link_libraries(${name} PRIVATE ${ARGN} GTest::gmock GTest::gtest_main)
  # Tests wait for what they test: their own code need not be fast, but ready soon.
  target_compile_options(${name} PRIVATE -O0)
  use_system_headers(${name} test-headers)
  gtest_discover_tests(${name} DISCOVERY_MODE PRE_TEST WORKING_DIRECTORY ${CMAKE_BINARY_DIR}
                       PROPERTIES TIMEOUT 600)
endfunction()
