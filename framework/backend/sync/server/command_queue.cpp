/*
 * Carries commands to the server in packets. TryAdd fills the current packet, full ones line up
 * before it, PrepareNextPacket picks the one to send, and DoSend makes the call. Unless responses
 * are ignored, a failed call leaves the sending packet in place for the next send to repeat, and a
 * response moves it to the sent packets, where its commands wait for answers. Ids of answered and
 * pushed commands go back as acks with the next request. The coroutines share this state, so they
 * take a token before waiting and stop touching the packets once Reset has cancelled it.
 */
#include "framework/backend/sync/server/command_queue.h"

#include <algorithm>

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/Tarquil/packet_service.pb.h"
#include "engine/files/file_writer.h"
#include "framework/backend/channel/grpc_connection_manager.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/rpc/grpc_request_context.h"
#include "framework/backend/rpc/service_clients.h"
#include "framework/backend/sync/command_receiver.h"
#include "framework/backend/sync/sync_journal.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/native/background_task.h"
#include "framework/data/attr/forms/any_extensions.h"
#include "framework/util/log/guarded.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

using Engine::Method;

namespace {

/// Tells the journal of the player model in a command, if it holds one.
void RecordModel(SyncJournal& journal, void (SyncJournal::*record)(const Attr&), const Command& command) {
  const google::protobuf::Any& model = command.Cmd().sync_command().data();
  if (AnyExtensions::IsJson(&model)) RunGuarded([&] { (journal.*record)(AnyExtensions::ToAttr(&model)); });
}

}  // namespace

void CommandQueue::Describe(Engine::TypeBuilder<CommandQueue>& type) {
  type.Base<BaseCommandQueue>()
      .Required(&CommandQueue::_grpcRequestContext)
      .Required(&CommandQueue::_packetServiceClient)
      .Required(&CommandQueue::_connection)
      .Required(&CommandQueue::_userService)
      .Required(&CommandQueue::_journal)
      .Optional(&CommandQueue::_commandReceiver)
      .Initializer(&CommandQueue::Subscribe);
}

void CommandQueue::Subscribe() {
  _appEvents->WasOnBackground().Add(Method<&CommandQueue::OnWasOnBackground>(this));
  _appEvents->GameWillRestart().Add(AppMoment::SyncPlayer, Method<&CommandQueue::SyncBeforeRestart>(this));
  _appEvents->ApplicationQuit().Add(AppMoment::SendCommands, Method<&CommandQueue::SendWhatWaits>(this));
}

// Mirrors Subscribe: a handler added there must be removed here, or an event could still call a
// disposed queue.
void CommandQueue::Dispose() {
  BaseCommandQueue::Dispose();
  if (!_appEvents) return;
  _appEvents->WasOnBackground().Remove(Method<&CommandQueue::OnWasOnBackground>(this));
  _appEvents->GameWillRestart().Remove(Method<&CommandQueue::SyncBeforeRestart>(this));
  _appEvents->ApplicationQuit().Remove(Method<&CommandQueue::SendWhatWaits>(this));
}

void CommandQueue::Reset() {
  _lastAutoSyncDataHash.reset();
  _currentPacket = nullptr;
  _currentPacketFlushed = false;
  _fullPackets.clear();
  _sendingPacket = nullptr;
  _sentPackets.clear();
  _lastPacketId = StartPacketId;
  _pendingAcks.clear();
  _sending = false;
  _isLeaving = false;
  // The state is cleared and a fresh source is in place before the old one is cancelled, so code
  // that the cancel wakes finds the new state and a live token.
  std::exchange(_cancellationTokenSource, {}).Cancel();
  EndRequests();
}

void CommandQueue::OnWillGoBackground() {
  _goToBackgroundTs = TimeUtils::Timestamp();
  // Set before the sends below, so that DoSend blocks on the disk instead of waiting for a later
  // frame.
  _isLeaving = true;
  if (IsRunning()) SendDue();
  SendWhatWaits();
  SendIfRequested();
  Engine::FileWriter::Get().Wait();  // a packet that waits for it leaves inside this call
}

