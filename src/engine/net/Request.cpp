/*
 * Fetches files through one shared curl multi handle. `Get` only queues a request. `Step` starts
 * the queued ones, lets curl pass data to `Receive`, turns each finished transfer into a result
 * with `Finish`, and calls the answers last, after their requests have left the shared list. An
 * answer can therefore queue new requests without disturbing a loop over that list; they start in
 * the next `Step`.
 */
#include "engine/net/Request.h"

#include "engine/base/Global.h"
#include "engine/base/Guard.h"
#include "engine/base/Numbers.h"
#include "engine/store/Files.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <cstring>
#include <memory>
#include <vector>

struct Transfers {
    Transfers() = default;
    Transfers(Transfers&&) = default;
    Transfers& operator=(Transfers&&) = default;
    ~Transfers() {
        for (Keep<Request>& request : requests) request->EndLife(); // the game ends, so nobody is waiting for an answer
    }

    std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)> all{nullptr, curl_multi_cleanup};
    // Declared after `all`, so the list is destroyed before the multi handle is cleaned up.
    std::vector<Keep<Request>> requests;
};

namespace {

Global<Transfers> transfers;

/// Escapes spaces, control characters and everything outside ASCII. In addresses of existing files, also escapes `%`,
/// `#` and `?`.
std::string Encode(std::string_view address) {
    constexpr std::string_view file = "file://";
    bool isOnDisk = address.starts_with(file) && Files::Exists(address.substr(file.size()));
    std::string result;
    for (char letter : address) {
        auto byte = static_cast<unsigned char>(letter);
        if (byte <= ' ' || byte >= 0x7F || (isOnDisk && strchr("%#?", letter)))
            result += fmt::format("%{:02X}", byte);
        else
            result += letter;
    }
    return result;
}

} // namespace

Ref<Request> Request::Get(const Living& caller, std::string_view address, Answer answer, BodyStream stream) {
    Ref<Request> request = Get(address, std::move(answer), std::move(stream));
    // Setting the caller after queuing is early enough, because nothing is sent or called before
    // the next `Step`.
    request->caller = &caller;
    return request;
}

Ref<Request> Request::Get(std::string_view address, Answer answer, BodyStream stream) {
    auto* request = new Request;
    request->address = Encode(address);
    request->answer = std::move(answer);
    request->stream = std::move(stream);
    transfers->requests.emplace_back(request);
    return request;
}

// The handle is still null if the request never began; curl ignores that.
Request::~Request() { curl_easy_cleanup(transfer); }

std::string Request::Header(std::string_view name) const {
    const auto isSame = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
    // The line break in the pattern ties the name to the start of a line, so `Length` doesn't
    // match `Content-Length:`. In an HTTP response the status line comes first, so the first
    // header has a line break before it too.
    const auto found = std::ranges::search(headers, fmt::format("\n{}:", name), isSame);
    if (found.empty()) return {};
    return std::string(Numbers::Trim({found.end(), std::find(found.end(), headers.end(), '\n')}));
}

// Connecting may take 10 seconds, or `timeoutSeconds` if that is less. Later, only a transfer that
// stays below 1 byte per second for `timeoutSeconds` is given up, so a slow but steady download
// may take as long as it needs. Redirects can't lead to `file:` addresses.
void Request::Begin(void* all) {
    transfer = curl_easy_init();
    // `curl_easy_setopt` is variadic and converts nothing, so each value must have exactly the
    // type that curl expects: `long` for plain numbers, `curl_off_t` for large ones.
    auto set = [this](CURLoption option, auto value) { curl_easy_setopt(transfer, option, value); };
    set(CURLOPT_URL, address.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https,file");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 5L);
    set(CURLOPT_CONNECTTIMEOUT, long(std::min(stream.timeoutSeconds, 10)));
    set(CURLOPT_LOW_SPEED_LIMIT, 1L); // gives up on silent servers
    set(CURLOPT_LOW_SPEED_TIME, long(stream.timeoutSeconds));
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_BUFFERSIZE, 204800L);
    set(CURLOPT_RESUME_FROM_LARGE, curl_off_t(stream.from));
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_WRITEDATA, this);
    set(
        CURLOPT_WRITEFUNCTION, +[](char* bytes, size_t, size_t count, void* request) {
            return static_cast<Request*>(request)->Receive({bytes, count});
        });
    set(CURLOPT_HEADERDATA, this);
    set(
        CURLOPT_HEADERFUNCTION, +[](char* bytes, size_t, size_t count, void* request) {
            std::string& lines = static_cast<Request*>(request)->headers;
            std::string_view line(bytes, count);
            if (line.starts_with("HTTP/")) lines.clear(); // drops the headers of a redirect
            lines += line;
            return count;
        });
    curl_multi_add_handle(all, transfer);
}

