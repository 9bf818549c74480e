#pragma once

#include <vector>

#include "framework/backend/sync/base_command_queue.h"
#include "framework/backend/sync/packet.h"

namespace Veltrane {

/// The queue without a server. Every command succeeds with the next send, and asking for the snapshot is what keeps
/// the player saved.
class LocalCommandQueue final : public BaseCommandQueue {
 public:
  static void Describe(Engine::TypeBuilder<LocalCommandQueue>& type);

  void Start() override { StartTimer(); }
  void Reset() override;
  void Add(std::shared_ptr<Command> cmd, Finished callback = {}) override;
  int Remove(const Engine::Callback<bool(const PackedCommand&)>& filter) override;
  void Flush() override {}
  void SendDue() override { SendNow(AutoSyncEnabled(), {}); }

 private:
  void SendNow(bool withState, std::vector<Engine::Action> finish) override;
  void OnWillGoBackground() override { SendAtOnce(); }
  void SendLast() override { SendAtOnce(); }

  std::vector<PackedCommand> _commands;
};

}  // namespace Veltrane