void CommandQueue::OnWasOnBackground() {
  _isLeaving = false;
  // Finds just a clock that ran backwards: leaving at 100 and returning at 90 is reported,
  // returning at 100 or later is not.
  if (TimeUtils::Timestamp() >= _goToBackgroundTs) return;
  NotifyError(ErrorExtensions::CreateClockChangeError("Clock changed while in background (time travel)"));
}

void CommandQueue::SendWhatWaits() {
  // A sending packet while no send is under way is one left over from a failed try.
  const bool hasFailed = _sendingPacket && !_sending;
  if (IsRunning() && (hasFailed || (_currentPacket && _currentPacket->Count() > 0))) SendAtOnce();
}

void CommandQueue::SyncBeforeRestart() {
  if (IsRunning() && AutoSyncEnabled()) AddSyncCommand();
}

void CommandQueue::SendLast() {
  if (!_userService->OwnsSession()) return;
  if (!_sendingPacket) _sending = false;  // its answer is being handled, and a callback restarts the game
  _isLeaving = true;
  SendAtOnce();
  Engine::FileWriter::Get().Wait();
  if (_sending) _connection->WaitForCalls(std::chrono::seconds(1));  // the reset that follows would cancel it
}

void CommandQueue::Add(std::shared_ptr<Command> cmd, Finished callback) {
  if (cmd) TryAdd(std::move(cmd), std::move(callback));
}

bool CommandQueue::TryAdd(std::shared_ptr<Command> cmd, Finished callback) {
  const std::size_t size = cmd->Cmd().ByteSizeLong();
  // With 2 MB waiting and 1.5 MB new, the sum passes the 3 MB limit, so the current packet joins
  // the full ones and the command starts another. An empty packet skips the test, so a single
  // command above the limit still gets a packet.
  if (_currentPacket && _currentPacket->Count() > 0 && _currentPacket->Size() + size > LargestPacket) {
    _fullPackets.push_back(std::exchange(_currentPacket, nullptr));
  }
  if (!_currentPacket) _currentPacket = std::make_shared<Packet>();
  // The command was already dereferenced above, so false can only mean an older timestamp here,
  // not null.
  if (_currentPacket->Add(std::move(cmd), std::move(callback))) return true;
  NotifyError(ErrorExtensions::CreateClockChangeError(
      "Tried to add a unique command to a packet with a lower timestamp (time travel)"));
  return false;
}

// Leaves the sending and sent packets alone, as the server may already have their commands.
int CommandQueue::Remove(const Engine::Callback<bool(const PackedCommand&)>& filter) {
  int removed = _currentPacket ? _currentPacket->Remove(filter) : 0;
  for (const PacketPtr& packet : _fullPackets) removed += packet->Remove(filter);
  if (removed > 0) _lastAutoSyncDataHash.reset();  // the state may have been among them
  return removed;
}

// Makes a packet even when nothing waits, so the next send has one to take. The mark stays until
// PrepareNextPacket takes the current packet.
void CommandQueue::Flush() {
  if (!_currentPacket) _currentPacket = std::make_shared<Packet>();
  _currentPacketFlushed = true;
}

void CommandQueue::AddSyncCommand() {
  const std::optional<Any> snapshot = SaveSnapshot();
  if (!snapshot) return;
  const std::size_t hash = std::hash<std::string>()(snapshot->SerializeAsString());
  // An unchanged snapshot is not queued again. After Reset there is no hash, which differs from
  // any value, so the next snapshot goes in. The hash is kept only when the command was accepted,
  // so a refused state is tried again.
  if (hash != _lastAutoSyncDataHash && TryAdd(std::make_shared<SyncCommand>(*snapshot), {}))
    _lastAutoSyncDataHash = hash;
  // Runs for an unchanged state too, so commands that are not atomic still leave with the next
  // send.
  Flush();
}

CommandQueue::PacketPtr CommandQueue::PrepareNextPacket(bool withPing) {
  // A packet left from a failed try goes first, which keeps the order of the commands.
  if (_sendingPacket) return _sendingPacket;
  if (!_fullPackets.empty()) {
    _sendingPacket = std::move(_fullPackets.front());
    _fullPackets.pop_front();
  } else if (_currentPacket && (_currentPacketFlushed || _currentPacket->Atomic())) {
    _currentPacketFlushed = false;
    _sendingPacket = std::exchange(_currentPacket, nullptr);
  } else if (withPing && PingEnabled()) {
    // Becomes the sending packet like any other, so a failed ping is repeated too.
    _sendingPacket = std::make_shared<Packet>();
  }
  return _sendingPacket;
}

