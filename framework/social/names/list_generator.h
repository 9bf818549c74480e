#pragma once

#include <optional>
#include <vector>

#include "framework/util/crypto/random_utils.h"

namespace Veltrane {

/// Draws the elements of a list, each as likely as any other.
template <class T>
class ListGenerator {
 public:
  explicit ListGenerator(std::vector<T> list) : _list(std::move(list)) {}
  virtual ~ListGenerator() = default;

  /// Null for an empty list.
  virtual std::optional<T> Generate() {
    if (_list.empty()) return std::nullopt;
    return _list[static_cast<std::size_t>(RandomUtils::Range(0, static_cast<int>(_list.size())))];
  }

 private:
  std::vector<T> _list;
};

}  // namespace Veltrane
