#include "engine/sound/CardTime.h"

#include <algorithm>
#include <cmath>

void CardTime::OnRequest(double systemTime, double seconds) {
    constexpr double maxGapSeconds = 0.1, toleratedSeconds = 0.004;
    constexpr int enoughErrors = 8;
    const double error = next - seconds - GameTimeAt(systemTime);

    // Requests that are sometimes late and sometimes early are only jitter. If they are always late or always early,
    // `next` is wrong.
    const bool isOneSided = std::abs(error) > toleratedSeconds && error * errorSum >= 0;
    oneSidedErrors = isOneSided ? oneSidedErrors + 1 : 0;
    errorSum = isOneSided ? errorSum + error : 0;

    if (lastRequest < 0 || systemTime - lastRequest > maxGapSeconds) {
        next -= error;
        requests = 1;
    } else if (oneSidedErrors == enoughErrors) {
        next -= errorSum / enoughErrors;
        oneSidedErrors = 0;
        errorSum = 0;
    } else {
        ahead += error * std::max(0.02, 1.0 / ++requests);
    }
    lastRequest = systemTime;
}