// Runs before the first piece, or from `Finish` if the body was empty. The flag keeps `onLength`
// to one call. Curl gives -1 for an unknown length, which becomes 0 here.
void Request::ReportLength() {
    if (std::exchange(hasReportedLength, true)) return;
    long number = 0;
    curl_easy_getinfo(transfer, CURLINFO_RESPONSE_CODE, &number);
    status = int(number);
    curl_off_t known = 0;
    curl_easy_getinfo(transfer, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &known);
    length = uint64_t(std::max(known, curl_off_t(0)));
    if (stream.onLength) Guard(*this, "onLength", [this] { stream.onLength(*this, length); });
}

// Curl calls this during `curl_multi_perform`. Returning another number than the size of the piece
// makes curl fail the transfer; `isAborted` then tells `Finish` that this was a stop and not a
// lost connection.
size_t Request::Receive(std::string_view piece) {
    ReportLength();
    received += piece.size();
    progress = length ? float(double(received) / double(length)) : 0.5f;
    // With a `maxLength` of 1000 and pieces of 600 bytes, the second piece raises `received` to
    // 1200 and stops the request.
    bool continues = !isAborted && received <= stream.maxLength;
    if (continues && stream.onPiece) {
        // Stays false if `onPiece` throws, so an exception stops the request as well.
        continues = false;
        Guard(*this, "onPiece", [&] { continues = stream.onPiece(*this, piece); });
    } else {
        body += piece;
    }
    if (!continues) isAborted = true;
    return continues ? piece.size() : 0;
}

void Request::Finish(int code) {
    // Must come first, because a stopped transfer reaches this point with a write error, or with
    // the `CURLE_OK` that `Step` passes for it.
    if (isAborted) {
        result = Stopped;
        error = "stopped";
    } else if (code == CURLE_OK) {
        ReportLength();
        // For curl, a 404 page is a successful transfer, so the status has to decide. Files from
        // the disk have status 0 and count as done.
        result = status >= 400 ? Refused : Done;
        if (result == Refused)
            error = fmt::format("the server returned status {}", status);
        else
            progress = 1;
    } else {
        bool refused = code == CURLE_FILE_COULDNT_READ_FILE || code == CURLE_RANGE_ERROR ||
                       code == CURLE_URL_MALFORMAT || code == CURLE_UNSUPPORTED_PROTOCOL;
        result = refused ? Refused : Unreachable;
        error = curl_easy_strerror(CURLcode(code));
    }
}

void Request::Step(bool waits) {
    if (transfers->requests.empty()) return;
    if (!transfers->all) transfers->all.reset(curl_multi_init());
    CURLM* all = transfers->all.get();
    for (size_t i = 0; i < transfers->requests.size(); i++)
        if (Request& request = *transfers->requests[i]; !request.transfer) request.Begin(all);

    int busy = 0;
    curl_multi_perform(all, &busy);
    while (waits && busy > 0) {
        curl_multi_poll(all, nullptr, 0, 100, nullptr);
        curl_multi_perform(all, &busy);
    }

    int left = 0;
    while (CURLMsg* message = curl_multi_info_read(all, &left)) {
        Request* request = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &request);
        request->Finish(message->data.result);
    }

    std::vector<Keep<Request>> finished;
    std::erase_if(transfers->requests, [&](Keep<Request>& request) {
        // An aborted request may get no more data and thus no message from curl, so it is finished
        // here. The code passed doesn't matter.
        if (request->result == Running && request->isAborted) request->Finish(CURLE_OK);
        if (request->result == Running) return false;
        // This second `Keep` holds the request after it is erased from the list, until its answer
        // has been called.
        finished.push_back(request);
        return true;
    });
    for (Keep<Request>& request : finished) {
        curl_multi_remove_handle(all, request->transfer);
        Guard(*request, "answer", [&] { request->answer(*request); });
        // Released only after the answer, which may use the caller.
        request->caller = {};
        request->EndLife();
    }
}
