#include "core/Switches.h"

#include "engine/base/Global.h"
#include "engine/store/Records.h"

Switches& Switches::Now() {
    static Global<std::optional<Switches>> values;
    if (!*values) *values = Records::Load<Switches>(Files::Saves("remote.json")).value_or(Switches());
    return **values;
}
