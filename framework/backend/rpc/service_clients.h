/*
 * Ties the remote methods of the main backend to their request and response types, one client
 * class for each service. A client passes the invoker and the full service name to its base, which
 * is built before the members, so each Method member can take `this` and its own method name. gRPC
 * finds a call by these two strings together, for example /qv.rpc.tarquil.UserService/Login. The
 * compiler cannot check them against the server, so a misspelt one shows only when the call fails.
 */
#pragma once

#include "framework/backend/rpc/grpc_client.h"

// The clients of the main backend's services. Whoever calls a method includes the schemas of its two messages.

namespace Veltrane {

class UserServiceClient : public GrpcClient {
 public:
  explicit UserServiceClient(CallInvoker* invoker) : GrpcClient(invoker, "qv.rpc.tarquil.UserService") {}

  Method<Rpc::User_Login_Request, Rpc::User_Login_Response> LoginAsync{this, "Login"};
  Method<Rpc::User_Link_Request, Rpc::User_Link_Response> LinkAsync{this, "Link"};
  Method<Rpc::User_Link_Confirm_Request, Rpc::User_Link_Confirm_Response> LinkConfirmAsync{this, "LinkConfirm"};
  Method<Rpc::User_Link_Mapping_Request, Rpc::User_Link_Mapping_Response> LinkMappingAsync{this, "LinkMapping"};
};

class LegalAgreementServiceClient : public GrpcClient {
 public:
  explicit LegalAgreementServiceClient(CallInvoker* invoker)
      : GrpcClient(invoker, "qv.rpc.tarquil.LegalAgreementService") {}

  Method<Rpc::LegalAgreement_Request, Rpc::LegalAgreement_Response> SendAsync{this, "Send"};
  // The messages are named after TermsOfService, unlike the service; only the strings decide where
  // the call goes.
  Method<Rpc::TermsOfService_AdTracking_Request, Rpc::TermsOfService_AdTracking_Response> AdTrackingAsync{this,
                                                                                                          "AdTracking"};
};

class PacketServiceClient : public GrpcClient {
 public:
  explicit PacketServiceClient(CallInvoker* invoker) : GrpcClient(invoker, "qv.rpc.tarquil.PacketService") {}

  Method<Rpc::Packet_Request, Rpc::Packet_Response> PacketAsync{this, "Packet"};
};

class TrackServiceClient : public GrpcClient {
 public:
  explicit TrackServiceClient(CallInvoker* invoker) : GrpcClient(invoker, "qv.rpc.tarquil.TrackService") {}

  // Empty carries no fields, so the caller learns only whether the call succeeded.
  Method<Rpc::Track_AuthorizedRequest, google::protobuf::Empty> TrackAsync{this, "Track"};
  // Takes a request type of its own, so the two track calls cannot be mixed up.
  Method<Rpc::Track_UnauthorizedRequest, google::protobuf::Empty> UnauthorizedTrackAsync{this, "UnauthorizedTrack"};
};

class PingServiceClient : public GrpcClient {
 public:
  explicit PingServiceClient(CallInvoker* invoker) : GrpcClient(invoker, "qv.rpc.tarquil.PingService") {}

  Method<Rpc::Ping_Request, google::protobuf::Empty> PingAsync{this, "Ping"};
};

class TestServiceClient : public GrpcClient {
 public:
  explicit TestServiceClient(CallInvoker* invoker) : GrpcClient(invoker, "qv.rpc.tarquil.TestService") {}

  Method<Rpc::Test_Request, Rpc::Test_Response> TestAsync{this, "Test"};
};

}  // namespace Veltrane
