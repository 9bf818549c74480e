#include "framework/extras/pooling/pooled_collection_type_code_info.h"

namespace Veltrane {

void PooledCollectionTypeCodeInfo::Load(const std::vector<Info>& infos, const ITypeCodeSource& source) {
  Dispose();
  Engine::OrderedMap<const Engine::Type*, std::optional<std::uint8_t>> codes;  // FindCode hashes the type's name
  for (std::size_t position = 0; position < infos.size(); ++position) {
    const Engine::Type* type = infos[position].Type;
    if (!type) continue;
    if (!codes.contains(type)) codes.Set(type, source.FindCode(type->Id));
    if (const std::optional<std::uint8_t> code = codes[type]) {
      _data[*code].Entries.push_back(_entries.size());
      _entries.push_back({infos[position], position});
    }
  }
  _count = static_cast<int>(_entries.size());
}

template <class Predicate>
const PooledCollectionItemInfo* PooledCollectionTypeCodeInfo::PopFirst(std::uint8_t code, const Predicate& accepts) {
  Group* group = _data.Find(code);
  if (!group) return nullptr;
  for (std::size_t index = group->Next; index < group->Entries.size(); ++index) {
    Entry& entry = _entries[group->Entries[index]];
    if (entry.IsPopped || !accepts(entry.Element)) continue;
    entry.IsPopped = true;
    --_count;
    if (index == group->Next) ++group->Next;
    return &entry.Element;
  }
  return nullptr;
}

const PooledCollectionItemInfo* PooledCollectionTypeCodeInfo::Pop(std::uint8_t code) {
  return PopFirst(code, [](const Info&) { return true; });
}

bool PooledCollectionTypeCodeInfo::CopyPop(std::uint8_t code, const Info& info, IObjectPool* pool) {
  return PopFirst(code, [&](const Info& candidate) { return candidate.Copy(info, pool); }) != nullptr;
}

void PooledCollectionTypeCodeInfo::Dispose() {
  _entries.clear();
  _data.clear();
  _count = 0;
}

int PooledCollectionTypeCodeInfo::CurrentIndex(const Entry& entry, const std::vector<Info>& infos) {
  if (entry.Position < infos.size() && infos[entry.Position].Item == entry.Element.Item)
    return static_cast<int>(entry.Position);
  const auto found = std::ranges::find(infos, entry.Element.Item, &Info::Item);
  return found == infos.end() ? -1 : static_cast<int>(found - infos.begin());
}

}  // namespace Veltrane
