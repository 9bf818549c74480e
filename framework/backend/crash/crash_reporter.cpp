/*
 * Keeps a stored list of crashed runs plus the running one, and sends the crashed ones as urgent
 * events. Init reads the old records, adds a fresh one and saves the list; from then on a change
 * to the current record is saved straight away. SendCrashes gives each event an answer callback,
 * and OnSent drops the record only when no error came back.
 */
#include "framework/backend/crash/crash_reporter.h"

#include "engine/files/file_writer.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/storage/storage_installer.h"
#include "framework/platform/hardware/app_info.h"
#include "framework/platform/hardware/device_info.h"
#include "framework/util/crypto/random_utils.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

void CrashReporter::Describe(Engine::TypeBuilder<CrashReporter>& type) {
  type.Required(&CrashReporter::_appInfo)
      .Required(&CrashReporter::_deviceInfo)
      .Required(&CrashReporter::_appEvents)
      .Required(&CrashReporter::_storage, StorageInstaller::VolatileTag)
      .Required(&CrashReporter::_eventTracker)
      .Optional(&CrashReporter::_crashTypeSource)
      .Initializer(&CrashReporter::Init);
}

CrashReporter::CrashReporter() : _executionId(RandomUtils::GetUuid()) {}

void CrashReporter::Init() {
  // Has to come before the first Save, which overwrites the same key.
  RunGuarded([this] { Load(); });
  _current = CrashData::Create(_executionId, *_deviceInfo, *_appInfo, *_appEvents);
  _current->Changed += Engine::Tied(this, [this](CrashData&) {
    Save();
    Engine::FileWriter::Get().Wait();  // the change may be to a state in which the game is killed
  });
  _crashes.push_back(_current);
  Save();
}

void CrashReporter::Load() {
  const AttrList stored = _storage->Load(StorageKey).AsList();
  if (stored.Count() == 0) return;
  const CrashType lastCrash = _crashTypeSource ? _crashTypeSource->Crash() : CrashType::None;
  for (const Attr& record : stored) {
    // A run that did not crash gives null and so is gone from storage after the next Save.
    if (auto crash = CrashData::Load(record.AsDic(), lastCrash, *_deviceInfo, *_appInfo))
      _crashes.push_back(std::move(crash));
  }
}

void CrashReporter::Save() {
  if (_crashes.empty()) return;  // disposed: what is stored stays
  AttrList stored;
  // This run is last, so the limit falls on the oldest: ten loaded records and this run make
  // eleven, and the first is no longer stored, though it can still be sent from memory.
  for (const auto& crash : std::span(_crashes).last(std::min(_crashes.size(), MaxStoredCrashes)))
    stored.Add(crash->ToAttr());
  RunGuarded([&] { _storage->Save(StorageKey, stored); });
}

void CrashReporter::SendCrashes() {
  // The loop needs its own copy because OnSent erases from _crashes.
  for (const auto& crash : std::vector(_crashes)) {  // an answer may come at once
    const auto data = crash->ToEventData();
    // Skips the current run, which has no type yet.
    if (!data) continue;
    _eventTracker->TrackUrgentSystemEvent(
        EventName, *data, Engine::Tied(this, [this, id = crash->Id()](const Error* error) { OnSent(id, error); }));
  }
}

void CrashReporter::OnSent(const std::string& id, const Error* error) {
  // After an error the record stays in the list, and the next SendCrashes sends it again under the
  // same id.
  if (!Error::IsNullOrEmpty(error)) {
    LogW(Engine::Format("error sending crash {0}: {1}", id, error->ToString()));
    return;
  }
  LogW("sent crash " + id + " successfully");
  std::erase_if(_crashes, [&](const auto& crash) { return crash->Id() == id; });
  Save();
}

void CrashReporter::Dispose() {
  // The list is emptied first, so a late answer or state change finds nothing to save and leaves
  // the stored records alone.
  for (const auto& crash : std::exchange(_crashes, {})) crash->Dispose();
}

}  // namespace Veltrane
