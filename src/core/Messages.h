#pragma once
#include "engine/base/Signal.h"

#include <any>
#include <string>
#include <string_view>

/// Named messages with one value of any kind, or none. They arrive inside the call.
///
///     Messages::Listen(*this, "UpdateResource", [this] { Refresh(); });
///     Messages::Listen(*this, "LevelActivePauseBtn", [this](bool on) { pause->SetActive(on); });
///     Messages::Send("LevelActivePauseBtn", true);
///
/// Who listens with a filter hears only what is sent with the same one.
namespace Messages {

Signal<const std::any&>& At(std::string_view type, std::string_view filter);

template <class Value>
void Send(std::string_view type, Value value, std::string_view filter = {}) {
    if constexpr (std::is_convertible_v<Value, std::string_view>)
        At(type, filter)(std::any(std::string(value)));
    else
        At(type, filter)(std::any(std::move(value)));
}
inline void Send(std::string_view type) { At(type, {})(std::any()); }

template <class Handler, class Value>
Value ParameterOf(void (Handler::*)(Value) const);

template <class Handler>
uint32_t Listen(const Living& owner, std::string_view type, Handler handler, std::string_view filter = {}) {
    return At(type, filter).Add(owner, [handler = std::move(handler)](const std::any& value) {
        if constexpr (std::is_invocable_v<const Handler&>)
            handler();
        else
            handler(std::any_cast<std::decay_t<decltype(ParameterOf(&Handler::operator()))>>(value));
    });
}

inline void Unlisten(std::string_view type, uint32_t token, std::string_view filter = {}) {
    At(type, filter).Remove(token);
}

} // namespace Messages
