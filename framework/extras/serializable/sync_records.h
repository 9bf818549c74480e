#pragma once

#include "framework/extras/serializable/core_records.h"

// The records of command packets and tracking.

namespace Veltrane::Serializable {

struct Packet_Command_Error {
  static void Describe(Engine::TypeBuilder<Packet_Command_Error>& type);
  std::int32_t Code = 0;
  std::optional<std::string> Message;
  std::optional<std::string> ClientMessage;
  std::optional<std::string> ClientLocalize;
};

struct Packet_Command_CommonData {
  static void Describe(Engine::TypeBuilder<Packet_Command_CommonData>& type);
  std::optional<std::string> Id;
  std::optional<std::string> Name;
  std::optional<TimestampSerializable> Ts;
  bool Unique = false;
  bool Atomic = false;
};

struct Packet_Command_SyncCommand {
  static void Describe(Engine::TypeBuilder<Packet_Command_SyncCommand>& type);
  std::optional<AnySerializable> Data;
};

struct Packet_Command_EventCommand {
  static void Describe(Engine::TypeBuilder<Packet_Command_EventCommand>& type);
  std::optional<std::string> Type;
  std::optional<AnySerializable> Data;
};

struct Packet_Command_PushEnabledCommand {
  static void Describe(Engine::TypeBuilder<Packet_Command_PushEnabledCommand>& type);
  std::optional<std::string> Token;
  bool Enabled = false;
};

struct Packet_Command_CustomCommand {
  static void Describe(Engine::TypeBuilder<Packet_Command_CustomCommand>& type);
  std::optional<AnySerializable> Data;
};

struct Packet_Command {
  struct Types {
    using Error = Packet_Command_Error;
    using CommonData = Packet_Command_CommonData;
    using SyncCommand = Packet_Command_SyncCommand;
    using EventCommand = Packet_Command_EventCommand;
    using PushEnabledCommand = Packet_Command_PushEnabledCommand;
    using CustomCommand = Packet_Command_CustomCommand;
  };
  enum class DataOneofCase { None = 0, SyncCommand = 2, EventCommand = 3, PushEnabledCommand = 5, CustomCommand = 6 };
  static void Describe(Engine::TypeBuilder<Packet_Command>& type);
  std::optional<Packet_Command_CommonData> CommonData;
  std::optional<Packet_Command_SyncCommand> SyncCommand;
  std::optional<Packet_Command_EventCommand> EventCommand;
  std::optional<Packet_Command_PushEnabledCommand> PushEnabledCommand;
  std::optional<Packet_Command_CustomCommand> CustomCommand;
  DataOneofCase DataCase = DataOneofCase::None;
};

struct Packet_Data {
  static void Describe(Engine::TypeBuilder<Packet_Data>& type);
  std::int64_t Pid = 0;
  std::optional<TimestampSerializable> Ts;
  std::optional<std::vector<Packet_Command>> Commands;
};

struct Packet_Request {
  static void Describe(Engine::TypeBuilder<Packet_Request>& type);
  std::optional<RequestContext> Context;
  std::optional<Packet_Data> Data;
  std::optional<std::vector<std::string>> Acks;
};

struct Packet_CommandResponse {
  static void Describe(Engine::TypeBuilder<Packet_CommandResponse>& type);
  std::optional<std::string> Id;
  std::optional<AnySerializable> Response;
};

struct Packet_DataResponse {
  static void Describe(Engine::TypeBuilder<Packet_DataResponse>& type);
  std::int64_t Pid = 0;
  std::optional<std::vector<Packet_CommandResponse>> Commands;
};

struct Packet_PushCommand {
  static void Describe(Engine::TypeBuilder<Packet_PushCommand>& type);
  std::optional<std::string> Id;
  std::optional<std::string> Name;
  std::optional<TimestampSerializable> Ts;
  std::optional<AnySerializable> Data;
};

struct Packet_Push {
  static void Describe(Engine::TypeBuilder<Packet_Push>& type);
  std::optional<std::vector<Packet_PushCommand>> Commands;
};

struct Packet_Response {
  static void Describe(Engine::TypeBuilder<Packet_Response>& type);
  std::optional<std::vector<Packet_DataResponse>> Data;
  std::optional<Packet_Push> Push;
};

struct Packet : NoFields<Packet> {
  struct Types {
    using Command = Packet_Command;
    using Data = Packet_Data;
    using Request = Packet_Request;
    using CommandResponse = Packet_CommandResponse;
    using DataResponse = Packet_DataResponse;
    using PushCommand = Packet_PushCommand;
    using Push = Packet_Push;
    using Response = Packet_Response;
  };
};

struct Track_Event {
  static void Describe(Engine::TypeBuilder<Track_Event>& type);
  std::optional<std::string> Type;
  std::optional<TimestampSerializable> Ts;
  std::optional<AnySerializable> Data;
  std::int32_t Num = 0;
};

struct Track_CommonData {
  static void Describe(Engine::TypeBuilder<Track_CommonData>& type);
  std::optional<TimestampSerializable> Ts;
  double Dts = 0;
};

struct Track_AuthorizedRequest {
  static void Describe(Engine::TypeBuilder<Track_AuthorizedRequest>& type);
  std::optional<RequestContext> Context;
  std::optional<Track_CommonData> CommonData;
  std::optional<std::vector<Track_Event>> Events;
};

struct Track_UnauthorizedRequest {
  static void Describe(Engine::TypeBuilder<Track_UnauthorizedRequest>& type);
  std::optional<RequestContext> Context;
  std::optional<Track_CommonData> CommonData;
  std::optional<std::vector<Track_Event>> Events;
};

struct Track : NoFields<Track> {
  struct Types {
    using Event = Track_Event;
    using CommonData = Track_CommonData;
    using AuthorizedRequest = Track_AuthorizedRequest;
    using UnauthorizedRequest = Track_UnauthorizedRequest;
  };
};

}  // namespace Veltrane::Serializable
