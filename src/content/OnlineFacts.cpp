/*
 * Sends up to two requests and keeps what the answers say: the country and city are saved, the
 * published version is only kept in memory. `Ask()` doesn't wait for the answers, so
 * `NewVersion()` returns an empty text until its answer is here, or for good if the request fails.
 */
#include "content/OnlineFacts.h"

#include "content/ContentServer.h"
#include "core/Switches.h"
#include "core/Version.h"
#include "engine/base/Letters.h"
#include "engine/device/Device.h"
#include "engine/net/Request.h"
#include "engine/store/Records.h"
#include "services/Links.h"

namespace {

struct Answer {
    std::string country, city, version;
    FIELDS(country, city, version)
};

Value<std::string> publishedVersion;

// `take` is a plain function pointer, so the lambdas passed here can't capture anything that might
// be gone when the answer arrives.
void Fetch(const std::string& address, void (*take)(const Answer&)) {
    Request::Get(address,
                 [=](Request& request) {
                     if (request.result != Request::Done) return Log::Info("{}: {}", address, request.error);
                     if (const auto answer = Records::Read<Answer>(request.body, address)) take(*answer);
                 },
                 {.maxLength = 10'000, .timeoutSeconds = 5});
}

bool IsCountry(std::string_view code) {
    return code.size() == 2 && std::ranges::all_of(code, [](char letter) { return letter >= 'A' && letter <= 'Z'; });
}

} // namespace

void OnlineFacts::Ask() {
    if (Links::Exists(Links::Country))
        Fetch(Links::Address(Links::Country), [](const Answer& answer) {
            const auto code = Letters::Upper(answer.country);
            // Without a valid country, the city is ignored too.
            if (!IsCountry(code)) return;
            country = code;
            if (!answer.city.empty()) city = Letters::Lower(answer.city);
        });
    if (Switches::Now().VersionCheck && Links::Exists(Links::Content) && Links::Exists(Links::Shop))
        Fetch(ContentServer::Address("game.json"), [](const Answer& answer) { publishedVersion = answer.version; });
}

std::string OnlineFacts::NewVersion() {
    const auto newest = Version::Read(*publishedVersion);
    // A published version that can't be read counts as no new version.
    const bool isNewer = newest && newest > Version::Read(Device::Version());
    return isNewer && *publishedVersion != *knownVersion ? *publishedVersion : "";
}
