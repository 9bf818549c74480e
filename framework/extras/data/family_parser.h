#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "framework/data/attr/attr.h"

namespace Veltrane {

/// Converts a data tree to a T.
template <class T>
class IAttrObjParser {
 public:
  virtual ~IAttrObjParser() = default;
  virtual T Parse(const Attr& data) const = 0;
};

template <class T>
class IAttrObjSerializer {
 public:
  virtual ~IAttrObjSerializer() = default;
  virtual Attr Serialize(const T& object) const = 0;
};

template <class T>
class FamilyParser;

/// Parses the records of one type name.
template <class T>
class IChildParser : public virtual IAttrObjParser<T> {
 public:
  virtual std::string Name() const = 0;
  /// The parent is used to parse nested records.
  virtual void SetParent(const FamilyParser<T>* parent) = 0;
};

/// Parses polymorphic records, {"type": name, "value": ...}, by passing the value to the child of that name.
///
///   FamilyParser<std::shared_ptr<Reward>> rewards({std::make_shared<CoinsParser>(), std::make_shared<ChestParser>()});
template <class T>
class FamilyParser final : public IAttrObjParser<T> {
 public:
  using Children = std::vector<std::shared_ptr<IChildParser<T>>>;

  explicit FamilyParser(Children children = {}) : _children(std::move(children)) {
    for (const auto& child : _children) child->SetParent(this);
  }
  FamilyParser(const FamilyParser&) = delete;
  FamilyParser& operator=(const FamilyParser&) = delete;

  /// The first child of that name, or null.
  const IChildParser<T>* GetChild(std::string_view type) const {
    for (const auto& child : _children) {
      if (child->Name() == type) return child.get();
    }
    return nullptr;
  }

  /// Returns a default T for an empty value. Throws std::logic_error for an unknown type name.
  T Parse(const Attr& data) const override {
    if (Attr::IsNullOrEmpty(data)) return T();
    const AttrDic record = data.AsDic();
    const std::string type = record.GetValue("type").ToString();
    const IChildParser<T>* child = GetChild(type);
    if (!child) throw std::logic_error("No parser for type '" + type + "' found.");
    return child->Parse(record["value"]);
  }

 private:
  Children _children;
};

}  // namespace Veltrane
