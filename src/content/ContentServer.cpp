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

constexpr std::string_view atStart = "start", whenWanted = "later"; // folders on the server
constexpr float longestStart = 3, longestRest = 0.3f;               // seconds
constexpr int atOnce = 5, mostInVain = 3;                           // downloads at once, and failed attempts in a row

bool HasServer() { return Links::Exists(Links::Content); }

/// Returns a path in the download folder. `kind` is "files", "parts" (unfinished files) or "lists".
Files::Path Place(std::string_view kind, std::string_view name) {
    return Files::Cache(fmt::format("content/{}/{}", kind, name));
}

std::optional<std::string> NewerTable(std::string_view name) {
    auto text = Files::Read(Place("files", fmt::format("tables/{}.txt", name)));
    const bool isRegional = name.starts_with("songs-"); // regions without their own table use the general one
    return text || !isRegional ? text : Files::Read(Place("files", "tables/songs.txt"));
}

bool HasRoom(uint64_t bytes) {
    std::error_code error;
    const auto room = std::filesystem::space(Files::Saves(), error);
    return error || room.available >= bytes + *ContentServer::leavesFree;
}

struct Wanted {
    std::string_view folder; ///< folder on the server
    std::string name;
    ContentList::File file;

    /// Returns the unfinished file. Its name depends on the content, so that two versions never mix.
    Files::Path part() const { return Place("parts", Codes::Hex(Codes::Md5(name + file.digest))); }
    uint64_t begun() const { return Files::Length(part()).value_or(0); }
    bool IsAt(const Files::Path& place) const {
        return Files::Length(place) == file.length && ContentList::File::Of(Files::Read(place).value_or("")) == file;
    }
};

/// Adds an event for a song or a chart, since players wait for these.
void Tell(std::string_view name, std::string_view ofSong, std::string_view ofRoad, EventLog::Values values = {}) {
    values["file"] = std::string(name.substr(name.rfind('/') + 1));
    if (name.starts_with("songs/")) EventLog::Add(ofSong, std::move(values));
    if (name.starts_with("charts/")) EventLog::Add(ofRoad, std::move(values));
}

void TellOfFailure(std::string_view name, const std::string& error) {
    const EventLog::Values why{{"language", Device::Language()}, {"error", error}};
    EventLog::Add("network_err", why);
    Tell(name, "download_song_failed", "download_points_failed", why);
}

class Fetcher final : public ComponentSingleton<Fetcher> {
public:
    /// Ends when the game no longer has to wait.
    Routine Start();
    Routine FetchAll(std::vector<Wanted> all);
    std::optional<Wanted> Listed(std::string_view name) const;

    bool lacksRoom = false;
    int busy = 0; ///< downloads of files that nobody asked for
    bool isReached = true;

private:
    using Lists = std::map<std::string_view, ContentList>;

    void Init() override;
    /// Reads the server's newer lists and starts to download what they add.
    Routine Learn();
    Keep<Request> Ask(std::string_view name);
    static std::vector<Wanted> Missing(const Lists& lists);
    Routine Work();
    Ref<Running> Fetch(const Wanted& wanted);
    Routine Bring(Wanted wanted);
    void LeaveRoom(const Wanted& wanted);

    Lists lists;
    std::deque<Wanted> waiting;
    std::map<std::string, Ref<Running>> coming;
};

/// Removes downloads for an older version of the game if this version includes them.
void Fetcher::Init() {
    for (const auto folder : {atStart, whenWanted}) {
        ContentList& list = lists[folder] = ContentList::Read(Files::Read(Place("lists", folder)).value_or(""));
        if (list.version >= ContentList::FirstVersion()) continue;
        list.version = ContentList::FirstVersion();
        std::erase_if(list.files, [](const auto& file) {
            return !Files::Assets(file.first).empty() && Files::Remove(Place("files", file.first));
        });
        if (!list.files.empty()) Files::Write(Place("lists", folder), list.Text());
    }
}

Routine Fetcher::Start() {
    const double last = Time::real + longestStart;
    EventLog::Add("boot_BeginInit");
    const auto learning = HasServer() ? Run(Learn()) : Ref<Running>();
    EventLog::Add("boot_WaitFor");
    co_await Until([=] { return !learning || Time::real > last; });
    EventLog::Add("boot_while");
    EventLog::Add("boot_waitTimer");
    const double lastRest = std::min(last, Time::real + longestRest);
    co_await Until([this, lastRest] { return busy == 0 || Time::real > lastRest; });
    EventLog::Add("boot_DownLoadFinish");
}

Keep<Request> Fetcher::Ask(std::string_view name) {
    constexpr uint64_t longestList = 1'000'000;
    return Request::Get(*this, ContentServer::Address(name), [](Request&) {},
                        {.maxLength = longestList, .timeoutSeconds = int(longestStart)});
}

Routine Fetcher::Learn() {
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
            Files::Write(Place("lists", folder), list->body);
        } else {
            Log::Warning("content server: {}.txt is not the list that it announces", folder);
        }
    }
    co_await Job::Start<std::vector<Wanted>>(
        *this, [all = lists](JobStatus&) { return Missing(all); },
        [this](std::vector<Wanted> missing) { waiting.assign(missing.begin(), missing.end()); });
    for (int i = 0; i < atOnce; ++i) Run(Work());
}

