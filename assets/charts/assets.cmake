# Turns each arrangement into two charts: build/assets/charts/NAME.txt and NAME-hard.txt. They don't depend on
# blocks.tsv, because its numbers never change.
file(GLOB arrangements CONFIGURE_DEPENDS ${CMAKE_CURRENT_LIST_DIR}/*.txt)
set(chart_tools ${CMAKE_SOURCE_DIR}/../tools/sound)
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/charts)
set(charts)
foreach(arrangement ${arrangements})
    cmake_path(GET arrangement STEM name)
    set(score ${CMAKE_SOURCE_DIR}/songs/${name}.abc)
    set(chart ${CMAKE_BINARY_DIR}/charts/${name}.txt)
    set(hard_chart ${CMAKE_BINARY_DIR}/charts/${name}-hard.txt)
    add_custom_command(OUTPUT ${chart} ${hard_chart}
        COMMAND python3 ${chart_tools}/chart.py ${arrangement} ${score} ${chart} ${hard_chart}
        DEPENDS ${arrangement} ${score} ${chart_tools}/chart.py ${chart_tools}/notes.py
        COMMENT "Charts ${name}" VERBATIM)
    list(APPEND charts ${chart} ${hard_chart})
endforeach()
add_custom_target(charts ALL DEPENDS ${charts})
