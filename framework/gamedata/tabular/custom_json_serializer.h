#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/object/type.h"

namespace Veltrane {

/// Converts table cells to and from values of described types.
///
///   auto border = CustomJsonSerializer::DeserializeObject<Engine::Color>(R"({"r":255,"g":128,"b":0,"a":255})");
///
/// Records are JSON objects; unknown members are ignored. Enums are written by name, asset and item references as their
/// path or id, colours as above. Attr fields accept any JSON.
class CustomJsonSerializer {
 public:
  /// A new value; null for a JSON null, and for "" unless the type holds text. Throws when the text is not JSON or does
  /// not fit the type.
  static std::shared_ptr<void> DeserializeObject(std::string_view text, const Engine::Type& type);
  template <class T>
  static std::optional<T> DeserializeObject(std::string_view text) {
    const std::shared_ptr<void> value = DeserializeObject(text, Engine::Type::Of<T>());
    return value ? std::optional(std::move(*static_cast<T*>(value.get()))) : std::nullopt;
  }

  static std::string SerializeObject(const Engine::Type& type, const void* value);
  template <class T>
  static std::string SerializeObject(const T& value) {
    return SerializeObject(Engine::Type::Of<T>(), &value);
  }
};

}  // namespace Veltrane
