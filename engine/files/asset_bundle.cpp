/*
 * Packs named files into one string and reads them back. The writer appends each content in the
 * order of its index entry, and Finish puts the header and index in front. Read checks the whole
 * and cuts the contents apart by their packed sizes alone, as no offsets are stored. Load unpacks
 * an asset when it is asked for and has Resources turn the bytes into an object.
 */
#include "engine/files/asset_bundle.h"

#include <zlib.h>

#include "engine/files/resources.h"
#include "engine/object/console.h"
#include "engine/object/text.h"

namespace Engine {

namespace {

// File format: this magic, the index's size and checksum, the index as JSON, then the contents.
constexpr std::string_view Mark = "bundle1\n";
constexpr std::size_t HeaderSize = 8 + 2 * sizeof(std::uint32_t);
constexpr std::uint64_t LargestRatio = 1032;  // the highest possible compression ratio
constexpr std::uint64_t LargestAsset = 64 << 20;

// Writes the low 32 bits, lowest byte first on any machine: 258 becomes the bytes 2, 1, 0, 0.
void AppendNumber(std::string& bytes, std::size_t number) {
  for (int shift = 0; shift < 32; shift += 8) bytes += static_cast<char>(number >> shift);
}

std::uint32_t NumberAt(std::string_view bytes, std::size_t at) {
  std::uint32_t number = 0;
  for (std::size_t i = 0; i < 4; ++i) number |= std::uint32_t{static_cast<unsigned char>(bytes[at + i])} << (8 * i);
  return number;
}

std::uint32_t ChecksumOf(std::string_view bytes) {
  return static_cast<std::uint32_t>(::crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

}  // namespace

void AssetBundle::Entry::Describe(TypeBuilder<Entry>& type) {
  type.Field("name", &Entry::Name)
      .Field("type", &Entry::Extension)
      .Field("size", &Entry::Size)
      .Field("packed", &Entry::PackedSize)
      .Field("checksum", &Entry::Checksum);
}

std::shared_ptr<AssetBundle> AssetBundle::Open(const Path& file) {
  auto bytes = ReadFile(file);
  return bytes ? Read(std::move(*bytes)) : nullptr;
}

std::shared_ptr<AssetBundle> AssetBundle::Read(std::string bytes) {
  auto bundle = std::make_shared<AssetBundle>();
  // The string takes its final place before any view of it is made. Moving it later could leave
  // the entries' Packed views dangling, since a short string may keep its characters inside
  // itself.
  bundle->_bytes = std::move(bytes);
  std::string_view rest = bundle->_bytes;
  if (!rest.starts_with(Mark) || rest.size() < HeaderSize) return nullptr;
  const std::size_t indexSize = NumberAt(rest, Mark.size());
  const std::uint32_t checksum = NumberAt(rest, Mark.size() + 4);
  rest.remove_prefix(HeaderSize);
  const std::string_view index = rest.substr(0, indexSize);
  // substr silently stops at the end of the data, so a shorter index than announced means a
  // truncated file.
  if (index.size() != indexSize || ChecksumOf(index) != checksum) return nullptr;
  rest.remove_prefix(indexSize);

  std::vector<Entry> entries;
  try {
    RecordReader().Read(Type::Of<std::vector<Entry>>(), &entries, Json::Parse(index));
  } catch (const std::runtime_error&) {
    return nullptr;
  }
  for (Entry& entry : entries) {
    // Dividing avoids a product that could overflow. With 10 packed bytes, a size of 10320 gives
    // 10 and passes, while 11352 gives 11 and is refused.
    if (entry.PackedSize > rest.size() || entry.Size / LargestRatio > entry.PackedSize) return nullptr;
    entry.Packed = rest.substr(0, entry.PackedSize);
    rest.remove_prefix(entry.PackedSize);
    const std::string name = entry.Name + entry.Extension;
    if (!StaysInside(name) || ChecksumOf(entry.Packed) != entry.Checksum) return nullptr;
    // Of two names that differ only in case, emplace keeps the first.
    bundle->_entries.emplace(ToLower(name), std::move(entry));
  }
  // Bytes left over after the last entry also make the bundle invalid.
  return rest.empty() ? bundle : nullptr;
}

std::shared_ptr<AssetRequest> AssetBundle::OpenAsync(const Path& file) {
  return AssetRequest::Begin([file] { return Open(file); });
}

std::string AssetBundle::Unpack(const Entry& entry) {
  if (entry.Size > LargestAsset) throw std::runtime_error("it is larger than 64 MB");
  // Equal sizes are the only mark of uncompressed content, and Add stores contents so that this
  // holds.
  if (entry.Size == entry.PackedSize) return std::string(entry.Packed);
  std::string content(entry.Size, '\0');
  uLongf size = content.size();
  const int result = ::uncompress(reinterpret_cast<Bytef*>(content.data()), &size,
                                  reinterpret_cast<const Bytef*>(entry.Packed.data()), entry.Packed.size());
  if (result != Z_OK || size != entry.Size) throw std::runtime_error("its content does not unpack");
  return content;
}

std::shared_ptr<Object> AssetBundle::Load(std::string_view name, const Type& type) {
  const Resources& resources = Resources::Get();
  // The first extension present in the bundle decides. If that file cannot be read, the result is
  // null and no further extension is tried.
  for (const std::string& extension : resources.ExtensionsOf(type)) {
    const auto found = _entries.find(ToLower(name) + extension);
    if (found == _entries.end()) continue;
    // The type is part of the key because one file may be read as different types. A new key
    // starts with an empty weak pointer, whose lock gives null and so leads to a read.
    std::weak_ptr<Object>& loaded = _loaded[type.Name + ":" + found->first];
    if (auto known = loaded.lock()) return known;
    try {
      const auto read = resources.Read({found->first, Unpack(found->second)}, found->second.Name, type);
      loaded = read;
      return read;
    } catch (const std::exception& error) {
      Console::Error(Format("{0} of a bundle could not be read: {1}", found->first, error.what()));
      return nullptr;
    }
  }
  return nullptr;
}

void AssetBundleWriter::Add(std::string_view file, std::string_view content) {
  if (!StaysInside(file)) throw std::invalid_argument(Format("A bundle cannot have a file named {0}", file));
  const std::string extension = Path(file).extension().string();
  // compressBound is the largest size that compress2 can need. The call then sets size to the
  // bytes really used.
  std::string packed(::compressBound(content.size()), '\0');
  uLongf size = packed.size();
  ::compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(content.data()),
              content.size(), Z_BEST_COMPRESSION);
  packed.resize(size);
  // A tie must also go to the raw bytes: 100 bytes packed into 100 would be taken for uncompressed
  // by Unpack.
  if (packed.size() >= content.size()) packed = content;

  AssetBundle::Entry entry;
  // "ui/Hero.png" is split into "ui/Hero" and ".png"; Read joins them again for its lookup key
  // "ui/hero.png".
  entry.Name = file.substr(0, file.size() - extension.size());
  entry.Extension = extension;
  entry.Size = content.size();
  entry.PackedSize = packed.size();
  entry.Checksum = ChecksumOf(packed);
  _entries.push_back(std::move(entry));
  _packed += packed;
}

std::string AssetBundleWriter::Finish() const {
  const std::string index = WriteRecord(_entries);
  std::string bytes(Mark);
  AppendNumber(bytes, index.size());
  AppendNumber(bytes, ChecksumOf(index));
  return bytes + index + _packed;
}

}  // namespace Engine
