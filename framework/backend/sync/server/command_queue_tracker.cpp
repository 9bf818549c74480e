/*
 * Listens to the command queue's general errors and reports those that carry a tracking id as
 * system events. Init subscribes the handler and Dispose takes the same one off again.
 */
#include "framework/backend/sync/server/command_queue_tracker.h"

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/sync/command_queue.h"

namespace Veltrane {

void CommandQueueTracker::Describe(Engine::TypeBuilder<CommandQueueTracker>& type) {
  type.Required(&CommandQueueTracker::_commandQueue)
      .Required(&CommandQueueTracker::_eventTracker)
      .Initializer(&CommandQueueTracker::Init);
}

void CommandQueueTracker::Init() {
  _commandQueue->GeneralError() += Engine::Method<&CommandQueueTracker::OnGeneralError>(this);
}

void CommandQueueTracker::Dispose() {
  if (_commandQueue) _commandQueue->GeneralError() -= Engine::Method<&CommandQueueTracker::OnGeneralError>(this);
}

void CommandQueueTracker::OnGeneralError(const Error& error) {
  const Rpc::Error* cause = ErrorExtensions::RpcError(error);
  // An error with no RPC cause, or one whose tracking id is empty, is dropped, so the event always
  // has an id.
  if (!cause || cause->data().tracking_information().id().empty()) return;
  const auto& information = cause->data().tracking_information();
  const AttrDic sync{{AttrKeyEventErrorId, information.id()}, {AttrKeyEventErrorDetails, information.details()}};
  // The payload nests as error, then sync, then error_id and error_desc.
  _eventTracker->TrackSystemEvent(ErrorEventName, {{AttrKeyEventError, AttrDic{{AttrKeyEventSync, sync}}}});
}

}  // namespace Veltrane
