#include "framework/extras/util/email_utils.h"

#include "engine/device/device.h"
#include "engine/object/text.h"

namespace Veltrane {

void EmailUtils::SendEmail(std::string_view mailto, std::string_view subject, std::string_view body) {
  const std::string letter =
      Engine::Format("mailto:{0}?subject={1}&body={2}", mailto, Engine::EscapeUrl(subject), Engine::EscapeUrl(body));
  Engine::Device::Get().OpenUrl(letter, {"mailto"});
}

}  // namespace Veltrane
