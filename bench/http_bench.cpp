// Bodies beside zlib and lz4 called directly; a downloaded language file beside zlib and a plain JSON parse.
#include <benchmark/benchmark.h>
#include <lz4.h>
#include <rapidjson/document.h>
#include <zlib.h>

#include <random>
#include <unordered_map>

#include "framework/platform/locale/download/language_file.h"
#include "framework/platform/network/http_encoding.h"

namespace {

using Veltrane::HttpEncoding;

// Makes an array of objects with a single entry, such as [{"screen_text_0":"find the
// "},{"screen_text_1":"…"}]. The generator starts from the same seed at each call, so equal counts
// give equal text.
std::string LanguageJson(int texts) {
  constexpr const char* kWords[] = {"word", "puzzle", "find",  "the",   "letters", "level", "{0}",  "coins",
                                    "your", "next",   "bonus", "wheel", "play",    "again", "hint", "a"};
  std::mt19937 random(1);
  std::string json = "[";
  for (int i = 0; i < texts; ++i) {
    // Doubled braces come out of Format as single ones. The first object gets no comma in front.
    json += Engine::Format("{0}{{\"screen_text_{1}\":\"", i ? "," : "", i);
    // Two to ten words, as random() % 9 is 0 to 8. They are appended and not formatted, so the
    // word "{0}" stays as it is.
    for (unsigned words = 2 + random() % 9; words > 0; --words)
      json.append(kWords[random() % std::size(kWords)]) += ' ';
    json += "\"}";
  }
  return json + "]";
}

// Built at the first call, which the benchmarks make before their timed loops. The cut at
// 1,048,576 bytes breaks the JSON off in the middle, so this body is for packing and unpacking,
// not for parsing.
const std::string& Megabyte() {
  static const std::string body = LanguageJson(25'000).substr(0, 1 << 20);
  return body;
}

// zlib's stream takes pointers to mutable bytes even for input, which it only reads. Where the
// result is written to, the string itself must not be const, as with the local buffers here.
Bytef* Bytes(const std::string& text) {
  return reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
}

// The caller must know the plain size: the buffer has this length from the start, and inflate
// writes no further.
std::string Gunzip(const std::string& packed, std::size_t size) {
  std::string plain(size, '\0');
  // The fields left out become zero, which makes zlib use its own allocator.
  z_stream stream{Bytes(packed), static_cast<uInt>(packed.size()), 0, Bytes(plain), static_cast<uInt>(size)};
  // Adding 16 to the window bits makes zlib expect a gzip header and trailer in place of its own
  // format.
  inflateInit2(&stream, MAX_WBITS + 16);
  // Z_FINISH suits a single call, since the whole input and the room for the whole output are
  // there.
  inflate(&stream, Z_FINISH);
  inflateEnd(&stream);
  return plain;
}

void Pack(benchmark::State& state, const char* encoding) {
  const std::string& body = Megabyte();
  for (auto _ : state) benchmark::DoNotOptimize(HttpEncoding::Encode(body, encoding));
}

void Unpack(benchmark::State& state, const char* encoding) {
  const std::string packed = HttpEncoding::Encode(Megabyte(), encoding);
  for (auto _ : state) benchmark::DoNotOptimize(HttpEncoding::Decode(packed, encoding));
}

void PackWithZlib(benchmark::State& state) {
  const std::string& body = Megabyte();
  for (auto _ : state) {
    // compressBound covers zlib's own wrapper; 18 more bytes make room for a plain gzip header of
    // 10 and trailer of 8, so one deflate call can finish.
    std::string packed(compressBound(body.size()) + 18, '\0');
    z_stream stream{Bytes(body), static_cast<uInt>(body.size()), 0, Bytes(packed), static_cast<uInt>(packed.size())};
    deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, MAX_WBITS + 16, 8, Z_DEFAULT_STRATEGY);
    deflate(&stream, Z_FINISH);
    deflateEnd(&stream);
    benchmark::DoNotOptimize(packed);
  }
}

void UnpackWithZlib(benchmark::State& state) {
  const std::string packed = HttpEncoding::Encode(Megabyte(), HttpEncoding::Gzip);
  for (auto _ : state) benchmark::DoNotOptimize(Gunzip(packed, Megabyte().size()));
}

void PackWithLz4(benchmark::State& state) {
  const std::string& body = Megabyte();
  for (auto _ : state) {
    std::string packed(LZ4_compressBound(body.size()), '\0');
    benchmark::DoNotOptimize(LZ4_compress_default(body.data(), packed.data(), body.size(), packed.size()));
  }
}

void UnpackWithLz4(benchmark::State& state) {
  // LZ4_decompress_safe takes a bare block, so the 8 bytes that Encode puts in front of it are cut
  // off.
  const std::string block = HttpEncoding::Encode(Megabyte(), HttpEncoding::LZ4).substr(8);
  for (auto _ : state) {
    std::string plain(Megabyte().size(), '\0');
    benchmark::DoNotOptimize(LZ4_decompress_safe(block.data(), plain.data(), block.size(), plain.size()));
  }
}

void ReadTexts(benchmark::State& state) {
  const std::string packed = HttpEncoding::Encode(LanguageJson(5000), HttpEncoding::Gzip);
  for (auto _ : state)
    benchmark::DoNotOptimize(Veltrane::LanguageFile::Parse(HttpEncoding::Decode(packed, HttpEncoding::Gzip)));
}

void ReadTextsWithRapidJson(benchmark::State& state) {
  const std::string json = LanguageJson(5000), packed = HttpEncoding::Encode(json, HttpEncoding::Gzip);
  for (auto _ : state) {
    rapidjson::Document document;
    // The unpacked text is a temporary that lives to the end of this statement. That is enough,
    // because Parse copies the strings into the document.
    document.Parse(Gunzip(packed, json.size()).c_str());
    std::unordered_map<std::string, std::string> table;
    // LanguageJson puts one member into each object, so the first one is the whole entry.
    for (const auto& entry : document.GetArray())
      table[entry.MemberBegin()->name.GetString()] = entry.MemberBegin()->value.GetString();
    benchmark::DoNotOptimize(table);
  }
}

BENCHMARK_CAPTURE(Pack, gzip, HttpEncoding::Gzip)->Name("gzip 1 MB");
BENCHMARK(PackWithZlib)->Name("gzip 1 MB/zlib");
BENCHMARK_CAPTURE(Unpack, gzip, HttpEncoding::Gzip)->Name("gunzip 1 MB");
BENCHMARK(UnpackWithZlib)->Name("gunzip 1 MB/zlib");
BENCHMARK_CAPTURE(Pack, lz4, HttpEncoding::LZ4)->Name("lz4 pack 1 MB");
BENCHMARK(PackWithLz4)->Name("lz4 pack 1 MB/lz4");
BENCHMARK_CAPTURE(Unpack, lz4, HttpEncoding::LZ4)->Name("lz4 unpack 1 MB");
BENCHMARK(UnpackWithLz4)->Name("lz4 unpack 1 MB/lz4");
BENCHMARK(ReadTexts)->Name("5000 gzipped texts");
BENCHMARK(ReadTextsWithRapidJson)->Name("5000 gzipped texts/zlib and RapidJSON");

}  // namespace
