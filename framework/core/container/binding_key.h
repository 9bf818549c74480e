#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "engine/object/type_key.h"

namespace Veltrane {

/// Distinguishes services of the same type. No tag and the empty tag are different.
using Tag = std::optional<std::string>;

/// The key under which a service is bound and resolved: a type and a tag.
struct BindingKey {
  const Engine::TypeKey* Type = nullptr;
  Veltrane::Tag Tag;

  template <class T>
  static BindingKey Create(Veltrane::Tag tag = {}) {
    return {&Engine::KeyOf<T>, std::move(tag)};
  }
  bool operator==(const BindingKey&) const = default;

  std::string ToString() const;
  std::int32_t GetHashCode() const;
};

}  // namespace Veltrane

template <>
struct std::hash<Veltrane::BindingKey> {
  std::size_t operator()(const Veltrane::BindingKey& key) const noexcept {
    return static_cast<std::uint32_t>(key.GetHashCode());
  }
};
