#pragma once
#include "core/Values.h"

/// A saved value that belongs to one row of a table; a number, a flag, a text or a moment:
///
///     Stored<int>& StarNum() const { return SavedOf<int>("StarNum", SongId); }
template <class T>
Stored<T>& SavedOf(std::string_view name, int id, T first = T());
