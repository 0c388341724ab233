#pragma once
#include <cstdlib>
#include <optional>
#include <string>

/// Changes an environment variable until the end of the scope, even if the test fails.
///
///     const Variable home("HOME", folder.path);
class Variable {
public:
    Variable(const char* name, const std::string& value) : name(name) {
        if (const char* old = std::getenv(name)) before = old;
        setenv(name, value.c_str(), true);
    }
    ~Variable() { before ? setenv(name, before->c_str(), true) : unsetenv(name); }
    Variable(const Variable&) = delete;

private:
    const char* name;
    std::optional<std::string> before;
};
