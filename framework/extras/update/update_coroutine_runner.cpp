#include "framework/extras/update/update_coroutine_runner.h"

#include <algorithm>

#include "engine/object/text.h"
#include "engine/object/type.h"

namespace Veltrane {

namespace {

std::string_view NameOf(const Engine::Routine::Wait& wait) {
  if (const auto* operation = std::get_if<std::shared_ptr<Engine::AsyncOperation>>(&wait); operation && *operation) {
    return Engine::Type::Of(**operation).ShortName();
  }
  return std::visit([]<class T>(const T&) { return Engine::Type::Of<T>().ShortName(); }, wait);
}

}  // namespace

Engine::Routine UpdateCoroutineRunner::StartCoroutine(Engine::Routine routine) {
  if (routine) _listCoroutines.push_back(std::make_shared<CoroutineNode>(CoroutineNode{routine, nullptr}));
  return routine;
}

void UpdateCoroutineRunner::StopCoroutine(const Engine::Routine& routine) {
  const auto found = std::find_if(_listCoroutines.rbegin(), _listCoroutines.rend(), [&](const auto& node) {
    return node->Enumerator == routine && !node->Finished && !node->Stopped;
  });
  if (found != _listCoroutines.rend()) (*found)->Stopped = true;
}

void UpdateCoroutineRunner::Update() {
  for (std::size_t at = _listCoroutines.size(); at-- > 0;) {  // new routines are appended and wait for the next update
    const std::shared_ptr<CoroutineNode> node = _listCoroutines[at];
    if (node->Finished || node->Stopped || (node->WaitForCoroutine && !node->WaitForCoroutine->Finished)) continue;
    node->WaitForCoroutine = nullptr;
    UpdateCoroutine(*node);
  }
  std::erase_if(_listCoroutines, [](const auto& node) { return node->Finished || node->Stopped; });
}

void UpdateCoroutineRunner::UpdateCoroutine(CoroutineNode& node) {
  if (!node.Enumerator.MoveNext()) {
    node.Finished = true;
    return;
  }
  const Engine::Routine::Wait& wait = node.Enumerator.Current();
  if (const auto* nested = std::get_if<Engine::Routine>(&wait)) {
    node.WaitForCoroutine = std::make_shared<CoroutineNode>(CoroutineNode{*nested, nullptr});
    _listCoroutines.push_back(node.WaitForCoroutine);
  } else if (!std::holds_alternative<Engine::Routine::NextFrame>(wait)) {
    throw InvalidYieldStatementException(
        Engine::Format("[UpdateCoroutineRunner] Cannot process this yield command: {0}", NameOf(wait)));
  }
}

}  // namespace Veltrane
