#pragma once

#include <functional>
#include <memory>
#include <stdexcept>

#include "engine/object/type.h"
#include "framework/extras/io/serializer.h"
#include "framework/extras/io/type_codes.h"

namespace Veltrane {

/// Writes polymorphic objects, each prefixed with its type code.
///
///   TypedWriteSerializer<Shape> serializer;
///   serializer.Register<Circle>(1);                                      // it writes itself
///   serializer.Register<Square>(2, std::make_shared<SquareSerializer>());
///   serializer.Serialize(shape, writer);
///
/// "Raw" forms omit the code. For a class without its own serializer nothing is written: Serialize throws
/// std::logic_error, the others return false.
template <class T = Engine::Object>
class TypedWriteSerializer : public IWriteSerializer<T>,
                             public TypeCodes<std::function<bool(const T&, const std::uint8_t* code, IWriter&)>> {
 public:
  template <class K>
  void Register(std::uint8_t code) {
    Register<K>(code, std::make_shared<NetworkShareableSerializer<K>>());
  }
  template <class K>
  void Register(std::uint8_t code, std::shared_ptr<IWriteSerializer<K>> serializer) {
    this->Assign(typeid(K), code, [serializer](const T& object, const std::uint8_t* shown, IWriter& writer) {
      const K* known = dynamic_cast<const K*>(&object);
      if (!known) return false;  // another class that shares K's code
      if (shown) writer.Write(*shown);
      serializer->Serialize(*known, writer);
      return true;
    });
  }

  bool TrySerialize(const T& object, IWriter& writer, bool writeCode = true) {
    const auto code = this->FindCode(typeid(object));
    const auto* handler = this->Find(code);
    return handler && (*handler)(object, writeCode ? &*code : nullptr, writer);
  }
  bool TrySerializeRaw(const T& object, IWriter& writer) { return TrySerialize(object, writer, false); }

  void Serialize(const T& object, IWriter& writer) override {
    if (TrySerialize(object, writer)) return;
    throw std::logic_error("No valid serializer found " + Engine::Detail::ReadableName(typeid(object)));
  }
  void SerializeRaw(const T& object, IWriter& writer) {
    if (!TrySerializeRaw(object, writer)) throw std::logic_error("No valid serializer found");
  }
};

/// Reads such objects. An unregistered code throws std::logic_error; the data after it is left unread.
template <class T = Engine::Object>
class TypedReadParser : public IReadParser<T>, public TypeCodes<std::function<std::shared_ptr<T>(IReader&)>> {
 public:
  explicit TypedReadParser(IObjectPool* pool = nullptr) : _pool(pool) {}

  template <class K>
  void Register(std::uint8_t code) {
    Register<K>(code, std::make_shared<NetworkShareableParser<K>>());
  }
  /// Takes the objects from the pool.
  template <class K>
  void RegisterPooled(std::uint8_t code) {
    Register<K>(code, std::make_shared<NetworkShareableObjectParser<K>>(_pool));
  }
  template <class K>
  void Register(std::uint8_t code, std::shared_ptr<IReadParser<K>> parser) {
    this->Assign(typeid(K), code, [parser](IReader& reader) { return parser->Parse(reader); });
  }

  bool TryParseRaw(std::uint8_t code, IReader& reader, std::shared_ptr<T>& object) {
    const auto* handler = this->Find(code);
    object = handler ? (*handler)(reader) : nullptr;
    return handler;
  }
  std::shared_ptr<T> ParseRaw(std::uint8_t code, IReader& reader) {
    std::shared_ptr<T> object;
    if (!TryParseRaw(code, reader, object)) throw std::logic_error("No valid parser found");
    return object;
  }
  std::shared_ptr<T> Parse(IReader& reader) override { return ParseRaw(reader.ReadByte(), reader); }

 private:
  IObjectPool* _pool;
};

}  // namespace Veltrane
