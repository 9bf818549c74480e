#pragma once

#include "framework/backend/rpc/grpc_client.h"

// The clients of the main backend's services. Each method blocks, and has a twin that does not.

namespace Veltrane {

class UserServiceClient : public GrpcClient {
 public:
  explicit UserServiceClient(CallInvoker* invoker) : GrpcClient(invoker, "qv.rpc.tarquil.UserService") {}
  Rpc::User_Login_Response Login(const Rpc::User_Login_Request& request, const CallOptions& options = {}) const;
  Engine::Task<Rpc::User_Login_Response> LoginAsync(const Rpc::User_Login_Request& request,
                                                    const CallOptions& options = {}) const;
  Rpc::User_Link_Response Link(const Rpc::User_Link_Request& request, const CallOptions& options = {}) const;
  Engine::Task<Rpc::User_Link_Response> LinkAsync(const Rpc::User_Link_Request& request,
                                                  const CallOptions& options = {}) const;
  Rpc::User_Link_Confirm_Response LinkConfirm(const Rpc::User_Link_Confirm_Request& request,
                                              const CallOptions& options = {}) const;
  Engine::Task<Rpc::User_Link_Confirm_Response> LinkConfirmAsync(const Rpc::User_Link_Confirm_Request& request,
                                                                 const CallOptions& options = {}) const;
  Rpc::User_Link_Mapping_Response LinkMapping(const Rpc::User_Link_Mapping_Request& request,
                                              const CallOptions& options = {}) const;
  Engine::Task<Rpc::User_Link_Mapping_Response> LinkMappingAsync(const Rpc::User_Link_Mapping_Request& request,
                                                                 const CallOptions& options = {}) const;
};

class LegalAgreementServiceClient : public GrpcClient {
 public:
  explicit LegalAgreementServiceClient(CallInvoker* invoker)
      : GrpcClient(invoker, "qv.rpc.tarquil.LegalAgreementService") {}
  Rpc::LegalAgreement_Response Send(const Rpc::LegalAgreement_Request& request, const CallOptions& options = {}) const;
  Engine::Task<Rpc::LegalAgreement_Response> SendAsync(const Rpc::LegalAgreement_Request& request,
                                                       const CallOptions& options = {}) const;
  Rpc::TermsOfService_AdTracking_Response AdTracking(const Rpc::TermsOfService_AdTracking_Request& request,
                                                     const CallOptions& options = {}) const;
  Engine::Task<Rpc::TermsOfService_AdTracking_Response> AdTrackingAsync(
      const Rpc::TermsOfService_AdTracking_Request& request, const CallOptions& options = {}) const;
};

class PacketServiceClient : public GrpcClient {
 public:
  explicit PacketServiceClient(CallInvoker* invoker) : GrpcClient(invoker, "qv.rpc.tarquil.PacketService") {}
  Rpc::Packet_Response Packet(const Rpc::Packet_Request& request, const CallOptions& options = {}) const;
  Engine::Task<Rpc::Packet_Response> PacketAsync(const Rpc::Packet_Request& request,
                                                 const CallOptions& options = {}) const;
};

class TrackServiceClient : public GrpcClient {
 public:
  explicit TrackServiceClient(CallInvoker* invoker) : GrpcClient(invoker, "qv.rpc.tarquil.TrackService") {}
  google::protobuf::Empty Track(const Rpc::Track_AuthorizedRequest& request, const CallOptions& options = {}) const;
  Engine::Task<google::protobuf::Empty> TrackAsync(const Rpc::Track_AuthorizedRequest& request,
                                                   const CallOptions& options = {}) const;
  google::protobuf::Empty UnauthorizedTrack(const Rpc::Track_UnauthorizedRequest& request,
                                            const CallOptions& options = {}) const;
  Engine::Task<google::protobuf::Empty> UnauthorizedTrackAsync(const Rpc::Track_UnauthorizedRequest& request,
                                                               const CallOptions& options = {}) const;
};

class PingServiceClient : public GrpcClient {
 public:
  explicit PingServiceClient(CallInvoker* invoker) : GrpcClient(invoker, "qv.rpc.tarquil.PingService") {}
  google::protobuf::Empty Ping(const Rpc::Ping_Request& request, const CallOptions& options = {}) const;
  Engine::Task<google::protobuf::Empty> PingAsync(const Rpc::Ping_Request& request,
                                                  const CallOptions& options = {}) const;
};

class TestServiceClient : public GrpcClient {
 public:
  explicit TestServiceClient(CallInvoker* invoker) : GrpcClient(invoker, "qv.rpc.tarquil.TestService") {}
  Rpc::Test_Response Test(const Rpc::Test_Request& request, const CallOptions& options = {}) const;
  Engine::Task<Rpc::Test_Response> TestAsync(const Rpc::Test_Request& request, const CallOptions& options = {}) const;
};

}  // namespace Veltrane
