# Renders each score as a song: build/assets/songs/NAME.flac
file(GLOB scores CONFIGURE_DEPENDS ${CMAKE_CURRENT_LIST_DIR}/*.abc)
set(sound_tools ${CMAKE_SOURCE_DIR}/../tools/sound)
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/songs)
set(songs)
foreach(score ${scores})
    cmake_path(GET score STEM name)
    set(song ${CMAKE_BINARY_DIR}/songs/${name}.flac)
    add_custom_command(OUTPUT ${song}
        COMMAND ${sound_tools}/render.sh ${score} ${song}
        DEPENDS ${score} ${CMAKE_CURRENT_LIST_DIR}/band.orc ${sound_tools}/render.sh ${sound_tools}/notes.py
            ${sound_tools}/players.py
        COMMENT "Song ${name}" VERBATIM)
    list(APPEND songs ${song})
endforeach()
add_custom_target(songs ALL DEPENDS ${songs})
