# Sets `version` as git names it: 1.1, or 1.1-3-g24bfdcf three commits later. Without a tag or git it is 0.0. With
# `cmake -D source=FILE -P` it becomes C++.
execute_process(COMMAND git describe WORKING_DIRECTORY ${CMAKE_CURRENT_LIST_DIR}
                OUTPUT_VARIABLE version OUTPUT_STRIP_TRAILING_WHITESPACE ERROR_QUIET)
if(NOT version)
  set(version 0.0)
endif()
if(source)
  file(CONFIGURE OUTPUT ${source} CONTENT "extern const char* const program_version = \"${version}\";\n" @ONLY)
endif()
