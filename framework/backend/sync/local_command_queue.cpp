/*
 * Completes commands in memory: they wait in one list until a send, which takes the snapshot if
 * asked, calls them back with neither response nor error, and then runs the finish actions.
 */
#include "framework/backend/sync/local_command_queue.h"

#include <google/protobuf/any.pb.h>

#include "framework/util/log/guarded.h"

namespace Veltrane {

void LocalCommandQueue::Describe(Engine::TypeBuilder<LocalCommandQueue>& type) {
  type.Base<BaseCommandQueue>().Initializer(&BaseCommandQueue::Start);
}

void LocalCommandQueue::Reset() {
  _commands.clear();
  EndRequests();
}

void LocalCommandQueue::Add(std::shared_ptr<Command> cmd, Finished callback) {
  if (cmd) _commands.push_back({std::move(cmd), {std::move(callback)}});
}

int LocalCommandQueue::Remove(const Engine::Callback<bool(const PackedCommand&)>& filter) {
  const std::size_t before = _commands.size();
  // Goes from the back, so an erase shifts just the entries already checked. The test comes before
  // the decrement, so the unsigned index ends the loop at 0 and an empty list is skipped.
  for (std::size_t at = before; at-- > 0;) {
    if (filter(_commands[at])) _commands.erase(_commands.begin() + static_cast<std::ptrdiff_t>(at));
  }
  return static_cast<int>(before - _commands.size());
}

void LocalCommandQueue::SendNow(bool withState, std::vector<Engine::Action> finish) {
  if (withState) SaveSnapshot();
  // What a callback adds waits for the next send.
  for (const PackedCommand& packed : std::exchange(_commands, {})) packed.OnFinished(nullptr, nullptr);
  for (const Engine::Action& action : finish) RunGuarded(action);
}

}  // namespace Veltrane
