#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/WindowBase.h"

/// Shows the artists, the version and links to the legal pages.
class AboutUsWnd final : public WindowBase<AboutUsWnd> {
public:
    Ref<Text> artists, versionText;
    Ref<SceneObject> links;
    Ref<Button> btnPrivacy, btnTerms;
    FIELDS(artists, versionText, links, btnPrivacy, btnTerms)

protected:
    void OnOpen() override;
};
