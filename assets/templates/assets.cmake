# Links templates, scenes and the style sheet instead of copying them, so that changes show at once.
file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/style.json ${CMAKE_SOURCE_DIR}/templates/*.json
    ${CMAKE_SOURCE_DIR}/scenes/*.json)
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/templates ${CMAKE_BINARY_DIR}/scenes)
set(links)
foreach(source ${sources})
    cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_VARIABLE name)
    set(link ${CMAKE_BINARY_DIR}/${name})
    add_custom_command(OUTPUT ${link} COMMAND ${CMAKE_COMMAND} -E create_symlink ${source} ${link} VERBATIM)
    list(APPEND links ${link})
endforeach()
add_custom_target(templates ALL DEPENDS ${links})
