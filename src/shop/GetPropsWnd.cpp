/*
 * Fills a window that presents one ball and the stars it took. OnOpen only wires the button, while
 * OnValue does the work: it looks up how many stars the ball needs, sets texts and model from its
 * table row and has the ring build that many stars.
 */
#include "shop/GetPropsWnd.h"

#include "content/Localize.h"
#include "content/StarTask.h"
#include "core/SoundNames.h"
#include "engine/object/Register.h"
#include "engine/ui/Image.h"
#include "flow/GameFlowManager.h"
#include "music/Sounds.h"
#include "play/RunResult.h"
#include "ui/Pop.h"

REGISTER(StarRing)
REGISTER(GetPropsWnd)
const auto Windows::GetPropsWnd = ::GetPropsWnd::Name();

void StarRing::Show(int count) {
    constexpr float radius = 330, largeSize = 62, smallSize = 44, secondsBetween = 0.04f;
    for (int i = 0; i < count; ++i) {
        auto place = SceneObject::New("star", &object());
        // The angle runs clockwise from the top, as x takes the sine and y the cosine. Of 12
        // stars, star 0 sits at (0, 330) and star 3, at 90 degrees, at (330, 0). The negative
        // rotation turns each star's top away from the centre.
        const float angle = 2 * glm::pi<float>() * float(i) / float(count);
        place->position = {radius * std::sin(angle), radius * std::cos(angle), 0};
        place->SetEuler({0, 0, -glm::degrees(angle)});
        auto& image = place->Add<Image>();
        image.icon = "star";
        image.colour = Style::Colour("gold");
        image.rect().width = image.rect().height = i % 3 == 0 ? largeSize : smallSize;
        auto& light = place->Add<Pop>();
        light.motion = "star";
        light.stays = true;
        place->SetActive(false);
        // Star 0 starts at once and star 10 after 0.4 seconds. The capture refers to the component
        // itself, so it outlasts the loop.
        After(secondsBetween * float(i), [&light] { light.Play(); });
    }
}

void GetPropsWnd::OnOpen() {
    btnOk->onClick = [this] { Close(); };
}

void GetPropsWnd::OnValue(WeaponData* ball) {
    const int needed = StarTask::StarsFor(ball->Id);
    title->text = Localize::Text(ball->Name);
    infoText->text = Localize::Text("info_" + ball->Model());
    starsText->text = Localize::Text("stars_brought", needed);
    ballModel->ball = ball->Model();
    stars->Show(needed);
    Sounds::Play(SoundNames::unlock);
}

/// Shows the ball again after the next run if another song starts before the player has closed the window.
void GetPropsWnd::OnClose() {
    if (!GameFlowManager::IsLeaving()) taskBall = 0;
}

void GetPropsWnd::ShowSample() { OnValue(WeaponTable::Instance().Find(4013)); }
