#pragma once

class Component;

/// Calls the hooks of all running components, starting with the one that has been running longest.
class Hooks {
public:
    static void Start();
    static void FixedStep();
    static void Frame();
    static void LateFrame();
    static void Pause(bool isAway);
    static void Focus(bool hasFocus);

private:
    friend class Component;
    static void Add(Component& component);
    static void Remove(Component& component);
    template <class Call>
    static void Each(unsigned hook, const char* name, Call&& call);
};
