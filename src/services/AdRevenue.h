#pragma once
#include <string>

/// What the videos of an advertising network earn. The event log tells when a sum is full; nothing leaves the computer.
namespace AdRevenue {

void Add(double earned);

/// By the price of a thousand videos: 1 below 10, 2 below 20 … 6 from 50 on.
int Band(double price);
/// Of the player's device: "low" below 3 GB, "middle" up to 7, "high".
std::string MemoryClass(int megabytes);

} // namespace AdRevenue
