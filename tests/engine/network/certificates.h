// Certificates for servers on this machine, and for the authorities that sign them. Each test makes new ones.
#pragma once

#include "tools/servers/serverLoop.h"

#include <string>

// An authority, whose certificate is signed by itself.
Certificate makeAuthority(const std::string& name);
// A certificate for a server with this address, such as "127.0.0.1".
Certificate makeCertificate(const std::string& address, const Certificate& authority);
