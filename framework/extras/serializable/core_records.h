/*
 * Declares value-type records for requests, errors and status that hold other records directly, so
 * copying one copies its whole content. Each record has a static Describe through which the engine
 * learns its fields; empty ones inherit it from NoFields. std::optional marks what may be null,
 * while numbers, flags and the error case start at zero, false or None. Because members are held
 * by value, a nested record has to be declared above the one that uses it.
 */
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/object/type.h"
#include "framework/backend/protocol/messages.h"

// Plain records in the shape of the main backend's messages, which the engine's own serializer can read and write.
// The record of the message A.B is A_B, and also A::Types::B. Texts, lists and nested records start out null. Some
// records lack the later fields of their message.

namespace Veltrane::Serializable {

// Record is the deriving struct itself, so each empty record gets a Describe that takes its own
// TypeBuilder. Only a reference to the builder is named, which is why Record may still be
// incomplete here.
template <class Record>
struct NoFields {
  static void Describe(Engine::TypeBuilder<Record>&) {}
};

// Null bytes and an empty list are two different states; test the optional before reading the
// list.
struct ByteStringSerializable {
  static void Describe(Engine::TypeBuilder<ByteStringSerializable>& type);
  std::optional<std::vector<std::uint8_t>> bytes;
};

struct AnySerializable {
  static void Describe(Engine::TypeBuilder<AnySerializable>& type);
  // Unlike the other texts here, this one has no null state and starts out empty.
  std::string typeUrl;
  std::optional<ByteStringSerializable> value;
};

// Both parts start at 0, so an unset record looks the same as one set to zero.
struct TimestampSerializable {
  static void Describe(Engine::TypeBuilder<TimestampSerializable>& type);
  std::int64_t seconds = 0;
  std::int32_t nanos = 0;
};

struct RequestContext {
  static void Describe(Engine::TypeBuilder<RequestContext>& type);
  // A 0 here or in SessionId cannot be told from an id that was never set.
  std::uint64_t UserId = 0;
  std::uint64_t SessionId = 0;
  std::optional<std::string> SecurityToken;
  std::optional<std::string> Device;
  std::optional<std::string> DeviceUid;
  std::optional<std::string> Version;
  std::optional<std::string> AdId;
  bool AdIdEnabled = false;
  std::optional<std::string> Platform;
  std::optional<std::string> Os;
  std::optional<std::string> Language;
  std::optional<std::string> Country;
  bool Rooted = false;
  bool AdminPanel = false;
};

struct Json {
  static void Describe(Engine::TypeBuilder<Json>& type);
  std::optional<ByteStringSerializable> Payload;
  std::optional<std::string> Checksum;
};

// Code 0 is also the starting value, so it does not show whether a code was ever set.
struct StatusDetails {
  static void Describe(Engine::TypeBuilder<StatusDetails>& type);
  std::int32_t Code = 0;
  std::optional<std::string> Message;
  std::optional<AnySerializable> Details;
};

struct Error_Data_TrackingInformation {
  static void Describe(Engine::TypeBuilder<Error_Data_TrackingInformation>& type);
  std::optional<std::string> Id;
};

struct Error_Data {
  // Types only adds the nested spelling: Error_Data::Types::TrackingInformation is the same type
  // as Error_Data_TrackingInformation.
  struct Types {
    using TrackingInformation = Error_Data_TrackingInformation;
  };
  static void Describe(Engine::TypeBuilder<Error_Data>& type);
  std::optional<Error_Data_TrackingInformation> TrackingInformation;
};
// The records derived from NoFields carry no data; for them the information is whether the
// optional in Error is engaged. Set one with emplace(), since a default-constructed optional stays
// null.
struct Error_Unavailable : NoFields<Error_Unavailable> {};
struct Error_Cancelled : NoFields<Error_Cancelled> {};
struct Error_RPC : NoFields<Error_RPC> {};
struct Error_Timeout : NoFields<Error_Timeout> {};
struct Error_SessionLost : NoFields<Error_SessionLost> {};
struct Error_OfflineMode : NoFields<Error_OfflineMode> {};
struct Error_ClockChange : NoFields<Error_ClockChange> {};
struct Error_InvalidLinkData : NoFields<Error_InvalidLinkData> {};
struct Error_InvalidLinkProviderToken : NoFields<Error_InvalidLinkProviderToken> {};
struct Error_LinkLogin : NoFields<Error_LinkLogin> {};
struct Error_InvalidSecurityToken : NoFields<Error_InvalidSecurityToken> {};
struct Error_RootedDevice : NoFields<Error_RootedDevice> {};

struct Error_Maintenance {
  static void Describe(Engine::TypeBuilder<Error_Maintenance>& type);
  std::optional<std::string> Title;
  std::optional<std::string> Message;
  std::optional<std::string> Button;
};

struct Error_ForceUpgrade {
  static void Describe(Engine::TypeBuilder<Error_ForceUpgrade>& type);
  std::optional<std::string> StoreUrl;
  std::optional<std::string> Title;
  std::optional<std::string> Message;
};
struct Error_LoginRequired : NoFields<Error_LoginRequired> {};
struct Error_GameData : NoFields<Error_GameData> {};
struct Error_InvalidCountry : NoFields<Error_InvalidCountry> {};
struct Error_InvalidPlatform : NoFields<Error_InvalidPlatform> {};

struct Error_Service {
  static void Describe(Engine::TypeBuilder<Error_Service>& type);
  std::optional<AnySerializable> Data;
};

// Holds an optional record per kind of error plus ErrorCase, which names the kind. The members are
// independent: assigning TimeoutError does not change ErrorCase or reset another record, so code
// that fills an Error must set ErrorCase itself and clear whatever was there before.
struct Error {
  struct Types {
    using Data = Error_Data;
    using Unavailable = Error_Unavailable;
    using Cancelled = Error_Cancelled;
    using RPC = Error_RPC;
    using Timeout = Error_Timeout;
    using SessionLost = Error_SessionLost;
    using OfflineMode = Error_OfflineMode;
    using ClockChange = Error_ClockChange;
    using InvalidLinkData = Error_InvalidLinkData;
    using InvalidLinkProviderToken = Error_InvalidLinkProviderToken;
    using LinkLogin = Error_LinkLogin;
    using InvalidSecurityToken = Error_InvalidSecurityToken;
    using RootedDevice = Error_RootedDevice;
    using Maintenance = Error_Maintenance;
    using ForceUpgrade = Error_ForceUpgrade;
    using LoginRequired = Error_LoginRequired;
    using GameData = Error_GameData;
    using InvalidCountry = Error_InvalidCountry;
    using InvalidPlatform = Error_InvalidPlatform;
    using Service = Error_Service;
  };
  // The values are fixed numbers from 2 to 20 in the order of the optional members, and None is 0.
  // Data has no case, so it can accompany any of them. A new kind needs an enumerator with an
  // unused number, an optional member and a Field call in Describe.
  enum class ErrorOneofCase {
    None = 0,
    UnavailableError = 2,
    CancelledError = 3,
    RpcError = 4,
    TimeoutError = 5,
    SessionLostError = 6,
    OfflineModeError = 7,
    ClockChangeError = 8,
    InvalidLinkDataError = 9,
    InvalidLinkProviderTokenError = 10,
    LinkLoginError = 11,
    InvalidSecurityTokenError = 12,
    RootedDeviceError = 13,
    MaintenanceError = 14,
    ForceUpgradeError = 15,
    LoginRequiredError = 16,
    GameDataError = 17,
    InvalidCountryError = 18,
    InvalidPlatformError = 19,
    ServiceError = 20
  };
  static void Describe(Engine::TypeBuilder<Error>& type);
  std::optional<Error_Data> Data;
  std::optional<Error_Unavailable> UnavailableError;
  std::optional<Error_Cancelled> CancelledError;
  std::optional<Error_RPC> RpcError;
  std::optional<Error_Timeout> TimeoutError;
  std::optional<Error_SessionLost> SessionLostError;
  std::optional<Error_OfflineMode> OfflineModeError;
  std::optional<Error_ClockChange> ClockChangeError;
  std::optional<Error_InvalidLinkData> InvalidLinkDataError;
  std::optional<Error_InvalidLinkProviderToken> InvalidLinkProviderTokenError;
  std::optional<Error_LinkLogin> LinkLoginError;
  std::optional<Error_InvalidSecurityToken> InvalidSecurityTokenError;
  std::optional<Error_RootedDevice> RootedDeviceError;
  std::optional<Error_Maintenance> MaintenanceError;
  std::optional<Error_ForceUpgrade> ForceUpgradeError;
  std::optional<Error_LoginRequired> LoginRequiredError;
  std::optional<Error_GameData> GameDataError;
  std::optional<Error_InvalidCountry> InvalidCountryError;
  std::optional<Error_InvalidPlatform> InvalidPlatformError;
  std::optional<Error_Service> ServiceError;
  ErrorOneofCase ErrorCase = ErrorOneofCase::None;
};

struct Ping_Request {
  static void Describe(Engine::TypeBuilder<Ping_Request>& type);
  std::optional<RequestContext> Context;
};

struct Ping : NoFields<Ping> {
  struct Types {
    using Request = Ping_Request;
  };
};

struct Test_Request {
  static void Describe(Engine::TypeBuilder<Test_Request>& type);
  std::optional<std::string> Message;
};

struct Test_Response {
  static void Describe(Engine::TypeBuilder<Test_Response>& type);
  std::optional<std::string> Message;
};

// Has no fields itself and serves as the scope for Test::Types::Request and Test::Types::Response.
struct Test : NoFields<Test> {
  struct Types {
    using Request = Test_Request;
    using Response = Test_Response;
  };
};

}  // namespace Veltrane::Serializable
