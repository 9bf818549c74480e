#include "framework/platform/hardware/storage/storage_analyzer.h"

namespace Veltrane {

void StorageAnalyzerConfig::Describe(Engine::TypeBuilder<StorageAnalyzerConfig>& type) {
  type.Field("analysisInterval", &StorageAnalyzerConfig::AnalysisInterval)
      .Field("freeStorageWarning", &StorageAnalyzerConfig::FreeStorageWarning)
      .Field("stopOnFirstWarning", &StorageAnalyzerConfig::StopOnFirstWarning);
}

void StorageAnalyzer::Describe(Engine::TypeBuilder<StorageAnalyzer>& type) {
  type.Required(&StorageAnalyzer::_storageInfo).Required(&StorageAnalyzer::_scheduler);
}

void StorageAnalyzer::SetConfig(StorageAnalyzerConfig config) {
  _config = config;
  if (_running) Start();
}

void StorageAnalyzer::Start() {
  Stop();
  _scheduler->Add(this, _config.AnalysisInterval);
  _running = true;
}

void StorageAnalyzer::Stop() {
  if (_scheduler) _scheduler->Remove(this);
  _running = false;
}

void StorageAnalyzer::AnalyzeNow() {
  if (!_storageInfo) return;  // the scheduler may call once more after Dispose
  const std::uint64_t free = _storageInfo->FreeStorage(), required = _config.FreeStorageWarning.Bytes();
  if (free >= required || _lowStorage.IsEmpty()) return;
  if (_config.StopOnFirstWarning) Stop();
  _lowStorage.Raise(free, required);
}

void StorageAnalyzer::Dispose() {
  Stop();
  _storageInfo = nullptr;
  _scheduler = nullptr;
}

}  // namespace Veltrane
