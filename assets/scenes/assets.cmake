# Scenes are read as they are written.
file(GLOB scenes CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_LIST_DIR} ${CMAKE_CURRENT_LIST_DIR}/*.json)
list(TRANSFORM scenes PREPEND ${CMAKE_BINARY_DIR}/scenes/ OUTPUT_VARIABLE made)
foreach(scene ${scenes})
    add_custom_command(OUTPUT ${CMAKE_BINARY_DIR}/scenes/${scene}
        COMMAND ${CMAKE_COMMAND} -E copy ${CMAKE_CURRENT_LIST_DIR}/${scene} ${CMAKE_BINARY_DIR}/scenes/${scene}
        DEPENDS ${CMAKE_CURRENT_LIST_DIR}/${scene} VERBATIM)
endforeach()
add_custom_target(scenes ALL DEPENDS ${made})
