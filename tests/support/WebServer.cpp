/*
 * Answers HTTP requests on the local machine, one connection after another. The constructor opens
 * the socket and starts the thread, which loops until the destructor shuts the socket down.
 * `reply` runs on that thread, so anything it shares with the test has to be protected.
 */
#include "support/WebServer.h"

#include <fmt/format.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <unistd.h>

WebServer::WebServer(std::function<std::string(std::string)> reply) : listener(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof place;
    bind(listener, reinterpret_cast<sockaddr*>(&place), size);
    listen(listener, 8);
    // The port was left at 0, which lets the system choose a free one. This reads back which one
    // it was.
    getsockname(listener, reinterpret_cast<sockaddr*>(&place), &size);
    address = fmt::format("http://127.0.0.1:{}/", ntohs(place.sin_port));
    thread = std::thread([this, reply] {
        for (int client; (client = accept(listener, nullptr, nullptr)) >= 0; close(client)) {
            const timeval patience{.tv_sec = 1, .tv_usec = 0}; // in case a client connects but never sends a request
            setsockopt(client, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
            char request[4096];
            // A timeout or an error returns -1, which becomes an empty request below.
            const ssize_t length = read(client, request, sizeof request);
            const std::string answer = reply(std::string(request, size_t(std::max<ssize_t>(length, 0))));
            // Without this flag, a client that has already hung up would end the whole test
            // process with SIGPIPE.
            [[maybe_unused]] ssize_t sent = send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
        }
    });
}

WebServer::~WebServer() {
    // Makes the waiting `accept` fail, which ends the loop. Close the socket only after the join,
    // as the thread still uses it until then.
    shutdown(listener, SHUT_RDWR);
    thread.join();
    close(listener);
}

// `header` is put in as it is, so it has to end with its own "\r\n".
std::string WebServer::Reply(std::string_view status, std::string_view body, std::string_view header) {
    return fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\n{}Connection: close\r\n\r\n{}", status, body.size(),
                       header, body);
}
