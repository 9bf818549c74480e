#pragma once

#include "engine/object/object.h"
#include "framework/data/attr/attr.h"
#include "framework/vendors/customer_support_service.h"

namespace Veltrane {

/// The player as the support staff see one.
struct HelpshiftCustomer {
  std::string UserId;
  std::vector<std::string> CustomerTags;
  AttrDic CustomMetaData;
};

/// The vendor's support screens. They do nothing until it is enabled.
class IHelpshift : public virtual ICustomerSupportService {
 public:
  /// Null before the first login.
  virtual HelpshiftCustomer* UserData() = 0;
  virtual bool IsEnabled() const = 0;
  virtual void Enable() = 0;
  /// All questions for an empty id.
  virtual void ShowFAQ(const std::string& sectionId) = 0;
  void ShowFAQ() final { ShowFAQ(""); }
  virtual void OpenFromPush(const AttrDic& pushData) = 0;
  /// The last count of unread messages that is known; it asks for a new one.
  virtual int PendingNotificationsCount() = 0;
  virtual void AddFlows(const AttrList& flows) = 0;
};

class EmptyHelpshift final : public Engine::Object, public IHelpshift {
 public:
  HelpshiftCustomer* UserData() override { return &_customer; }
  bool IsEnabled() const override { return false; }
  void Enable() override {}
  using IHelpshift::ShowFAQ;
  void ShowFAQ(const std::string&) override {}
  void ShowConversation() override {}
  void OpenFromPush(const AttrDic&) override {}
  int PendingNotificationsCount() override { return 0; }
  void AddFlows(const AttrList&) override {}

 private:
  HelpshiftCustomer _customer{"0"};
};

}  // namespace Veltrane
