#pragma once

#include <vector>

#include "engine/object/callback.h"
#include "framework/economy/models/operation_context.h"

namespace Veltrane {

/// The undo log of a running transaction, so that one that fails halfway leaves the player as before, and nobody hears
/// of what was undone. Outside a transaction it records nothing.
class TransactionJournal {
 public:
  static TransactionJournal& Of(OperationContext& ctxt) { return ctxt.GetOrAddDataObject<TransactionJournal>(); }

  void Begin();
  void Commit();
  /// Undoes all steps, last first; or none, when one of them cannot be undone: the player then keeps what was paid for.
  void Rollback();

  /// Appliers call it just before their change, since the change's handlers may throw.
  void Record(Engine::Action undo);

  /// Runs it once the step is final: at once outside a transaction. What is undone is not reported.
  void Report(Engine::Action report);

  /// A step that completed without recording anything since its mark cannot be undone.
  std::size_t Mark() const { return _undo.size(); }
  void EndStep(std::size_t mark);

 private:
  std::vector<Engine::Action> _undo, _reports;
  bool _isOpen = false;
  bool _isReversible = true;
};

}  // namespace Veltrane
