#include "framework/extras/pooling/pooled_collection_type_code_info.h"

namespace Veltrane {

void PooledCollectionTypeCodeInfo::Load(const std::vector<Info>& infos, const ITypeCodeSource& source) {
  Dispose();
  _infos = infos;
  _isLeft.assign(infos.size(), false);
  const Engine::Type* type = nullptr;
  Group* group = nullptr;  // of that type, looked up once for a run of its elements
  for (std::size_t position = 0; position < infos.size(); ++position) {
    if (infos[position].Type != type) {
      type = infos[position].Type;
      const std::optional<std::uint8_t> code = type ? source.FindCode(type->Id) : std::nullopt;
      group = code ? &_groups[*code] : nullptr;
      if (group && group->Positions.empty()) _codes.push_back(*code);
    }
    if (!group) continue;
    group->Positions.push_back(position);
    _isLeft[position] = true;
    ++_count;
  }
}

template <class Predicate>
const PooledCollectionItemInfo* PooledCollectionTypeCodeInfo::PopFirst(std::uint8_t code, const Predicate& accepts) {
  Group& group = _groups[code];
  for (std::size_t index = group.Next; index < group.Positions.size(); ++index) {
    const std::size_t position = group.Positions[index];
    if (!_isLeft[position] || !accepts(_infos[position])) continue;
    _isLeft[position] = false;
    --_count;
    if (index == group.Next) ++group.Next;
    return &_infos[position];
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
  for (const std::uint8_t code : _codes) {
    _groups[code].Positions.clear();
    _groups[code].Next = 0;
  }
  _codes.clear();
  _infos = {};
  _count = 0;
}

int PooledCollectionTypeCodeInfo::CurrentIndex(std::size_t position, const std::vector<Info>& current) const {
  const std::shared_ptr<Engine::Object>& item = _infos[position].Item;
  if (position < current.size() && current[position].Item == item) return static_cast<int>(position);
  const auto found = std::ranges::find(current, item, &Info::Item);
  return found == current.end() ? -1 : static_cast<int>(found - current.begin());
}

}  // namespace Veltrane
