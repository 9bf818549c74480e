#pragma once

#include <algorithm>
#include <concepts>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/object/text.h"
#include "framework/data/attr/attr.h"
#include "framework/util/crypto/random_utils.h"

namespace Zelkin {

/// Distinct values in the order in which they came, each with a weight above 0, to draw from at random.
/// An empty list answers with T's default value.
template <class T>
class WeightedList {
 public:
  struct WeightedData {
    T value;
    double weight = 0;
    bool operator==(const WeightedData&) const = default;
  };

  WeightedList() = default;
  WeightedList(const std::vector<T>& list, double weight) {
    for (const T& item : list) Add(item, weight);
  }

  double TotalWeight() const { return _totalWeight; }
  int Count() const { return static_cast<int>(_dataList.size()); }
  const std::vector<WeightedData>& DataList() const { return _dataList; }
  auto begin() const { return _dataList.begin(); }
  auto end() const { return _dataList.end(); }

  /// A value that is there already gets heavier.
  void Add(const T& value, double weight) {
    if (!(weight > 0)) return;
    const auto found = std::ranges::find(_dataList, value, &WeightedData::value);
    (found == _dataList.end() ? _dataList.emplace_back(WeightedData{value}) : *found).weight += weight;
    _totalWeight += weight;
  }
  bool Remove(const T& value) {
    const auto found = std::ranges::find(_dataList, value, &WeightedData::value);
    if (found == _dataList.end()) return false;
    _totalWeight -= found->weight;
    _dataList.erase(found);
    return true;
  }
  void Remove(const WeightedData& data) {
    if (std::ranges::count(_dataList, data)) Remove(data.value);
  }
  void Clear() {
    _dataList.clear();
    _totalWeight = 0;
  }

  T Get() const {
    if (_dataList.empty()) return T();
    double rest = Veltrane::RandomUtils::Range(0.0f, 1.0f) * _totalWeight;
    for (const auto& [value, weight] : _dataList) {
      if (rest <= weight) return value;
      rest -= weight;
    }
    return _dataList.back().value;  // reached only through rounding
  }
  T GetAndRemove() {
    T value = Get();
    Remove(value);
    return value;
  }

  /// Of values without an order, the first and the last.
  T MinValue() const {
    if (_dataList.empty()) return T();
    if constexpr (kIsOrdered) return std::ranges::min(_dataList, {}, &WeightedData::value).value;
    return _dataList.front().value;
  }
  T MaxValue() const {
    if (_dataList.empty()) return T();
    if constexpr (kIsOrdered) return std::ranges::max(_dataList, {}, &WeightedData::value).value;
    return _dataList.back().value;
  }

  /// From [{"w": 2, "v": "7"}, ...]. False for no entries or an element that is no dictionary; throws
  /// std::invalid_argument for a value that is no T.
  static bool TryParse(const Veltrane::AttrList& dataList, WeightedList& weightedList) {
    weightedList.Clear();
    for (const Veltrane::Attr& element : dataList) {
      if (!element.IsDic()) return false;
      weightedList.Add(FromText(element["v"].ToString()), element["w"].ToDouble());
    }
    return weightedList.Count() > 0;
  }

  std::string ToString() const {
    std::string text = "Weighted list: {";
    for (const auto& [value, weight] : _dataList) text += Engine::Format(" [w:{0}]-->{1} ", weight, TextOf(value));
    return text + Engine::Format("}}  [ MinValue: {0}  MaxValue: {1}  TotalWeight: {2} ]\n", TextOf(MinValue()),
                                 TextOf(MaxValue()), _totalWeight);
  }

 private:
  // Pointers compare, but their order means nothing.
  static constexpr bool kIsOrdered = std::totally_ordered<T> && !requires(T pointer) { *pointer; };

  static std::string TextOf(const T& value) {
    if constexpr (requires { value->ToString(); }) {
      return value ? value->ToString() : "";
    } else {
      return Engine::Format("{0}", value);
    }
  }
  static T FromText(const std::string& text) {
    if constexpr (std::is_arithmetic_v<T>) {
      if (const auto number = Engine::ParseNumber<T>(text)) return *number;
      throw std::invalid_argument("Not a number: " + text);
    } else {
      return T(text);
    }
  }

  double _totalWeight = 0;
  std::vector<WeightedData> _dataList;
};

}  // namespace Zelkin
