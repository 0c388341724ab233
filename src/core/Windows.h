#pragma once
#include <any>
#include <initializer_list>
#include <memory>
#include <string_view>

/// Windows stand further down than many who open them, so these name their classes.
///
///     Windows::Open("LoadingWnd");
///     Windows::Open("HintBoxWnd", Localize::Text("all_unlocked"));
///
/// The interface gives a `Keeper` that does it; until there is one, every window is a line in the log.
namespace Windows {

/// It can be used when the call returns. The value is what the window shows: a text, a song. False without such a one.
bool Open(std::string_view name, std::any value = {});
void Close(std::string_view name);
void CloseAll(std::initializer_list<std::string_view> except = {});

struct Keeper {
    virtual ~Keeper() = default;
    virtual bool Open(std::string_view name, const std::any& value) = 0;
    virtual void Close(std::string_view name) = 0;
    virtual void CloseAll(std::initializer_list<std::string_view> except) = 0;
};
void Use(std::unique_ptr<Keeper> keeper);

/// Covers the screen while a scene loads, and uncovers it. The first one is covered by the start-up scene.
void ShowLoading(bool show);

} // namespace Windows
