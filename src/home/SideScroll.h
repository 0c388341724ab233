#pragma once
#include "engine/ui/ScrollRect.h"

/// Lets a finger move a row that is wider than its page. One that goes up or down moves the list around it instead.
///
///     { "name": "covers", "is": ["Row", "SideScroll"], "width": 2400, "left": 60, "height": 336 }
class SideScroll final : public Control {
public:
    bool Takes(Pointer::Kind kind) const override;
    void Take(const Pointer& pointer) override;

private:
    void OnFrame() override;
    void Move(float by);
    float most() const; ///< so far it can go to the left

    enum Way { Undecided, Sideways, Along } way = Undecided;
    float velocity = 0;
    bool drags = false;
};
