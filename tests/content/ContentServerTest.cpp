/*
 * Runs the game against a local web server and checks what it downloads, when it does so, and how
 * it copes with faults. Served keeps a folder of content and turns requests into answers, and the
 * fixture's WebServer passes each request to it. The fixture writes the server's address into
 * remote.json before the game starts. A test then edits the served files, calls Publish so that
 * the lists match them, and starts the game again over the same cache. The fault fields of Served
 * are set between these steps to break connections. Two plain tests at the end cover the list
 * format and the comparison of versions.
 */
#include "content/ContentServer.h"

#include "content/ContentList.h"
#include "content/Covers.h"
#include "content/Localize.h"
#include "content/Songs.h"
#include "core/SceneNames.h"
#include "core/Startup.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "core/Version.h"
#include "engine/device/Device.h"
#include "engine/object/Scenes.h"
#include "events/OriginalRewardWnd.h"
#include "flow/SongPreview.h"
#include "flow/SongSky.h"
#include "flow/UISongItem.h"
#include "play/Entry.h"
#include "settings/UpdateWnds.h"
#include "side/LanternRange.h"
#include "side/LanternWnd.h"
#include "side/SideRoads.h"
#include "support/Play.h"
#include "support/WebServer.h"
#include "ui/HintBoxWnd.h"

#include <future>
#include <set>

namespace {

/// A content server's folder, and its answers to requests.
class Served {
public:
    // Files under start/ are fetched while the game starts, those under later/ when something asks
    // for them. The new song's table and cover are therefore there at home, but its music and
    // chart are not.
    Served() {
        Copy("songs/slow-ferry.flac", "later/songs/test-song.flac");
        Copy("charts/slow-ferry.txt", "later/charts/test-song.txt");
        Copy("covers/ferry.png", "start/covers/test-cover.png");
        auto table = *Files::Read(Files::Assets("tables/songs.txt"));
        // Adds song 1999 to a copy of the game's own table. The game's own table has no such song,
        // so finding it proves that the downloaded table is in use. The row names test-cover and
        // test-song, the files copied above.
        table +=
            "1999\t999\tNight Bus\tPale Oars\t1\t0\t1\t2\t1\t340\t0\t0\t0\t0\ttest-cover\ttest-song\t0\t51.4\t74.3\t"
            "84\t1.43\t3\t\t3_5\t-1\t1\n";
        Write("start/tables/songs.txt", table);
        Publish();
    }
    ~Served() { Files::Remove(path); }

    void Write(std::string_view name, std::string_view text) { Files::Write(path / name, text); }
    void Publish() { EXPECT_TRUE(ContentList::Publish(path)); }
    /// Returns the answer to a request, with the faults that the test has set.
    std::string Answer(const std::string& asked) {
        // Skips the five characters of "GET /" and stops at the next space: "GET /lists.txt
        // HTTP/1.1" has that space at 14, so nine characters remain, "lists.txt".
        const std::string name = asked.substr(5, asked.find(' ', 5) - 5);
        if (hangsUp) return "";
        auto body = Files::Read(path / name);
        if (!body) return WebServer::Reply("404 Not Found", "nothing here");
        const size_t range = asked.find("Range: bytes=");
        size_t from = 0;
        // The number follows the 13 characters of "Range: bytes=", and stoul stops at the dash
        // after it. If resuming is off, from stays 0 and the client gets the whole file with
        // status 200.
        if (range != asked.npos && canResume) from = std::stoul(asked.substr(range + 13));
        resumedRequests += from > 0;
        const std::string status = from > 0 ? "206 Partial Content" : "200 OK";
        const std::string header =
            fmt::format("Content-Range: bytes {}-{}/{}\r\n", from, body->size() - 1, body->size());
        std::string answer = WebServer::Reply(status, body->substr(from), from > 0 ? header : "");
        // The position in the file where the connection breaks. For a file of 6000 bytes, a
        // request from 2000 and breaksAfter 1000, end is 3000. The next line then drops the last
        // 3000 bytes of the answer, and 1000 bytes of the body arrive.
        const size_t end = std::min(name == cutName ? body->size() / 2 : body->size(), from + breaksAfter);
        // The reply is built for the full rest of the file before it is shortened, so the client
        // can tell that bytes are missing. A request may start beyond the halfway cut; max then
        // removes just the body and leaves the header whole.
        answer.resize(answer.size() - (body->size() - std::max(from, end)));
        return answer;
    }