void CommandQueue::SendDue() {
  if (AutoSyncEnabled()) AddSyncCommand();
  // During a running send the snapshot just stays in the current packet, so two calls never carry
  // the same sending packet.
  if (!_sending) (void)RunSend(true, false, {});
}

Engine::Task<> CommandQueue::RunSend(bool isTimer, bool withState, std::vector<Engine::Action> finish) {
  const Engine::CancellationToken token = _cancellationTokenSource.Token();
  _sending = true;
  if (withState) AddSyncCommand();
  // Repeats a packet left from a failed try; when there is none, DoSend returns at once.
  if (!isTimer) co_await DoSend(_sendingPacket);
  // A timer's send may repeat a leftover packet in its first round. From then on, as for a send
  // that was asked for, a packet still in place means that its call did not get through, and the
  // loop ends.
  bool mayRepeat = isTimer;
  // The bound is taken once, so packets added meanwhile cannot keep the loop going: two full
  // packets allow three rounds, the last for the current one.
  for (std::size_t left = _fullPackets.size() + 1; left > 0; --left) {
    // Behind a packet that has just failed, all others would fail as well.
    if (token.IsCancelled() || (_sendingPacket && !mayRepeat)) break;
    mayRepeat = false;
    const PacketPtr next = PrepareNextPacket(isTimer);
    co_await DoSend(next);
  }
  if (!token.IsCancelled()) _sending = false;  // before the callbacks: one may restart the game, which sends once more
  // Reached on each way out of the loop, a cancelled send included, so whoever asked learns that
  // it ended.
  for (const Engine::Action& action : finish) RunGuarded(action);
  if (_isLeaving) SendIfRequested();
}

Engine::Task<> CommandQueue::DoSend(PacketPtr packet) {
  // Without a session the packet stays where it is, for a later send.
  if (!packet || _userService->SessionId() == 0) co_return;
  const BackgroundTask background;
  const Engine::CancellationToken token = _cancellationTokenSource.Token();
  // Recorded before the wait below, so that the journal's line is among what the disk must have
  // tried.
  for (const PackedCommand& packed : packet->Commands())
    RecordModel(*_journal, &SyncJournal::RecordSent, *packed.Command);
  if (_isLeaving) Engine::FileWriter::Get().Wait();
  co_await Engine::FileWriter::Get().WhenTried();
  // Reset may have run during the wait; the packet is then forgotten and must not be sent.
  if (token.IsCancelled()) co_return;
  try {
    const Rpc::Packet_Response response = co_await StartCall(*packet);
    if (!token.IsCancelled()) OnResponse(response);
  } catch (const RpcException& failure) {
    if (token.IsCancelled()) co_return;
    RpcExceptionExtensions::LogAsWarning(failure, "Packet");
    OnError(RpcExceptionExtensions::GetError(failure));
  } catch (const std::exception& failure) {
    LogX(failure);
  }
}

Engine::Task<Rpc::Packet_Response> CommandQueue::StartCall(Packet& packet) {
  // Given on the first try alone, so a repeat keeps its id. The counter holds the next id to give:
  // the first packet gets 1 and leaves 2.
  if (!packet.HasId()) packet.SetId(_lastPacketId++);

  Rpc::Packet_Request request;
  *request.mutable_context() = _grpcRequestContext->Create();
  // Copied, not moved: the acks stay pending until a response arrives, so a failed call does not
  // lose them.
  request.mutable_acks()->Add(_pendingAcks.begin(), _pendingAcks.end());
  // The request borrows the packet's message, and gives it back before it goes: the call serializes it at once.
  request.unsafe_arena_set_allocated_data(&packet.Data());
  const auto giveBack = [](Rpc::Packet_Request* borrower) { borrower->unsafe_arena_release_data(); };
  // Declared after the request and so destroyed before it, also when the call throws. Otherwise
  // the request's destructor would delete the message that the packet still owns.
  const std::unique_ptr<Rpc::Packet_Request, decltype(giveBack)> loan(&request);

  const CallOptions options{.Timeout = static_cast<float>(MaxOutOfSyncInterval),
                            .Token = _cancellationTokenSource.Token()};
  return _packetServiceClient->PacketAsync(request, options);
}

