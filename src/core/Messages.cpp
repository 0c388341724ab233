/*
 * Makes one signal per type and filter; adding others doesn't move it, so references stay valid.
 */
#include "core/Messages.h"

#include "core/Keyed.h"
#include "engine/base/Global.h"

Signal<const std::any&>& Messages::At(std::string_view type, std::string_view filter) {
    static Global<Keyed<Signal<const std::any&>>> signals;
    return signals->At(type, filter);
}
