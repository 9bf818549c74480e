/*
 * Turns logged errors and exceptions, and exceptions passed in directly, into urgent tracking
 * events. Both ways end in TrackException, which cuts the texts, drops what _reported already
 * holds and sends the rest. Init subscribes to the console and to scene loading; a loaded scene
 * empties _reported, so that the same message can be sent again.
 */
#include "framework/backend/crash/exception_reporter.h"

#include "engine/object/failure.h"
#include "engine/object/text.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/util/crypto/cryptography_utils.h"
#include "framework/util/crypto/random_utils.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void ExceptionReporter::Describe(Engine::TypeBuilder<ExceptionReporter>& type) {
  type.Optional(&ExceptionReporter::_eventTracker).Initializer(&ExceptionReporter::Init);
}

void ExceptionReporter::Init() {
  Engine::Console::Received() += Engine::Method<&ExceptionReporter::HandleLog>(this);
  Engine::Scenes::Get().SceneLoaded += Engine::Method<&ExceptionReporter::OnSceneLoaded>(this);
}

void ExceptionReporter::Dispose() {
  Engine::Console::Received() -= Engine::Method<&ExceptionReporter::HandleLog>(this);
  if (!Engine::Loop::IsPlaying()) return;
  Engine::Scenes::Get().SceneLoaded -= Engine::Method<&ExceptionReporter::OnSceneLoaded>(this);
}

std::string ExceptionReporter::GetExceptionHash(const std::string& logString, const std::string& stackTrace) {
  return CryptographyUtils::GetHashSha256(logString + stackTrace);
}

std::string ExceptionReporter::Cut(const std::string& text, std::size_t max) {
  const std::u16string units = Engine::ToUtf16(text);  // also mends bytes that the backend would refuse
  if (units.size() <= max) return Engine::ToUtf8(units);
  // A low surrogate just past the limit means that its other half is the last unit kept, so one
  // unit less is taken. With max 3 and the units a, b, D83D, DE00, the unit at index 3 is DE00 and
  // only "ab" remains before the marker.
  const bool splitsPair = (units[max] & 0xFC00) == 0xDC00;
  return Engine::ToUtf8(units.substr(0, splitsPair ? max - 1 : max)) + "...\n[TRUNCATED]";
}

void ExceptionReporter::HandleLog(const std::string& logString, const std::string& stackTrace,
                                  Engine::LogType logType) {
  // An error goes out as handled and an exception as unhandled. The two switches are tested only
  // here, so ReportHandledException sends regardless of them.
  if (logType == Engine::LogType::Error && _errorLogActive) TrackException(logString, stackTrace, true);
  if (logType == Engine::LogType::Exception && _exceptionLogActive) TrackException(logString, stackTrace, false);
}

void ExceptionReporter::ReportHandledException(std::exception_ptr exception) {
  const std::string text = Engine::Failure(exception).ToString();
  // HandleLog passes on only Error and Exception entries, so this warning is not reported a second
  // time.
  LogW("Reporting Handled Exception: " + text);
  TrackException(text, "", true);
}

void ExceptionReporter::TrackException(const std::string& logString, const std::string& stackTrace, bool handled) {
  const std::string log = Cut(logString, MaxLogSize);
  // The hash is stored before the tracker is checked, so a message seen without a tracker counts
  // as reported too. Texts that differ only beyond the cut, or only in the handled flag, count as
  // one.
  if (!_reported.insert(GetExceptionHash(log, Cut(stackTrace, MaxStacktraceSize))).second || !_eventTracker) return;
  const AttrDic exception{{"uuid", RandomUtils::GetUuid()}, {"message", log}, {"type", handled ? 1 : 0}};
  _eventTracker->TrackUrgentSystemEvent(EventName, AttrDic{{"error", AttrDic{{"enjin_exception", exception}}}});
}

}  // namespace Veltrane
