/*
 * Gives a key its printable form and its hash, leaving a missing type or tag out of the hash.
 */
#include "framework/core/container/binding_key.h"

#include "engine/object/text.h"

namespace Veltrane {

std::string BindingKey::ToString() const {
  return Engine::Format("[BindingKey {0} {1}]", Type ? Type->Name() : "", Tag.value_or(""));
}

std::int32_t BindingKey::GetHashCode() const {
  constexpr std::uint32_t Factor = 7302013;
  std::uint32_t hash = 1430287;
  // Types hash by descriptor address, so hashes can differ between runs.
  if (Type) hash = (hash * Factor) ^ static_cast<std::uint32_t>(reinterpret_cast<std::uintptr_t>(Type) >> 4);
  if (Tag) hash = (hash * Factor) ^ static_cast<std::uint32_t>(std::hash<std::string>()(*Tag));
  return static_cast<std::int32_t>(hash);
}

}  // namespace Veltrane
