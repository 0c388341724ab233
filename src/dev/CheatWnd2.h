#pragma once
#include "dev/CheatRows.h"
#include "ui/UITabMenus.h"
#include "ui/WindowBase.h"

/// The developer's workshop: opens every window with lifelike data, writes numbers, opens songs, changes switches. For
/// keyboard and mouse: F1, and what is typed narrows the page that is shown. A window may be asked for in one of its
/// states: "SettingWnd:links".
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

    /// Enter: a command, or the first window that fits.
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
    void FillWeapons();
    void FillSwitches();
    void FillWords();
    void AddSwitch(std::string_view name, bool on, Function<void(bool)> write);
    void Narrow();
    std::string FittingWindow() const;
    void OpenWindow(const std::string& name);

    struct Entry {
        std::string name; ///< in small letters
        Ref<SceneObject> object;
    };
    std::vector<Entry> entries;
    std::vector<std::string> windowNames;
    bool holdsLevel = false;
};
