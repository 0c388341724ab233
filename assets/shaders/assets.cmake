# Copies the shaders.
file(GLOB shaders CONFIGURE_DEPENDS ${CMAKE_CURRENT_LIST_DIR}/*.glsl)
foreach(source ${shaders})
    cmake_path(GET source FILENAME name)
    add_custom_command(OUTPUT shaders/${name}
        COMMAND ${CMAKE_COMMAND} -E copy ${source} shaders/${name} DEPENDS ${source} VERBATIM)
    list(APPEND copied_shaders shaders/${name})
endforeach()
add_custom_target(shaders ALL DEPENDS ${copied_shaders})
