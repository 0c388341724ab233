#pragma once
#include <string>

/// Adds up what a network's ads earn, and writes certain totals to the event log. Nothing leaves the computer.
namespace AdRevenue {

/// Logs the first price of each day. `price` is what one ad will earn.
void LogPrice(double price);
void Add(double earned);

/// Returns the band for an ad's price: 1 if a thousand such ads earn less than 10, 2 below 20 … 6 from 50 on.
int Band(double price);
/// Returns "low" below 3 GB, "middle" up to 7 GB, otherwise "high".
std::string MemoryClass(int megabytes);

} // namespace AdRevenue
