#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Log.h"
#include "engine/base/Names.h"
#include "engine/store/Files.h"

#include <nlohmann/json.hpp>

/// Reads and writes types with FIELDS, and lists and maps of them, as JSON. Missing members keep their defaults.
/// Reading damaged JSON returns nullopt, and the log says why.
///
///     auto tasks = Records::Load<std::vector<Task>>(Files::Saves("tasks.json")).value_or(firstTasks);
///     Records::Save(Files::Saves("tasks.json"), tasks);
namespace Records {

using Json = nlohmann::json;

Json Parse(std::string_view text); ///< throws if the text is damaged; allows comments
std::string Text(const Json& json);

/// `source` tells the log where the text comes from.
template <class T>
std::optional<T> Read(std::string_view text, std::string_view source) {
    try {
        return Parse(text).get<T>();
    } catch (const std::exception& damage) {
        Log::Warning("{}: can't be read: {}", source, damage.what());
        return {};
    }
}

/// Returns nullopt if the file is missing or damaged. Only damage is logged.
template <class T>
std::optional<T> Load(const Files::Path& file) {
    auto text = Files::Read(file);
    return text ? Read<T>(*text, file.string()) : std::nullopt;
}

template <class T>
bool Save(const Files::Path& file, const T& record) {
    return Files::Write(file, Text(record));
}

} // namespace Records

template <Fields::Named T>
struct nlohmann::adl_serializer<T> {
    static void to_json(json& to, const T& from) {
        to = json::object();
        from.EachField([&](const char* name, const auto& member) { to[name] = member; });
    }

    static void from_json(const json& from, T& to) {
        if (!from.is_object()) throw std::invalid_argument("expected an object");
        to.EachField([&](const char* name, auto& member) {
            auto found = from.find(name);
            if (found != from.end() && !found->is_null()) found->get_to(member);
        });
    }
};

template <class T>
    requires std::is_enum_v<T>
struct nlohmann::adl_serializer<T> {
    static void to_json(json& to, T from) { to = std::string(Names::Of(from)); }

    static void from_json(const json& from, T& to) {
        auto found = Names::Find<T>(from.get<std::string>());
        if (!found) throw std::invalid_argument("no such name: " + from.get<std::string>());
        to = *found;
    }
};
