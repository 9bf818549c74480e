/*
 * Computes when a notification fires, from a base delay and a random offset. The offset is drawn
 * in the constructor and kept, so FireDelay() gives the same answer until SetMaxOffset() or
 * SetFireDelay() is called.
 */
#include "framework/platform/notifications/notification.h"

#include "engine/object/text.h"
#include "framework/util/crypto/random_utils.h"

namespace Veltrane {

Notification::Notification(std::int64_t fireDelay, OffsetType offsetType)
    : _fireDelay(fireDelay), _offsetType(offsetType) {
  SetMaxOffset(_defaultMaxOffset);
}

std::uint32_t Notification::GenerateId() {
  return RandomUtils::GenerateUint();
}

void Notification::SetMaxOffset(int seconds) {
  _randomOffset = RandomUtils::Range(0, seconds + 1);
}

std::int64_t Notification::FireDelay() const {
  // With a delay of 3600 and an offset of 600: Positive gives 4200, Negative 3000, None 3600.
  switch (_offsetType) {
    case OffsetType::Positive:
      return _fireDelay + _randomOffset;
    case OffsetType::Negative:
      return _fireDelay - _randomOffset;
    default:
      return _fireDelay;
  }
}

std::string Notification::ToString() const {
  return Engine::Format("[Notification Id={0} Title={1} Message={2} FireDelay={3} Channel={4}]", Id, Title, Message,
                        FireDelay(), ChannelID);
}

}  // namespace Veltrane
