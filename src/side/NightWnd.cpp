/*
 * Lets one window serve both ends of a night run. ShowStart and ShowEnd dress the same texts and
 * buttons, and the start button and the tap area both lead to Play, which starts the run and
 * closes the window.
 */
#include "side/NightWnd.h"

#include "content/Localize.h"
#include "core/Messages.h"
#include "engine/object/Register.h"
#include "level_ui/InputHint.h"
#include "play/GameScene.h"
#include "side/SideRoads.h"

REGISTER(NightWnd)

void NightWnd::OnOpen() {
    tapArea->onPress = [this](const Pointer&) { Play(); };
    btnStart->onClick = [this] { Play(); };
    btnBack->onClick = [] { SideRoads::GoBack(); };
}

void NightWnd::OnBack() { btnBack->Click(); }

void NightWnd::ShowStart() {
    way->text = "@side_night";
    info->text = "@side_night_info";
    btnStart->object().Get<InputHint>()->SetEnabled(true);
    btnStart->icon = "hand";
    tapArea->SetActive(true);
    newBest->SetActive(false);
    ShowBest(SideRoads::bestBlocks);
}

void NightWnd::ShowEnd(int blocks, int bestBefore, bool hasFinished) {
    way->text = Localize::Text("side_way", blocks);
    info->text = "@night_through";
    info->SetActive(hasFinished);
    btnStart->object().Get<InputHint>()->SetEnabled(false);
    btnStart->text = "@again";
    btnStart->icon = "replay";
    tapArea->SetActive(false); // players who are still steering would press it by accident
    // 187 blocks after a best of 142 are a new best, so the old one is hidden by passing 0; after
    // a best of 211, the line shows 211. A first run, with 0 before it, gets neither the badge nor
    // the line.
    const bool isNewBest = SideRoads::IsNewBest(blocks, bestBefore);
    newBest->SetActive(isNewBest);
    ShowBest(isNewBest ? 0 : bestBefore);
    group().alpha = 0;
    Fade(1);
}

void NightWnd::ShowBest(int blocks) {
    bestLine->SetActive(blocks > 0);
    best->text = std::to_string(blocks);
}

void NightWnd::Play() {
    // The replay message goes out before the start, and only if a run has already ended.
    if (Performance::Instance()->state == Performance::State::Over) Messages::LevelRePlay(Replay::AsBefore);
    Messages::LevelStart();
    Close();
}

void NightWnd::ShowSample() {
    if (SampleState() == "start") return ShowStart();
    ShowEnd(187, SampleState() == "lower" ? 211 : 142, SampleState() == "through");
}
