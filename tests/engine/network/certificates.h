// Certificates for servers on this machine, and those who vouch for them, made anew for each test.
#pragma once

#include "tools/servers/serverLoop.h"

#include <string>

// Vouches for itself.
Certificate makeAuthority(const std::string& name);
// For a server at this number, such as "127.0.0.1".
Certificate makeCertificate(const std::string& address, const Certificate& authority);
