#pragma once
#include "engine/base/Function.h"
#include "engine/base/Living.h"

#include <cstdint>
#include <string>
#include <string_view>

class Request;

/// Options for large files, which can be received in pieces.
struct BodyStream {
    uint64_t from = 0;               ///< first byte to fetch, to continue a download
    uint64_t maxLength = UINT64_MAX; ///< stops the request if the body has more bytes
    int timeoutSeconds = 30;         ///< seconds that the server may be silent
    /// Called once, before the first piece, with the number of bytes to come, or 0 if it is unknown.
    Function<void(Request&, uint64_t)> onLength = {};
    /// Called with up to 204,800 bytes at a time, instead of filling `body`. Returning false stops the request. If the
    /// `status` is 400 or more, the bytes are the server's error page, not the file.
    Function<bool(Request&, std::string_view)> onPiece = {};
};

/// Fetches a file from the web, or from the disk with a `file:` address, while the game continues.
///
///     Request::Get(*this, address, [this](Request& answer) {
///         if (answer.result == Request::Done) Show(answer.body);
///     });
///
/// `answer` is called exactly once, at the start of a frame, even if the request failed, unless the game quits first.
/// Until then, the caller stays in memory, so `answer` can use `this` even if the caller has ended.
class Request final : public Living {
public:
    static constexpr bool allowsEmptyRefs = true;

    enum Result {
        Running,
        Done,
        Refused,     ///< the server returned an error, the file can't be read, or the address is invalid
        Unreachable, ///< no connection, or it was lost
        Stopped,
    };

    using Answer = Function<void(Request&)>;
    static Ref<Request> Get(const Living& caller, std::string_view address, Answer answer, BodyStream stream = {});
    static Ref<Request> Get(std::string_view address, Answer answer, BodyStream stream = {});

    /// Stops the request. `answer` is still called in the next frame, with the result `Stopped`.
    void Abort() { isAborted = true; }

    Result result = Running;
    int status = 0;     ///< HTTP status: 200, 404 …
    float progress = 0; ///< 0 to 1; stays at 0.5 during a download of unknown length
    std::string error;  ///< the reason for a failure
    std::string body;
    std::string Header(std::string_view name) const; ///< ignores case; empty if missing

    /// Continues all requests and delivers the answers. With `waits`, it first waits for all requests, so that a
    /// headless run is repeatable.
    static void Step(bool waits = false);

private:
    template <class T>
    friend T& Dummy();
    friend struct Transfers;
    Request() = default;
    ~Request() override;

    void Begin(void* transfers);
    void Finish(int code);
    size_t Receive(std::string_view piece);
    void ReportLength();

    Keep<const Living> caller;
    std::string address;
    Answer answer;
    BodyStream stream;
    std::string headers;
    void* transfer = nullptr; ///< curl's handle for this request
    uint64_t length = 0, received = 0;
    bool hasReportedLength = false, isAborted = false;
};
