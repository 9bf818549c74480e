#pragma once

#include <string_view>

namespace Veltrane {

class EmailUtils {
 public:
  /// Opens the player's mail program with a letter that is ready to be sent.
  static void SendEmail(std::string_view mailto, std::string_view subject, std::string_view body);
};

}  // namespace Veltrane
