// A number by which damaged content can be recognised: other content practically always has another number.
#pragma once

#include <cstdint>
#include <string_view>

uint32_t checksum(std::string_view content);
