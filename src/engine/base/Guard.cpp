/*
 * Rethrows the exception being handled to find out what it is, then logs its message, or a fixed
 * text if it isn't a `std::exception`.
 */
#include "engine/base/Guard.h"

#include "engine/base/Log.h"
#include "engine/base/Names.h"

#include <exception>

void LogException(const std::type_info& source, std::string_view place) {
    try {
        throw;
    } catch (const std::exception& failure) {
        Log::Error("{}, {}: {}", Names::Readable(source), place, failure.what());
    } catch (...) {
        Log::Error("{}, {}: an unknown exception", Names::Readable(source), place);
    }
}
