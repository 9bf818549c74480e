#include "framework/backend/sync/local_command_queue.h"

#include <google/protobuf/any.pb.h>

#include "framework/util/log/guarded.h"

namespace Veltrane {

void LocalCommandQueue::Describe(Engine::TypeBuilder<LocalCommandQueue>& type) {
  type.Base<BaseCommandQueue>().Initializer(&BaseCommandQueue::Start);
}

void LocalCommandQueue::Reset() {
  _commands.clear();
  ForgetRequests();
}

void LocalCommandQueue::Add(std::shared_ptr<Command> cmd, Finished callback) {
  if (cmd) _commands.push_back({std::move(cmd), {std::move(callback)}});
}

int LocalCommandQueue::Remove(const Engine::Callback<bool(const PackedCommand&)>& filter) {
  return static_cast<int>(std::erase_if(_commands, filter));
}

void LocalCommandQueue::SendNow(std::vector<Engine::Action> finish) {
  SaveSnapshot();
  // What a callback adds waits for the next send.
  for (const PackedCommand& packed : std::exchange(_commands, {})) packed.OnFinished(nullptr, nullptr);
  for (const Engine::Action& action : finish) RunGuarded(action);
}

}  // namespace Veltrane
