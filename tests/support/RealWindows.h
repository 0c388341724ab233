#pragma once
#include "core/Windows.h"
#include "ui/WindowBase.h"

/// Opens and closes windows as in the game. Tests override `Open` to replace single windows.
struct RealWindows : Windows::Keeper {
    bool Open(std::string_view name, Function<void()> show) override {
        return bool(WindowRegistry::Open(name, std::move(show)));
    }
    void Close(std::string_view name) override {
        if (auto window = WindowRegistry::Find(name)) window->Close();
    }
    void CloseAll(std::initializer_list<std::string_view> except) override { WindowRegistry::CloseAll(except); }
};
