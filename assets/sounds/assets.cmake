# Every instrument of effects.orc with a small first letter becomes a sound: build/assets/sounds/NAME.flac
set(effects ${CMAKE_CURRENT_LIST_DIR}/effects.orc)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${effects})
set(sound_tools ${CMAKE_SOURCE_DIR}/../tools/sound)
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/sounds)
file(STRINGS ${effects} instruments REGEX "^instr [a-z_]+$")
set(sounds)
foreach(instrument ${instruments})
    string(REPLACE "instr " "" name ${instrument})
    set(sound ${CMAKE_BINARY_DIR}/sounds/${name}.flac)
    add_custom_command(OUTPUT ${sound}
        COMMAND ${sound_tools}/render.sh ${effects} ${name} ${sound}
        DEPENDS ${effects} ${sound_tools}/render.sh
        COMMENT "Sound ${name}" VERBATIM)
    list(APPEND sounds ${sound})
endforeach()
add_custom_target(sounds ALL DEPENDS ${sounds})
