#pragma once

/// What the videos of an advertising network earn. The event log tells when a sum is full; nothing leaves the computer.
namespace AdRevenue {

void Add(double earned);

} // namespace AdRevenue
