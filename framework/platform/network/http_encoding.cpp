/*
 * Packs and unpacks HTTP bodies with zlib and LZ4. Encode and Decode pick the codec by name:
 * deflate and gzip share one zlib path and differ in the window argument, while an LZ4 block gets
 * a header with two lengths. Large zlib bodies are measured before the output grows to hold them.
 * Whatever a codec throws while decoding leaves Decode inside an HttpDecodingException.
 */
#include "framework/platform/network/http_encoding.h"

#define ZLIB_CONST
#include <lz4.h>
#include <zlib.h>

#include <algorithm>
#include <memory>

namespace Veltrane {

namespace {

// zlib reads the format from the window bits: negative means raw deflate, plain means a zlib
// header, and 16 more means gzip.
constexpr int kRawWindow = -MAX_WBITS, kZlibWindow = MAX_WBITS, kGzipWindow = MAX_WBITS + 16;
constexpr std::size_t kLz4HeaderSize = 8;
/// Up to here a buffer simply grows; a larger body is measured first.
constexpr std::size_t kUnmeasuredSize = 4 << 20;

using StreamEnd = std::unique_ptr<z_stream, int (*)(z_stream*)>;

// Goes from the last byte down, so 2c 01 00 00 gives 300. The caller makes sure that there are
// four bytes.
std::size_t ReadLength(std::string_view bytes) {
  std::size_t length = 0;
  for (int at = 3; at >= 0; --at) length = length << 8 | static_cast<unsigned char>(bytes[at]);
  return length;
}

void WriteLength(char* bytes, std::size_t length) {
  for (int at = 0; at < 4; ++at) bytes[at] = static_cast<char>(length >> 8 * at);
}

void SetInput(z_stream& stream, std::string_view data) {
  stream.next_in = reinterpret_cast<const Bytef*>(data.data());
  stream.avail_in = static_cast<uInt>(data.size());
}

void SetOutput(z_stream& stream, char* buffer, std::size_t size) {
  stream.next_out = reinterpret_cast<Bytef*>(buffer);
  stream.avail_out = static_cast<uInt>(size);
}

std::string DeflateAll(std::string_view data, int window) {
  z_stream stream{};
  if (deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, window, 8, Z_DEFAULT_STRATEGY) != Z_OK)
    throw std::bad_alloc();
  // Frees zlib's state on every way out, the throws included.
  const StreamEnd end(&stream, &deflateEnd);
  // Room for the worst case, so that the single deflate call below can reach the end. The bound
  // depends on the settings above, hence it is asked for after them.
  std::string packed(deflateBound(&stream, data.size()), '\0');
  SetInput(stream, data);
  SetOutput(stream, packed.data(), packed.size());
  if (deflate(&stream, Z_FINISH) != Z_STREAM_END) throw std::runtime_error("The body cannot be compressed");
  packed.resize(stream.total_out);
  return packed;
}

/// False when the buffer is full before the end.
bool InflateInto(z_stream& stream, char* buffer, std::size_t size) {
  SetOutput(stream, buffer, size);
  const int status = inflate(&stream, Z_FINISH);
  if (status == Z_STREAM_END) return true;
  // The same status has two causes. With no output room left, the caller may grow the buffer and
  // go on; with room left, the input has run out too early.
  if (status == Z_BUF_ERROR && stream.avail_out == 0) return false;
  throw std::runtime_error(stream.msg ? stream.msg : "the data is cut off");
}

/// The size that a stream will end with, at most `limit`; runs a copy of it into a scratch buffer.
std::size_t Measure(z_stream& original, std::size_t limit) {
  z_stream stream{};
  // The original keeps its position, so that InflateAll can go on with it. The copy takes
  // total_out along, so the result includes the bytes already written.
  if (inflateCopy(&stream, &original) != Z_OK) throw std::bad_alloc();
  const StreamEnd end(&stream, &inflateEnd);
  std::string scratch(64 << 10, '\0');
  for (bool isDone = false; !isDone;) {
    isDone = InflateInto(stream, scratch.data(), scratch.size());
    // Tested after each 64 KiB, so an oversized body is given up soon after it passes the limit.
    if (stream.total_out > limit) throw std::length_error("the body is too large");
  }
  return stream.total_out;
}

std::string InflateAll(std::string_view data, int window, std::size_t likelySize) {
  z_stream stream{};
  if (inflateInit2(&stream, window) != Z_OK) throw std::bad_alloc();
  const StreamEnd end(&stream, &inflateEnd);
  SetInput(stream, data);
  // The hint may be wrong: it is capped here and the buffer grows when needed. The extra byte lets
  // a correct hint finish without growing, and keeps the size above 0, which doubling needs.
  std::string plain(std::min(likelySize, kUnmeasuredSize) + 1, '\0');
  std::size_t size = 0;  // of the members before this one
  while (true) {
    while (!InflateInto(stream, plain.data() + size + stream.total_out, plain.size() - size - stream.total_out)) {
      // From a hint of 0 the buffer goes 1, 2, 4 and so on up to 4 MiB, and then straight to the
      // measured size. The limit passed on is what earlier members have left over, so it holds for
      // all of them together.
      plain.resize(plain.size() < kUnmeasuredSize ? 2 * plain.size()
                                                  : size + Measure(stream, HttpEncoding::MaxDecodedSize - size) + 1);
    }
    size += stream.total_out;
    if (stream.avail_in == 0) break;
    if (window != kGzipWindow) throw std::runtime_error("there is data behind the end");
    // Sets total_out back to 0, which is why size keeps the sum; the input position stays behind
    // the finished member.
    inflateReset(&stream);  // a gzip file may have several members
  }
  plain.resize(size);
  return plain;
}

std::string DecodeGzip(std::string_view data) {
  // A gzip member ends with its plain size in four bytes, low byte first. It serves only as the
  // hint.
  return InflateAll(data, kGzipWindow, data.size() < 4 ? 0 : ReadLength(data.substr(data.size() - 4)));
}

std::string DecodeDeflate(std::string_view data) {
  const auto byte = [data](int at) { return static_cast<unsigned char>(data[at]); };
  // A zlib header has method 8 in its low four bits, a clear top bit, and two bytes that together
  // divide by 31. For 78 9c that is 30876 = 31 * 996. Anything else is read as raw deflate.
  const bool hasZlibHeader = data.size() >= 2 && (byte(0) & 0x8f) == Z_DEFLATED && (byte(0) << 8 | byte(1)) % 31 == 0;
  return InflateAll(data, hasZlibHeader ? kZlibWindow : kRawWindow, 4 * data.size());
}

std::string EncodeLz4(std::string_view data) {
  if (data.size() > LZ4_MAX_INPUT_SIZE) throw std::length_error("The body cannot be compressed");
  const int size = static_cast<int>(data.size()), room = LZ4_compressBound(size);
  const auto block = std::make_unique_for_overwrite<char[]>(room);
  const int blockSize = LZ4_compress_default(data.data(), block.get(), size, room);
  // A block that did not shrink is dropped for the plain bytes, and two equal lengths tell
  // DecodeLz4 so. An empty body is stored this way too, with both lengths 0.
  const std::string_view stored = blockSize > 0 && blockSize < size ? std::string_view(block.get(), blockSize) : data;
  std::string packed(kLz4HeaderSize, '\0');
  WriteLength(&packed[0], data.size());
  WriteLength(&packed[4], stored.size());
  packed += stored;
  return packed;
}

std::string DecodeLz4(std::string_view data) {
  constexpr std::size_t kBestRatio = 255;
  if (data.size() < kLz4HeaderSize) throw std::runtime_error("the header is cut off");
  const std::size_t size = ReadLength(data), stored = ReadLength(data.substr(4));
  data.remove_prefix(kLz4HeaderSize);
  // Checked before memory is taken, as the lengths come from the data. LZ4 cannot unpack to more
  // than 255 times the block, so 4 stored bytes that claim 2000 are refused: they give 1020 at
  // most.
  if (stored > data.size() || stored > size || size > stored * kBestRatio)
    throw std::runtime_error("the lengths do not fit the data");
  if (size > HttpEncoding::MaxDecodedSize) throw std::length_error("the body is too large");
  if (stored == size) return std::string(data.substr(0, size));
  std::string plain(size, '\0');
  if (LZ4_decompress_safe(data.data(), plain.data(), static_cast<int>(stored), static_cast<int>(size)) !=
      static_cast<int>(size)) {
    throw std::runtime_error("the block is corrupt");
  }
  return plain;
}

}  // namespace

// Names must match exactly: "GZIP" is unknown.
bool HttpEncoding::IsCompressed(std::string_view enc) {
  return std::ranges::count(CompressedEncodings, enc);
}

std::string HttpEncoding::Encode(std::string_view data, std::string_view enc) {
  if (enc.empty()) return std::string(data);
  if (!IsCompressed(enc)) throw std::invalid_argument("Unknown encoding.");
  return enc == LZ4 ? EncodeLz4(data) : DeflateAll(data, enc == Gzip ? kGzipWindow : kRawWindow);
}

std::string HttpEncoding::Decode(std::string_view data, std::string_view enc) {
  if (enc.empty()) return std::string(data);
  // Stands outside the try, so that an unknown name is not reported as a broken body.
  if (!IsCompressed(enc)) throw std::invalid_argument("Unknown encoding.");
  try {
    return enc == LZ4 ? DecodeLz4(data) : enc == Gzip ? DecodeGzip(data) : DecodeDeflate(data);
  } catch (const std::exception&) {
    std::throw_with_nested(HttpDecodingException(std::string(enc == LZ4 ? "LZ4" : enc) + " decoding failed"));
  }
}

}  // namespace Veltrane
