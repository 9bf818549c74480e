/*
 * Turns a skeleton's JSON document into data that can be posed and drawn. AddReader registers the
 * loader, which reads the atlas first and passes it to Read; SkeletonReader then fills in bones,
 * slots and animations in that order. Names are replaced by indexes and pointers on the way, so
 * that a clip can be applied without lookups. Bones and slots share their indexes with the setup
 * pose. Invalid input ends the reading with a RecordError.
 */
#include "engine/skeleton/skeleton_data.h"

#include "engine/files/resources.h"
#include "engine/skeleton/skeleton_atlas.h"

namespace Engine {

/// Fills a SkeletonData from its document, which may come from a server: nothing in it is trusted.
class SkeletonReader {
 public:
  // The data is only borrowed, and its atlas must be set already, since regions are looked up
  // there.
  explicit SkeletonReader(SkeletonData& data) : _data(data) {}

  void Read(const Json& document) {
    Expect(document, {"atlas", "bones", "slots", "animations"});
    ReadBones(Section(document, "bones"));
    if (_data._bones.empty()) throw RecordError("a skeleton needs at least one bone", document.Line);
    // Slots name bones and animations name both, so each section needs the ones before it.
    for (const auto& [name, slot] : Section(document, "slots")) ReadSlot(name, slot);
    for (const auto& [name, clip] : Section(document, "animations")) _data._animations.Set(name, ReadClip(clip));
  }

 private:
  static const Json::Members& MembersOf(const Json& json) {
    if (const auto* members = json.Get<Json::Members>()) return *members;
    throw RecordError(Format("expected an object, found {0}", json.KindName()), json.Line);
  }

  static const Json::Members& Section(const Json& owner, std::string_view name) {
    // Static, because a reference to it is returned; a section that is left out reads as empty.
    static const Json::Members none;
    const Json* section = owner.Find(name);
    return section ? MembersOf(*section) : none;
  }

  /// A misspelled field would otherwise be ignored silently.
  static void Expect(const Json& json, std::initializer_list<std::string_view> fields) {
    for (const auto& [name, value] : MembersOf(json)) {
      if (std::find(fields.begin(), fields.end(), name) == fields.end()) throw Unknown("field", name, value);
    }
  }

  static RecordError Unknown(std::string_view kind, std::string_view name, const Json& where) {
    return {Format("there is no {0} \"{1}\"", kind, name), where.Line};
  }

  template <class T>
  void ReadValue(const Json& json, T& value) const {
    RecordReader().Read(Type::Of<T>(), &value, json);
  }

  // Overload resolution prefers this to the template, so ReadField and ReadKeys handle regions
  // without a special case. The pointer is plain; the atlas, held by the data, owns the sprite.
  void ReadValue(const Json& json, const Sprite*& region) const {
    std::string name;
    ReadValue(json, name);
    region = _data._atlas->Find(name).get();
    // An empty name is allowed and leaves the slot without a picture.
    if (!region && !name.empty()) throw Unknown("region", name, json);
  }

  template <class T>
  void ReadField(const Json& owner, std::string_view name, T& value) const {
    if (const Json* field = owner.Find(name)) ReadValue(*field, value);
  }

  std::size_t BoneIndex(std::string_view name, const Json& where) const {
    if (const auto index = _data.FindBone(name)) return *index;
    throw Unknown("bone", name, where);
  }

  /// Parents first, in whatever order they are written.
  void ReadBones(Json::Members waiting) {
    // Each pass adds the bones whose parents are known. With hand, arm and body written in this
    // order, each hanging from the next, body comes in the first pass, arm in the second and hand
    // in the third. A pass that adds none means that the rest cannot be placed.
    while (!waiting.empty()) {
      if (std::erase_if(waiting, [this](const auto& bone) { return TryAddBone(bone.first, bone.second); })) continue;
      for (const auto& [name, bone] : waiting) {
        // Only bones that name a parent are still waiting, so the field is there.
        const std::string& parent = *bone.Find("parent")->Get<std::string>();
        const auto isParent = [&](const auto& other) { return other.first == parent; };
        // A parent that is neither added nor waiting does not exist; if every parent is itself
        // waiting, there is a circle.
        if (std::none_of(waiting.begin(), waiting.end(), isParent)) throw Unknown("bone", parent, bone);
      }
      throw RecordError(Format("the parents of the bone \"{0}\" form a circle", waiting[0].first),
                        waiting[0].second.Line);
    }
  }

  /// False while its parent is not there yet.
  bool TryAddBone(const std::string& name, const Json& json) {
    Expect(json, {"parent", "position", "rotation", "scale"});
    if (_data.FindBone(name)) throw RecordError(Format("there is a bone \"{0}\" already", name), json.Line);
    std::string parentName;
    ReadField(json, "parent", parentName);
    const auto parent = parentName.empty() ? std::nullopt : _data.FindBone(parentName);
    // This comes before anything is added, so a bone can be tried again in the next pass.
    if (!parent && !parentName.empty()) return false;
    // The bone and its setup pose are added together to keep their indexes equal. The parent is
    // already in the list, so its index is smaller, as Skeleton::Evaluate needs.
    _data._bones.push_back({name, parent});
    BonePose& pose = _data._setupPose.Bones.emplace_back();
    ReadField(json, "position", pose.Position);
    ReadField(json, "rotation", pose.Rotation);
    ReadField(json, "scale", pose.Scale);
    return true;
  }

  void ReadSlot(const std::string& name, const Json& json) {
    Expect(json, {"bone", "region", "offset", "color"});
    std::string bone;
    ReadField(json, "bone", bone);
    _data._slots.push_back({name, BoneIndex(bone, json)});
    ReadField(json, "offset", _data._slots.back().Offset);
    SlotPose& pose = _data._setupPose.Slots.emplace_back();
    ReadField(json, "region", pose.Region);
    ReadField(json, "color", pose.Color);
  }

