#include "content/ContentServer.h"

#include "content/ContentList.h"
#include "content/Languages.h"
#include "content/Localize.h"
#include "core/Singletons.h"
#include "core/Windows.h"
#include "data/TableParser.h"
#include "engine/base/Job.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/net/Request.h"
#include "engine/object/Register.h"
#include "engine/store/Codes.h"
#include "services/EventLog.h"
#include "services/Links.h"

#include <deque>
#include <set>

namespace {

constexpr std::string_view atStart = "start", whenNeeded = "later"; // folders on the server
constexpr float maxStartSeconds = 3, maxFileWaitSeconds = 0.3f;     // longest waits at startup: in all, and for files
constexpr int maxDownloads = 5, maxFailures = 3;                    // downloads at once, and failed attempts in a row

bool HasServer() { return Links::Exists(Links::Content); }

/// Returns a path in the download folder. `kind` is "files", "parts" (unfinished files) or "lists".
Files::Path PathOf(std::string_view kind, std::string_view name) {
    return Files::Cache(fmt::format("content/{}/{}", kind, name));
}

std::optional<std::string> NewerTable(std::string_view name) {
    auto text = Files::Read(PathOf("files", fmt::format("tables/{}.txt", name)));
    const bool isRegional = name.starts_with("songs-"); // a server may have one table of songs for all regions
    return text || !isRegional ? text : Files::Read(PathOf("files", "tables/songs.txt"));
}

bool HasRoom(uint64_t bytes) {
    std::error_code error;
    const auto room = std::filesystem::space(Files::Saves(), error);
    return error || room.available >= bytes + *ContentServer::minFreeBytes;
}

struct Wanted {
    std::string_view folder; ///< folder on the server
    std::string name;
    ContentList::File file;

    /// Returns the unfinished file. Its name depends on the content, so that two versions never mix.
    Files::Path part() const { return PathOf("parts", Codes::Hex(Codes::Md5(name + file.digest))); }
    uint64_t bytesHere() const { return Files::Length(part()).value_or(0); }
    uint64_t bytesLeft() const { return file.length - std::min(bytesHere(), file.length); }
    std::string address() const { return ContentServer::Address(fmt::format("{}/{}", folder, name)); }
    bool IsAt(const Files::Path& place) const {
        return Files::Length(place) == file.length && ContentList::File::Of(Files::Read(place).value_or("")) == file;
    }
};

/// Logs an event if the file is a song or a chart, because players wait for these.
void AddEvent(std::string_view name, std::string_view songEvent, std::string_view chartEvent,
              EventLog::Values values = {}) {
    values["file"] = std::string(name.substr(name.rfind('/') + 1));
    if (name.starts_with("songs/")) EventLog::Add(songEvent, std::move(values));
    if (name.starts_with("charts/")) EventLog::Add(chartEvent, std::move(values));
}

void ReportFailure(std::string_view name, const std::string& error) {
    const EventLog::Values why{{"language", Device::Language()}, {"error", error}};
    EventLog::Add("network_err", why);
    AddEvent(name, "download_song_failed", "download_points_failed", why);
}

class Fetcher final : public ComponentSingleton<Fetcher> {
public:
    /// Looks for new files. Ends after `maxStartSeconds` at most, and downloads the rest in the background.
    Routine Start();
    Routine FetchAll(std::vector<Wanted> all);
    /// Starts a download, or returns the one that is already running.
    Ref<Running> Fetch(const Wanted& wanted);
    /// Puts a file at the front of the queue, unless it is already on its way or has just failed.
    void FetchSoon(const Wanted& wanted);
    std::optional<Wanted> Listed(std::string_view name) const;

    bool lacksRoom = false;
    int workers = 0; ///< how many files from `waiting` are being downloaded
    bool isReachable = true;

private:
    using Lists = std::map<std::string_view, ContentList>;

