// Sends small requests and reports to the login server's web port and to other plain web servers.
#pragma once

#include "engine/network/http.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace httpService {

// The address must begin with "http://". The callback is called on success and on failure; `isOk` tells which
// it was.
void request(const std::string& url, Http::Completion callback = {});

// Reports an event to the web port, such as "/buy_event" with its fields. Does nothing when the game has no
// servers.
using Fields = std::vector<std::pair<std::string_view, std::string>>;
void report(std::string_view path, const Fields& fields, Http::Completion callback = {});
bool hasServers();

} // namespace httpService
