/*
 * Keeps one channel per name and group. A slot stays empty until the first `Subscribe` fills it,
 * so `Find` can return null.
 */
#include "core/EventCenter.h"

#include "core/Keyed.h"
#include "engine/base/Global.h"

std::unique_ptr<EventCenter::Channel>& EventCenter::At(Group group, std::string_view name) {
    static Global<Keyed<std::unique_ptr<Channel>>> channels;
    return channels->At(name, group.name);
}

EventCenter::Channel* EventCenter::Find(Group group, std::string_view name) { return At(group, name).get(); }
