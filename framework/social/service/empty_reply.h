#pragma once

#include "engine/frame/task.h"
#include "framework/social/service/social_messages.h"

namespace Veltrane {

/// A completed task with an empty list, for the services' empty variants.
template <class Message>
Engine::Task<ReplyList<Message>> EmptyReply() {
  return Engine::Task<ReplyList<Message>>::FromResult(std::make_shared<google::protobuf::RepeatedPtrField<Message>>());
}

}  // namespace Veltrane
