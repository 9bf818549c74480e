/*
 * Translates the game's support calls into calls on the vendor's kit. Enable installs the kit and
 * fills _sdk, on which the other public calls depend. A login sets _customer, logs that player in
 * to the kit and puts the metadata into _apiConfig, which goes along whenever a screen opens.
 */
#include "framework/vendors/helpshift/enjin_helpshift.h"

#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/platform/hardware/device_info.h"
#include "framework/platform/locale/contracts.h"
#include "framework/util/log/guarded.h"
#include "framework/util/phone/main_thread_listener.h"
#include "framework/vendors/user_importance.h"

namespace Veltrane {

namespace {

std::string ToKit(const AttrDic& map) {
  return JsonAttrSerializer().Serialize(map);
}

}  // namespace

void EnjinHelpshift::Describe(Engine::TypeBuilder<EnjinHelpshift>& type) {
  type.Required(&EnjinHelpshift::_deviceInfo).Required(&EnjinHelpshift::_localizationManager);
}

void EnjinHelpshift::Enable() {
  if (IsEnabled()) return;
  RunGuarded([this] {
    const auto sdk = PhoneClass(KitClassName).Call<PhoneObject>("getInstance");
    sdk.Call("install", _install.ApiKey, _install.DomainName, _install.AppId(), ToKit(_install.ToConfig()));
    // Set only after install has returned, so a kit that throws there leaves IsEnabled false.
    _sdk = sdk;
  });
  if (IsEnabled()) UpdateLanguage();
}

void EnjinHelpshift::OnNewGenericData(const Rpc::User_Login_GenericData& data) {
  if (!IsEnabled()) return;
  // Replaces the former customer whole, with tags and metadata. The importance in lower case is
  // the only tag.
  _customer = HelpshiftCustomer{Engine::ToText(data.user().user_id()),
                                {Engine::ToLower(UserImportanceName(data.user().user_importance()))}};
  UpdateCustomerData();
}

void EnjinHelpshift::UpdateLanguage() {
  _sdk.Call("setSDKLanguage", _localizationManager->SelectedLanguage());
}

void EnjinHelpshift::UpdateUser() {
  // Before the first login there is no one to name, and the screens open without a login call.
  if (!_customer || _customer->UserId.empty()) return;
  // Fills the builder's second argument, as only the id is passed on.
  const PhoneValue noEmail;
  _sdk.Call("login", PhoneClass(UserBuilderClassName).New(_customer->UserId, noEmail).Call<PhoneObject>("build"));
}

void EnjinHelpshift::UpdateCustomerData() {
  UpdateUser();
  AttrDic metadata;
  // Needs _customer to be set; OnNewGenericData sees to that.
  if (!_customer->CustomerTags.empty()) metadata.Set("hs-tags", AttrList(_customer->CustomerTags));
  _customer->CustomMetaData.Set("ifda", _deviceInfo->AdvertisingId());  // as the support staff's filters spell it
  for (const auto& [key, value] : _customer->CustomMetaData) metadata.Set(key, value);
  // Nothing is sent yet: the metadata travels with the next ShowFAQ or ShowConversation.
  _apiConfig.Set("hs-custom-metadata", metadata);
}

void EnjinHelpshift::ShowFAQ(const std::string& sectionId) {
  if (!IsEnabled()) return;
  // Asked for anew at each opening, so a language changed since the last one takes effect.
  UpdateLanguage();
  UpdateUser();
  if (sectionId.empty()) {
    _sdk.Call("showFAQs", ToKit(_apiConfig));
  } else {
    _sdk.Call("showSingleFAQ", sectionId, ToKit(_apiConfig));
  }
}

void EnjinHelpshift::ShowConversation() {
  if (!IsEnabled()) return;
  UpdateLanguage();
  UpdateUser();
  _sdk.Call("showConversation", ToKit(_apiConfig));
}

void EnjinHelpshift::OpenFromPush(const AttrDic& pushData) {
  if (IsEnabled()) _sdk.Call("handlePushNotification", ToKit(pushData));
}

int EnjinHelpshift::PendingNotificationsCount() {
  if (IsEnabled()) {
    const auto listener = std::make_shared<MainThreadListener>(ListenerInterface);
    listener->On<std::string>("didReceiveUnreadMessagesCount",
                              Engine::Method<&EnjinHelpshift::didReceiveUnreadMessagesCount>(this));
    _sdk.Call("requestUnreadMessagesCount", true, listener);
  }
  // The count may lag one call behind: if the kit answers "3" after this returns, the first call
  // gives 0 and the next one 3.
  return _pendingNotificationsCount;
}

void EnjinHelpshift::didReceiveUnreadMessagesCount(const std::string& text) {
  // Text that is not a number counts as 0 and overwrites the former count.
  _pendingNotificationsCount = Engine::ParseNumber<int>(text).value_or(0);
}

void EnjinHelpshift::OnDeviceTokenReceived(const std::string& token) {
  if (!IsEnabled()) return;
  _sdk.Call("registerDelegates");
  // An empty token still registers the delegates, but is not itself handed over.
  if (!token.empty()) _sdk.Call("registerDeviceToken", token);
}

}  // namespace Veltrane
