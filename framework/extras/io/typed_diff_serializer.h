/*
 * Chooses a serializer or parser for a polymorphic object at run time, for whole objects and for
 * diffs against an older one. Register wraps a serializer or parser of one class into type-erased
 * functions, filed under the class and its code. Writing finds the code by class and puts it
 * before the data; reading takes the code first and finds the handler by it. Both sides must
 * therefore give a class the same code.
 */
#pragma once

#include <functional>
#include <memory>
#include <stdexcept>

#include "engine/object/object.h"
#include "framework/extras/io/diff_serializer.h"
#include "framework/extras/io/type_codes.h"

namespace Veltrane {

namespace Detail {

// Both functions return false, with nothing written, when an object is not of the registered
// class. A null code means that the data goes out without one.
template <class T>
struct DiffWriteHandler {
  std::function<bool(const T&, const std::uint8_t* code, IWriter&)> Whole;
  std::function<bool(const T& newObject, const T& oldObject, const std::uint8_t* code, IWriter&, float epsilon)>
      Changes;
};

// Has no way to report a refusal by its return value: Changes throws when the old object does not
// fit.
template <class T>
struct DiffReadHandler {
  std::function<std::shared_ptr<T>(IReader&)> Whole;
  std::function<std::shared_ptr<T>(std::shared_ptr<T> oldObject, IReader&)> Changes;
};

}  // namespace Detail

/// Like TypedWriteSerializer, but can also write a diff against an older object of the same class. The "Typed" forms
/// use the given class, not the object's dynamic one. On failure nothing is written: "Try" forms return false, the
/// others throw std::logic_error.
template <class T = Engine::Object>
class TypedDiffWriteSerializer : public IDiffWriteSerializer<T>, public TypeCodes<Detail::DiffWriteHandler<T>> {
 public:
  // Both lambdas share ownership of the serializer, so it lives as long as the handler does. If
  // two classes are registered under one code, both keep the code but the later handler serves it,
  // which is why each handler checks the class of what it is given.
  template <class K>
  void Register(std::uint8_t code, std::shared_ptr<IDiffWriteSerializer<K>> serializer) {
    Detail::DiffWriteHandler<T> handler;
    handler.Whole = [serializer](const T& object, const std::uint8_t* shown, IWriter& writer) {
      // The cast comes before the code is written, so that a refusal leaves the writer untouched.
      const K* known = Detail::CastCoded<const K>(&object);
      if (!known) return false;
      if (shown) writer.Write(*shown);
      serializer->Serialize(*known, writer);
      return true;
    };
    handler.Changes = [serializer](const T& newObject, const T& oldObject, const std::uint8_t* shown, IWriter& writer,
                                   float epsilon) {
      // Both objects must pass, since the serializer compares them as K.
      const K *newKnown = Detail::CastCoded<const K>(&newObject), *oldKnown = Detail::CastCoded<const K>(&oldObject);
      if (!newKnown || !oldKnown) return false;
      if (shown) writer.Write(*shown);
      DiffWriteSerializerExtensions::Serialize(*serializer, *newKnown, *oldKnown, writer, epsilon);
      return true;
    };
    this->Assign(typeid(K), code, std::move(handler));
  }

  bool TrySerializeTyped(const T& object, std::type_index type, IWriter& writer, bool writeCode = true) {
    const auto code = this->FindCode(type);
    const auto* handler = this->Find(code);
    // A handler is found only for a code that has a value, so the code can be dereferenced here.
    return handler && handler->Whole(object, writeCode ? &*code : nullptr, writer);
  }
  bool TrySerializeTyped(const T& newObject, std::type_index newType, const T& oldObject, std::type_index oldType,
                         IWriter& writer, float epsilon, bool writeCode = true) {
    const auto code = this->FindCode(newType);
    // Different classes pass if they share a code; Changes then still checks both objects. If
    // neither class is registered, the two empty codes are equal, but Find returns null for an
    // empty code and the result is false.
    const auto* handler = oldType == newType || code == this->FindCode(oldType) ? this->Find(code) : nullptr;
    return handler && handler->Changes(newObject, oldObject, writeCode ? &*code : nullptr, writer, epsilon);
  }
  bool TrySerialize(const T& object, IWriter& writer, bool writeCode = true) {
    // For a polymorphic T, typeid of a reference names the object's actual class, not T.
    return TrySerializeTyped(object, typeid(object), writer, writeCode);
  }
  bool TrySerialize(const T& newObject, const T& oldObject, IWriter& writer, float epsilon, bool writeCode = true) {
    return TrySerializeTyped(newObject, typeid(newObject), oldObject, typeid(oldObject), writer, epsilon, writeCode);
  }

  // The reader of raw data must learn the code elsewhere and pass it to a Parse or TryParse that
  // takes one.
  bool TrySerializeRaw(const T& object, IWriter& writer) { return TrySerialize(object, writer, false); }
  bool TrySerializeRaw(const T& newObject, const T& oldObject, IWriter& writer, float epsilon) {
    return TrySerialize(newObject, oldObject, writer, epsilon, false);
  }

