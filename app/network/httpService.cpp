#include "app/network/httpService.h"

#include "app/boot/environment.h"
#include "engine/engine.h"

#include <fmt/format.h>

void httpService::request(const std::string& url, Http::Completion callback) {
    require(url.starts_with("http://"), url + " must prefix by http://");
    engine().http.getDetached({.url = url}, std::move(callback));
}

bool httpService::hasServers() {
    return !environment().gsinfoIp.empty();
}

void httpService::report(std::string_view path, const Fields& fields, Http::Completion callback) {
    if (!hasServers())
        return;
    std::string url =
        fmt::format("http://{}:{}{}", environment().gsinfoIp, environment().gcExternalWebPort, path);
    for (char separator = '?'; const auto& [key, value] : fields)
        url += fmt::format("{}{}={}", std::exchange(separator, '&'), key, value);
    request(url, std::move(callback));
}
