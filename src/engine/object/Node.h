#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// One value of a template or scene file. It knows where it stands, so that a fault can be named.
///
/// The text is JSON; comments (`// …`), a comma behind the last entry and keys without quotes are welcome.
struct Node {
    enum Kind { Null, Flag, Number, Text, List, Object };

    Kind kind = Null;
    bool flag = false;
    double number = 0;
    std::string text;
    std::string key;         ///< its name, in an object
    std::vector<Node> items; ///< of a list or an object
    int line = 0;
    std::shared_ptr<const std::string> file;

    static std::optional<Node> Parse(std::string_view text, const std::string& fileName);

    /// The entry of that name, if this is an object that has one.
    const Node* Get(std::string_view name) const;
    /// "PrepareWnd.json:12", for the log.
    std::string where() const;
};
