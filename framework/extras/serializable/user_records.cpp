#include "framework/extras/serializable/user_records.h"

namespace Veltrane::Serializable {

void TermsOfService_Config::Describe(Engine::TypeBuilder<TermsOfService_Config>& type) {
  type.Field("Display", &TermsOfService_Config::Display).Field("Skippable", &TermsOfService_Config::Skippable);
}

void TermsOfService_Data::Describe(Engine::TypeBuilder<TermsOfService_Data>& type) {
  type.Field("IsAnonymous", &TermsOfService_Data::IsAnonymous)
      .Field("Age", &TermsOfService_Data::Age)
      .Field("FacebookEnabled", &TermsOfService_Data::FacebookEnabled)
      .Field("VideoAdsGdprConsent", &TermsOfService_Data::VideoAdsGdprConsent)
      .Field("AttributionAnonymizeData", &TermsOfService_Data::AttributionAnonymizeData);
}

void TermsOfService::Describe(Engine::TypeBuilder<TermsOfService>& type) {
  type.Field("Config", &TermsOfService::Config).Field("Data", &TermsOfService::Data);
}

void CrossPromotion_Banner::Describe(Engine::TypeBuilder<CrossPromotion_Banner>& type) {
  type.Field("Id", &CrossPromotion_Banner::Id)
      .Field("Game", &CrossPromotion_Banner::Game)
      .Field("StoreId", &CrossPromotion_Banner::StoreId)
      .Field("AppId", &CrossPromotion_Banner::AppId)
      .Field("ButtonInstalled", &CrossPromotion_Banner::ButtonInstalled)
      .Field("ButtonNotInstalled", &CrossPromotion_Banner::ButtonNotInstalled)
      .Field("Background", &CrossPromotion_Banner::Background)
      .Field("Icon", &CrossPromotion_Banner::Icon)
      .Field("Ribbon", &CrossPromotion_Banner::Ribbon)
      .Field("Current", &CrossPromotion_Banner::Current)
      .Field("AspectRatio", &CrossPromotion_Banner::AspectRatio);
}

void CrossPromotion_Icon::Describe(Engine::TypeBuilder<CrossPromotion_Icon>& type) {
  type.Field("Show", &CrossPromotion_Icon::Show)
      .Field("Id", &CrossPromotion_Icon::Id)
      .Field("Src", &CrossPromotion_Icon::Src);
}

void CrossPromotion_Popup::Describe(Engine::TypeBuilder<CrossPromotion_Popup>& type) {
  type.Field("Show", &CrossPromotion_Popup::Show)
      .Field("Frequency", &CrossPromotion_Popup::Frequency)
      .Field("Timeout", &CrossPromotion_Popup::Timeout)
      .Field("Title", &CrossPromotion_Popup::Title)
      .Field("AspectRatio", &CrossPromotion_Popup::AspectRatio)
      .Field("HeightFactor", &CrossPromotion_Popup::HeightFactor)
      .Field("Banners", &CrossPromotion_Popup::Banners);
}

void CrossPromotion::Describe(Engine::TypeBuilder<CrossPromotion>& type) {
  type.Field("Id", &CrossPromotion::Id)
      .Field("Icon", &CrossPromotion::Icon)
      .Field("Popup", &CrossPromotion::Popup)
      .Field("TrackTimeout", &CrossPromotion::TrackTimeout);
}

void User_Link_Account::Describe(Engine::TypeBuilder<User_Link_Account>& type) {
  type.Field("Provider", &User_Link_Account::Provider).Field("ExternalId", &User_Link_Account::ExternalId);
}

void User_Login_GenericData_User::Describe(Engine::TypeBuilder<User_Login_GenericData_User>& type) {
  type.Field("RegistrationTs", &User_Login_GenericData_User::RegistrationTs)
      .Field("Expire", &User_Login_GenericData_User::Expire)
      .Field("UserId", &User_Login_GenericData_User::UserId)
      .Field("SessionId", &User_Login_GenericData_User::SessionId)
      .Field("IsNgu", &User_Login_GenericData_User::IsNgu)
      .Field("UserImportance", &User_Login_GenericData_User::UserImportance)
      .Field("IsCheater", &User_Login_GenericData_User::IsCheater)
      .Field("LinkedAccounts", &User_Login_GenericData_User::LinkedAccounts);
}

void User_Login_GenericData_SuggestedUpgrade::Describe(
    Engine::TypeBuilder<User_Login_GenericData_SuggestedUpgrade>& type) {
  type.Field("StoreUrl", &User_Login_GenericData_SuggestedUpgrade::StoreUrl)
      .Field("Message", &User_Login_GenericData_SuggestedUpgrade::Message)
      .Field("Version", &User_Login_GenericData_SuggestedUpgrade::Version);
}

void User_Login_GenericData_Social::Describe(Engine::TypeBuilder<User_Login_GenericData_Social>& type) {
  type.Field("WebsocketEndpoints", &User_Login_GenericData_Social::WebsocketEndpoints);
}

void User_Login_GenericData::Describe(Engine::TypeBuilder<User_Login_GenericData>& type) {
  type.Field("ServerTs", &User_Login_GenericData::ServerTs)
      .Field("User", &User_Login_GenericData::User)
      .Field("TermsOfService", &User_Login_GenericData::TermsOfService)
      .Field("CrossPromotion", &User_Login_GenericData::CrossPromotion)
      .Field("SuggestedUpgrade", &User_Login_GenericData::SuggestedUpgrade)
      .Field("Social", &User_Login_GenericData::Social);
}

void User_Login_GameData::Describe(Engine::TypeBuilder<User_Login_GameData>& type) {
  type.Field("Data", &User_Login_GameData::Data);
}

void User_Login_Request::Describe(Engine::TypeBuilder<User_Login_Request>& type) {
  type.Field("Ts", &User_Login_Request::Ts)
      .Field("UserId", &User_Login_Request::UserId)
      .Field("SecurityToken", &User_Login_Request::SecurityToken)
      .Field("LinkType", &User_Login_Request::LinkType)
      .Field("ClientAppId", &User_Login_Request::ClientAppId)
      .Field("ClientVersion", &User_Login_Request::ClientVersion)
      .Field("ClientBuild", &User_Login_Request::ClientBuild)
      .Field("ClientLanguage", &User_Login_Request::ClientLanguage)
      .Field("Platform", &User_Login_Request::Platform)
      .Field("Device", &User_Login_Request::Device)
      .Field("DeviceUid", &User_Login_Request::DeviceUid)
      .Field("DeviceOs", &User_Login_Request::DeviceOs)
      .Field("DeviceLanguage", &User_Login_Request::DeviceLanguage)
      .Field("DeviceAdId", &User_Login_Request::DeviceAdId)
      .Field("DeviceAdIdEnabled", &User_Login_Request::DeviceAdIdEnabled)
      .Field("DeviceRooted", &User_Login_Request::DeviceRooted);
}

void User_Login_Response::Describe(Engine::TypeBuilder<User_Login_Response>& type) {
  type.Field("GenericData", &User_Login_Response::GenericData).Field("GameData", &User_Login_Response::GameData);
}

void User_Link_Facebook::Describe(Engine::TypeBuilder<User_Link_Facebook>& type) {
  type.Field("ExternalId", &User_Link_Facebook::ExternalId).Field("AccessToken", &User_Link_Facebook::AccessToken);
}

void User_Link_Google::Describe(Engine::TypeBuilder<User_Link_Google>& type) {
  type.Field("ExternalId", &User_Link_Google::ExternalId)
      .Field("AccessToken", &User_Link_Google::AccessToken)
      .Field("UserName", &User_Link_Google::UserName);
}

void User_Link_GameCenter_Verification::Describe(Engine::TypeBuilder<User_Link_GameCenter_Verification>& type) {
  type.Field("Url", &User_Link_GameCenter_Verification::Url)
      .Field("Signature", &User_Link_GameCenter_Verification::Signature)
      .Field("Salt", &User_Link_GameCenter_Verification::Salt)
      .Field("Time", &User_Link_GameCenter_Verification::Time);
}

void User_Link_GameCenter::Describe(Engine::TypeBuilder<User_Link_GameCenter>& type) {
  type.Field("ExternalId", &User_Link_GameCenter::ExternalId)
      .Field("UserName", &User_Link_GameCenter::UserName)
      .Field("AgeGroup", &User_Link_GameCenter::AgeGroup)
      .Field("Verification", &User_Link_GameCenter::Verification);
}

void User_Link_Apple::Describe(Engine::TypeBuilder<User_Link_Apple>& type) {
  type.Field("ExternalId", &User_Link_Apple::ExternalId)
      .Field("IdentityToken", &User_Link_Apple::IdentityToken)
      .Field("AuthCode", &User_Link_Apple::AuthCode)
      .Field("State", &User_Link_Apple::State)
      .Field("RealUserStatus", &User_Link_Apple::RealUserStatus);
}

void User_Link_Info::Describe(Engine::TypeBuilder<User_Link_Info>& type) {
  type.Field("Data", &User_Link_Info::Data);
}

void User_Link_Response::Describe(Engine::TypeBuilder<User_Link_Response>& type) {
  type.Field("Type", &User_Link_Response::Type)
      .Field("ConfirmLinkToken", &User_Link_Response::ConfirmLinkToken)
      .Field("Info", &User_Link_Response::Info);
}

void User_Link_Enjin::Describe(Engine::TypeBuilder<User_Link_Enjin>& type) {
  type.Field("ExternalId", &User_Link_Enjin::ExternalId)
      .Field("AccessToken", &User_Link_Enjin::AccessToken)
      .Field("UserName", &User_Link_Enjin::UserName)
      .Field("Response", &User_Link_Enjin::Response);
}

void User_Link_Request::Describe(Engine::TypeBuilder<User_Link_Request>& type) {
  type.Field("Context", &User_Link_Request::Context)
      .Field("Facebook", &User_Link_Request::Facebook)
      .Field("Google", &User_Link_Request::Google)
      .Field("GameCenter", &User_Link_Request::GameCenter)
      .Field("Apple", &User_Link_Request::Apple)
      .Field("Enjin", &User_Link_Request::Enjin)
      .Field("DataCase", &User_Link_Request::DataCase);
}

void User_Link_Confirm_Request::Describe(Engine::TypeBuilder<User_Link_Confirm_Request>& type) {
  type.Field("Context", &User_Link_Confirm_Request::Context)
      .Field("ConfirmLinkToken", &User_Link_Confirm_Request::ConfirmLinkToken)
      .Field("Decision", &User_Link_Confirm_Request::Decision);
}

void User_Link_Confirm_Response::Describe(Engine::TypeBuilder<User_Link_Confirm_Response>& type) {
  type.Field("UserId", &User_Link_Confirm_Response::UserId);
}

void User_Link_Mapping_Data::Describe(Engine::TypeBuilder<User_Link_Mapping_Data>& type) {
  type.Field("UserId", &User_Link_Mapping_Data::UserId)
      .Field("Accounts", &User_Link_Mapping_Data::Accounts)
      .Field("Info", &User_Link_Mapping_Data::Info);
}

void User_Link_Mapping_Request::Describe(Engine::TypeBuilder<User_Link_Mapping_Request>& type) {
  type.Field("Context", &User_Link_Mapping_Request::Context).Field("Accounts", &User_Link_Mapping_Request::Accounts);
}

void User_Link_Mapping_Response::Describe(Engine::TypeBuilder<User_Link_Mapping_Response>& type) {
  type.Field("Data", &User_Link_Mapping_Response::Data);
}

void LegalAgreement_Request::Describe(Engine::TypeBuilder<LegalAgreement_Request>& type) {
  type.Field("Context", &LegalAgreement_Request::Context)
      .Field("Age", &LegalAgreement_Request::Age)
      .Field("UserId", &LegalAgreement_Request::UserId)
      .Field("Country", &LegalAgreement_Request::Country);
}

void LegalAgreement_Response::Describe(Engine::TypeBuilder<LegalAgreement_Response>& type) {
  type.Field("TermsOfServiceData", &LegalAgreement_Response::TermsOfServiceData);
}

}  // namespace Veltrane::Serializable
