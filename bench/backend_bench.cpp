// A ping through the whole chain beside the same call on gRPC's bare generic stub.
#include <benchmark/benchmark.h>
#include <grpcpp/create_channel.h>
#include <grpcpp/generic/generic_stub.h>
#include <grpcpp/impl/codegen/proto_utils.h>

#include "bench/connected.h"
#include "framework/backend/channel/grpc_connection_manager.h"
#include "framework/backend/rpc/service_clients.h"

namespace {

using namespace Veltrane;

// The client and the connection come from the services that `backend` sets up and resets when it
// goes, so it must be declared first and outlive them.
void PingThroughTheChain(benchmark::State& state) {
  const Connected backend;
  const PingServiceClient& client = *Services::Get().Resolve<PingServiceClient>();
  IGRPCConnectionManager& connection = *Services::Get().Resolve<IGRPCConnectionManager>();
  const auto ping = [&] {
    const auto answer = client.PingAsync(backend.Request);
    connection.WaitForCalls(std::chrono::seconds(1));
    // The answer is looked at only after the wait, since the call may still be under way when
    // PingAsync returns.
    if (!answer.IsSuccess()) state.SkipWithError("The ping failed");
  };
  ping();  // connects
  for (auto _ : state) ping();
}

void PingOnTheBareStub(benchmark::State& state) {
  const Connected backend;
  const std::string address = backend.Server.Host() + ":" + std::to_string(Testing::RpcServer::Port);
  grpc::TemplatedGenericStub<Rpc::Ping_Request, google::protobuf::Empty> stub(
      grpc::CreateChannel(address, grpc::InsecureChannelCredentials()));
  const auto ping = [&] {
    grpc::CompletionQueue queue;
    // A client context serves a single call, so each ping needs a new one.
    grpc::ClientContext context;
    google::protobuf::Empty response;
    grpc::Status status;
    const auto call = stub.PrepareUnaryCall(&context, "/qv.rpc.tarquil.PingService/Ping", backend.Request, &queue);
    call->StartCall();
    // The status's address doubles as the tag. It is not compared, as this queue carries one call.
    call->Finish(&response, &status, &status);
    void* tag = nullptr;
    bool ok = false;
    if (!queue.Next(&tag, &ok) || !status.ok()) state.SkipWithError("The ping failed");
  };
  // A channel connects on its first use, so this ping keeps that out of the timing.
  ping();
  for (auto _ : state) ping();
}

// Most of a ping is spent waiting, which CPU time would leave out.
BENCHMARK(PingThroughTheChain)->Name("blocking ping")->UseRealTime();
BENCHMARK(PingOnTheBareStub)->Name("blocking ping/bare generic stub")->UseRealTime();

}  // namespace
