# Joins the texts of all topics into one table. languages.txt names the columns, so it comes first. `sed` removes what
# Windows editors add, and adds line breaks that are missing at the end of a file.
file(GLOB topics CONFIGURE_DEPENDS ${CMAKE_CURRENT_LIST_DIR}/*.txt)
list(REMOVE_ITEM topics ${CMAKE_CURRENT_LIST_DIR}/languages.txt)
set(texts ${CMAKE_BINARY_DIR}/tables/texts.txt)
add_custom_command(OUTPUT ${texts}
    COMMAND sed "s/^\\xef\\xbb\\xbf//; s/\\r$//" ${CMAKE_CURRENT_LIST_DIR}/languages.txt ${topics} > ${texts}
    DEPENDS ${CMAKE_CURRENT_LIST_DIR}/languages.txt ${topics} VERBATIM)
add_custom_target(texts ALL DEPENDS ${texts})
