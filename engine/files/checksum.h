// Tells damage from a whole file: another content has another number, for all that a broken disk can do.
#pragma once

#include <cstdint>
#include <string_view>

uint32_t checksum(std::string_view content);
