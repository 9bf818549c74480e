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

  void Reset() override { _commands.clear(); }
  void Add(std::shared_ptr<Command> cmd, Finished callback = {}) override;
  int Remove(const Engine::Callback<bool(const PackedCommand&)>& filter) override;
  void Flush() override {}
  void Send(Engine::Action finish = {}) override;
  void Update() override { Send(); }

 private:
  void OnWillGoBackground() override { Send(); }
  void SendLast() override { Send(); }

  std::vector<PackedCommand> _commands;
};

}  // namespace Veltrane