/// Returns the files to download without being asked, small ones first: everything in the start folder, and newer
/// versions of other files that are already here.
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
    std::vector<Ref<Running>> ways;
    lacksRoom = false;
    for (const Wanted& one : all) ways.push_back(Fetch(one));
    for (const auto& way : ways) co_await way;
    if (lacksRoom) Windows::HintBoxWnd.Open(Localize::Text("no_room"));
}

Routine Fetcher::Work() {
    ++busy;
    while (!waiting.empty()) {
        const Wanted next = waiting.front();
        waiting.pop_front();
        co_await Fetch(next);
    }
    --busy;
}

/// Starts a download, or returns the one that is already running.
Ref<Running> Fetcher::Fetch(const Wanted& wanted) {
    auto& way = coming[wanted.name];
    if (!way) way = Run(Bring(wanted));
    return way;
}

void Fetcher::LeaveRoom(const Wanted& wanted) {
    lacksRoom = true;
    Log::Warning("{}: the disk has no room for it", wanted.name);
    Files::Remove(wanted.part());
}

/// Downloads a file. Continues an unfinished download, even after a restart.
Routine Fetcher::Bring(Wanted wanted) {
    const auto part = wanted.part();
    const auto address = ContentServer::Address(fmt::format("{}/{}", wanted.folder, wanted.name));
    if (!HasRoom(wanted.file.length - std::min(wanted.begun(), wanted.file.length))) {
        LeaveRoom(wanted);
        co_return;
    }
    Tell(wanted.name, "request_song", "request_points");
    const uint64_t before = wanted.begun();
    const double since = Time::real;
    uint64_t most = before;
    for (int inVain = 0; inVain < mostInVain && wanted.begun() < wanted.file.length;) {
        co_await Until([] { return !ContentServer::rests; });
        const uint64_t from = wanted.begun();
        const auto keep = [this, wanted, left = wanted.file.length - from](Request& answer,
                                                                           std::string_view piece) mutable {
            if (answer.status >= 400) return true; // the text of an error page
            if (ContentServer::rests || piece.size() > left) return false;
            left -= piece.size();
            if (HasRoom(piece.size())) return Files::Append(wanted.part(), piece);
            LeaveRoom(wanted);
            return false;
        };
        const Keep<Request> request =
            Request::Get(*this, address, [](Request&) {}, {.from = from, .timeoutSeconds = 5, .onPiece = keep});
        co_await *request;
        isReached = request->result != Request::Unreachable;
        if (request->result != Request::Done) Log::Info("{}: {}", address, request->error);
        if (request->result == Request::Refused || !isReached) TellOfFailure(wanted.name, request->error);
        inVain = wanted.begun() > most ? 0 : inVain + 1;
        most = std::max(most, wanted.begun());
        if (request->result == Request::Refused && from > 0)
            Files::Remove(part); // some servers can't continue in the middle of a file
        else if (isReached && !ContentServer::rests)
            break;
    }
    if (wanted.begun() < wanted.file.length) co_return;
    const double speed = double(wanted.begun() - before) / 1024 / std::max(Time::real - since, 0.001);
    co_await Job::Start<bool>(
        *this, [=](JobStatus&) { return wanted.IsAt(part) && Files::Move(part, Place("files", wanted.name)); },
        [=, this](bool isSound) {
            if (isSound) {
                Log::Info("{} has come, {:.0f} KB/s; {} wait", wanted.name, speed, waiting.size());
                Tell(wanted.name, "download_song_success", "download_points_success");
                return ContentServer::Came();
            }
            Log::Warning("{} is not what the server's list says", address);
            Files::Remove(part);
        });
}

} // namespace

std::string ContentServer::Address(std::string_view name) {
    const auto server = Links::Address(Links::Content);
    return fmt::format("{}{}{}", server, server.ends_with('/') ? "" : "/", name);
}

Routine ContentServer::Begin() {
    const bool hasNewer = HasServer() || Files::Exists(Files::Cache("content"));
    if (hasNewer) TableParser::ReadFirst(NewerTable);
    co_await Fetcher::Instance().Start();
    if (hasNewer) Languages::Load(); // reads the texts again, with the newer ones
}

Files::Path ContentServer::Find(std::string_view name) {
    auto newer = Place("files", name);
    return Files::Exists(newer) ? newer : Files::Assets(name);
}

Ref<Running> ContentServer::Fetch(const std::vector<std::string>& names) {
    if (!HasServer()) return {};
    auto& fetcher = Fetcher::Instance();
    std::vector<Wanted> missing;
    for (const auto& name : names)
        if (auto wanted = fetcher.Listed(name); wanted && Find(name).empty()) missing.push_back(*wanted);
    return missing.empty() ? nullptr : fetcher.Run(fetcher.FetchAll(missing));
}

float ContentServer::Share(std::string_view name) {
    const auto wanted = Fetcher::Instance().Listed(name);
    return wanted ? float(double(wanted->begun()) / double(wanted->file.length)) : 0;
}

bool ContentServer::IsReached() { return !HasServer() || Fetcher::Instance().isReached; }
