#pragma once

#include <string_view>

namespace Veltrane {

class EmailUtils {
 public:
  /// Opens the player's mail client with a prefilled message.
  static void SendEmail(std::string_view mailto, std::string_view subject, std::string_view body);
};

}  // namespace Veltrane
