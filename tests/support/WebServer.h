#pragma once
#include <functional>
#include <string>
#include <thread>

/// A small web server for tests. It runs on its own thread and answers each request with what `reply` returns.
class WebServer {
public:
    explicit WebServer(std::function<std::string(std::string request)> reply);
    ~WebServer();

    static std::string Reply(std::string_view status, std::string_view body, std::string_view header = "");

    std::string address; ///< http://127.0.0.1:PORT/

private:
    int listener;
    std::thread thread;
};
