/*
 * Declares the client that opens notification streams and the service that keeps them running. The
 * service holds its listeners apart from its subscriptions, so ending or renewing a topic leaves
 * the listeners registered. Each subscription carries the means to cancel it, which serves the
 * stream first and the retry after a failure.
 */
#pragma once

#include <map>
#include <vector>

#include "framework/backend/push/contracts.h"
#include "framework/backend/rpc/grpc_client.h"
#include "framework/backend/rpc/grpc_service.h"
#include "framework/util/pool/object_pool.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class ICoroutineRunner;

class SubscriberClient : public GrpcClient {
 public:
  explicit SubscriberClient(CallInvoker* invoker) : GrpcClient(invoker, "qv.rpc.pellor.Subscriber") {}
  ServerStream<Pellor::SubscribeResponse> Subscribe(const Pellor::SubscribeRequest& request,
                                                    const CallOptions& options = {}) const;
};

/// Keeps a stream open for each subscribed topic.
class PellorNotificationService final : public GrpcService, public IPellorNotificationService, public IDisposable {
 public:
  // The delay is the same after each failure; it does not grow.
  static constexpr float SubscribeErrorReconnectDelay = 5;  // real seconds

  static void Describe(Engine::TypeBuilder<PellorNotificationService>& type);

  void Subscribe(const std::string& topic) override;
  bool UnSubscribe(const std::string& topic) override;
  void RegisterToNotification(const MessageDescriptor* message, IPellorNotificationListener* listener) override;
  void UnregisterFromNotification(const MessageDescriptor* message, IPellorNotificationListener* listener) override;
  void Dispose() override;

 private:
  struct Subscription {
    Engine::CancellationSource Cancellation;  // of its stream, and of the retry when that has failed
    // True from the start, even before the server has answered, and false between a failure and
    // its retry. UnSubscribe returns it.
    bool IsStreaming = true;
  };

  // Subscribe drops the task, so nobody awaits it and failures have to be handled inside.
  Engine::Task<> Listen(std::string topic, Engine::CancellationToken token);
  void OnNotificationReceived(const Pellor::Notification& notification);
  // Call it only while the topic's entry belongs to the failed stream, since the entry is looked
  // up by topic and then changed or removed.
  void OnSubscribeException(const RpcException& failure, const std::string& topic);

  // Listen and OnSubscribeException use these two without a null check, so they must be set before
  // the first Subscribe.
  SubscriberClient* _subscriberClient = nullptr;
  ICoroutineRunner* _coroutineRunner = nullptr;
  std::map<std::string, std::vector<Engine::Ref<IPellorNotificationListener>>> _listeners;  // by payload type
  std::map<std::string, Subscription> _subscriptions;                                       // by topic
  ObjectPool _objectPool;
};

}  // namespace Veltrane
