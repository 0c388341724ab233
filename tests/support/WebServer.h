#pragma once
#include <functional>
#include <string>
#include <thread>

/// A web server of the test's own: answers one request after the other with what `reply` makes of it, on a thread of
/// its own.
class WebServer {
public:
    explicit WebServer(std::function<std::string(std::string asked)> reply);
    ~WebServer();

    static std::string Reply(std::string_view status, std::string_view body, std::string_view header = "");

    std::string address; ///< http://127.0.0.1:PORT/

private:
    int listening;
    std::thread thread;
};
