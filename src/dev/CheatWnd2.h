#pragma once
#include "dev/CheatRows.h"
#include "ui/UITabMenus.h"
#include "ui/WindowBase.h"

/// The developers' workshop: opens any window with sample data, sets values, unlocks songs and flips switches. F1 opens
/// it. Typing filters all pages. "SettingWnd:links" opens a window in one of its states.
class CheatWnd2 final : public WindowBase<CheatWnd2> {
public:
    Ref<TextField> command;
    Ref<Text> answer;
    Ref<UITabMenus> tabs;
    std::array<Ref<SceneObject>, 6> page;
    Ref<SceneObject> windows, player, tuning, songs, weapons, switches, words;
    Ref<Button> btnRun, btnClose, btnUnlockAll, btnStarAll, btnCrownAll, btnTable;
    FIELDS(command, answer, tabs, page, windows, player, tuning, songs, weapons, switches, words, btnRun, btnClose,
           btnUnlockAll, btnStarAll, btnCrownAll, btnTable)

    /// Runs the typed command, or opens the first window that matches.
    void RunCommand();

protected:
    void OnOpen() override;
    void OnClose() override;
    void OnFrame() override;
    void ShowSample() override;

private:
    void FillWindows();
    void FillValues();
    void FillSongs();
    void FillBalls();
    void FillSwitches();
    void FillWords();
    void AddSwitch(std::string_view name, bool on, Function<void(bool)> write);
    void Filter();
    std::string MatchingWindow() const;
    void OpenWindow(const std::string& name);

    struct Entry {
        std::string name; ///< lower case
        Ref<SceneObject> object;
    };
    std::vector<Entry> entries;
    std::vector<std::string> windowNames;
    bool hasPausedLevel = false;
};
