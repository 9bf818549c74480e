#pragma once

namespace Veltrane {

/// The screens on which a player finds help.
class ICustomerSupportService {
 public:
  virtual ~ICustomerSupportService() = default;
  virtual void ShowFAQ() = 0;
  virtual void ShowConversation() = 0;
};

}  // namespace Veltrane
