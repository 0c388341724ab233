#include "core/Switches.h"

#include "engine/base/Global.h"
#include "engine/base/Guard.h"
#include "engine/store/Records.h"

/// A word in the file that makes no sense costs its own switch, not all others.
static Switches Read() {
    Switches read;
    const auto file = Records::Load<Records::Json>(Files::Saves("remote.json")).value_or(Records::Json::object());
    read.EachField([&](const char* name, auto& value) {
        if (const auto found = file.find(name); found != file.end()) Guard(read, name, [&] { found->get_to(value); });
    });
    return read;
}

Switches& Switches::Now() {
    static Global<std::optional<Switches>> values;
    if (!*values) *values = Read();
    return **values;
}
