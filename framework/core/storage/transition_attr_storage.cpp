#include "framework/core/storage/transition_attr_storage.h"

#include "framework/core/storage/storage_installer.h"

namespace Veltrane {

void TransitionAttrStorage::Describe(Engine::TypeBuilder<TransitionAttrStorage>& type) {
  type.Required(&TransitionAttrStorage::From, StorageInstaller::VolatileTag)
      .Optional(&TransitionAttrStorage::To, StorageInstaller::PlatformPersistentTag);
}

Attr TransitionAttrStorage::Load(const std::string& key) {
  const Attr first = From->Load(key);
  if (!To) return first;
  if (!Attr::IsNullOrEmpty(first)) {
    To->Save(key, first);
    return first;
  }
  const Attr second = To->Load(key);
  if (!Attr::IsNullOrEmpty(second)) From->Save(key, second);
  return second;
}

void TransitionAttrStorage::Save(const std::string& key, const Attr& attr) {
  const Attr old = To ? From->Load(key) : Attr();
  From->Save(key, attr);
  if (!To) return;
  try {
    To->Save(key, attr);
  } catch (...) {
    if (Attr::IsNullOrEmpty(old)) {
      From->Remove(key);
    } else {
      From->Save(key, old);
    }
    throw;
  }
}

void TransitionAttrStorage::Remove(const std::string& key) {
  const Attr old = To ? From->Load(key) : Attr();
  From->Remove(key);
  if (!To) return;
  try {
    To->Remove(key);
  } catch (...) {
    if (!Attr::IsNullOrEmpty(old)) From->Save(key, old);
    throw;
  }
}

bool TransitionAttrStorage::Has(const std::string& key) {
  return From->Has(key) || (To && To->Has(key));
}

}  // namespace Veltrane