void CommandQueue::OnResponse(const Rpc::Packet_Response& response) {
  if (IgnoreResponses) return ProcessPacketSentIgnoringResponse();
  const Engine::CancellationToken token = _cancellationTokenSource.Token();  // a callback may restart the game
  // Moved before the answers are read, because this response may already answer the packet just
  // sent.
  _sentPackets.push_back(std::exchange(_sendingPacket, nullptr));
  _pendingAcks.clear();  // only a response adds any, so the request carried them all

  for (const auto& answers : response.data()) {
    const auto found = std::ranges::find(_sentPackets, answers.pid(), &Packet::Id);
    if (found == _sentPackets.end()) continue;
    // Holds the packet itself, since a callback that resets the queue clears the list.
    const PacketPtr packet = *found;
    for (const auto& answer : answers.commands()) {
      const PackedCommand* waiting = packet->GetCommand(answer.id());
      if (!waiting) continue;
      // A copy, because the removal below destroys the entry that the pointer refers to.
      const PackedCommand packed = *waiting;
      // Removed before its callbacks run, so a second answer with the same id finds nothing and is
      // skipped.
      packet->Remove(packed);
      _pendingAcks.push_back(answer.id());
      ValidateCommandResponse(packed, answer);
      if (token.IsCancelled()) return;
    }
  }
  // A ping has no commands and goes right away; a packet of three stays until its third answer.
  std::erase_if(_sentPackets, [](const PacketPtr& packet) { return packet->Count() == 0; });

  for (const auto& pushed : response.push().commands()) {
    // Acknowledged before it runs, so a command that has no handler, or whose handler throws, is
    // acknowledged too.
    _pendingAcks.push_back(pushed.id());
    if (_commandReceiver) RunGuarded([&] { _commandReceiver->Receive(pushed); });
    if (token.IsCancelled()) return;
  }
}

void CommandQueue::ValidateCommandResponse(const PackedCommand& packed, const Rpc::Packet_CommandResponse& answer) {
  Command& command = *packed.Command;
  const Any& response = answer.response();
  RunGuarded([&] { CommandResponse().Raise(command, &response); });

  Error error;
  if (response.Is<Rpc::Packet_Command_Error>()) {
    Rpc::Packet_Command_Error refusal;
    // A failed parse can leave some fields filled, so they are cleared before the message is set.
    if (!response.UnpackTo(&refusal)) {
      refusal.Clear();
      refusal.set_message("The refusal cannot be read");
    }
    error = Error(refusal.code(), refusal.message());
    error.ClientMsg = refusal.client_message();
    error.ClientLocalize = refusal.client_localize();
  } else {
    // Confirmed before Validate, so an error from the client's own check does not undo what the
    // server accepted.
    RecordModel(*_journal, &SyncJournal::RecordConfirmed, command);
    RunGuarded([&] { error = command.Validate(response); });
  }
  // The error is passed on success as well, so a callback has to test HasError and not just for
  // null.
  packed.OnFinished(&response, &error);
  if (error.HasError()) RunGuarded([&] { CommandError().Raise(command, error, &response); });
}

void CommandQueue::ProcessPacketSentIgnoringResponse() {
  _pendingAcks.clear();
  // Taken out of the sending place before the callbacks run, so one that starts another send does
  // not repeat it.
  std::exchange(_sendingPacket, nullptr)->OnFinished(nullptr, nullptr);
}

void CommandQueue::OnError(const Rpc::Error& error) {
  if (IgnoreResponses) return ProcessPacketSentIgnoringResponse();
  // These three are not reported as trouble; the packet stays in place and goes out again with the
  // next send.
  if (!error.has_unavailable_error() && !error.has_cancelled_error() && !error.has_offline_mode_error())
    NotifyError(error);
}

void CommandQueue::NotifyError(const Rpc::Error& error) {
  RunGuarded([&] { GeneralError().Raise(ErrorExtensions::ToError(error)); });
}

}  // namespace Veltrane
