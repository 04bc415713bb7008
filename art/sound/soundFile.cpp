/*
 * Writes samples into files: one channel as uncompressed WAV, or two as Ogg Vorbis. Both functions
 * create an OutputFile, which makes the folder, and push the bytes through it in the order in
 * which they stand in the file. Failures while opening or writing stay recorded in the stream, and
 * close() turns them into an exception, so it has to be called last.
 */
#include "art/sound/soundFile.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <stdexcept>

namespace {
class OutputFile {
public:
    explicit OutputFile(const std::filesystem::path& usedPath) : path(usedPath) {
        std::filesystem::create_directories(path.parent_path());
        stream.open(path, std::ios::binary);
    }
    void write(const void* bytes, long count) { stream.write(static_cast<const char*>(bytes), count); }
    // The lowest byte comes first, as WAV demands. 22050 is 0x5622, so with four bytes it becomes
    // 22 56 00 00.
    void write(std::uint32_t number, int bytes) {
        for (int i = 0; i < bytes; ++i)
            stream.put(static_cast<char>(number >> (8 * i) & 255));
    }
    void close() {
        stream.close();
        if (!stream)
            throw std::runtime_error("cannot write " + path.string());
    }

private:
    std::filesystem::path path;
    std::ofstream stream;
};

void write(OutputFile& file, const ogg_page& page) {
    file.write(page.header, page.header_len);
    file.write(page.body, page.body_len);
}
} // namespace

void writeWav(const std::filesystem::path& file, const std::vector<float>& samples, int rate) {
    OutputFile out(file);
    const auto bytes = static_cast<std::uint32_t>(samples.size() * 2);
    out.write("RIFF", 4);
    out.write(36 + bytes, 4);
    out.write("WAVEfmt ", 8);
    out.write(16, 4);
    out.write(1, 2); // uncompressed samples
    out.write(1, 2); // one channel
    out.write(rate, 4);
    out.write(rate * 2, 4);
    out.write(2, 2);
    out.write(16, 2);
    out.write("data", 4);
    out.write(bytes, 4);
    // A negative number wraps to a large unsigned one, whose lowest two bytes are the right 16-bit
    // value: -1 becomes -32767, written as 01 80. The samples have to be from -1 to 1, as larger
    // ones would wrap to the other sign.
    for (const float sample : samples)
        out.write(static_cast<std::uint32_t>(std::lround(sample * 32767)), 2);
    out.close();
}

void writeOgg(const std::filesystem::path& file, const std::vector<float>& left,
              const std::vector<float>& right, int rate) {
    constexpr float QUALITY = 0.5f; // from 0 to 1
    OutputFile out(file);
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, rate, QUALITY) != 0)
        throw std::runtime_error("cannot pack " + file.string());
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    ogg_packet packet;
    ogg_packet head[3];
    vorbis_analysis_headerout(&state, &comment, &head[0], &head[1], &head[2]);
    for (ogg_packet& part : head)
        ogg_stream_packetin(&stream, &part);
    ogg_page page;
    // The sound has to begin on a new page.
    while (ogg_stream_flush(&stream, &page) != 0)
        write(out, page);

    constexpr std::size_t MOST = 4096;
    std::size_t start = 0;
    std::size_t count = 0;
    // 10000 samples take four rounds: 4096, 4096, 1808 and 0. `right` is read with the counts of
    // `left`, so it needs as many samples.
    do {
        // The last round has no samples, which ends the stream.
        count = std::min(MOST, left.size() - start);
        float** const buffer = vorbis_analysis_buffer(&state, MOST);
        std::copy_n(left.begin() + static_cast<long>(start), count, buffer[0]);
        std::copy_n(right.begin() + static_cast<long>(start), count, buffer[1]);
        vorbis_analysis_wrote(&state, static_cast<int>(count));
        // A round of samples can fill no block, one or several, and a packet need not complete a
        // page. That is why everything ready is fetched before more samples are added.
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            while (vorbis_bitrate_flushpacket(&state, &packet) != 0) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page) != 0)
                    write(out, page);
            }
        }
        start += count;
    } while (count > 0);
    // The block is cleared before the state, and the state before `info`, because each refers to
    // the next.
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    out.close();
}
