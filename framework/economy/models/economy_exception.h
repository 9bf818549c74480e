#pragma once

#include <stdexcept>
#include <string>

namespace Veltrane {

/// An economy operation failed. The message, where there is one, may be shown to the player.
class EconomyException : public std::runtime_error {
 public:
  explicit EconomyException(const std::string& message = "") : runtime_error(message) {}
};

class CostException : public EconomyException {
 public:
  using EconomyException::EconomyException;
};

class RewardException : public EconomyException {
 public:
  using EconomyException::EconomyException;
};

/// A wallet refused: it holds too little, or a cap is in the way.
class CurrencyCostException : public CostException {
 public:
  using CostException::CostException;
};

class UndefinedFeedbackDisplayerException : public std::runtime_error {
 public:
  UndefinedFeedbackDisplayerException() : runtime_error("No feedback displayer accepts the reward") {}
};

}  // namespace Veltrane
