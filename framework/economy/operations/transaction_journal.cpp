#include "framework/economy/operations/transaction_journal.h"

#include <ranges>

#include "framework/util/log/log.h"

namespace Veltrane {

void TransactionJournal::Begin() {
  *this = {};
  _isOpen = true;
}

void TransactionJournal::Commit() {
  *this = {};
}

void TransactionJournal::Rollback() {
  const TransactionJournal failed = std::exchange(*this, {});
  if (!failed._isReversible) return;
  for (const Engine::Action& undo : std::views::reverse(failed._undo)) {
    try {
      undo();
    } catch (...) {
      LogX(std::current_exception());
    }
  }
}

void TransactionJournal::Record(Engine::Action undo) {
  if (_isOpen) _undo.push_back(std::move(undo));
}

void TransactionJournal::EndStep(std::size_t mark) {
  if (_isOpen && mark == Mark()) _isReversible = false;
}

}  // namespace Veltrane
