#pragma once

#include <exception>

namespace Engine {

/// For several calls that must all run: the first failure then reaches the caller, and the others are logged.
///
///   FirstFailure failure;
///   for (Listener* listener : listeners) failure.Guard([&] { listener->OnSaved(); });
///   failure.Rethrow();
class FirstFailure {
 public:
  template <class Work>
  void Guard(const Work& work) {
    try {
      work();
    } catch (...) {
      Add(std::current_exception());
    }
  }
  void Add(std::exception_ptr failure);
  /// Does nothing if all went well.
  void Rethrow() const {
    if (_first) std::rethrow_exception(_first);
  }

 private:
  std::exception_ptr _first;
};

}  // namespace Engine
