#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// A value in a template or scene file. It knows its line, so that the log can say where a mistake is.
///
/// The files are JSON, but comments (`// …`), trailing commas and keys without quotes are allowed. In texts, `\n` and
/// `\t` work, but not `\u00E4`: write ä instead.
struct Node {
    enum Kind { Null, Flag, Number, Text, List, Object };

    Kind kind = Null;
    bool flag = false;
    double number = 0;
    std::string text;
    std::string key;         ///< name of this value, if it is part of an object
    std::vector<Node> items; ///< entries of a list or an object
    int line = 0;
    std::shared_ptr<const std::string> file;

    static std::optional<Node> Parse(std::string_view text, const std::string& fileName);

    /// Returns an entry of this object, or nullptr.
    const Node* Get(std::string_view name) const;
    /// Returns the file and line for the log, such as "PrepareWnd.json:12".
    std::string where() const;
};
