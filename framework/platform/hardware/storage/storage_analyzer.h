#pragma once

#include "engine/object/event.h"
#include "framework/platform/hardware/storage/storage_amount.h"
#include "framework/platform/hardware/storage_info.h"
#include "framework/util/types/disposable.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

struct StorageAnalyzerConfig {
  static void Describe(Engine::TypeBuilder<StorageAnalyzerConfig>& type);
  float AnalysisInterval = 0;        // seconds
  StorageAmount FreeStorageWarning;  // the least free storage that raises no warning
  bool StopOnFirstWarning = false;
};

/// Warns when free storage runs low. Idle until it is started.
class IStorageAnalyzer : public virtual IDisposable {
 public:
  /// The free bytes, and the required ones.
  using Warning = Engine::Event<std::uint64_t, std::uint64_t>;

  virtual Warning& LowStorage() = 0;
  virtual const StorageAnalyzerConfig& Config() const = 0;
  virtual void SetConfig(StorageAnalyzerConfig config) = 0;
  virtual bool Running() const = 0;
  virtual void Start() = 0;
  virtual void Stop() = 0;
  virtual void AnalyzeNow() = 0;
};

class StorageAnalyzer final : public Engine::Object, public IStorageAnalyzer, public IUpdateable {
 public:
  static void Describe(Engine::TypeBuilder<StorageAnalyzer>& type);
  explicit StorageAnalyzer(StorageAnalyzerConfig config) : _config(config) {}

  Warning& LowStorage() override { return _lowStorage; }
  const StorageAnalyzerConfig& Config() const override { return _config; }
  void SetConfig(StorageAnalyzerConfig config) override;
  bool Running() const override { return _running; }
  void Start() override;
  void Stop() override;
  void AnalyzeNow() override;
  void Update() override { AnalyzeNow(); }
  void Dispose() override;

 private:
  Warning _lowStorage;
  bool _running = false;
  StorageAnalyzerConfig _config;
  Engine::Ref<IStorageInfo> _storageInfo;
  Engine::Ref<IUpdateScheduler> _scheduler;
};

}  // namespace Veltrane
