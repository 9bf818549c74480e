/*
 * Defines how whole objects are written and parsed, with ready implementations for types that
 * serialize themselves. Those parsers first obtain an object, newly made or from a pool, and then
 * let Deserialize fill it. The list helpers add a count and run a serializer or parser once per
 * element, leaving the format of each element to it.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <stdexcept>
#include <vector>

#include "framework/extras/io/io_extensions.h"
#include "framework/util/pool/object_pool_utils.h"

namespace Veltrane {

/// Writes whole objects of a class, or anything derived from it.
template <class T>
class IWriteSerializer {
 public:
  virtual ~IWriteSerializer() = default;
  virtual void Serialize(const T& object, IWriter& writer) = 0;
};

/// Reads what the serializer of the same class wrote.
template <class T>
class IReadParser {
 public:
  virtual ~IReadParser() = default;
  virtual std::shared_ptr<T> Parse(IReader& reader) = 0;
};

// ---------------------------------------------------------------- objects that write themselves

template <class T>
class NetworkShareableSerializer final : public IWriteSerializer<T> {
 public:
  void Serialize(const T& object, IWriter& writer) override { object.Serialize(writer); }
};

template <class T>
class NetworkShareableParser final : public IReadParser<T> {
 public:
  // Creates exactly a T, whatever class was written. A derived object whose Serialize adds fields
  // would leave them unread, and the next read would start there. If Deserialize throws, the
  // shared pointer frees the object.
  std::shared_ptr<T> Parse(IReader& reader) override {
    auto object = std::make_shared<T>();
    object->Deserialize(reader);
    return object;
  }
};

/// Takes the objects from a pool, which may be null.
template <class T>
class NetworkShareableObjectParser final : public IReadParser<T> {
 public:
  explicit NetworkShareableObjectParser(IObjectPool* pool) : _pool(pool) {}
  std::shared_ptr<T> Parse(IReader& reader) override {
    std::shared_ptr<T> object = ObjectPoolUtils::Spawn<T>(_pool);
    // Runs on whatever Spawn returned; nothing else here resets the object, so fields that
    // Deserialize skips keep the values they came with.
    object->Deserialize(reader);
    return object;
  }

 private:
  // Not owned: a pool that is given must outlive the parser.
  IObjectPool* _pool;
};

/// Shortcuts that need no parser or serializer object.
class ShareableExtensions {
 public:
  template <class T>
  static std::shared_ptr<T> Read(IReader& reader) {
    // The parser is a temporary, which is fine because the result is owned by the returned
    // pointer.
    return NetworkShareableParser<T>().Parse(reader);
  }
  template <class T>
  static std::shared_ptr<T> Read(IReader& reader, IObjectPool* pool) {
    return NetworkShareableObjectParser<T>(pool).Parse(reader);
  }
  template <class T>
  static void Write(IWriter& writer, const T& object) {
    object.Serialize(writer);
  }
};

// ---------------------------------------------------------------- many objects

class WriteSerializerExtensions {
 public:
  template <class T>
  static void SerializeList(IWriteSerializer<T>& serializer, const std::vector<std::shared_ptr<T>>& list,
                            IWriter& writer) {
    IWriterExtensions::WriteList(writer, list, [&](const auto& object, IWriter& to) {
      // The count and the earlier elements are already written at this point. For a list of one
      // object and a null, the writer holds 2 and the first object when this throws, so that
      // output should be discarded.
      if (!object) throw std::invalid_argument("An element of the list is null");
      serializer.Serialize(*object, to);
    });
  }
};

class ReadParserExtensions {
 public:
  template <class T>
  static std::vector<std::shared_ptr<T>> ReadList(IReadParser<T>& parser, IReader& reader) {
    // The count is checked there, so a negative one throws std::length_error before the parser is
    // called.
    return IReaderExtensions::ReadList(reader, [&](IReader& from) { return parser.Parse(from); });
  }
  /// Reads objects until the end of the data.
  template <class T>
  static std::vector<std::shared_ptr<T>> ReadCompleteList(IReadParser<T>& parser, IReader& reader) {
    return IReaderExtensions::ReadCompleteList(reader, [&](IReader& from) { return parser.Parse(from); });
  }
};

}  // namespace Veltrane
