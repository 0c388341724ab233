/*
 * Makes items from the templates named after their classes, and fades a whole item through the
 * alpha of its group.
 */
#include "ui/UIItemBase.h"

#include "engine/object/Template.h"
#include "engine/ui/Style.h"

Ref<SceneObject> UIItemBase::Make(std::string_view name, const Ref<SceneObject>& parent) {
    return Instantiate(name, parent);
}

Ref<Tween> UIItemBase::Fade(float alpha, std::optional<float> seconds) {
    const Motion fade = "fade";
    auto tween = Tween::To(group(), group().alpha, alpha, seconds.value_or(fade.time.at(0)));
    tween->Use(fade.ease);
    return tween;
}
