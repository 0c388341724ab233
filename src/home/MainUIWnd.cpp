#include "home/MainUIWnd.h"

#include "content/DailySongs.h"
#include "core/GameContext.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "home/EmptyForLoadingWnd.h"
#include "home/EnterGame.h"
#include "home/UISongItem.h"
#include "music/AudioManager.h"
#include "music/DIYSongImporter.h"
#include "ui/HintBoxWnd.h"

REGISTER(MainUIWnd)

void MainUIWnd::OnOpen() {
    CanvasLayer = UILayer::Main;
    WinStyle = ShowResources;
    SongList all = SongTable::Instance().GetAllItem();
    GameFlowManager::SetSongListData(all);
    for (SongData* song : all) songs->Add<UISongItem>([song](UISongItem& card) { card.Show(*song); });
    GameFlowManager::PlayBackMusic();
    Input::OnFile().Add(*this, [this](const std::string& path) { StartDIY(path); });
}

void MainUIWnd::OnFrame() {
    if (import->running()) EmptyForLoadingWnd::Instance()->Progress(int(import->progress() * 100));
}

void MainUIWnd::StartDIY(const std::string& path) {
    if (import->running() || GameFlowManager::IsLeaving()) return;
    GameFlowManager::OpenWnd<EmptyForLoadingWnd>();
    HintBoxWnd::Show("@own_song_prepare");
    import = Job::Start<DIYSong>(
        *this, [path](JobSide& side) { return DIYSongImporter::Import(path, side); },
        [this](const DIYSong& song) { Play(song); });
}

void MainUIWnd::Play(const DIYSong& song) {
    auto* row = song.problem.empty() ? DIYSongImporter::Keep(song) : nullptr;
    if (row && GameFlowManager::EnterGame(*row, "own song")) return;
    Log::Warning("{}: {}", song.file.string(), song.details);
    HintBoxWnd::Show("@" + (song.problem.empty() ? "own_song_failed" : song.problem));
    EmptyForLoadingWnd::Instance()->Close();
}
