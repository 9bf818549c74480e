/*
 * Takes the version out of a finished configuration document and writes it, as a serialized
 * dictionary with one entry, to a file of its own in a build's folder.
 */
#include "game/extras/local_config_updater.h"

#include "framework/data/storage/files/file_utils.h"
#include "game/program/zelkin_config_data_parser_service.h"

namespace Zelkin::ZKBuildUtils {

void LocalConfigUpdater::SaveVersion(const Veltrane::Attr& finalData, const Veltrane::IAttrSerializer& serializer,
                                     const std::string& folder) {
  using Parser = ZelkinConfigDataParserService;
  const Veltrane::AttrDic version{{Parser::ZelkinConfigVersionKey, Parser::GetZelkinConfigVersion(finalData)}};
  // A folder of "out" gives the path "out/config_version.json".
  Veltrane::FileUtils::WriteAllText(Engine::Format(kConfigVersionFormat, folder), serializer.Serialize(version));
}

}  // namespace Zelkin::ZKBuildUtils
