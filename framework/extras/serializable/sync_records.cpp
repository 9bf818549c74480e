#include "framework/extras/serializable/sync_records.h"

namespace Veltrane::Serializable {

void Packet_Command_Error::Describe(Engine::TypeBuilder<Packet_Command_Error>& type) {
  type.Field("Code", &Packet_Command_Error::Code)
      .Field("Message", &Packet_Command_Error::Message)
      .Field("ClientMessage", &Packet_Command_Error::ClientMessage)
      .Field("ClientLocalize", &Packet_Command_Error::ClientLocalize);
}

void Packet_Command_CommonData::Describe(Engine::TypeBuilder<Packet_Command_CommonData>& type) {
  type.Field("Id", &Packet_Command_CommonData::Id)
      .Field("Name", &Packet_Command_CommonData::Name)
      .Field("Ts", &Packet_Command_CommonData::Ts)
      .Field("Unique", &Packet_Command_CommonData::Unique)
      .Field("Atomic", &Packet_Command_CommonData::Atomic);
}

void Packet_Command_SyncCommand::Describe(Engine::TypeBuilder<Packet_Command_SyncCommand>& type) {
  type.Field("Data", &Packet_Command_SyncCommand::Data);
}

void Packet_Command_EventCommand::Describe(Engine::TypeBuilder<Packet_Command_EventCommand>& type) {
  type.Field("Type", &Packet_Command_EventCommand::Type).Field("Data", &Packet_Command_EventCommand::Data);
}

void Packet_Command_PushEnabledCommand::Describe(Engine::TypeBuilder<Packet_Command_PushEnabledCommand>& type) {
  type.Field("Token", &Packet_Command_PushEnabledCommand::Token)
      .Field("Enabled", &Packet_Command_PushEnabledCommand::Enabled);
}

void Packet_Command_CustomCommand::Describe(Engine::TypeBuilder<Packet_Command_CustomCommand>& type) {
  type.Field("Data", &Packet_Command_CustomCommand::Data);
}

void Packet_Command::Describe(Engine::TypeBuilder<Packet_Command>& type) {
  type.Field("CommonData", &Packet_Command::CommonData)
      .Field("SyncCommand", &Packet_Command::SyncCommand)
      .Field("EventCommand", &Packet_Command::EventCommand)
      .Field("PushEnabledCommand", &Packet_Command::PushEnabledCommand)
      .Field("CustomCommand", &Packet_Command::CustomCommand)
      .Field("DataCase", &Packet_Command::DataCase);
}

void Packet_Data::Describe(Engine::TypeBuilder<Packet_Data>& type) {
  type.Field("Pid", &Packet_Data::Pid).Field("Ts", &Packet_Data::Ts).Field("Commands", &Packet_Data::Commands);
}

void Packet_Request::Describe(Engine::TypeBuilder<Packet_Request>& type) {
  type.Field("Context", &Packet_Request::Context)
      .Field("Data", &Packet_Request::Data)
      .Field("Acks", &Packet_Request::Acks);
}

void Packet_CommandResponse::Describe(Engine::TypeBuilder<Packet_CommandResponse>& type) {
  type.Field("Id", &Packet_CommandResponse::Id).Field("Response", &Packet_CommandResponse::Response);
}

void Packet_DataResponse::Describe(Engine::TypeBuilder<Packet_DataResponse>& type) {
  type.Field("Pid", &Packet_DataResponse::Pid).Field("Commands", &Packet_DataResponse::Commands);
}

void Packet_PushCommand::Describe(Engine::TypeBuilder<Packet_PushCommand>& type) {
  type.Field("Id", &Packet_PushCommand::Id)
      .Field("Name", &Packet_PushCommand::Name)
      .Field("Ts", &Packet_PushCommand::Ts)
      .Field("Data", &Packet_PushCommand::Data);
}

void Packet_Push::Describe(Engine::TypeBuilder<Packet_Push>& type) {
  type.Field("Commands", &Packet_Push::Commands);
}

void Packet_Response::Describe(Engine::TypeBuilder<Packet_Response>& type) {
  type.Field("Data", &Packet_Response::Data).Field("Push", &Packet_Response::Push);
}

void Track_Event::Describe(Engine::TypeBuilder<Track_Event>& type) {
  type.Field("Type", &Track_Event::Type)
      .Field("Ts", &Track_Event::Ts)
      .Field("Data", &Track_Event::Data)
      .Field("Num", &Track_Event::Num);
}

void Track_CommonData::Describe(Engine::TypeBuilder<Track_CommonData>& type) {
  type.Field("Ts", &Track_CommonData::Ts).Field("Dts", &Track_CommonData::Dts);
}

void Track_AuthorizedRequest::Describe(Engine::TypeBuilder<Track_AuthorizedRequest>& type) {
  type.Field("Context", &Track_AuthorizedRequest::Context)
      .Field("CommonData", &Track_AuthorizedRequest::CommonData)
      .Field("Events", &Track_AuthorizedRequest::Events);
}

void Track_UnauthorizedRequest::Describe(Engine::TypeBuilder<Track_UnauthorizedRequest>& type) {
  type.Field("Context", &Track_UnauthorizedRequest::Context)
      .Field("CommonData", &Track_UnauthorizedRequest::CommonData)
      .Field("Events", &Track_UnauthorizedRequest::Events);
}

}  // namespace Veltrane::Serializable