    /// True while a file has to wait: during a run, and while the player is waiting for other files.
    bool IsHeld(const std::string& name) const {
        return ContentServer::isPaused || (!urgent.empty() && !urgent.contains(name));
    }

    void Init() override;
    /// Reads the server's lists if they are newer, then starts to download what is missing.
    Routine ReadLists();
    Keep<Request> Ask(std::string_view name);
    static std::vector<Wanted> Missing(const Lists& lists);
    Routine DownloadWaiting();
    Routine Download(Wanted wanted);
    Keep<Request> RequestRest(const Wanted& wanted);
    Ref<Job> Accept(const Wanted& wanted, double speed);
    void StopWithoutRoom(const Wanted& wanted);

    Lists lists;
    std::deque<Wanted> waiting;
    std::map<std::string, double> failedAt; ///< for each file: `Time::real` when its last background download failed
    std::map<std::string, Ref<Running>> running;
    std::multiset<std::string> urgent; ///< files that the player is waiting for
};

/// Removes downloads for an older version of the game if this version includes them.
void Fetcher::Init() {
    for (const auto folder : {atStart, whenNeeded}) {
        ContentList& list = lists[folder] = ContentList::Read(Files::Read(PathOf("lists", folder)).value_or(""));
        if (list.version >= ContentList::FirstVersion()) continue;
        list.version = ContentList::FirstVersion();
        std::erase_if(list.files, [](const auto& file) {
            return !Files::Assets(file.first).empty() && Files::Remove(PathOf("files", file.first));
        });
        if (!list.files.empty()) Files::Write(PathOf("lists", folder), list.Text());
    }
}

Routine Fetcher::Start() {
    const double startEnds = Time::real + maxStartSeconds;
    EventLog::Add("boot_BeginInit");
    const auto reading = HasServer() ? Run(ReadLists()) : Ref<Running>();
    EventLog::Add("boot_WaitFor");
    co_await Until([=] { return !reading || Time::real > startEnds; });
    EventLog::Add("boot_while");
    EventLog::Add("boot_waitTimer");
    const double fileWaitEnds = std::min(startEnds, Time::real + maxFileWaitSeconds);
    co_await Until([this, fileWaitEnds] { return workers == 0 || Time::real > fileWaitEnds; });
    EventLog::Add("boot_DownLoadFinish");
}

Keep<Request> Fetcher::Ask(std::string_view name) {
    constexpr uint64_t maxListBytes = 1'000'000;
    return Request::Get(*this, ContentServer::Address(name), [](Request&) {},
                        {.maxLength = maxListBytes, .timeoutSeconds = int(maxStartSeconds)});
}

Routine Fetcher::ReadLists() {
    const Keep<Request> index = Ask("lists.txt");
    co_await *index;
    if (index->result != Request::Done) {
        Log::Info("content server: {}", index->error);
        co_return;
    }
    const auto offered = ContentList::Read(index->body);
    for (const auto& [folder, file] : offered.files) {
        const auto own = lists.find(folder);
        if (own == lists.end() || offered.version <= own->second.version) continue;
        const Keep<Request> list = Ask(folder + ".txt");
        co_await *list;
        if (ContentList::File::Of(list->body).digest == file.digest) {
            own->second = ContentList::Read(list->body);
            Files::Write(PathOf("lists", folder), list->body);
        } else {
            Log::Warning("content server: {}.txt doesn't match lists.txt, ignoring it", folder);
        }
    }
    co_await Job::Start<std::vector<Wanted>>(
        *this, [all = lists](JobStatus&) { return Missing(all); },
        [this](std::vector<Wanted> missing) { waiting.assign(missing.begin(), missing.end()); });
    for (int i = workers; i < maxDownloads; ++i) Run(DownloadWaiting());
}

/// Returns the files to download in advance, small ones first: everything in the start folder, and newer versions of
/// other files that are already here. Deletes unfinished files that the server has replaced.
std::vector<Wanted> Fetcher::Missing(const Lists& lists) {
    std::vector<Wanted> missing;
    std::set<Files::Path> parts;
    for (const auto& [folder, list] : lists)
        for (const auto& [name, file] : list.files) {
            if (file.length == 0) continue;
            const Wanted wanted{folder, name, file};
            parts.insert(wanted.part());
            const auto here = ContentServer::Find(name);
            if (here.empty() ? folder == atStart : !wanted.IsAt(here)) missing.push_back(wanted);
        }
    for (const auto& part : Files::List(Files::Cache("content/parts")))
        if (!parts.contains(part)) Files::Remove(part); // the server has a different version now
    std::ranges::sort(missing, {}, [](const Wanted& one) { return one.file.length; });
    return missing;
}

std::optional<Wanted> Fetcher::Listed(std::string_view name) const {
    for (const auto& [folder, list] : lists)
        if (const auto found = list.files.find(name); found != list.files.end() && found->second.length > 0)
            return Wanted{folder, found->first, found->second};
    return {};
}

Routine Fetcher::FetchAll(std::vector<Wanted> all) {
    std::vector<Ref<Running>> downloads;
    lacksRoom = false;
    for (const Wanted& one : all) urgent.insert(one.name);
    // runs at the end, or when the player stops waiting
    const std::shared_ptr<void> end(this, [&](void*) {
        for (const Wanted& one : all) urgent.erase(urgent.find(one.name));
    });
    for (const Wanted& one : all) downloads.push_back(Fetch(one));
    for (const auto& download : downloads) co_await download;
    if (lacksRoom) Windows::HintBoxWnd.Open(Localize::Text("no_room"));
}

Routine Fetcher::DownloadWaiting() {
    ++workers;
    while (!waiting.empty()) {
        const Wanted next = waiting.front();
        waiting.pop_front();
        co_await Fetch(next);
        if (ContentServer::Find(next.name).empty()) failedAt[next.name] = Time::real;
    }
    --workers;
}

Ref<Running> Fetcher::Fetch(const Wanted& wanted) {
    auto& download = running[wanted.name];
    if (!download) download = Run(Download(wanted));
    return download;
}

void Fetcher::FetchSoon(const Wanted& wanted) {
    constexpr double retrySeconds = 60;
    const auto failed = failedAt.find(wanted.name);
    const bool hasJustFailed = failed != failedAt.end() && Time::real - failed->second < retrySeconds;
    if (hasJustFailed || running[wanted.name] || std::ranges::count(waiting, wanted.name, &Wanted::name) > 0) return;
    waiting.push_front(wanted);
    if (workers < maxDownloads) Run(DownloadWaiting());
}

void Fetcher::StopWithoutRoom(const Wanted& wanted) {
    lacksRoom = true;
    Log::Warning("{}: not downloaded, the disk is full", wanted.name);
    Files::Remove(wanted.part());
}

/// Downloads a file. Continues an unfinished download, even after a restart.
Routine Fetcher::Download(Wanted wanted) {
    if (!HasRoom(wanted.bytesLeft())) {
        StopWithoutRoom(wanted);
        co_return;
    }
    AddEvent(wanted.name, "request_song", "request_points");
    const uint64_t before = wanted.bytesHere();
    const double since = Time::real;
    uint64_t most = before;
    for (int failures = 0; failures < maxFailures && wanted.bytesLeft() > 0;) {
        co_await Until([&] { return !IsHeld(wanted.name); });
        const uint64_t from = wanted.bytesHere();
        const Keep<Request> request = RequestRest(wanted);
        co_await Until([&] { return !request->isAlive() || IsHeld(wanted.name); });
        if (request->isAlive()) {
            request->Abort(); // continues later where it stopped
            continue;
        }
        isReachable = request->result != Request::Unreachable;
        if (request->result != Request::Done) Log::Info("{}: {}", wanted.address(), request->error);
        if (request->result == Request::Refused || !isReachable) ReportFailure(wanted.name, request->error);
        failures = wanted.bytesHere() > most ? 0 : failures + 1;
        most = std::max(most, wanted.bytesHere());
        if (request->result == Request::Refused && from > 0)
            Files::Remove(wanted.part()); // some servers can't continue in the middle of a file
        else if (isReachable)
            break;
    }
    if (wanted.bytesLeft() > 0) co_return;
    const double speed = double(wanted.bytesHere() - before) / 1024 / std::max(Time::real - since, 0.001);
    co_await Accept(wanted, speed);
}

/// Requests the missing end of a file, and adds it to the unfinished file piece by piece.
Keep<Request> Fetcher::RequestRest(const Wanted& wanted) {
    const auto keep = [this, wanted, left = wanted.bytesLeft()](Request& answer, std::string_view piece) mutable {
        if (answer.status >= 400) return true; // ignores error pages, which aren't part of the file
        if (piece.size() > left) return false;
        left -= piece.size();
        if (HasRoom(piece.size())) return Files::Append(wanted.part(), piece);
        StopWithoutRoom(wanted);
        return false;
    };
    return Request::Get(*this, wanted.address(), [](Request&) {},
                        {.from = wanted.bytesHere(), .timeoutSeconds = 5, .onPiece = keep});
}

/// Lets the game use a complete download, or deletes it if it doesn't match the server's list.
Ref<Job> Fetcher::Accept(const Wanted& wanted, double speed) {
    return Job::Start<bool>(
        *this,
        [=](JobStatus&) {
            return wanted.IsAt(wanted.part()) && Files::Move(wanted.part(), PathOf("files", wanted.name));
        },
        [=, this](bool isValid) {
            if (isValid) {
                Log::Info("{}: downloaded at {:.0f} KB/s, {} more to go", wanted.name, speed, waiting.size());
                AddEvent(wanted.name, "download_song_success", "download_points_success");
                return ContentServer::FileArrived();
            }
            Log::Warning("{}: doesn't match the server's list, ignoring it", wanted.address());
            Files::Remove(wanted.part());
        });
}

} // namespace

