#pragma once

#include "framework/extras/serializable/core_records.h"

// The records of login, account linking and legal consent.

namespace Veltrane::Serializable {

struct TermsOfService_Config {
  static void Describe(Engine::TypeBuilder<TermsOfService_Config>& type);
  bool Display = false;
  bool Skippable = false;
};

struct TermsOfService_Data {
  static void Describe(Engine::TypeBuilder<TermsOfService_Data>& type);
  bool IsAnonymous = false;
  std::int32_t Age = 0;
  bool FacebookEnabled = false;
  bool VideoAdsGdprConsent = false;
  std::optional<std::string> AttributionAnonymizeData;
};

struct TermsOfService {
  struct Types {
    using Config = TermsOfService_Config;
    using Data = TermsOfService_Data;
  };
  static void Describe(Engine::TypeBuilder<TermsOfService>& type);
  std::optional<TermsOfService_Config> Config;
  std::optional<TermsOfService_Data> Data;
};

struct CrossPromotion_Banner {
  static void Describe(Engine::TypeBuilder<CrossPromotion_Banner>& type);
  std::uint32_t Id = 0;
  std::optional<std::string> Game;
  std::optional<std::string> StoreId;
  std::optional<std::string> AppId;
  std::optional<std::string> ButtonInstalled;
  std::optional<std::string> ButtonNotInstalled;
  std::optional<std::string> Background;
  std::optional<std::string> Icon;
  bool Ribbon = false;
  bool Current = false;
  float AspectRatio = 0;
};

struct CrossPromotion_Icon {
  static void Describe(Engine::TypeBuilder<CrossPromotion_Icon>& type);
  bool Show = false;
  std::uint32_t Id = 0;
  std::optional<std::string> Src;
};

struct CrossPromotion_Popup {
  static void Describe(Engine::TypeBuilder<CrossPromotion_Popup>& type);
  bool Show = false;
  std::uint32_t Frequency = 0;
  std::uint32_t Timeout = 0;
  std::optional<std::string> Title;
  float AspectRatio = 0;
  float HeightFactor = 0;
  std::optional<std::vector<CrossPromotion_Banner>> Banners;
};

struct CrossPromotion {
  struct Types {
    using Banner = CrossPromotion_Banner;
    using Icon = CrossPromotion_Icon;
    using Popup = CrossPromotion_Popup;
  };
  static void Describe(Engine::TypeBuilder<CrossPromotion>& type);
  std::optional<std::string> Id;
  std::optional<CrossPromotion_Icon> Icon;
  std::optional<CrossPromotion_Popup> Popup;
  std::uint32_t TrackTimeout = 0;
};

struct User_Link_Account {
  static void Describe(Engine::TypeBuilder<User_Link_Account>& type);
  Rpc::User_Link_Provider Provider{};
  std::optional<std::string> ExternalId;
};

struct User_Login_GenericData_User {
  static void Describe(Engine::TypeBuilder<User_Login_GenericData_User>& type);
  std::optional<TimestampSerializable> RegistrationTs;
  std::uint64_t Expire = 0;
  std::uint64_t UserId = 0;
  std::uint64_t SessionId = 0;
  bool IsNgu = false;
  Rpc::User_Importance UserImportance{};
  bool IsCheater = false;
  std::optional<std::vector<User_Link_Account>> LinkedAccounts;
};

struct User_Login_GenericData_SuggestedUpgrade {
  static void Describe(Engine::TypeBuilder<User_Login_GenericData_SuggestedUpgrade>& type);
  std::optional<std::string> StoreUrl;
  std::optional<std::string> Message;
  std::optional<std::string> Version;
};

struct User_Login_GenericData_Social {
  static void Describe(Engine::TypeBuilder<User_Login_GenericData_Social>& type);
  std::optional<std::vector<std::string>> WebsocketEndpoints;
};

struct User_Login_GenericData {
  struct Types {
    using User = User_Login_GenericData_User;
    using SuggestedUpgrade = User_Login_GenericData_SuggestedUpgrade;
    using Social = User_Login_GenericData_Social;
  };
  static void Describe(Engine::TypeBuilder<User_Login_GenericData>& type);
  std::optional<TimestampSerializable> ServerTs;
  std::optional<User_Login_GenericData_User> User;
  std::optional<Serializable::TermsOfService> TermsOfService;
  std::optional<Serializable::CrossPromotion> CrossPromotion;
  std::optional<User_Login_GenericData_SuggestedUpgrade> SuggestedUpgrade;
  std::optional<User_Login_GenericData_Social> Social;
};

struct User_Login_GameData {
  static void Describe(Engine::TypeBuilder<User_Login_GameData>& type);
  std::optional<AnySerializable> Data;
};

struct User_Login_Request {
  static void Describe(Engine::TypeBuilder<User_Login_Request>& type);
  std::optional<TimestampSerializable> Ts;
  std::uint64_t UserId = 0;
  std::optional<std::string> SecurityToken;
  Rpc::User_Link_Type LinkType{};
  std::optional<std::string> ClientAppId;
  std::optional<std::string> ClientVersion;
  std::optional<std::string> ClientBuild;
  std::optional<std::string> ClientLanguage;
  std::optional<std::string> Platform;
  std::optional<std::string> Device;
  std::optional<std::string> DeviceUid;
  std::optional<std::string> DeviceOs;
  std::optional<std::string> DeviceLanguage;
  std::optional<std::string> DeviceAdId;
  bool DeviceAdIdEnabled = false;
  bool DeviceRooted = false;
};

struct User_Login_Response {
  static void Describe(Engine::TypeBuilder<User_Login_Response>& type);
  std::optional<User_Login_GenericData> GenericData;
  std::optional<User_Login_GameData> GameData;
};

struct User_Login : NoFields<User_Login> {
  struct Types {
    using GenericData = User_Login_GenericData;
    using GameData = User_Login_GameData;
    using Request = User_Login_Request;
    using Response = User_Login_Response;
  };
};

struct User_Link_Facebook {
  static void Describe(Engine::TypeBuilder<User_Link_Facebook>& type);
  std::optional<std::string> ExternalId;
  std::optional<std::string> AccessToken;
};

struct User_Link_Google {
  static void Describe(Engine::TypeBuilder<User_Link_Google>& type);
  std::optional<std::string> ExternalId;
  std::optional<std::string> AccessToken;
  std::optional<std::string> UserName;
};

struct User_Link_GameCenter_Verification {
  static void Describe(Engine::TypeBuilder<User_Link_GameCenter_Verification>& type);
  std::optional<std::string> Url;
  std::optional<std::string> Signature;
  std::optional<std::string> Salt;
  std::uint64_t Time = 0;
};

struct User_Link_GameCenter {
  struct Types {
    using Verification = User_Link_GameCenter_Verification;
  };
  static void Describe(Engine::TypeBuilder<User_Link_GameCenter>& type);
  std::optional<std::string> ExternalId;
  std::optional<std::string> UserName;
  Rpc::User_AgeGroup AgeGroup{};
  std::optional<User_Link_GameCenter_Verification> Verification;
};

struct User_Link_Apple {
  static void Describe(Engine::TypeBuilder<User_Link_Apple>& type);
  std::optional<std::string> ExternalId;
  std::optional<std::string> IdentityToken;
  std::optional<std::string> AuthCode;
  std::optional<std::string> State;
  std::int64_t RealUserStatus = 0;
};

struct User_Link_Info {
  static void Describe(Engine::TypeBuilder<User_Link_Info>& type);
  std::optional<AnySerializable> Data;
};

struct User_Link_Response {
  static void Describe(Engine::TypeBuilder<User_Link_Response>& type);
  Rpc::User_Link_Type Type{};
  std::optional<std::string> ConfirmLinkToken;
  std::optional<User_Link_Info> Info;
};

struct User_Link_Enjin {
  static void Describe(Engine::TypeBuilder<User_Link_Enjin>& type);
  std::optional<std::string> ExternalId;
  std::optional<std::string> AccessToken;
  std::optional<std::string> UserName;
  std::optional<User_Link_Response> Response;
};

struct User_Link_Request {
  enum class DataOneofCase { None = 0, Facebook = 2, Google = 3, GameCenter = 4, Apple = 5, Enjin = 6 };
  static void Describe(Engine::TypeBuilder<User_Link_Request>& type);
  std::optional<RequestContext> Context;
  std::optional<User_Link_Facebook> Facebook;
  std::optional<User_Link_Google> Google;
  std::optional<User_Link_GameCenter> GameCenter;
  std::optional<User_Link_Apple> Apple;
  std::optional<User_Link_Enjin> Enjin;
  DataOneofCase DataCase = DataOneofCase::None;
};

struct User_Link_Confirm_Request {
  static void Describe(Engine::TypeBuilder<User_Link_Confirm_Request>& type);
  std::optional<RequestContext> Context;
  std::optional<std::string> ConfirmLinkToken;
  Rpc::User_Link_Decision Decision{};
};

struct User_Link_Confirm_Response {
  static void Describe(Engine::TypeBuilder<User_Link_Confirm_Response>& type);
  std::uint64_t UserId = 0;
};

struct User_Link_Confirm : NoFields<User_Link_Confirm> {
  struct Types {
    using Request = User_Link_Confirm_Request;
    using Response = User_Link_Confirm_Response;
  };
};

struct User_Link_Mapping_Data {
  static void Describe(Engine::TypeBuilder<User_Link_Mapping_Data>& type);
  std::uint64_t UserId = 0;
  std::optional<std::vector<User_Link_Account>> Accounts;
  std::optional<User_Link_Info> Info;
};

struct User_Link_Mapping_Request {
  static void Describe(Engine::TypeBuilder<User_Link_Mapping_Request>& type);
  std::optional<RequestContext> Context;
  std::optional<std::vector<User_Link_Account>> Accounts;
};

struct User_Link_Mapping_Response {
  static void Describe(Engine::TypeBuilder<User_Link_Mapping_Response>& type);
  std::optional<std::vector<User_Link_Mapping_Data>> Data;
};

struct User_Link_Mapping : NoFields<User_Link_Mapping> {
  struct Types {
    using Data = User_Link_Mapping_Data;
    using Request = User_Link_Mapping_Request;
    using Response = User_Link_Mapping_Response;
  };
};

struct User_Link : NoFields<User_Link> {
  struct Types {
    using Account = User_Link_Account;
    using Facebook = User_Link_Facebook;
    using Google = User_Link_Google;
    using GameCenter = User_Link_GameCenter;
    using Apple = User_Link_Apple;
    using Enjin = User_Link_Enjin;
    using Info = User_Link_Info;
    using Request = User_Link_Request;
    using Response = User_Link_Response;
    using Confirm = User_Link_Confirm;
    using Mapping = User_Link_Mapping;
  };
};

struct User : NoFields<User> {
  struct Types {
    using Login = User_Login;
    using Link = User_Link;
  };
};

struct LegalAgreement_Request {
  static void Describe(Engine::TypeBuilder<LegalAgreement_Request>& type);
  std::optional<RequestContext> Context;
  std::int32_t Age = 0;
  std::uint64_t UserId = 0;
  std::optional<std::string> Country;
};

struct LegalAgreement_Response {
  static void Describe(Engine::TypeBuilder<LegalAgreement_Response>& type);
  std::optional<TermsOfService_Data> TermsOfServiceData;
};

struct LegalAgreement : NoFields<LegalAgreement> {
  struct Types {
    using Request = LegalAgreement_Request;
    using Response = LegalAgreement_Response;
  };
};

}  // namespace Veltrane::Serializable
