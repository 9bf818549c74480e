#pragma once

#include <string>
#include <vector>

#include "engine/frame/task.h"

namespace Veltrane {

class IAlertView;

/// An alert as a task, one at a time.
class AlertQuestion {
 public:
  static constexpr const char* BusyMessage = "Another request is in progress";

  /// The index of the pressed button. Cancelling closes the alert. Fails while an earlier one is open.
  Engine::Task<int> Ask(const IAlertView& prototype, std::string title, std::string message,
                        std::vector<std::string> buttons, const Engine::CancellationToken& token);
  bool IsOpen() const { return !_answer.IsDone(); }

 private:
  Engine::Task<int> _answer;
};

}  // namespace Veltrane
