#include "framework/backend/login/server/errors_tracker.h"

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

void BaseErrorsTracker::Describe(Engine::TypeBuilder<BaseErrorsTracker>& type) {
  type.Required(&BaseErrorsTracker::_eventTracker);
}

void BaseErrorsTracker::TrackError(const std::string& eventName, const Error& error) {
  if (!CanTrackError(error)) return;
  const AttrDic login{{AttrKeyEventErrorId, *_lastTrackedErrorId}};
  _eventTracker->TrackSystemEvent(eventName, {{AttrKeyEventError, AttrDic{{AttrKeyEventLogin, login}}}});
}

bool BaseErrorsTracker::CanTrackError(const Error& error) {
  const Rpc::Error* cause = ErrorExtensions::RpcError(error);
  if (!cause || !cause->data().has_tracking_information()) return false;
  const std::string& id = cause->data().tracking_information().id();
  const std::int64_t now = TimeUtils::Timestamp();
  if (id == _lastTrackedErrorId && now - _lastTrackedErrorTimestamp < TrackErrorMinElapsedTime) return false;
  _lastTrackedErrorTimestamp = now;
  _lastTrackedErrorId = id;
  return true;
}

void LoginErrorsTracker::Describe(Engine::TypeBuilder<LoginErrorsTracker>& type) {
  type.Base<BaseErrorsTracker>();
}

}  // namespace Veltrane
