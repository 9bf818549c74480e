#include "framework/platform/hardware/storage/storage_amount.h"

#include "engine/object/text.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<StorageUnit>& values) {
  using enum StorageUnit;
  values.Values<Bytes, KiloBytes, MegaBytes, GigaBytes>();
}

void StorageAmount::Describe(Engine::TypeBuilder<StorageAmount>& type) {
  type.Field("amount", &StorageAmount::Amount).Field("unit", &StorageAmount::Unit);
}

std::uint64_t StorageAmount::ToAmount(StorageUnit target) const {
  const int bits = (static_cast<int>(Unit) - static_cast<int>(target)) * 10;
  return bits > 0 ? Amount << bits : Amount >> -bits;
}

std::string StorageAmount::ToString() const {
  return Engine::Format("[{0} {1}]", Amount, Engine::ToText(Unit));
}

}  // namespace Veltrane
