#include "engine/net/Request.h"

#include "engine/base/Global.h"
#include "support/OwnFolder.h"

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <thread>
#include <unistd.h>

namespace {

/// Answers one request after the other with what `reply` makes of it.
class Server {
public:
    explicit Server(std::function<std::string(std::string)> reply) : listening(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof place;
        bind(listening, reinterpret_cast<sockaddr*>(&place), size);
        listen(listening, 8);
        getsockname(listening, reinterpret_cast<sockaddr*>(&place), &size);
        address = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) + "/";
        thread = std::thread([this, reply] {
            for (int client; (client = accept(listening, nullptr, nullptr)) >= 0; close(client)) {
                const timeval patience{.tv_sec = 1, .tv_usec = 0}; // with who connects and never asks
                setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
                char asked[4096];
                ssize_t length = read(client, asked, sizeof asked);
                std::string answer = reply(std::string(asked, size_t(std::max<ssize_t>(length, 0))));
                [[maybe_unused]] ssize_t sent = send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
            }
        });
    }
    ~Server() {
        shutdown(listening, SHUT_RDWR);
        thread.join();
        close(listening);
    }

    std::string address;

private:
    int listening;
    std::thread thread;
};

std::string Reply(std::string status, std::string body) {
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) +
           "\r\nX-Song: 1007\r\nConnection: close\r\n\r\n" + body;
}

struct RequestTest : testing::Test {
    void TearDown() override {
        Globals::Reset();
        Memory::Free();
    }

    /// The request as it was when it answered.
    Keep<Request> Fetch(const std::string& address, BodyStream stream = {}) {
        int answers = 0;
        Keep<Request> request = Request::Get(address, [&](Request&) { answers++; }, std::move(stream));
        EXPECT_EQ(0, answers) << "inside the call";
        Request::Step(true);
        Request::Step(true);
        EXPECT_EQ(1, answers) << address;
        Memory::Free();
        return request;
    }
};

} // namespace

TEST_F(RequestTest, ARefusalAndAMissingConnectionDiffer) {
    Server server([](const std::string& asked) {
        return asked.starts_with("GET /my%20%E6%AD%8C ") ? Reply("200 OK", "found") : Reply("404 Not Found", "no");
    });
    auto found = Fetch(server.address + "my 歌");
    EXPECT_EQ(Request::Done, found->result);
    EXPECT_EQ("found", found->body);
    EXPECT_EQ("1007", found->Header("x-song"));
    EXPECT_EQ("", found->Header("song"));
    EXPECT_EQ(1, found->progress);
    auto missing = Fetch(server.address + "other");
    EXPECT_EQ(Request::Refused, missing->result);
    EXPECT_EQ(404, missing->status);
    EXPECT_EQ(Request::Unreached, Fetch("http://127.0.0.1:1/")->result);
    EXPECT_EQ(Request::Refused, Fetch("")->result);
}

TEST_F(RequestTest, TheRestOfAFileComesInPieces) {
    std::string whole(1000000, 'a');
    Server server([&](const std::string& asked) {
        std::string answer = Reply("206 Partial Content", whole.substr(400));
        bool partly = asked.find("Range: bytes=400-") != std::string::npos;
        return partly ? answer.insert(answer.find("X-Song"), "Content-Range: bytes 400-999999/1000000\r\n") : "";
    });
    uint64_t length = 0;
    size_t received = 0, largest = 0;
    auto pieces = [&](size_t most) {
        length = received = 0;
        return BodyStream{.from = 400,
                          .onLength = [&](Request&, uint64_t all) { length += all; },
                          .onPiece =
                              [&, most](Request&, std::string_view piece) {
                                  largest = std::max(largest, piece.size());
                                  received += piece.size();
                                  return received < most;
                              }};
    };
    EXPECT_EQ(Request::Done, Fetch(server.address, pieces(2000000))->result);
    EXPECT_EQ(999600u, length);
    EXPECT_EQ(999600u, received);
    EXPECT_LE(largest, 204800u);
    EXPECT_EQ(Request::Stopped, Fetch(server.address, pieces(1))->result);
}

TEST_F(RequestTest, FilesOnTheDiskHaveAddressesToo) {
    OwnFolder folder;
    Files::Path song = folder.path / "100% #夜 song.txt";
    Files::Write(song, "la");
    EXPECT_EQ("la", Fetch("file://" + song.string())->body);
    EXPECT_EQ(Request::Refused, Fetch("file://" + song.string() + "x")->result);
}

TEST_F(RequestTest, AnAbortedOneAnswersInTheNextStep) {
    Server server([](const std::string&) { return Reply("200 OK", "late"); });
    Request::Result result = Request::Running;
    auto request = Request::Get(server.address, [&](Request& answer) { result = answer.result; });
    request->Abort();
    Request::Get(server.address, [](Request&) { FAIL() << "the game has ended before"; });
    EXPECT_EQ(Request::Running, result);
    Request::Step();
    EXPECT_EQ(Request::Stopped, result);
    EXPECT_FALSE(request);
}
