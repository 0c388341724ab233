#include "ui/UIItemBase.h"

#include "engine/object/Template.h"
#include "engine/ui/Style.h"

Ref<SceneObject> UIItemBase::Make(std::string_view name, const Ref<SceneObject>& parent) {
    return Instantiate(name, parent);
}

Ref<Tween> UIItemBase::Fade(float alpha) {
    const Motion fade = "fade";
    auto tween = Tween::To(group(), group().alpha, alpha, fade.time.at(0));
    tween->Use(fade.ease);
    return tween;
}
