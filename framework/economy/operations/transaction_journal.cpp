/*
 * Runs a journal from Begin to Commit or Rollback. Both empty and close it before they run the
 * stored actions, so an undo records nothing new, and a report made meanwhile runs at once.
 */
#include "framework/economy/operations/transaction_journal.h"

#include "framework/util/log/guarded.h"

namespace Veltrane {

void TransactionJournal::Begin() {
  *this = {};
  _isOpen = true;
}

void TransactionJournal::Commit() {
  for (const Engine::Action& report : std::exchange(*this, {})._reports) RunGuarded(report);
}

void TransactionJournal::Rollback() {
  if (!_isReversible) return Commit();
  TransactionJournal failed = std::exchange(*this, {});
  std::ranges::reverse(failed._undo);
  for (const Engine::Action& undo : failed._undo) RunGuarded(undo);
}

void TransactionJournal::Record(Engine::Action undo) {
  if (_isOpen) _undo.push_back(std::move(undo));
}

void TransactionJournal::Report(Engine::Action report) {
  _isOpen ? _reports.push_back(std::move(report)) : report();
}

void TransactionJournal::EndStep(std::size_t mark) {
  // With a mark of 2, a step has to leave at least 3 undo entries; still 2 means that it recorded
  // none.
  if (_isOpen && mark == Mark()) _isReversible = false;
}

}  // namespace Veltrane
