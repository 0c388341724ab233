#pragma once
#include "engine/base/Function.h"

#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>

enum class AdFormat;
struct Reward;
struct WeaponData;
namespace Video {
class Request;
}

/// Opens and closes windows by name, for code that can't include them:
///
///     Windows::LoadingWnd.Open();
///     Windows::HintBoxWnd.Open(Localize::Text("all_unlocked"));
///     Windows::LoadingWnd.Close();
///
/// Code that can include a window uses its class instead: `HintBoxWnd::Show("@all_unlocked")`.
namespace Windows {

/// The name of a window. `SomeWnd::Name()` returns it.
struct Name {
    std::string_view text; ///< its class and its template have this name

    /// Opens the window. Returns false if that fails, or if the window closes itself again at once.
    bool Open() const { return OpenWith({}); }
    void Close() const;
    constexpr operator std::string_view() const { return text; }

protected:
    bool OpenWith(Function<void()> show) const;
};

/// The name of a window that can show a value, such as a text or a ball.
template <class Value>
struct NameFor : Name {
    void (*show)(const Value& value); ///< passes the value to the open window

    using Name::Open;
    bool Open(const Value& value) const {
        return OpenWith([&] { show(value); });
    }
};

// Each name is defined next to its window: `const auto Windows::ShopWnd = ::ShopWnd::Name();`

extern const Name ActivityWnd, AdjustDelayWnd, EmptyForLoadingWnd, GoldFillPopWnd, HardSongDescWnd,
    InterstitialWaitingWnd, LoadingWnd, NewUserChooseWnd, NotNetPopWnd, PauseWnd, ProfileWnd, SettingWnd, SketchRateWnd,
    XmasGiftWnd;
extern const NameFor<std::string> HintBoxWnd, TipsWnd;
extern const NameFor<Reward> GemNotEnoughWnd, ShopWnd;
extern const NameFor<WeaponData*> GetPropsWnd;
extern const NameFor<int> CardRewardWnd;
extern const NameFor<AdFormat> BannerBgWnd;
extern const NameFor<std::shared_ptr<Video::Request>> RewardBreakWnd;

void CloseAll(std::initializer_list<std::string_view> except = {});

/// Opens and closes the windows. Until there is a keeper, opening a window only writes a line to the log.
struct Keeper {
    virtual ~Keeper() = default;
    /// `show` passes a value to the open window. It is empty if there is no value.
    virtual bool Open(std::string_view name, Function<void()> show) = 0;
    virtual void Close(std::string_view name) = 0;
    virtual void CloseAll(std::initializer_list<std::string_view> except) = 0;
};
void Use(std::unique_ptr<Keeper> keeper);

/// Covers the screen while a scene loads, or uncovers it. At the start of the game, the start-up scene is the cover.
void ShowLoading(bool isLoading);

} // namespace Windows
