# Renders each instrument of effects.orc with a small first letter as a sound: build/assets/sounds/NAME.flac. If its
# line says how many takes it has, they are called NAME-1.flac and so on.
set(effects ${CMAKE_CURRENT_LIST_DIR}/effects.orc)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${effects})
set(sound_tools ${CMAKE_SOURCE_DIR}/../tools/sound)
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/sounds)
file(STRINGS ${effects} instruments REGEX "^instr [a-z_]+( |$)")
set(names)
foreach(instrument ${instruments})
    string(REGEX MATCH "^instr ([a-z_]+)( // ([0-9]) takes)?$" found ${instrument})
    if(CMAKE_MATCH_3)
        foreach(take RANGE 1 ${CMAKE_MATCH_3})
            list(APPEND names ${CMAKE_MATCH_1}-${take})
        endforeach()
    else()
        list(APPEND names ${CMAKE_MATCH_1})
    endif()
endforeach()
list(TRANSFORM names REPLACE "(.+)" "${CMAKE_BINARY_DIR}/sounds/\\1.flac" OUTPUT_VARIABLE sounds)
add_custom_command(OUTPUT ${sounds}
    COMMAND ${sound_tools}/render.sh ${effects} ${CMAKE_BINARY_DIR}/sounds ${names}
    DEPENDS ${effects} ${sound_tools}/render.sh
    COMMENT "All sounds" VERBATIM)
add_custom_target(sounds ALL DEPENDS ${sounds})
