#include "engine/data/Gzip.h"

#include <zlib.h>

namespace {

constexpr int withGzipHead = 15 + 16;

z_stream StreamOver(std::string_view bytes) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());
    return stream;
}

}  // namespace

std::string Gzip(std::string_view bytes) {
    z_stream stream = StreamOver(bytes);
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, withGzipHead, 8, Z_DEFAULT_STRATEGY);
    std::string out(deflateBound(&stream, stream.avail_in), '\0');
    stream.next_out = reinterpret_cast<Bytef*>(out.data());
    stream.avail_out = static_cast<uInt>(out.size());
    deflate(&stream, Z_FINISH);
    out.resize(stream.total_out);
    deflateEnd(&stream);
    return out;
}

std::optional<std::string> Gunzip(std::string_view bytes, size_t most) {
    z_stream stream = StreamOver(bytes);
    inflateInit2(&stream, withGzipHead);
    std::string out;
    int state = Z_OK;
    while (state == Z_OK && out.size() <= most) {
        std::array<char, 64 << 10> piece;
        stream.next_out = reinterpret_cast<Bytef*>(piece.data());
        stream.avail_out = piece.size();
        state = inflate(&stream, Z_NO_FLUSH);
        out.append(piece.data(), piece.size() - stream.avail_out);
    }
    inflateEnd(&stream);
    if (state != Z_STREAM_END || out.size() > most) return {};
    return out;
}
