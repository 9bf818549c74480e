#pragma once

#include <memory>
#include <string>
#include <typeindex>
#include <unordered_map>

namespace Veltrane {

/// Travels through every step of one economy operation, so that its caller can preset what later steps read:
///
///   auto context = std::make_shared<OperationContext>("shop");
///   context->GetOrAddDataObject<ResourceOperation>().ItemId = "hints_small";
class OperationContext {
 public:
  explicit OperationContext(std::string origin = "") : Origin(std::move(origin)) {}

  /// The feature that causes the operation; tracked as its category.
  std::string Origin;

  /// The one T of this context, made on first use.
  template <class T>
  T& GetOrAddDataObject() {
    std::shared_ptr<void>& data = _data[typeid(T)];
    if (!data) data = std::make_shared<T>();
    return *static_cast<T*>(data.get());
  }

 private:
  std::unordered_map<std::type_index, std::shared_ptr<void>> _data;
};

}  // namespace Veltrane
