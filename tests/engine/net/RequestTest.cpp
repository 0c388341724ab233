/*
 * Sends requests to a small local web server and to the disk and checks how they end. Get merely
 * starts a request; its callback runs later, from Request::Step. Fetch wraps this cycle for the
 * tests that just need the finished request, while the test for Abort steps by hand. TearDown
 * resets the globals and frees memory, so a request left open can't reach the next test.
 */
#include "engine/net/Request.h"

#include "engine/base/Global.h"
#include "support/OwnFolder.h"
#include "support/WebServer.h"

#include <gtest/gtest.h>

namespace {

std::string Reply(std::string_view status, std::string_view body) {
    // The byte \xE4 is not valid UTF-8 here, so reading the headers has to cope with it.
    return WebServer::Reply(status, body, "X-Title: N\xE4he\r\nX-Song: 1007\r\n"); // ä in an old encoding
}

struct RequestTest : testing::Test {
    void TearDown() override {
        Globals::Reset();
        Memory::Free();
    }

    /// Sends a request and returns it when it has been answered.
    Keep<Request> Fetch(const std::string& address, BodyStream stream = {}) {
        int answers = 0;
        // Keep holds the request beyond the call to Memory::Free below, so the caller can still
        // read its result.
        Keep<Request> request = Request::Get(address, [&](Request&) { answers++; }, std::move(stream));
        // Even a request that is bound to fail, such as one with an empty address, must not call
        // back from within Get.
        EXPECT_EQ(0, answers) << "answered too early";
        Request::Step(true);
        Request::Step(true);
        // Exactly one answer after two steps: a callback that ran twice would fail here too.
        EXPECT_EQ(1, answers) << address;
        Memory::Free();
        return request;
    }
};

} // namespace

TEST_F(RequestTest, AServerErrorIsNotAMissingConnection) {
    WebServer server([](const std::string& request) {
        // The path has to arrive percent-encoded, with 歌 as its three UTF-8 bytes. The space at
        // the end makes sure that the path stops there.
        return request.starts_with("GET /my%20%E6%AD%8C ") ? Reply("200 OK", "found") : Reply("404 Not Found", "no");
    });
    auto found = Fetch(server.address + "my 歌");
    EXPECT_EQ(Request::Done, found->result);
    EXPECT_EQ("found", found->body);
    // Case doesn't matter in header names, but the whole name has to match, so "song" doesn't find
    // X-Song.
    EXPECT_EQ("1007", found->Header("x-song"));
    EXPECT_EQ("", found->Header("song"));
    EXPECT_EQ(1, found->progress);
    auto missing = Fetch(server.address + "other");
    EXPECT_EQ(Request::Refused, missing->result);
    EXPECT_EQ(404, missing->status);
    // Nothing is expected to listen on port 1, so no server answers at all. An empty address
    // counts as refused, not as a missing connection.
    EXPECT_EQ(Request::Unreachable, Fetch("http://127.0.0.1:1/")->result);
    EXPECT_EQ(Request::Refused, Fetch("")->result);
}

TEST_F(RequestTest, ContinuesADownloadInPieces) {
    std::string whole(1000000, 'a');
    WebServer server([&](const std::string& request) {
        std::string answer = Reply("206 Partial Content", whole.substr(400));
        bool isPartial = request.find("Range: bytes=400-") != std::string::npos;
        // A request without the right Range header gets an empty answer and can't succeed.
        return isPartial ? answer.insert(answer.find("X-Song"), "Content-Range: bytes 400-999999/1000000\r\n") : "";
    });
    uint64_t length = 0;
    size_t received = 0, largest = 0;
    auto pieces = [&](size_t most) {
        length = received = 0;
        // `length` adds up instead of being assigned, so a second call of onLength would show in
        // the total. `most` is copied into onPiece, because the callback runs after `pieces` has
        // returned.
        return BodyStream{.from = 400,
                          .onLength = [&](Request&, uint64_t all) { length += all; },
                          .onPiece =
                              [&, most](Request&, std::string_view piece) {
                                  largest = std::max(largest, piece.size());
                                  received += piece.size();
                                  // Returning false ends the download. A limit of 2,000,000 is
                                  // never reached, while a limit of 1 stops after the first piece.
                                  return received < most;
                              }};
    };
    EXPECT_EQ(Request::Done, Fetch(server.address, pieces(2000000))->result);
    // The length is that of the part still to come: 1,000,000 - 400 = 999,600.
    EXPECT_EQ(999600u, length);
    EXPECT_EQ(999600u, received);
    EXPECT_LE(largest, 204800u);
    EXPECT_EQ(Request::Stopped, Fetch(server.address, pieces(1))->result);
}

TEST_F(RequestTest, AlsoReadsFilesFromTheDisk) {
    OwnFolder folder;
    // In a web address %, # and spaces have a special meaning or need encoding. In a file address
    // they must be taken as they are.
    Files::Path song = folder.path / "100% #夜 song.txt";
    Files::Write(song, "la");
    EXPECT_EQ("la", Fetch("file://" + song.string())->body);
    EXPECT_EQ(Request::Refused, Fetch("file://" + song.string() + "x")->result);
}

TEST_F(RequestTest, AnAbortedRequestAnswersInTheNextFrame) {
    WebServer server([](const std::string&) { return Reply("200 OK", "late"); });
    Request::Result result = Request::Running;
    auto request = Request::Get(server.address, [&](Request& answer) { result = answer.result; });
    request->Abort();
    // This request is left open on purpose. Its callback fails the test if it runs, for instance
    // when TearDown clears up.
    Request::Get(server.address, [](Request&) { FAIL() << "the game has already ended"; });
    // Abort itself doesn't call back; the answer comes with the next Step.
    EXPECT_EQ(Request::Running, result);
    Request::Step();
    EXPECT_EQ(Request::Stopped, result);
    // Nothing keeps the answered request, so the reference is empty now.
    EXPECT_FALSE(request);
}
