/*
 * Parses relaxed JSON into a tree of nodes by recursive descent. `Value` calls itself for each
 * entry, and `Next` skips spaces and comments before each token while counting lines. The first
 * mistake throws a `Fault`, which `Parse` logs with file and line before returning nothing, so
 * callers get a whole tree or none.
 */
#include "engine/object/Node.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"

namespace {

struct Fault {
    int line;
    std::string what;
};

class Reader {
public:
    Reader(std::string_view all, std::shared_ptr<const std::string> name) : text(all), file(std::move(name)) {}

    Node ParseAll() {
        Node node = Value();
        if (Next()) throw Fault{line, fmt::format("'{}' after the end", Next())};
        return node;
    }

private:
    /// Skips spaces and comments. Returns the next character without taking it, or 0 at the end.
    char Next() {
        // A comment is skipped to just before its line break, so that the loop still counts that
        // line. `strchr` also matches a 0 byte, which is skipped like a space; a returned 0
        // therefore means the end.
        for (; at < text.size(); ++at) {
            if (text[at] == '\n')
                ++line;
            else if (text.substr(at, 2) == "//")
                at = std::min(text.find('\n', at), text.size()) - 1;
            else if (!strchr(" \t\r", text[at]))
                return text[at];
        }
        return 0;
    }

    bool Take(char wanted) {
        if (Next() != wanted) return false;
        ++at;
        return true;
    }

    // Covers numbers such as `-1.5e+3` as well as bare keys. `strchr` would accept a 0 byte too,
    // so `Word` checks for that itself.
    static bool InWord(char c) { return isalnum(static_cast<unsigned char>(c)) || strchr("_-+.", c); }

    std::string_view Word() {
        Next();
        size_t from = at;
        while (at < text.size() && text[at] && InWord(text[at])) ++at;
        if (at == from)
            throw Fault{line, at < text.size() ? fmt::format("unexpected '{}'", text[at]) : "the file ends too early"};
        return text.substr(from, at - from);
    }

    // Expects `at` on the opening quote and leaves it behind the closing one. After a backslash,
    // characters other than `n` and `t` stand for themselves, which is how quotes and backslashes
    // get into a text. A text can't continue on the next line.
    std::string Quoted() {
        std::string result;
        for (++at; at < text.size() && text[at] != '\n'; ++at) {
            if (text[at] == '"') {
                ++at;
                return result;
            }
            if (text[at] == '\\' && at + 1 < text.size()) {
                ++at;
                result += text[at] == 'n' ? '\n' : text[at] == 't' ? '\t' : text[at];
            } else {
                result += text[at];
            }
        }
        throw Fault{line, "the closing quote is missing"};
    }

    Node Value() {
        // Limits the recursion, so that a broken file can't exhaust the stack.
        if (++depth > 100) throw Fault{line, "nested too deeply"};
        Node node;
        char next = Next();
        // Read after `Next`, which may have moved on to a later line.
        node.line = line;
        node.file = file;
        if (next == '{' || next == '[') {
            node.kind = next == '{' ? Node::Object : Node::List;
            char end = next == '{' ? '}' : ']';
            // Testing for the end before each entry allows both `[]` and the trailing comma in
            // `[1, 2,]`.
            for (++at; !Take(end);) {
                std::string key;
                if (node.kind == Node::Object) {
                    key = Next() == '"' ? Quoted() : std::string(Word());
                    if (!Take(':')) throw Fault{line, fmt::format("there is no ':' after \"{}\"", key)};
                }
                node.items.push_back(Value());
                node.items.back().key = std::move(key);
                // Only looks at the closing bracket; the loop's condition takes it.
                if (!Take(',') && Next() != end)
                    throw Fault{line, fmt::format("there is no ',' or '{}' after this entry", end)};
            }
        } else if (next == '"') {
            node.kind = Node::Text;
            node.text = Quoted();
        } else {
            std::string_view word = Word();
            if (word == "true" || word == "false") {
                node.kind = Node::Flag;
                node.flag = word == "true";
            } else if (auto number = Numbers::Read<double>(word)) {
                node.kind = Node::Number;
                // The word `null` passes the next test and leaves the node's kind at `Null`.
                node.number = *number;
            } else if (word != "null") {
                throw Fault{line, fmt::format("\"{}\" is neither a number nor a quoted text", word)};
            }
        }
        --depth;
        return node;
    }

    std::string_view text;
    std::shared_ptr<const std::string> file;
    // Uses `text`, so it must be declared after it.
    size_t at = text.starts_with("\xEF\xBB\xBF") ? 3 : 0; // some editors add these bytes
    int line = 1;
    int depth = 0;
};

} // namespace

std::optional<Node> Node::Parse(std::string_view text, const std::string& fileName) {
    try {
        return Reader(text, std::make_shared<std::string>(fileName)).ParseAll();
    } catch (const Fault& fault) {
        Log::Error("{}:{}: {}", fileName, fault.line, fault.what);
        return std::nullopt;
    }
}

// If a key occurs twice, the first entry wins.
const Node* Node::Get(std::string_view name) const {
    for (const Node& item : items)
        if (item.key == name) return &item;
    return nullptr;
}

std::string Node::where() const { return fmt::format("{}:{}", file ? *file : "?", line); }