  SkeletonClip ReadClip(const Json& json) const {
    Expect(json, {"bones", "slots"});
    SkeletonClip clip;
    for (const auto& [name, tracks] : Section(json, "bones")) {
      Expect(tracks, {"position", "rotation", "scale"});
      SkeletonClip::BoneKeys& keys = clip.Bones.emplace_back();
      keys.Bone = BoneIndex(name, tracks);
      // Each track raises the same duration: with last keys at 1.2 and 0.8 the clip lasts 1.2
      // seconds.
      ReadKeys(tracks.Find("position"), keys.Position, clip.Duration);
      ReadKeys(tracks.Find("rotation"), keys.Rotation, clip.Duration);
      ReadKeys(tracks.Find("scale"), keys.Scale, clip.Duration);
    }
    for (const auto& [name, tracks] : Section(json, "slots")) {
      Expect(tracks, {"color", "region"});
      const auto slot = _data.FindSlot(name);
      if (!slot) throw Unknown("slot", name, tracks);
      SkeletonClip::SlotKeys& keys = clip.Slots.emplace_back();
      keys.Slot = *slot;
      ReadKeys(tracks.Find("color"), keys.Color, clip.Duration);
      ReadKeys(tracks.Find("region"), keys.Region, clip.Duration);
    }
    return clip;
  }

  template <class T>
  void ReadKeys(const Json* json, std::vector<SkeletonKey<T>>& keys, float& duration) const {
    if (!json) return;
    if (!json->Get<Json::List>()) throw RecordError("expected a list of keys", json->Line);
    for (const Json& item : *json->Get<Json::List>()) {
      const auto* parts = item.Get<Json::List>();
      if (!parts || parts->size() < 2 || parts->size() > 3) {
        throw RecordError("a key is [time, value] or [time, value, ease]", item.Line);
      }
      SkeletonKey<T> key;
      Ease ease = Ease::Linear;
      ReadValue((*parts)[0], key.Time);
      ReadValue((*parts)[1], key.Value);
      if (parts->size() == 3) ReadValue((*parts)[2], ease);
      key.Ease = FunctionOf(ease);
      // NaN would pass the comparison, so finiteness is tested as well. Equal times are allowed
      // and make a jump: of two keys at 1, the second holds from 1 on. The binary search in Sample
      // depends on this order.
      if (!std::isfinite(key.Time) || key.Time < (keys.empty() ? 0 : keys.back().Time)) {
        throw RecordError("keys must be in order of time, from 0 on", item.Line);
      }
      duration = std::max(duration, key.Time);
      keys.push_back(key);
    }
  }

  SkeletonData& _data;
};

namespace {

template <class Part>
std::optional<std::size_t> IndexByName(const std::vector<Part>& parts, std::string_view name) {
  const auto found = std::find_if(parts.begin(), parts.end(), [&](const Part& part) { return part.Name == name; });
  if (found == parts.end()) return std::nullopt;
  return static_cast<std::size_t>(found - parts.begin());
}

/// The atlas and its pages are in the skeleton's folder.
std::shared_ptr<Atlas> ReadAtlasOf(const Json& document, const std::string& folder) {
  const Json* name = document.Find("atlas");
  const auto text =
      name && name->Get<std::string>() ? Resources::Get().Load<TextAsset>(folder + *name->Get<std::string>()) : nullptr;
  // A missing field, one that is no string and a text that Load returns as null all end here.
  if (!text) throw RecordError("\"atlas\" must name a text file beside this one", name ? name->Line : 0);
  try {
    return ReadSkeletonAtlas(
        text->Text, [&](std::string_view page) { return Resources::Get().Load<Picture>(folder + std::string(page)); });
  } catch (const RecordError& error) {
    // The line of the inner error belongs to the atlas text, so it moves into the message, and the
    // new error points to the "atlas" field.
    throw RecordError(Format("{0}, line {1}: {2}", text->Name, error.Line, error.what()), name->Line);
  }
}

}  // namespace

void SkeletonData::Describe(TypeBuilder<SkeletonData>& type) {
  type.Base<Asset>();
}

std::shared_ptr<SkeletonData> SkeletonData::Read(const Json& document, std::shared_ptr<Atlas> atlas, float scale) {
  auto data = std::make_shared<SkeletonData>();
  data->_atlas = std::move(atlas);
  data->_scale = scale;
  SkeletonReader(*data).Read(document);
  return data;
}

void SkeletonData::AddReader() {
  Resources::Get().AddReader(Type::Of<SkeletonData>(), "bundles/", {".json"},
                             [](const Type&, const ContentFile& file, const std::string&) {
                               // Assigned only after Read has returned, so a half-read skeleton is
                               // not handed out.
                               std::shared_ptr<SkeletonData> data;
                               ReadContent(file, [&](const Json& document, const RecordReader::Reporter&) {
                                 // "bundles/hero/hero.json" gives "bundles/hero/"; the slash at
                                 // the end lets file names be appended directly.
                                 const Path folder = file.Where.lexically_relative(Paths::Content()).remove_filename();
                                 data = Read(document, ReadAtlasOf(document, folder.generic_string()));
                                 data->Name = file.Where.stem().string();
                               });
                               return data;
                             });
}

// Also used while bones are still being read, when it finds only those added so far; TryAddBone
// relies on that to hold back a bone.
std::optional<std::size_t> SkeletonData::FindBone(std::string_view name) const {
  return IndexByName(_bones, name);
}

std::optional<std::size_t> SkeletonData::FindSlot(std::string_view name) const {
  return IndexByName(_slots, name);
}

}  // namespace Engine
