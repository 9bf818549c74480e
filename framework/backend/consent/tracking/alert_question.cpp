/*
 * Turns a callback alert into a task that ends with a button index or with cancellation. Ask
 * clones the prototype, fills in and shows the copy, and keeps the latest task in _answer, from
 * which IsOpen tells whether a new question may start.
 */
#include "framework/backend/consent/tracking/alert_question.h"

#include "framework/ui/alert/alert_view.h"

namespace Veltrane {

Engine::Task<int> AlertQuestion::Ask(const IAlertView& prototype, std::string title, std::string message,
                                     std::vector<std::string> buttons, const Engine::CancellationToken& token) {
  if (token.IsCancelled()) return {};
  if (IsOpen()) return Engine::Task<int>::FromFailure(std::make_exception_ptr(std::logic_error(BusyMessage)));

  const Engine::TaskSource<int> answer;
  const std::shared_ptr<IAlertView> alert = prototype.Clone();
  alert->Title = std::move(title);
  alert->Message = std::move(message);
  alert->Buttons = std::move(buttons);
  alert->Show([answer](int index) { answer.SetResult(index); });
  token.Register([answer, alert] {
    // A token cancelled after the answer must not complete the task a second time.
    if (answer.Task().IsDone()) return;
    alert->Dispose();
    answer.SetCancelled();
  });
  return _answer = answer.Task();
}

}  // namespace Veltrane
