# Headers of the system that nearly every file includes, read by the compiler once and not for each file anew.
#
# None of our own is among them, and the result names no path of this folder. So it is the same in every copy of the
# project: all of them share what the compiler cache holds, and none ever reads another one's headers.

# system_headers(NAME FILE... FLAGS FLAG...) makes NAME.pch of the files in this folder.
function(system_headers name)
  cmake_parse_arguments(PARSE_ARGV 1 arg "" "" FLAGS)
  list(TRANSFORM arg_UNPARSED_ARGUMENTS PREPEND ${CMAKE_SOURCE_DIR}/cmake/ OUTPUT_VARIABLE headers)
  string(TOUPPER "CMAKE_CXX_FLAGS_${CMAKE_BUILD_TYPE}" build_flags)
  get_directory_property(options COMPILE_OPTIONS)
  set(result ${CMAKE_BINARY_DIR}/${name}.pch)
  # The compiler notes down where its input lies: for the standard input, in the folder where it is started.
  string(JOIN " " command [[result=$1 && shift && cd / && cat "$@" |]] ${CMAKE_CXX_COMPILER} ${CMAKE_CXX_FLAGS}
                          ${${build_flags}} ${options} ${CMAKE_CXX20_STANDARD_COMPILE_OPTION} ${arg_FLAGS}
                          [[-fpch-instantiate-templates -MD -MF "$result.d" -MQ "$result" -x c++-header -]]
                          [[-o "$result"]])
  add_custom_command(OUTPUT ${result} COMMAND sh -c ${command} sh ${result} ${headers} DEPENDS ${headers}
                     DEPFILE ${result}.d COMMENT "Reading the headers of the system" VERBATIM)
  add_custom_target(${name} DEPENDS ${result})
endfunction()

# use_system_headers(TARGET NAME)
function(use_system_headers target name)
  target_compile_options(${target} PRIVATE "SHELL:-include-pch ${name}.pch")
  add_dependencies(${target} ${name})
endfunction()
