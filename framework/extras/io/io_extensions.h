/*
 * Builds lists and byte arrays from the primitive reads and writes. The counted forms put an int32
 * count first, and the reading side takes exactly that many elements, so both must use matching
 * element functions in the same order. The specific lists and the lists of self-serializing
 * objects all go through the generic ReadList and WriteList.
 */
#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "framework/extras/io/network_shareable.h"

namespace Veltrane {

/// Reads count-prefixed lists and byte arrays. The "Complete" forms read to the end of the data instead.
class IReaderExtensions {
 public:
  static std::string ReadByteArray(IReader& reader) { return reader.ReadBytes(reader.ReadInt32()); }
  // Takes everything that is left, so nothing can follow such an array in the same data.
  static std::string ReadCompleteByteArray(IReader& reader) {
    std::string bytes;
    while (!reader.Finished()) bytes += static_cast<char>(reader.ReadByte());
    return bytes;
  }
  static std::vector<std::int32_t> ReadInt32List(IReader& reader) {
    return ReadList(reader, [](IReader& from) { return from.ReadInt32(); });
  }
  static std::vector<std::string> ReadStringList(IReader& reader) {
    return ReadList(reader, [](IReader& from) { return from.ReadString(); });
  }

  /// Reads a count, then calls `read` that many times.
  template <class Read>
  static std::vector<std::invoke_result_t<Read, IReader&>> ReadList(IReader& reader, const Read& read) {
    const std::int32_t count = reader.ReadInt32();
    // Without this check a negative count would skip the loop and pass for an empty list.
    if (count < 0) throw std::length_error("A list cannot have a negative count");
    std::vector<std::invoke_result_t<Read, IReader&>> list;  // no reserve: the count is untrusted
    for (std::int32_t i = 0; i < count; ++i) list.push_back(read(reader));
    return list;
  }
  // Each call of `read` has to consume something, or Finished never turns true and the loop does
  // not end. If it throws inside an element, the elements read so far are lost with the list.
  template <class Read>
  static std::vector<std::invoke_result_t<Read, IReader&>> ReadCompleteList(IReader& reader, const Read& read) {
    std::vector<std::invoke_result_t<Read, IReader&>> list;
    while (!reader.Finished()) list.push_back(read(reader));
    return list;
  }
  // T needs a default constructor, and its Deserialize must consume exactly what its Serialize
  // wrote, or the next element starts at the wrong place.
  template <class T>
  static std::vector<T> ReadList(IReader& reader) {
    return ReadList(reader, [](IReader& from) {
      T object;
      object.Deserialize(from);
      return object;
    });
  }
};

class IWriterExtensions {
 public:
  static void WriteByteArray(IWriter& writer, std::string_view bytes) {
    WriteByteArray(writer, bytes, static_cast<int>(bytes.size()));
  }
  static void WriteByteArray(IWriter& writer, std::string_view bytes, int length) {
    // For example, a length of 5 with 3 bytes throws here, and the writer has received nothing.
    Detail::Slice(bytes, 0, length);  // validate before writing the count
    writer.Write(length);
    writer.Write(bytes, length);
  }
  static void WriteInt32List(IWriter& writer, const std::vector<std::int32_t>& list) {
    WriteList(writer, list, [](std::int32_t number, IWriter& to) { to.Write(number); });
  }
  static void WriteStringList(IWriter& writer, const std::vector<std::string>& list) {
    WriteList(writer, list, [](const std::string& text, IWriter& to) { to.Write(text); });
  }

  template <class T, class WriteDelegate>
  static void WriteList(IWriter& writer, const std::vector<T>& list, const WriteDelegate& write) {
    // The list {7, 9} becomes the three values 2, 7, 9; an empty one becomes a single 0.
    writer.Write(static_cast<std::int32_t>(list.size()));
    for (const T& item : list) write(item, writer);
  }
  template <class T>
  static void WriteList(IWriter& writer, const std::vector<T>& list) {
    WriteList(writer, list, [](const T& object, IWriter& to) { object.Serialize(to); });
  }
};

}  // namespace Veltrane
