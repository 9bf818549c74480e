#pragma once

#include "engine/object/event.h"
#include "engine/object/type.h"
#include "framework/backend/crash/contracts.h"
#include "framework/data/attr/attr.h"

namespace Veltrane {

class IAppEvents;
class IAppInfo;
class IDeviceInfo;

/// The record of one run: enough to tell at the next start how it ended.
class CrashData final : public Engine::Object {
 public:
  /// For this run; it follows the application's events until it is disposed.
  static std::shared_ptr<CrashData> Create(std::string id, const IDeviceInfo& deviceInfo, const IAppInfo& appInfo,
                                           IAppEvents& appEvents);
  /// For an earlier run; null when that did not crash. `lastCrash` is the crash kit's verdict on the previous one.
  static std::shared_ptr<CrashData> Load(const AttrDic& stored, CrashType lastCrash, const IDeviceInfo& deviceInfo,
                                         const IAppInfo& appInfo);

  const std::string& Id() const { return _id; }
  /// Gives a record without a type the one that its flags suggest. True when it has one now.
  bool Update(CrashType lastCrash, const IDeviceInfo& deviceInfo, const IAppInfo& appInfo);
  void GameStateStart(CrashGameStateType state);
  void GameStateEnd(CrashGameStateType state);
  void Dispose();

  Engine::Event<CrashData&> Changed;

  AttrDic ToAttr() const;
  /// Null for a run that did not crash.
  std::optional<AttrDic> ToEventData() const;
  std::string ToString() const;
  bool operator==(const CrashData& other) const { return _id == other._id; }

 private:
  CrashType FixCrashType(CrashType lastCrash, const IDeviceInfo& deviceInfo, const IAppInfo& appInfo) const;
  void OnWillGoBackground();
  void OnWasOnBackground();
  void OnMemoryWarning();
  void OnApplicationQuit();

  std::string _id, _buildId, _platformVersion;
  std::int64_t _timestamp = 0;  // of its creation, or of the first memory warning
  CrashGameStateType _gameState = CrashGameStateType::None;
  bool _background = false, _memoryWarning = false, _applicationQuit = false;
  CrashType _type = CrashType::None;
  Engine::Ref<IAppEvents> _appEvents;
};

void Describe(Engine::EnumBuilder<CrashType>& values);
void Describe(Engine::EnumBuilder<CrashGameStateType>& values);

}  // namespace Veltrane