std::string ContentServer::Address(std::string_view name) {
    const auto server = Links::Address(Links::Content);
    return fmt::format("{}{}{}", server, server.ends_with('/') ? "" : "/", name);
}

Routine ContentServer::Start() {
    const bool hasNewer = HasServer() || Files::Exists(Files::Cache("content"));
    if (hasNewer) TableParser::PreferTextsFrom(NewerTable);
    co_await Fetcher::Instance().Start();
    if (hasNewer) Languages::Load(); // reads the texts again, because the server may have newer ones
}

Files::Path ContentServer::Find(std::string_view name) {
    auto newer = PathOf("files", name);
    return Files::Exists(newer) ? newer : Files::Assets(name);
}

Files::Path ContentServer::FindImage(std::string_view name) {
    auto image = Find(name);
    if (!image.empty() || !HasServer()) return image;
    auto& fetcher = Fetcher::Instance();
    if (const auto wanted = fetcher.Listed(name)) fetcher.FetchSoon(*wanted);
    return image;
}

Ref<Running> ContentServer::Fetch(const std::vector<std::string>& names) {
    if (!HasServer()) return {};
    auto& fetcher = Fetcher::Instance();
    std::vector<Wanted> missing;
    for (const auto& name : names)
        if (auto wanted = fetcher.Listed(name); wanted && Find(name).empty()) missing.push_back(*wanted);
    return missing.empty() ? nullptr : fetcher.Run(fetcher.FetchAll(missing));
}

float ContentServer::Progress(std::string_view name) {
    const auto wanted = Fetcher::Instance().Listed(name);
    return wanted ? float(double(wanted->bytesHere()) / double(wanted->file.length)) : 0;
}

bool ContentServer::IsReachable() { return !HasServer() || Fetcher::Instance().isReachable; }
