/*
 * Parses JSON and writes it on one line, with invalid UTF-8 replaced instead of throwing.
 */
#include "engine/store/Records.h"

Records::Json Records::Parse(std::string_view text) {
    constexpr bool throws = true, mayHaveComments = true;
    return Json::parse(text, nullptr, throws, mayHaveComments);
}

std::string Records::Text(const Json& json) { return json.dump(-1, ' ', false, Json::error_handler_t::replace); }
