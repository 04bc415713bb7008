// Small questions and reports to the web port of the login server, and to other plain web servers.
#pragma once

#include "engine/network/http.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace httpService {

// The address must begin with "http://". The callback hears every end; who needs to know whether the server
// took it asks `isOk`.
void request(const std::string& url, Http::Completion callback = {});

// Tells the web port about an event: "/buy_event", and what belongs to it. Nothing is sent where the game has
// no servers.
using Fields = std::vector<std::pair<std::string_view, std::string>>;
void report(std::string_view path, const Fields& fields, Http::Completion callback = {});
bool hasServers();

} // namespace httpService