  void SerializeTyped(const T& object, std::type_index type, IWriter& writer) {
    Check(TrySerializeTyped(object, type, writer));
  }
  void SerializeTyped(const T& newObject, std::type_index newType, const T& oldObject, std::type_index oldType,
                      IWriter& writer, const Bitset& dirty) {
    Check(TrySerializeTyped(newObject, newType, oldObject, oldType, writer, dirty.Epsilon));
  }
  void Serialize(const T& object, IWriter& writer) override { Check(TrySerialize(object, writer)); }
  // Only the epsilon is taken from the set; its flags are neither read nor changed here.
  void Serialize(const T& newObject, const T& oldObject, IWriter& writer, Bitset& dirty) override {
    Check(TrySerialize(newObject, oldObject, writer, dirty.Epsilon));
  }
  void SerializeRaw(const T& object, IWriter& writer) { Check(TrySerializeRaw(object, writer)); }
  void SerializeRaw(const T& newObject, const T& oldObject, IWriter& writer, const Bitset& dirty) {
    Check(TrySerializeRaw(newObject, oldObject, writer, dirty.Epsilon));
  }

  /// A no-op: each object's own serializer sets the flags.
  void Compare(const T&, const T&, Bitset&) override {}

 private:
  static void Check(bool isWritten) {
    if (!isWritten) throw std::logic_error("No valid serializer found");
  }
};

/// Reads what a TypedDiffWriteSerializer wrote. Throws std::logic_error for an unknown code, or for a diff against an
/// object of another class.
template <class T = Engine::Object>
class TypedDiffReadParser : public IDiffReadParser<T>, public TypeCodes<Detail::DiffReadHandler<T>> {
 public:
  // K must be convertible to T, as the parsed object is handed on as a shared pointer to T.
  template <class K>
  void Register(std::uint8_t code, std::shared_ptr<IDiffReadParser<K>> parser) {
    Detail::DiffReadHandler<T> handler;
    handler.Whole = [parser](IReader& reader) { return parser->Parse(reader); };
    handler.Changes = [parser](std::shared_ptr<T> oldObject, IReader& reader) {
      K* known = Detail::CastCoded<K>(oldObject.get());
      // A null old object also fails here, because its cast gives null. The parser has read
      // nothing yet, though the code may already be consumed.
      Check(known != nullptr);
      // This pointer shares ownership with the old object but points to its K part, so no second
      // owner arises. The cast has to be done before oldObject is moved from.
      return DiffReadParserExtensions::Parse(*parser, std::shared_ptr<K>(std::move(oldObject), known), reader);
    };
    this->Assign(typeid(K), code, std::move(handler));
  }

  // False means an unknown code: the object is then null and nothing was read. True says only that
  // a handler ran.
  bool TryParse(std::uint8_t code, IReader& reader, std::shared_ptr<T>& object) {
    const auto* handler = this->Find(code);
    object = handler ? handler->Whole(reader) : nullptr;
    return handler;
  }
  // Returns false for an unknown code, but an old object of the wrong class still throws from
  // Changes.
  bool TryParse(std::uint8_t code, const std::shared_ptr<T>& oldObject, IReader& reader, std::shared_ptr<T>& object) {
    const auto* handler = this->Find(code);
    object = handler ? handler->Changes(oldObject, reader) : nullptr;
    return handler;
  }

  std::shared_ptr<T> Parse(std::uint8_t code, IReader& reader) {
    std::shared_ptr<T> object;
    Check(TryParse(code, reader, object));
    return object;
  }
  // Does not go through TryParse, whose const reference would force a copy: here the caller's
  // share can be moved all the way to the parser.
  std::shared_ptr<T> Parse(std::uint8_t code, std::shared_ptr<T> oldObject, IReader& reader) {
    const auto* handler = this->Find(code);
    Check(handler);
    return handler->Changes(std::move(oldObject), reader);
  }
  std::shared_ptr<T> Parse(IReader& reader) override { return Parse(reader.ReadByte(), reader); }
  std::shared_ptr<T> Parse(const std::shared_ptr<T>& oldObject, IReader& reader) {
    return Parse(reader.ReadByte(), oldObject, reader);
  }
  // The set is ignored, as the data holds no flags between the code and what the object's own
  // serializer wrote.
  std::shared_ptr<T> Parse(const std::shared_ptr<T>& oldObject, IReader& reader, Bitset&) override {
    return Parse(oldObject, reader);
  }
  // Zero, because this level adds no flags of its own.
  int GetDirtyBitsSize(const T&) override { return 0; }
  /// By code.
  const auto& Parsers() const { return this->Handlers(); }

 private:
  static void Check(bool isFound) {
    if (!isFound) throw std::logic_error("No valid parser found");
  }
};

}  // namespace Veltrane
