#pragma once
#include "engine/base/Job.h"
#include "ui/InfiniteScroll.h"
#include "ui/WindowBase.h"

struct DIYSong;

/// The home screen: every song, ready to be heard, opened and played.
class MainUIWnd final : public WindowBase<MainUIWnd> {
public:
    Ref<InfiniteScroll> songs;
    FIELDS(songs)

    /// Makes a level of a sound file and plays it. The player may drop one on the window.
    void StartDIY(const std::string& path);

protected:
    void OnOpen() override;
    void OnFrame() override;

private:
    void Play(const DIYSong& song);

    Ref<Job> import;
};
