#pragma once

#include <memory>

#include "framework/extras/io/bitset.h"
#include "framework/extras/io/serializer.h"

namespace Veltrane {

/// Writes an object as a diff against an older version that the reader still has.
template <class T>
class IDiffWriteSerializer : public virtual IWriteSerializer<T> {
 public:
  using IWriteSerializer<T>::Serialize;
  /// Sets one flag for each field that can change, in order; see Bitset::SetDiff.
  virtual void Compare(const T& newObject, const T& oldObject, Bitset& dirty) = 0;
  /// Writes the fields whose flag is set, in the same order.
  virtual void Serialize(const T& newObject, const T& oldObject, IWriter& writer, Bitset& dirty) = 0;
};

/// Applies such a diff to the old object, in place or as a new object.
template <class T>
class IDiffReadParser : public virtual IReadParser<T> {
 public:
  using IReadParser<T>::Parse;
  virtual std::shared_ptr<T> Parse(const std::shared_ptr<T>& oldObject, IReader& reader, Bitset& dirty) = 0;
  /// How many flags Compare sets.
  virtual int GetDirtyBitsSize(const T& object) = 0;
};

class DiffWriteSerializerExtensions {
 public:
  /// Writes the flags, then the changed fields. `dirty` must be empty.
  template <class T>
  static void Serialize(IDiffWriteSerializer<T>& serializer, const T& newObject, const T& oldObject, IWriter& writer,
                        Bitset& dirty) {
    serializer.Compare(newObject, oldObject, dirty);
    dirty.Reset();
    dirty.Write(writer);
    serializer.Serialize(newObject, oldObject, writer, dirty);
  }
  template <class T>
  static void Serialize(IDiffWriteSerializer<T>& serializer, const T& newObject, const T& oldObject, IWriter& writer,
                        float epsilon) {
    Bitset dirty(epsilon);
    Serialize(serializer, newObject, oldObject, writer, dirty);
  }
};

class DiffReadParserExtensions {
 public:
  template <class T>
  static std::shared_ptr<T> Parse(IDiffReadParser<T>& parser, const std::shared_ptr<T>& oldObject, IReader& reader) {
    Bitset dirty;
    dirty.Read(reader, parser.GetDirtyBitsSize(*oldObject));
    return parser.Parse(oldObject, reader, dirty);
  }
};

}  // namespace Veltrane
