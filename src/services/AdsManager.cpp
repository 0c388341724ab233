#include "services/AdsManager.h"

#include "core/Windows.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "services/AdRevenue.h"
#include "services/AnalyticHelper.h"

#include <algorithm>

REGISTER(AdsManager)

using Ending = AdNetworkAdapter::Ending;

static constexpr double maxLoadSeconds = 4;     // that a player waits for a video
static constexpr double maxSilenceSeconds = 10; // until a network counts as failed

/// 1, 2, 4 … 64 seconds, then at once, then from the beginning.
static float PauseAfter(int failures) { return failures % 8 == 0 ? 0 : float(1 << (failures % 8 - 1)); }

void AdsManager::Use(std::unique_ptr<AdNetworkAdapter> adapter, std::vector<std::string> unitNames) {
    network = std::move(adapter);
    for (auto& name : unitNames) units.push_back({std::move(name)});
    for (auto& unit : units) Load(unit);
}

void AdsManager::Load(Unit& unit) {
    AnalyticHelper::SendEvent("adv_request", {{"unit", unit.name}});
    network->Load(unit.name, [&unit, self = Ref(this)](std::optional<double> price) {
        if (!self) return;
        AnalyticHelper::SendEvent(price ? "adv_request_success" : "adv_request_fail", {{"unit", unit.name}});
        unit.price = price;
        unit.failures = price ? 0 : unit.failures + 1;
        if (price)
            AdRevenue::LogPrice(*price);
        else
            self->After(PauseAfter(unit.failures), [&unit, self] { self->Load(unit); });
    });
}

AdsManager::Unit* AdsManager::Dearest() {
    auto best = std::ranges::max_element(units, {}, &Unit::price);
    return best != units.end() && best->price ? &*best : nullptr;
}

Routine AdsManager::Serve(std::shared_ptr<Video::Request> request) {
    current = request;
    if (!Dearest()) {
        Windows::Open("EmptyForLoadingWnd");
        co_await Until([this, end = Time::real + maxLoadSeconds] { return Dearest() || Time::real >= end; });
        Windows::Close("EmptyForLoadingWnd");
        AnalyticDataHelper::Track("adv_waited", {{"ready", Dearest() != nullptr}});
    }
    auto* unit = Dearest();
    if (!unit) {
        Video::ShowOwn(request);
        co_return;
    }
    const double price = *std::exchange(unit->price, {});
    AnalyticHelper::SendEvent("adv_show_open", {{"unit", unit->name}});
    const auto ending = std::make_shared<std::optional<Ending>>();
    network->Show(unit->name, [ending](Ending how) { *ending = how; });
    co_await Until([ending, end = Time::real + maxSilenceSeconds] { return *ending || Time::real >= end; });
    Load(*unit);
    const Ending how = ending->value_or(Ending::Failed);
    if (how == Ending::Failed) {
        AnalyticHelper::SendEvent("adv_show_fail", {{"unit", unit->name}});
        Video::ShowOwn(request);
        co_return;
    }
    AdRevenue::Add(price);
    how == Ending::Watched ? request->Reward() : request->Fail("video_closed");
}
