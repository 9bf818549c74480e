/*
 * Gives each backend method a typed pair of functions, one that returns the response itself and
 * one that returns a task for it. They keep no state and only forward: the template argument sets
 * the type of the answer, the literal names the method within the client's service, and the
 * request and the options are passed on as they came. The compiler does not check the literal
 * against the message types, so whoever adds a method has to match name, request and response by
 * hand, in both functions of the pair.
 */
#include "framework/backend/rpc/service_clients.h"

#include "QV/Rpc/Tarquil/legal_agreement_service.pb.h"
#include "QV/Rpc/Tarquil/packet_service.pb.h"
#include "QV/Rpc/Tarquil/ping_service.pb.h"
#include "QV/Rpc/Tarquil/test_service.pb.h"
#include "QV/Rpc/Tarquil/track_service.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"

namespace Veltrane {

// The response comes back as a plain value, so it has to be there before this returns, and the
// caller can do nothing else meanwhile. Code that can await takes LoginAsync.
Rpc::User_Login_Response UserServiceClient::Login(const Rpc::User_Login_Request& request,
                                                  const CallOptions& options) const {
  return Call<Rpc::User_Login_Response>("Login", request, options);
}
// Not a coroutine itself: it hands on the task of CallAsync, so an exception that CallAsync throws
// directly reaches the caller at once and is not stored in the task. The same holds for the other
// functions that return a task.
Engine::Task<Rpc::User_Login_Response> UserServiceClient::LoginAsync(const Rpc::User_Login_Request& request,
                                                                     const CallOptions& options) const {
  return CallAsync<Rpc::User_Login_Response>("Login", request, options);
}
// Link, LinkConfirm and LinkMapping are separate methods with message types of their own. Nothing
// here enforces an order among them; that is up to the caller.
Rpc::User_Link_Response UserServiceClient::Link(const Rpc::User_Link_Request& request,
                                                const CallOptions& options) const {
  return Call<Rpc::User_Link_Response>("Link", request, options);
}
Engine::Task<Rpc::User_Link_Response> UserServiceClient::LinkAsync(const Rpc::User_Link_Request& request,
                                                                   const CallOptions& options) const {
  return CallAsync<Rpc::User_Link_Response>("Link", request, options);
}
Rpc::User_Link_Confirm_Response UserServiceClient::LinkConfirm(const Rpc::User_Link_Confirm_Request& request,
                                                               const CallOptions& options) const {
  // The method's name has no underscore, unlike the message types, so it cannot be copied from
  // them.
  return Call<Rpc::User_Link_Confirm_Response>("LinkConfirm", request, options);
}
Engine::Task<Rpc::User_Link_Confirm_Response> UserServiceClient::LinkConfirmAsync(
    const Rpc::User_Link_Confirm_Request& request, const CallOptions& options) const {
  return CallAsync<Rpc::User_Link_Confirm_Response>("LinkConfirm", request, options);
}
Rpc::User_Link_Mapping_Response UserServiceClient::LinkMapping(const Rpc::User_Link_Mapping_Request& request,
                                                               const CallOptions& options) const {
  return Call<Rpc::User_Link_Mapping_Response>("LinkMapping", request, options);
}
Engine::Task<Rpc::User_Link_Mapping_Response> UserServiceClient::LinkMappingAsync(
    const Rpc::User_Link_Mapping_Request& request, const CallOptions& options) const {
  return CallAsync<Rpc::User_Link_Mapping_Response>("LinkMapping", request, options);
}

Rpc::LegalAgreement_Response LegalAgreementServiceClient::Send(const Rpc::LegalAgreement_Request& request,
                                                               const CallOptions& options) const {
  // The message types carry no "Send" in their names; the literal alone selects the method.
  return Call<Rpc::LegalAgreement_Response>("Send", request, options);
}
Engine::Task<Rpc::LegalAgreement_Response> LegalAgreementServiceClient::SendAsync(
    const Rpc::LegalAgreement_Request& request, const CallOptions& options) const {
  return CallAsync<Rpc::LegalAgreement_Response>("Send", request, options);
}
Rpc::TermsOfService_AdTracking_Response LegalAgreementServiceClient::AdTracking(
    const Rpc::TermsOfService_AdTracking_Request& request, const CallOptions& options) const {
  // These messages have the TermsOfService prefix although the method belongs to the legal
  // agreement client. Go by the client, not by the prefix, to find the service.
  return Call<Rpc::TermsOfService_AdTracking_Response>("AdTracking", request, options);
}
Engine::Task<Rpc::TermsOfService_AdTracking_Response> LegalAgreementServiceClient::AdTrackingAsync(
    const Rpc::TermsOfService_AdTracking_Request& request, const CallOptions& options) const {
  return CallAsync<Rpc::TermsOfService_AdTracking_Response>("AdTracking", request, options);
}

Rpc::Packet_Response PacketServiceClient::Packet(const Rpc::Packet_Request& request, const CallOptions& options) const {
  return Call<Rpc::Packet_Response>("Packet", request, options);
}
Engine::Task<Rpc::Packet_Response> PacketServiceClient::PacketAsync(const Rpc::Packet_Request& request,
                                                                    const CallOptions& options) const {
  return CallAsync<Rpc::Packet_Response>("Packet", request, options);
}

// Empty has no fields, so a returned answer says no more than that the call succeeded.
google::protobuf::Empty TrackServiceClient::Track(const Rpc::Track_AuthorizedRequest& request,
                                                  const CallOptions& options) const {
  return Call<google::protobuf::Empty>("Track", request, options);
}
Engine::Task<google::protobuf::Empty> TrackServiceClient::TrackAsync(const Rpc::Track_AuthorizedRequest& request,
                                                                     const CallOptions& options) const {
  return CallAsync<google::protobuf::Empty>("Track", request, options);
}
// Has a request type of its own, so the compiler rejects an authorized request passed here by
// mistake, and the reverse in Track().
google::protobuf::Empty TrackServiceClient::UnauthorizedTrack(const Rpc::Track_UnauthorizedRequest& request,
                                                              const CallOptions& options) const {
  return Call<google::protobuf::Empty>("UnauthorizedTrack", request, options);
}
Engine::Task<google::protobuf::Empty> TrackServiceClient::UnauthorizedTrackAsync(
    const Rpc::Track_UnauthorizedRequest& request, const CallOptions& options) const {
  return CallAsync<google::protobuf::Empty>("UnauthorizedTrack", request, options);
}

google::protobuf::Empty PingServiceClient::Ping(const Rpc::Ping_Request& request, const CallOptions& options) const {
  // The literal is just the last part of the full name. RpcMethod::FullName() puts the service in
  // front: "qv.rpc.tarquil.PingService" and "Ping" give "/qv.rpc.tarquil.PingService/Ping".
  return Call<google::protobuf::Empty>("Ping", request, options);
}
Engine::Task<google::protobuf::Empty> PingServiceClient::PingAsync(const Rpc::Ping_Request& request,
                                                                   const CallOptions& options) const {
  return CallAsync<google::protobuf::Empty>("Ping", request, options);
}

Rpc::Test_Response TestServiceClient::Test(const Rpc::Test_Request& request, const CallOptions& options) const {
  return Call<Rpc::Test_Response>("Test", request, options);
}
// Names the same method as Test(); a renamed method has to be changed in both.
Engine::Task<Rpc::Test_Response> TestServiceClient::TestAsync(const Rpc::Test_Request& request,
                                                              const CallOptions& options) const {
  return CallAsync<Rpc::Test_Response>("Test", request, options);
}

}  // namespace Veltrane
