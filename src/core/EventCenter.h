#pragma once
#include "engine/base/Signal.h"
#include "engine/object/SceneObject.h"

#include <memory>
#include <string>

/// The names of the events that components who do not know each other exchange.
namespace EventNames {

inline constexpr std::string_view InGame = "InGame"; ///< a group

#define EVENT(name) inline constexpr std::string_view name = #name;
EVENT(Accent)         // float: where across the road the accented note lies
EVENT(HitBPMLine)     // bool
EVENT(ChangeColor)    // int: the colour scheme
EVENT(InitSceneColor) // nothing
EVENT(GamePos)        // nothing

// group InGame
EVENT(GameOver)        // float: seconds until the result
EVENT(JumpTime)        // float: seconds
EVENT(ChangeAnima)     // float: speed
EVENT(ChangeWeather)   // int
EVENT(Shake)           // int
EVENT(ChangeGunPosDir) // nothing, like the next one
EVENT(restoration)
#undef EVENT

} // namespace EventNames

/// Small notifications between components that do not know each other.
///
///     EventCenter::Subscribe(*this, EventNames::Accent, [this](float strength) { Swell(strength); });
///     EventCenter::Publish(EventNames::Accent, 0.8f);
///     EventCenter::Publish(Group{EventNames::InGame}, EventNames::JumpTime, 0.5f);   // reaches that group only
///
/// The first subscriber decides what an event carries; anything else is an error of who subscribes or publishes. An
/// event that carries something empty reaches nobody.
class EventCenter {
public:
    struct Group {
        std::string_view name;
    };
    using Token = uint32_t;

    template <class Handler>
    static Token Subscribe(const Living& owner, std::string_view name, Handler handler) {
        return Subscribe(owner, Group{}, name, std::move(handler));
    }
    template <class Handler>
    static Token Subscribe(const Living& owner, Group group, std::string_view name, Handler handler) {
        return Add(owner, group, name, &Handler::operator(), std::move(handler));
    }

    template <class... Values>
    static void Publish(std::string_view name, const Values&... values) {
        Publish(Group{}, name, values...);
    }
    template <class... Values>
    static void Publish(Group group, std::string_view name, const Values&... values) {
        if (!(IsThere(values) && ...)) return;
        if (Channel* channel = Find(group, name)) Typed<Carried<Values>...>(*channel, name).signal(values...);
    }

    static void DeSubscribe(std::string_view name, Token token) { DeSubscribe(Group{}, name, token); }
    static void DeSubscribe(Group group, std::string_view name, Token token) {
        if (Channel* channel = Find(group, name)) channel->Remove(token);
    }

private:
    struct Channel {
        virtual ~Channel() = default;
        virtual void Remove(Token token) = 0;
    };
    template <class... Values>
    struct ChannelOf final : Channel {
        Signal<Values...> signal;
        void Remove(Token token) override { signal.Remove(token); }
    };

    /// Literals arrive as texts.
    template <class T>
    using Carried = std::conditional_t<std::is_convertible_v<T, std::string_view>, std::string, std::decay_t<T>>;

    template <class T>
    static bool IsThere(const T& value) {
        if constexpr (requires { value.get(); })
            return value.get() != nullptr;
        else
            return true;
    }

    template <class... Values>
    static ChannelOf<Values...>& Typed(Channel& channel, std::string_view name) {
        if (auto* typed = dynamic_cast<ChannelOf<Values...>*>(&channel)) return *typed;
        throw std::invalid_argument("event " + std::string(name) + " carries something else");
    }

    template <class Handler, class... Values>
    static Token Add(const Living& owner, Group group, std::string_view name, void (Handler::*)(Values...) const,
                     Handler handler) {
        auto& channel = At(group, name);
        if (!channel) channel = std::make_unique<ChannelOf<std::decay_t<Values>...>>();
        return Typed<std::decay_t<Values>...>(*channel, name).signal.Add(owner, std::move(handler));
    }

    static std::unique_ptr<Channel>& At(Group group, std::string_view name);
    static Channel* Find(Group group, std::string_view name);
};
