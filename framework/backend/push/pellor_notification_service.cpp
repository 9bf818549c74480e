/*
 * Runs a server stream for each topic and hands what arrives to the listeners of the payload's
 * type. Subscribe makes an entry with a cancellation source and starts Listen, which reads until
 * the stream ends, fails or is cancelled. Topics and listeners are independent, so a message
 * reaches the listeners of its type whichever topic brought it. The token tells a stream or a
 * retry whether the topic's entry is still its own, and must be checked after a wait before the
 * entry is touched.
 */
#include "framework/backend/push/pellor_notification_service.h"

#include <algorithm>

#include "QV/Rpc/Pellor/notification_service.pb.h"
#include "QV/Rpc/Tarquil/errors.pb.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/data/attr/forms/any_extensions.h"
#include "framework/util/log/guarded.h"
#include "framework/util/pool/object_pool_utils.h"
#include "framework/util/update/routines/coroutine_runner_extensions.h"

namespace Veltrane {

ServerStream<Pellor::SubscribeResponse> SubscriberClient::Subscribe(const Pellor::SubscribeRequest& request,
                                                                    const CallOptions& options) const {
  return CallStream<Pellor::SubscribeResponse>("Subscribe", request, options);
}

void PellorNotificationService::Describe(Engine::TypeBuilder<PellorNotificationService>& type) {
  type.Base<GrpcService>()
      .Required(&PellorNotificationService::_subscriberClient)
      .Required(&PellorNotificationService::_coroutineRunner);
}

void PellorNotificationService::Subscribe(const std::string& topic) {
  // This cancels the old stream or a waiting retry. The entry made next has a fresh source and
  // counts as streaming from the start.
  UnSubscribe(topic);
  (void)Listen(topic, _subscriptions[topic].Cancellation.Token());
}

bool PellorNotificationService::UnSubscribe(const std::string& topic) {
  // The entry leaves the map before the cancel, so code that runs because of it already finds the
  // topic free. The extracted node keeps the source alive until the return.
  const auto ended = _subscriptions.extract(topic);
  if (ended) ended.mapped().Cancellation.Cancel();
  return ended && ended.mapped().IsStreaming;
}

void PellorNotificationService::Dispose() {
  // The map is emptied first, so a call that the cancel sets off cannot change the map that is
  // being walked.
  for (auto& [topic, subscription] : std::exchange(_subscriptions, {})) subscription.Cancellation.Cancel();
}

// The topic is taken by value because the coroutine can outlive the caller's string.
Engine::Task<> PellorNotificationService::Listen(std::string topic, Engine::CancellationToken token) {
  // Once the token is cancelled, the topic's entry is no longer this stream's.
  try {
    Pellor::SubscribeRequest request;
    *request.mutable_request_context() = CreateRequestContext();
    request.add_topics(topic);
    const CallOptions options{.Timeout = 0, .Token = token};
    auto stream = _subscriberClient->Subscribe(request, options);
    while (true) {
      const bool hasMessage = co_await stream.MoveNext();
      // The topic may have been dropped during the wait; a message that arrives then is discarded.
      if (!hasMessage || token.IsCancelled()) break;
      OnNotificationReceived(stream.Current().notification());
    }
  } catch (const RpcException& failure) {
    if (!token.IsCancelled()) OnSubscribeException(failure, topic);
    // The entry must stay for the retry, and the last line of this method would remove it.
    co_return;
  } catch (const std::exception& failure) {
    LogX(failure);
  }
  // A stream that the server ended, or that failed with another exception, is not tried again.
  if (!token.IsCancelled()) UnSubscribe(topic);
}

void PellorNotificationService::OnSubscribeException(const RpcException& failure, const std::string& topic) {
  const Rpc::Error error = RpcExceptionExtensions::GetError(failure);
  if (error.has_cancelled_error() || error.has_offline_mode_error()) return (void)UnSubscribe(topic);
  RpcExceptionExtensions::LogAsError(failure, "Subscribe");
  // The entry stays during the delay so that UnSubscribe can find it and cancel the retry. With
  // IsStreaming false, UnSubscribe then returns false.
  Subscription& subscription = _subscriptions[topic];
  subscription.IsStreaming = false;
  // The token is that of the failed entry. If the topic is dropped or subscribed anew during the
  // delay, it is cancelled, and the retry leaves the newer stream alone.
  const auto retry = [this, topic, token = subscription.Cancellation.Token()] {
    if (!token.IsCancelled()) Subscribe(topic);
  };
  ActionDelayerWithRealSeconds(*_coroutineRunner, Engine::Tied(this, retry), SubscribeErrorReconnectDelay);
}

void PellorNotificationService::OnNotificationReceived(const Pellor::Notification& notification) {
  // Listeners are filed under the full name of their message, so the type URL must be reduced to
  // that name.
  const auto listeners = _listeners.find(AnyExtensions::GetTypeName(notification.payload().type_url()));
  if (listeners == _listeners.end()) return;
  for (const auto& listener : ObjectPoolUtils::Iterate(&_objectPool, listeners->second)) {
    if (listener) RunGuarded([&] { listener->OnPellorNotification(notification); });
  }
}

void PellorNotificationService::RegisterToNotification(const MessageDescriptor* message,
                                                       IPellorNotificationListener* listener) {
  _listeners[message->full_name()].push_back(listener);
}

void PellorNotificationService::UnregisterFromNotification(const MessageDescriptor* message,
                                                           IPellorNotificationListener* listener) {
  auto& listeners = _listeners[message->full_name()];
  // Only one registration goes: a listener that was registered twice still hears once. An unknown
  // listener changes nothing.
  if (const auto first = std::find(listeners.begin(), listeners.end(), listener); first != listeners.end())
    listeners.erase(first);
}

}  // namespace Veltrane
