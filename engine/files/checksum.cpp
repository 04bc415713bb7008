#include "engine/files/checksum.h"

#include <zlib.h>

uint32_t checksum(std::string_view content) {
    return static_cast<uint32_t>(
        crc32_z(0, reinterpret_cast<const unsigned char*>(content.data()), content.size()));
}
