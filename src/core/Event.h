#pragma once
#include "engine/base/Global.h"
#include "engine/base/Signal.h"

/// Something that happens in the game, with the values it carries. Declare it in the header of its topic:
///
///     inline Event<int> RoundBegan;                                                     // carries the round's number
///     RoundBegan.Add(*this, [this](int round) { Show(round); });                        // until this component ends
///     RoundBegan(2);
template <class... Carried>
class Event final : public Signal<Carried...>, Globals {
    void ResetOne() override { this->Clear(); }
};
