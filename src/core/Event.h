#pragma once
#include "engine/base/Global.h"
#include "engine/base/Signal.h"

/// Something that happens in the game, declared once, in the header of its topic, with what it carries:
///
///     inline Event<int> RoundBegan;                                                     // its number
///     RoundBegan.Add(*this, [this](int round) { Show(round); });                        // ends with this component
///     RoundBegan(2);
template <class... Carried>
class Event final : public Signal<Carried...>, Globals {
    void ResetOne() override { this->Clear(); }
};
