#pragma once
#include "engine/base/Function.h"
#include "engine/base/Living.h"

#include <cstdint>
#include <string>
#include <string_view>

class Request;

/// How the body comes: large files in pieces instead of as a whole.
struct BodyStream {
    uint64_t from = 0;                                       ///< asks for the rest of the file from here on
    uint64_t longest = UINT64_MAX;                           ///< stops at a body that is longer
    int patience = 30;                                       ///< seconds that the server may say nothing
    Function<void(Request&, uint64_t)> onLength = {};        ///< once, before the first piece: how much is to come
    Function<bool(Request&, std::string_view)> onPiece = {}; ///< at most 204,800 bytes; false stops the request
};

/// A file fetched from the web, or by a `file:` address from the disk, while the game goes on.
///
///     Request::Get(*this, address, [this](Request& answer) {
///         if (answer.result == Request::Done) Show(answer.body);
///     });
///
/// It answers exactly once, at the start of a frame, also when it failed. Until then it keeps the asker's memory.
class Request final : public Living {
public:
    static constexpr bool allowsEmptyRefs = true;

    enum Result {
        Running,
        Done,
        Refused,   ///< the server, or the disk, said no
        Unreached, ///< there is no connection, or it broke
        Stopped,
    };

    using Answer = Function<void(Request&)>;
    static Ref<Request> Get(const Living& asker, std::string_view address, Answer answer, BodyStream stream = {});
    static Ref<Request> Get(std::string_view address, Answer answer, BodyStream stream = {});

    /// Counts as a failure, which is answered in the next frame.
    void Abort() { aborted = true; }

    Result result = Running;
    int status = 0;     ///< the server's number: 200, 404 …
    float progress = 0; ///< 0 until something came
    std::string error;  ///< why it failed
    std::string body;
    std::string Header(std::string_view name) const; ///< in any letter case; empty when missing

    /// Lets everything go on and hands out the answers. Headless, it waits for all that began before.
    static void Step(bool waits = false);

private:
    template <class T>
    friend T& Dummy();
    friend struct Transfers;
    Request() = default;
    ~Request() override;

    void Begin(void* transfers);
    void Finish(int code);
    size_t Take(std::string_view piece);
    void TellLength();

    Keep<const Living> asker;
    std::string address;
    Answer answer;
    BodyStream stream;
    std::string headers;
    void* transfer = nullptr;
    uint64_t length = 0, received = 0;
    bool lengthTold = false, aborted = false;
};
