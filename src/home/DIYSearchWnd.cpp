#include "home/DIYSearchWnd.h"

#include "content/Localize.h"
#include "engine/device/Device.h"
#include "engine/time/Time.h"
#include "engine/ui/Touch.h"
#include "home/ListRows.h"
#include "home/SearchWnd.h"
#include "home/SongMaker.h"
#include "home/SongSearch.h"
#include "music/DIYSongImporter.h"

#include <set>

REGISTER(DIYSongItem)
REGISTER(SongWave)
REGISTER(DIYSearchWnd)

void DIYSongItem::OnCreate() {
    object().GetOrAdd<Touch>().onClick = [this](const Pointer&) { mBtnEnter->Click(); };
}

void DIYSongItem::Show(const std::string& name, const std::string& more, const std::string& problem) {
    mRecord->Show(name);
    mSongName->text = name;
    mUnlockStateText->text = problem.empty() ? more : "@" + problem;
    mUnlockStateText->colour = Style::Colour(problem.empty() ? "mist" : "rose");
    mBtnEnter->usable = problem.empty();
}

void SongWave::Show(float share) {
    constexpr std::array tops{48,  84,  44,  28,  68,  36, 24, 116, 132, 64,  96,  104, 20, 44,
                              148, 116, 92,  164, 108, 20, 76, 128, 72,  124, 188, 88,  32, 96,
                              68,  36,  132, 148, 60,  64, 84, 20,  24,  92,  72,  36,  52};
    const auto bar = std::min(size_t(share * float(tops.size())), tops.size() - 1);
    laid->fill = mirrored->fill = float(bar + 1) / float(tops.size());
    int highest = 0;
    for (size_t i = bar ? bar - 1 : 0; i <= std::min(bar + 1, tops.size() - 1); ++i)
        highest = std::max(highest, tops[i]);
    ball->object().position = {-480 + 24 * int(bar), highest - 84, 0};
}

void DIYSearchWnd::OnOpen() {
    mBtnClose->onClick = mBtnLookAround->onClick = [this] { Close(); };
    mBtnClear->onClick = [this] { mInput->Set(""); };
    mInput->onChanged = [this](const std::string& typed) { Search(typed); };
    mInput->Focus();
    search = Job::Start<std::vector<Sound>>(
        *this, [folder = Device::MusicFolder()](JobSide& side) { return Find(folder, side); },
        [this](std::vector<Sound> found) {
            sounds = std::move(found);
            AddPlayed();
            Search(mInput->text);
        });
}

/// Of two files with one name the first counts. The place is told by folders: "Music / Band".
std::vector<DIYSearchWnd::Sound> DIYSearchWnd::Find(const Files::Path& folder, JobSide& side) {
    constexpr int depth = 8;
    constexpr size_t most = 50'000;
    std::vector<Sound> found;
    std::set<std::string> names;
    for (const auto& file : Device::FindMusic(folder, side, depth, most)) {
        Sound sound{.file = file, .name = file.stem().string(), .place = folder.filename().string()};
        if (!names.insert(sound.name).second) continue;
        for (const auto& part : file.parent_path().lexically_relative(folder))
            if (part != ".") sound.place += " / " + part.string();
        found.push_back(std::move(sound));
    }
    return found;
}

/// What he once dropped on the window may lie anywhere.
void DIYSearchWnd::AddPlayed() {
    for (const auto* song : DIYSongImporter::Songs()) {
        const Files::Path file = song->File;
        const auto isIt = [&](const Sound& sound) { return sound.file == file || sound.name == file.stem().string(); };
        if (Files::Exists(file) && std::ranges::none_of(sounds, isIt))
            sounds.insert(sounds.begin(), {file, song->Name, file.parent_path().filename().string()});
    }
}

void DIYSearchWnd::Search(const std::string& typed) {
    const SongSearch::Query query(typed);
    mBtnClear->SetActive(!typed.empty());
    scroll->Clear();
    scroll->scroll().offset = 0;
    scroll->paddingTop = query.empty() ? 420 : 12;
    if (sounds.empty() && !search->running())
        return scroll->Add<SearchNothing>([](SearchNothing& row) {
            row.mIcon->icon = "folder";
            row.mTitle->text = "@own_song_none";
            row.mInfo->text = Localize::Name("own_song_none_info") + "\n" + Device::MusicFolder().string();
        });
    if (query.empty()) scroll->Add<UISongGroup>([](UISongGroup& row) { row.Show("@own_song_pick"); });
    const size_t before = scroll->count();
    for (size_t i = 0; i < sounds.size(); ++i)
        if (query.empty() || query.Fits(sounds[i].name))
            scroll->Add<DIYSongItem>([this, i](DIYSongItem& row) { Fill(row, sounds[i]); });
    if (scroll->count() == before && !query.empty()) scroll->Add<SearchNothing>([](auto&) {});
}

void DIYSearchWnd::Fill(DIYSongItem& row, const Sound& sound) {
    row.Show(sound.name, sound.place, SongMaker::Instance().ProblemOf(sound.file));
    row.mBtnEnter->onClick = [file = sound.file] { SongMaker::Instance().Make(file); };
}

void DIYSearchWnd::OnFrame() {
    constexpr float crosses = 12; ///< seconds
    crossing = std::fmod(crossing + Time::delta / crosses, 1.0f);
    mWave->Show(crossing);
    night->alpha = scroll->paddingTop < 100 ? 1 : glm::clamp(scroll->scroll().offset / 300, 0.0f, 1.0f);

    const auto& maker = SongMaker::Instance();
    if (masker->active() && !maker.isMaking()) scroll->Refresh(); // a file that failed says so
    masker->SetActive(maker.isMaking());
    scroll->SetActive(!maker.isMaking());
    if (!maker.isMaking()) return;
    mMakingWave->Show(maker.progress());
    mMakingName->text = maker.name();
}

void DIYSearchWnd::ShowSample() {
    const auto& state = SampleState();
    search->Cancel();
    sounds.clear();
    if (state != "empty")
        for (auto [name, place] : {std::pair("Late Train Home", "Music"),
                                   {"01 Grandma's Radio (live, 1998)", "Music / Tapes"},
                                   {"Demo 4 (final final)", "Music / Band"},
                                   {"Rain on Tin", "Music"},
                                   {"track07", "Downloads"},
                                   {"فيروز الشاطئ", "Music"},
                                   {"Kitchen Session", "Music / Band"},
                                   {"Waltz for the Neighbours", "Music"},
                                   {"夜行列車", "Music"}})
            sounds.push_back({name, name, place});
    mInput->Set(state == "typing" ? "ain" : "");
    Search(mInput->text);
    if (state != "making") return;
    OnFrame();
    SetEnabled(false); // nothing is really made
    scroll->SetActive(false);
    masker->SetActive(true);
    mMakingWave->Show(0.62f);
    mMakingName->text = "Late Train Home";
}
