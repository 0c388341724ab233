/*
 * Makes type names readable for people, and compares names without regard to case, hyphens and
 * underscores.
 */
#include "engine/base/Names.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>

std::string Names::Readable(const std::type_info& type) {
    int status = 0;
    // The demangled name is allocated with `malloc`, so it needs `free`. If demangling fails, the
    // raw name is used.
    std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                     &std::free);
    std::string text = name ? name.get() : type.name();
    for (std::string_view unnamed = "(anonymous namespace)::"; text.find(unnamed) != text.npos;)
        text.erase(text.find(unnamed), unnamed.size());
    return text;
}

bool Names::Same(std::string_view a, std::string_view b) {
    size_t i = 0, j = 0;
    auto skip = [](std::string_view text, size_t at) {
        while (at < text.size() && (text[at] == '-' || text[at] == '_')) ++at;
        return at;
    };
    // Changes only ASCII letters, whatever the locale.
    auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c; };
    for (;; ++i, ++j) {
        i = skip(a, i);
        j = skip(b, j);
        // Separators are skipped before this check, so "out-" equals "Out", but "out" doesn't
        // equal "out-quad".
        if (i == a.size() || j == b.size()) return i == a.size() && j == b.size();
        if (lower(a[i]) != lower(b[j])) return false;
    }
}
