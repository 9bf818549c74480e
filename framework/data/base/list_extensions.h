#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <utility>
#include <vector>

namespace Veltrane {

/// List helpers that the standard library lacks.
class ListExtensions {
 public:
  /// The items only in the new list, without duplicates, in its order.
  template <class T>
  static std::vector<T> NewElements(const std::vector<T>& newItems, const std::vector<T>& oldItems) {
    return Pick(newItems, oldItems, false);
  }
  /// The items only in the old list.
  template <class T>
  static std::vector<T> RemovedElements(const std::vector<T>& newItems, const std::vector<T>& oldItems) {
    return Pick(oldItems, newItems, false);
  }
  /// The items in both lists, without duplicates, in the new list's order.
  template <class T>
  static std::vector<T> IntersectedElements(const std::vector<T>& newItems, const std::vector<T>& oldItems) {
    return Pick(newItems, oldItems, true);
  }

  template <class T>
  static T First(const std::vector<T>& items, std::type_identity_t<T> otherwise = {}) {
    return items.empty() ? std::move(otherwise) : items.front();
  }
  template <class T>
  static T Last(const std::vector<T>& items, std::type_identity_t<T> otherwise = {}) {
    return items.empty() ? std::move(otherwise) : items.back();
  }
  /// The first match, or a default value.
  template <class T, class Predicate>
  static T FirstOrDefault(const std::vector<T>& items, Predicate fits) {
    const auto found = std::find_if(items.begin(), items.end(), fits);
    return found == items.end() ? T{} : *found;
  }

  /// Inserts into an ascending list: before equal items, or after them if they are at the end.
  template <class T>
  static void AddSorted(std::vector<T>& items, std::type_identity_t<T> item) {
    const bool isLast = items.empty() || !(item < items.back());
    items.insert(isLast ? items.end() : std::lower_bound(items.begin(), items.end(), item), std::move(item));
  }

  static constexpr std::int32_t NoSeed = INT32_MIN;
  /// In place. A seed gives the same order each time, on every machine and in every version: saved games rely on it.
  /// Without one the order comes from the engine's shared generator, or on other threads from the system.
  template <class List>
  static void Shuffle(List& items, std::int32_t seed = NoSeed) {
    const std::vector<std::size_t> partners = ShufflePartners(items.size(), seed);
    for (std::size_t at = 0; at < partners.size(); ++at) {
      if (partners[at] != at) std::swap(items[at], items[partners[at]]);
    }
  }

 private:
  template <class T>
  static std::vector<T> Pick(const std::vector<T>& from, const std::vector<T>& others, bool shared) {
    const auto holds = [](const std::vector<T>& list, const T& item) {
      return std::find(list.begin(), list.end(), item) != list.end();
    };
    std::vector<T> picked;
    for (const T& item : from) {
      if (holds(others, item) == shared && !holds(picked, item)) picked.push_back(item);
    }
    return picked;
  }
  /// For each index but the last, the index to swap it with.
  static std::vector<std::size_t> ShufflePartners(std::size_t count, std::int32_t seed);
};

class CollectionExtensions {
 public:
  template <class List>
  static bool IsValidIndex(const List& items, std::int64_t index) {
    return index >= 0 && static_cast<std::size_t>(index) < items.size();
  }
};

}  // namespace Veltrane
