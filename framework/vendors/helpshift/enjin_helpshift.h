/*
 * Declares the support service that stands on the vendor's kit. It is built from two sets of
 * settings: one is kept for Enable, the other becomes at once the configuration that later calls
 * extend and every screen receives. As a login listener it also learns who the player is.
 */
#pragma once

#include "framework/backend/login/contracts.h"
#include "framework/util/phone/phone.h"
#include "framework/vendors/helpshift/helpshift.h"
#include "framework/vendors/helpshift/helpshift_settings.h"

namespace Veltrane {

class IDeviceInfo;
class ILocalizationManager;

/// Drives the support kit, and tells it after each login who the player is. Maps cross to the kit as JSON.
class EnjinHelpshift final : public Engine::Object, public IHelpshift, public ILoginDataListener {
 public:
  static constexpr const char* KitClassName = "Helpshift.HelpshiftSdk";
  static constexpr const char* UserBuilderClassName = "Helpshift.HelpshiftUser.Builder";
  static constexpr const char* ListenerInterface = "Helpshift.Listener";
  static void Describe(Engine::TypeBuilder<EnjinHelpshift>& type);
  EnjinHelpshift(InstallData install, const APIData& api) : _install(std::move(install)), _apiConfig(api.ToConfig()) {}

  // Points into _customer, so a later login changes the data behind a pointer that a caller has
  // kept.
  HelpshiftCustomer* UserData() override { return _customer ? &*_customer : nullptr; }
  // _sdk doubles as the flag, so there is no second state to keep in step.
  bool IsEnabled() const override { return static_cast<bool>(_sdk); }
  /// A kit that fails is logged, and this stays disabled.
  void Enable() override;
  using IHelpshift::ShowFAQ;
  void ShowFAQ(const std::string& sectionId) override;
  void ShowConversation() override;
  void OpenFromPush(const AttrDic& pushData) override;
  int PendingNotificationsCount() override;
  // Kept even while disabled, since it only changes _apiConfig.
  void AddFlows(const AttrList& flows) override { _apiConfig.Set("customContactUsFlows", flows); }
  void OnNewGenericData(const Rpc::User_Login_GenericData& data) override;

  void OnDeviceTokenReceived(const std::string& token);
  void didReceiveUnreadMessagesCount(const std::string& text);

 private:
  void UpdateLanguage();
  void UpdateUser();
  void UpdateCustomerData();

  InstallData _install;
  // Starts with the settings and gains the contact flows and the player's metadata.
  AttrDic _apiConfig;
  IDeviceInfo* _deviceInfo = nullptr;
  ILocalizationManager* _localizationManager = nullptr;
  PhoneObject _sdk;
  std::optional<HelpshiftCustomer> _customer;
  // The last answer of the kit, or 0 before the first.
  int _pendingNotificationsCount = 0;
};

}  // namespace Veltrane
