#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <type_traits>
#include <typeindex>
#include <utility>

namespace Veltrane {

/// Maps a class to its one-byte code. The class must match exactly; bases do not count.
class ITypeCodeSource {
 public:
  virtual ~ITypeCodeSource() = default;
  virtual std::optional<std::uint8_t> FindCode(std::type_index type) const = 0;
  template <class K>
  std::optional<std::uint8_t> FindCode() const {
    return FindCode(typeid(K));
  }
};

namespace Detail {
/// A dynamic_cast with a fast path for an exact type match.
template <class K, class T>
K* CastCoded(T* object) {
  if (object && typeid(*object) == typeid(K)) {
    return static_cast<K*>(dynamic_cast<std::conditional_t<std::is_const_v<K>, const void, void>*>(object));
  }
  return dynamic_cast<K*>(object);
}
}  // namespace Detail

/// A registry of type codes and their handlers. The last registration of a class or code wins.
template <class Handler>
class TypeCodes : public ITypeCodeSource {
 public:
  using ITypeCodeSource::FindCode;
  std::optional<std::uint8_t> FindCode(std::type_index type) const override {
    const auto found = _types.find(type.name());
    return found == _types.end() ? std::nullopt : std::optional(found->second);
  }

  /// Removes the handler; the class keeps its code.
  template <class K>
  void Unregister() {
    if (const auto code = FindCode(typeid(K))) _handlers.erase(*code);
  }

 protected:
  void Assign(std::type_index type, std::uint8_t code, Handler handler) {
    _types.insert_or_assign(type.name(), code);
    _handlers.insert_or_assign(code, std::move(handler));
  }
  const std::map<std::uint8_t, Handler>& Handlers() const { return _handlers; }
  const Handler* Find(std::optional<std::uint8_t> code) const {
    const auto found = code ? _handlers.find(*code) : _handlers.end();
    return found == _handlers.end() ? nullptr : &found->second;
  }

 private:
  /// Keyed by the address of the type name, since type_index hashes and compares the whole string. Static linking makes
  /// that address unique.
  std::map<const char*, std::uint8_t> _types;
  std::map<std::uint8_t, Handler> _handlers;
};

}  // namespace Veltrane
