/*
 * Turns presence calls into requests to the backend, and backend notifications into events. Each
 * call fills a request message and passes it, with the names of the operation, to Send or Ask. In
 * the other direction OnPellorNotification unpacks a payload and raises the matching event. Going
 * offline gets special care, as it may happen while the program is leaving the foreground or
 * quitting.
 */
#include "framework/social/presence/user_presence_service.h"

#include "QV/Rpc/Pellor/notification_service.pb.h"
#include "QV/Rpc/UserPresence/user_presence_service.pb.h"
#include "engine/frame/loop.h"
#include "framework/core/native/background_task.h"
#include "framework/social/service/empty_reply.h"

namespace Veltrane {

void UserPresenceService::Describe(Engine::TypeBuilder<UserPresenceService>& type) {
  type.Base<SocialPushService>().Required(&UserPresenceService::_grpcService);
}

// No coroutine: the request is complete before this returns, so customData need not outlive the
// call.
Engine::Task<> UserPresenceService::SetPresence(int state, const google::protobuf::Any* customData, Token token) {
  auto request = NewRequest<PresenceRpc::SetPresenceRequest>();
  request.mutable_presence_data()->set_state(state);
  // With null the field stays unset, which differs from sending an empty Any.
  if (customData) *request.mutable_presence_data()->mutable_custom_data() = *customData;
  return Send<PresenceRpc::SetPresenceResponse>({"SetPresence", "SetPresenceAsync"}, request, token);
}

Engine::Task<> UserPresenceService::SetOffline(Token token) {
  const auto request = NewRequest<PresenceRpc::OfflineRequest>();
  Operation operation("Offline", "OfflineAsync");
  // A quit must not wait for the usual time limit, so the notice then gets QuitTimeOut, half a
  // second by default.
  if (Engine::Loop::Current().IsQuitting()) operation.TimeOut = QuitTimeOut;
  // Held for its lifetime alone. It sits in the coroutine until the awaited call has ended; as a
  // temporary it would be gone before the request is sent.
  [[maybe_unused]] const BackgroundTask background;
  co_await Send<PresenceRpc::OfflineResponse>(operation, request, token);
}

Engine::Task<> UserPresenceService::Heartbeat(Token token) {
  const auto request = NewRequest<PresenceRpc::HeartbeatRequest>();
  const Operation operation("Heartbeat", "HeartbeatAsync");
  // Errors of other types still fail the task.
  try {
    co_await Send<PresenceRpc::HeartbeatResponse>(operation, request, token);
  } catch (const RpcErrorException&) {  // logged already, and the next beat follows anyway
  }
}

auto UserPresenceService::GetPresence(const std::vector<std::uint64_t>& userIds, Token token)
    -> Engine::Task<Presences> {
  auto request = NewRequest<PresenceRpc::GetPresenceRequest>();
  request.mutable_user_ids()->Add(userIds.begin(), userIds.end());
  const Operation operation("GetPresence", "GetPresenceAsync");
  const auto reply = co_await Ask<PresenceRpc::GetPresenceResponse>(operation, request, token);
  // The list is a part of the reply, so the result takes both: the pointer is valid just as long
  // as the reply lives.
  co_return Presences(reply, &reply->user_presences());
}

// Must match the types that OnPellorNotification unpacks; a new notification needs an entry here
// and a branch there.
std::vector<const google::protobuf::Descriptor*> UserPresenceService::PayloadTypes() const {
  return {PresenceRpc::OnlineStateChangedNotification::descriptor(),
          PresenceRpc::PresenceChangedNotification::descriptor()};
}

void UserPresenceService::OnPellorNotification(const Pellor::Notification& notification) {
  const google::protobuf::Any& payload = notification.payload();
  // The types are tried in turn, and a payload of neither type raises nothing. A presence change
  // without a presence is dropped as well. Fractions of a second are cut off: a timestamp of 100
  // seconds and 900,000,000 nanoseconds arrives as 100.
  if (PresenceRpc::OnlineStateChangedNotification state; Unpack(payload, state)) {
    UserOnlineStateChanged.Raise({state.user_id(), state.update_ts().seconds(), state.online()});
  } else if (PresenceRpc::PresenceChangedNotification change; Unpack(payload, change) && change.has_presence()) {
    UserPresenceUpdated.Raise(change.presence());
  }
}

// The empty reply is made once and serves all later GetPresence calls.
EmptyUserPresenceService::EmptyUserPresenceService() : _userPresences(EmptyReply<PresenceRpc::UserPresence>()) {}

}  // namespace Veltrane
