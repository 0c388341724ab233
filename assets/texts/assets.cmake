# Joins the texts of all topics into one table. languages.txt names the columns, so it comes first.
file(GLOB topics CONFIGURE_DEPENDS ${CMAKE_CURRENT_LIST_DIR}/*.txt)
list(REMOVE_ITEM topics ${CMAKE_CURRENT_LIST_DIR}/languages.txt)
set(texts ${CMAKE_BINARY_DIR}/tables/texts.txt)
add_custom_command(OUTPUT ${texts}
    COMMAND ${CMAKE_COMMAND} -E cat ${CMAKE_CURRENT_LIST_DIR}/languages.txt ${topics} > ${texts}
    DEPENDS ${CMAKE_CURRENT_LIST_DIR}/languages.txt ${topics} VERBATIM)
add_custom_target(texts ALL DEPENDS ${texts})