    // The process number keeps test programs that run at the same time out of each other's
    // folders.
    const Files::Path path = Files::Path(testing::TempDir()) / fmt::format("served-{}", getpid());
    std::string cutName;                   ///< name of a file that is always cut off halfway
    std::atomic<size_t> breaksAfter = 1e9; ///< the connection breaks after this many bytes
    bool hangsUp = false;                  ///< closes every connection without an answer
    bool canResume = true;                 ///< lets clients continue an interrupted download
    std::atomic<int> resumedRequests = 0;

private:
    void Copy(std::string_view asset, std::string_view name) { Write(name, *Files::Read(Files::Assets(asset))); }
};

// Play with a content server of its own. Each test begins with the address already configured but
// the game not yet started, so it can still change the served files first.
class ContentServerTest : public Play {
protected:
    ContentServerTest() { Configure(server.address); }

    // Replaces the player's remote.json, which the game reads at its next start. Tests pass an
    // empty address to run without a content server. The doubled braces are how fmt writes a
    // single one.
    void Configure(const std::string& address) {
        Files::Write(
            folder.path / "remote.json",
            fmt::format(R"({{"addressContent": "{}", "addressShop": "http://shop", "VersionCheck": true}})", address));
    }
    // Can be called again to restart the game. The cache stays between starts, so a later start
    // finds what an earlier one downloaded.
    void StartAtHome() {
        Start(Tutorial::Skip);
        ASSERT_TRUE(Startup::isReady);
    }
    // Null until a start has loaded the downloaded table.
    static SongData* NewSong() { return SongTable::Instance().Find(1999); }
    // Loads the level and waits until the performance is ready, which requires the song's files to
    // have arrived. A failed ASSERT leaves just this helper, and the calling test goes on.
    void PlayNewSong() {
        ASSERT_TRUE(NewSong());
        Scenes::Load(SceneNames::level, Entry{.song = NewSong()});
        ASSERT_TRUE(WaitUntil([] { return game() && performance()->state == Performance::State::Waiting; }, 5)) << log;
        Messages::LevelStart();
        Wait(3);
        EXPECT_TRUE(performance()->IsPlaying());
    }

    // Declared before the server, so it is destroyed after it: the server's callback uses it as
    // long as the server exists.
    Served files;
    WebServer server{[this](const std::string& asked) { return files.Answer(asked); }};
};

TEST_F(ContentServerTest, ADownloadedSongPlaysWithoutTheServer) {
    StartAtHome();
    // An unknown name yields the substitute picture, so a different sprite means that the real
    // cover was found.
    EXPECT_NE(Covers::Get("no such cover"), Covers::Get("test-cover"));
    EXPECT_TRUE(ContentServer::Find("songs/test-song.flac").empty()) << "the song isn't needed yet";
    PlayNewSong();
    EXPECT_THAT(*Files::Read(folder.path / "events.log"), testing::HasSubstr("download_song_success"));
    // From here on each request fails, so the second start and the second performance can only use
    // what the first ones stored.
    files.hangsUp = true;
    StartAtHome();
    PlayNewSong();
}

TEST_F(ContentServerTest, ALateCoverStillAppearsOnItsCard) {
    StartAtHome();
    // Deletes the copy that the start downloaded, so the card has to begin with the substitute and
    // change its picture when the new download arrives.
    Files::Remove(ContentServer::Find("covers/test-cover.png"));
    auto card = UIItemBase::Create<UISongItem>(UIRoot::Instance().SafeLayer(UILayer::Main));
    card->Show(*NewSong());
    const auto hasCover = [&] { return card->cover->sprite != Covers::Get("no such cover"); };
    EXPECT_FALSE(hasCover());
    EXPECT_TRUE(WaitUntil(hasCover, 5));
}

// Asks for the song once by loading the level and once by a preview, and goes home each time
// before it is complete. The cover must then arrive while the song is still missing, which shows
// that the abandoned song doesn't hold up the queue.
TEST_F(ContentServerTest, ASongThatNobodyWaitsForDelaysNoCover) {
    StartAtHome();
    files.breaksAfter = 1000; // makes the song take long
    for (const bool isPreview : {false, true}) {
        if (isPreview)
            SongPreview::Instance().Play(*NewSong());
        else
            Scenes::Load(SceneNames::level, Entry{.song = NewSong()});
        Wait(0.5f);
        Scenes::Load(SceneNames::home);
        Wait(0.5f);
        Files::Remove(ContentServer::Find("covers/test-cover.png"));
        // FindImage starts the download of a missing image as well as looking for it, so this
        // polling is also the request. Find, used for the song below, only looks.
        EXPECT_TRUE(WaitUntil([] { return !ContentServer::FindImage("covers/test-cover.png").empty(); }, 10))
            << isPreview;
        EXPECT_TRUE(ContentServer::Find("songs/test-song.flac").empty());
    }
}

TEST_F(ContentServerTest, AMissingSkyIsDownloadedWhenItIsNeeded) {
    // Any image will do as a sky. The name matters: SceneBg "tram" leads to
    // backdrops/sky-tram.png. The folder was already published by the constructor, so the list has
    // to be written again for the added file.
    files.Write("later/backdrops/sky-tram.png", *Files::Read(Files::Assets("covers/ferry.png")));
    files.Publish();
    StartAtHome();
    SongData song;
    song.SceneBg = "tram";
    const auto sky = Scenes::Any<SongSky>();
    sky->Show(&song);
    const auto image = sky->object().Get<Image>();
    // The sprite shown while the download is under way; the test waits for another one to replace
    // it.
    const auto usual = image->sprite;
    EXPECT_TRUE(WaitUntil([&] { return image->sprite != usual; }, 5));
}

TEST_F(ContentServerTest, TheLanternRangeDownloadsANewSong) {
    StartAtHome();
    Switches::Now().hasUnlockAllSongs = true;
    Songs::lastPlayed = 1999;
    SideRoads::Enter(SideRoads::Lanterns);
    std::set<std::string> texts;
    // Runs on every poll and collects each text that the start button has had. The loading text is
    // gone by the time the range is ready, so it couldn't be checked afterwards.
    const auto isReady = [&] {
        if (const auto window = LanternWnd::Instance()) texts.insert(window->btnStart->text);
        return LanternRange::Instance() && LanternRange::Instance()->IsReady();
    };
    EXPECT_TRUE(WaitUntil(isReady, 5)) << log;
    EXPECT_EQ(NewSong(), LanternRange::Instance()->song);
    EXPECT_THAT(texts, testing::Contains("@loading"));
}

TEST_F(ContentServerTest, TheServerCanOnlyChangeFestivalSwitches) {
    // Offers one switch that the server may set and one that it may not. The shop's address must
    // stay the one that Configure wrote.
    files.Write("start/remote.json", R"({"Xmas_Over_Time": "2027_01_06_23_59_59", "addressShop": "http://else"})");
    files.Publish();
    StartAtHome();
    StartAtHome(); // uses the file that the first start downloaded
    EXPECT_EQ("2027_01_06_23_59_59", Switches::Now().Xmas_Over_Time);
    EXPECT_EQ("http://shop", Switches::Now().addressShop);
    Files::Write(folder.path / "remote.json", R"({"Xmas_Over_Time": "2026_12_31_12_00_00"})");
    StartAtHome();
    EXPECT_EQ("2026_12_31_12_00_00", Switches::Now().Xmas_Over_Time) << "the player's own file takes precedence";
}

TEST_F(ContentServerTest, TheNextStartCompletesUnfinishedDownloads) {
    for (const bool canResume : {true, false}) {
        // Each round needs an empty cache, or the table completed in the first round would satisfy
        // the second.
        Files::Remove(Files::Cache());
        files.canResume = canResume;
        files.resumedRequests = 0;
        // The table never gets past its half in this start, however often the game asks, so the
        // start has to finish without it.
        files.cutName = "start/tables/songs.txt";
        StartAtHome();
        EXPECT_FALSE(NewSong());
        EXPECT_TRUE(SongTable::Instance().FindListed(1001)) << "the old table stays";
        files.cutName = "";
        StartAtHome();
        EXPECT_TRUE(NewSong()) << canResume;
        // With resuming off, the server begins every answer at byte 0 and counts nothing, so the
        // table must have been fetched again in full.
        EXPECT_EQ(canResume, files.resumedRequests > 0);
    }
}

TEST_F(ContentServerTest, ASongArrivesDespiteABadConnection) {
    StartAtHome();
    // Set after the start, so that only the song suffers. A song of 6000 bytes would come in
    // pieces of 1000: one request from 0 and five that resume, which is why more than four are
    // expected.
    files.breaksAfter = std::filesystem::file_size(files.path / "later/songs/test-song.flac") / 6;
    PlayNewSong();
    EXPECT_GT(files.resumedRequests, 4);
}

TEST_F(ContentServerTest, OtherDownloadsWaitWhileAPlayerNeedsASong) {
    constexpr const char *song = "songs/test-song.flac", *sky = "backdrops/sky-tram.png";
    const std::string bytes = *Files::Read(files.path / "later" / song);
    // The sky is half as long as the song, so at a sixth of the song per connection it needs about
    // three answers instead of six. It was also asked for first, so without precedence for the
    // song it would be complete earlier.
    files.Write(fmt::format("later/{}", sky), std::string_view(bytes).substr(bytes.size() / 2));
    files.Publish();
    StartAtHome();
    files.breaksAfter = bytes.size() / 6;
    ContentServer::FindImage(sky); // starts to download it in the background
    const auto isHere = [](const char* name) { return !ContentServer::Find(name).empty(); };
    ContentServer::Fetch({song});
    // Stops as soon as either file is complete. The sky must not be the one, but it must still
    // follow once the song is done.
    EXPECT_TRUE(WaitUntil([&] { return isHere(song) || isHere(sky); }, 5));
    EXPECT_FALSE(isHere(sky));
    EXPECT_TRUE(WaitUntil([&] { return isHere(sky); }, 5));
}

// Each case publishes a table with an extra song 1998 and then spoils something on the server. The
// game has to log the fault, keep the table with song 1999 from the first start, and never show
// song 1998.
TEST_F(ContentServerTest, DamagedOrUnsafeDownloadsAreIgnored) {
    StartAtHome();
    ASSERT_TRUE(NewSong());
    const std::string table = *Files::Read(files.path / "start/tables/songs.txt");
    // The fault's text serves as the song's name, so every round has a table that differs from the
    // last and must be downloaded. Publishing also rewrites the lists, which undoes the damage of
    // the round before.
    const auto publish = [&](std::string_view name) {
        files.Write("start/tables/songs.txt", fmt::format("{}1998\t998\t{}\n", table, name));
        files.Publish();
    };
    struct {
        const char* logged;
        std::function<void()> damage;
    } cases[] = {
        {"doesn't match the server's list",
         [&] {
             auto text = *Files::Read(files.path / "start/tables/songs.txt");
             // Changes the last character before the final line break. The size stays right, so
             // only the comparison of contents can notice it.
             text.end()[-2] = '!';
             files.Write("start/tables/songs.txt", text);
         }},
        {"songs.txt: stopped", [&] { files.Write("start/tables/songs.txt", table + table); }},
        {"start.txt doesn't match lists.txt", [&] { files.Write("start.txt", "#v: 99999999, 0\n"); }},
        {"ignoring the line",
         [&] {
             auto list = ContentList::Read(*Files::Read(files.path / "start.txt"));
             // Leaves a single entry whose path climbs out of the content folder. The entry in
             // lists.txt is renewed below to match; otherwise start.txt would be refused as a
             // whole and its lines would never be looked at.
             list.files = {{"../../../escaped", list.files.begin()->second}};
             files.Write("start.txt", list.Text());
             auto index = ContentList::Read(*Files::Read(files.path / "lists.txt"));
             index.files["start"] = ContentList::File::Of(list.Text());
             files.Write("lists.txt", index.Text());
             files.Write("start/escaped", "");
         }},
    };
    for (const auto& [logged, damage] : cases) {
        publish(logged);
        damage();
        StartAtHome();
        EXPECT_TRUE(WasLogged(logged)) << log;
        EXPECT_TRUE(NewSong()) << logged;
        EXPECT_FALSE(SongTable::Instance().Contains(1998)) << logged;
    }
    // Only the table and the cover from the first start remain; no rejected download has left a
    // file behind.
    EXPECT_EQ(2u, Files::List(Files::Cache("content/files"), "*", Files::Depth::Deep).size());
}

TEST_F(ContentServerTest, ASilentServerDelaysTheStartByThreeSeconds) {
    std::promise<void> end;
    // Accepts requests but holds every answer until the promise is fulfilled. The future is shared
    // because several requests may wait for it.
    WebServer silent([over = end.get_future().share()](const std::string&) {
        over.wait();
        return "";
    });
    Configure(silent.address);
    // Lets Start return while the request is still open, so that the loop below can measure the
    // wait.
    Loop::waitsForJobs = false;
    Start(Tutorial::Skip);
    EXPECT_FALSE(Startup::isReady);
    // Sleeps between frames because the delay is measured in real time. The limit of 10 ends the
    // loop if the game never becomes ready.
    for (; !Startup::isReady && Time::real < 10; Step()) std::this_thread::sleep_for(std::chrono::milliseconds(16));
    EXPECT_LT(Time::real, 3.2);
    // Releases the waiting request before the server is destroyed at the end of the test.
    end.set_value();
}

TEST_F(ContentServerTest, AFailedDownloadShowsAMessageAndThenHome) {
    StartAtHome();
    // The table and the cover are already stored, so the level loads until it needs the song's own
    // files and fails there.
    files.hangsUp = true;
    Scenes::Load(SceneNames::level, Entry{.song = NewSong()});
    ASSERT_TRUE(WaitUntil([] { return bool(NotNetPopWnd::Instance()); }, 5)) << log;
    const std::string events = Files::Read(folder.path / "events.log").value_or("");
    for (const char* event : {"request_song", "request_points", "network_err", "download_song_failed"})
        EXPECT_THAT(events, testing::HasSubstr(event));
    Wait(0.5f);
    Tap(*NotNetPopWnd::Instance()->btnOk);
    EXPECT_TRUE(WaitUntil([] { return Scenes::IsLoaded("home"); }, 2));
}

TEST_F(ContentServerTest, ANewGameVersionIsAnnouncedOnce) {
    StartAtHome();
    EXPECT_FALSE(UpdatePopupWnd::IsDue()) << "the server has no newer version";
    // Lies beside the published folders and isn't in their lists, so Publish isn't needed.
    files.Write("game.json", R"({"version": "99.0"})");
    StartAtHome();
    ASSERT_TRUE(UpdatePopupWnd::IsDue());
    EXPECT_EQ("99.0", UpdatePopupWnd::Open()->newVersion->text);
    StartAtHome();
    // The server still offers 99.0, but the window has been opened for it once.
    EXPECT_FALSE(UpdatePopupWnd::IsDue());
}

TEST_F(ContentServerTest, AnUpdateRemovesDownloadsThatItIncludes) {
    const auto place = [](const char* name) { return Files::Cache(fmt::format("content/{}", name)); };
    // Imitates the cache of an older game: a list one version below the first that this game
    // accepts, with two files. The game has its own songs.txt, so the stored copy must give way,
    // but the cover exists only in the cache and must stay.
    ContentList old{.version = ContentList::FirstVersion() - 1, .files = {}};
    for (const char* name : {"tables/songs.txt", "covers/test-cover.png"}) {
        old.files[name] = ContentList::File::Of("old");
        Files::Write(place("files") / name, "old");
    }
    Files::Write(place("lists/start"), old.Text());
    Configure("");
    StartAtHome();
    EXPECT_EQ(Files::Assets("tables/songs.txt"), ContentServer::Find("tables/songs.txt"));
    EXPECT_EQ(place("files/covers/test-cover.png"), ContentServer::Find("covers/test-cover.png"));
}

TEST_F(ContentServerTest, DownloadsLeaveRoomForTheSaves) {
    Start([] {
        Tutorial::Skip();
        // No disk has this much free space. It is set inside the start, before the downloads
        // begin.
        ContentServer::minFreeBytes = UINT64_MAX / 2;
    });
    EXPECT_TRUE(WasLogged("tables/songs.txt: not downloaded, the disk is full"));
    EXPECT_FALSE(NewSong());
    EXPECT_TRUE(Files::List(Files::Cache("content/parts")).empty());

    StartAtHome();
    // Raised only after the start, so the table with the new song is there and just the song's own
    // files are refused.
    ContentServer::minFreeBytes = UINT64_MAX / 2;
    Scenes::Load(SceneNames::level, Entry{.song = NewSong()});
    ASSERT_TRUE(WaitUntil([] { return Scenes::IsLoaded("home"); }, 5));
    Wait(1);
    std::string shown;
    for (auto& text : HintBoxWnd::Instance()->object().AllBelow<Text>()) shown += text->text;
    EXPECT_THAT(shown, testing::HasSubstr("Not enough disk space")) << "the message is still shown at home";
    EXPECT_TRUE(WasLogged("not downloaded, the disk is full") && WasLogged("test-song")) << log;
}

TEST_F(ContentServerTest, NewerTextsAndSkiesAreUsed) {
    // The table has a single text. "play" must change, while "home" still comes from the game's
    // own texts.
    files.Write("start/tables/texts.txt", "about\nKey\tEnglish\nplay\tOff you go\n");
    files.Write("start/backdrops/sky-bus.png", *Files::Read(Files::Assets("covers/ferry.png")));
    files.Publish();
    StartAtHome();
    EXPECT_EQ("Off you go", Localize::Text("play"));
    EXPECT_EQ("Home", Localize::Text("home"));
    SongData song;
    song.SceneBg = "bus";
    // Without a song, Of returns the usual sky, so a different result means that the downloaded
    // one was used.
    EXPECT_NE(SongSky::Of(nullptr), SongSky::Of(&song));
}

TEST_F(ContentServerTest, UnusableFilesAreNeitherPublishedNorRead) {
    const std::string good = *Files::Read(Files::Assets("tables/songs.txt"));
    // Replaces the first place where the text occurs. If the table doesn't contain it, replace
    // throws and the test fails, so a changed table can't go unnoticed.
    const auto with = [&](std::string_view before, std::string_view after) {
        return std::string(good).replace(good.find(before), before.size(), after);
    };
    std::string commas = good;
    std::ranges::replace(commas, '\t', ',');
    // Commas leave no tab to split the header at, and column names depend on capitals. In the last
    // case, three extra cells after the name push the rest of the row to the right, so a text
    // lands under Level.
    const std::pair<const char*, std::string> cases[] = {
        {"it has no column \"SongId\"", commas},
        {"it has no column \"SongId\"", with("SongId", "SongID")},
        {"it has an unknown column \"Titel\"", with("Name", "Titel")},
        {"it is empty", ""},
        {"Level can't be \"Pale Oars\"", with("Slow Ferry", "Slow Ferry\tPale Oars\t1\t0")},
    };
    ignoresWarnings = true;
    for (const auto& [fault, table] : cases) {
        files.Write("start/tables/songs.txt", table);
        EXPECT_FALSE(ContentList::Publish(files.path));
        EXPECT_TRUE(WasLogged(fault)) << log;
    }
    for (const auto& [name, fault] : {std::pair("start/cover/a.png", "no folder is called cover"),
                                      {"start/covers/a.png", "a.png: the game can't use this file: it isn't an image"},
                                      {"start/covers/a b.png", "its name has a space"},
                                      {"start/charts/a.txt", "it isn't a chart"}}) {
        files.Write(name, "x");
        EXPECT_FALSE(ContentList::Publish(files.path));
        EXPECT_TRUE(WasLogged(fault)) << log;
        Files::Remove(files.path / name);
    }
    Configure("");
    // Written straight into the cache, as if an earlier start had downloaded it. With no server
    // configured, nothing can replace it.
    Files::Write(Files::Cache("content/files/tables/songs.txt"), commas);
    StartAtHome();
    EXPECT_TRUE(SongTable::Instance().Find(1006)) << "the game's own table is used";

    // A readable table in which song 1006 has become 1996. The line break and the tab make sure
    // that an id at the start of a row is meant. The reward window must then open without logging
    // anything, although the song is missing.
    Files::Write(Files::Cache("content/files/tables/songs.txt"), with("\n1006\t", "\n1996\t"));
    StartAtHome();
    EXPECT_FALSE(SongTable::Instance().Find(1006));
    OriginalRewardWnd::Open();
    Wait(1);
    EXPECT_FALSE(WasLogged("OriginalRewardWnd")) << log;
}

TEST(ContentList, ReadsValidLinesAndSkipsTheRest) {
    using namespace std::string_view_literals;
    // Covers a byte order mark, both line endings, and both separators, | and @. The second line
    // for covers/a.png replaces the first. Skipped are lines without separators, paths that are
    // absolute, hidden or contain .. or an empty part, and sizes that are negative or too large.
    // The suffix sv keeps the text whole beyond the zero byte in its last line.
    const auto list = ContentList::Read("\xEF\xBB\xBF#v: 12, 3\r\ncovers/a.png|abc=|7\r\n\nsongs/b.flac@def=@8\n"
                                        "covers/a.png|new=|9\nno file\n/etc/passwd|a|1\na/../b|a|1\na//b|a|1\n"
                                        ".hidden|a|1\nc|a|-1\nd|a|9999999999\ne\0|a|1\n"sv);
    EXPECT_EQ(12, list.version);
    EXPECT_EQ((std::map<std::string, ContentList::File, std::less<>>{{"covers/a.png", {"new=", 9}},
                                                                     {"songs/b.flac", {"def=", 8}}}),
              list.files);
}

TEST(Version, ComparesNumberByNumber) {
    // As text, "1.9.5" would come after "1.10.0", but 9 is less than 10. If one version is the
    // beginning of the other, the shorter counts as older.
    for (const auto& [older, newer] :
         {std::pair("1.9.5", "1.10.0"), {"1.2", "1.2.0"}, {"1.2.3", "1.2.4"}, {"1.2.9", "1.3.0"}, {"1.0.0.1", "1.0.1"}})
        EXPECT_LT(Version::Read(older), Version::Read(newer)) << older;
    // Two to four numbers make a version, so both "1" and "1.2.3.4.5" are refused.
    for (const char* other : {"", "1", "1.", "1.x", "-1.2", "1.2.3.4.5"}) EXPECT_FALSE(Version::Read(other)) << other;
}

} // namespace
