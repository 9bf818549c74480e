#pragma once

#include <string>
#include <string_view>

#include "engine/object/type.h"

namespace Veltrane {

/// The descriptions that an enum's `Describe(EnumBuilder)` gives its members. For their names, see Engine::ToText.
class EnumUtils {
 public:
  /// Returns `otherwise` if the value has no description or is not a member.
  template <class E>
  static std::string GetDescription(E value, std::string_view otherwise = "") {
    const Engine::Type::Enumerator* member = Engine::Type::Of<E>().FindValue(static_cast<std::int64_t>(value));
    return member && member->Description ? *member->Description : std::string(otherwise);
  }

  /// The first member with exactly this description; the value 0 when there is none.
  template <class E>
  static E FromDescription(std::string_view description) {
    for (const Engine::Type::Enumerator& member : Engine::Type::Of<E>().Enumerators) {
      if (member.Description == description) return static_cast<E>(member.Value);
    }
    return E{};
  }
};

}  // namespace Veltrane
