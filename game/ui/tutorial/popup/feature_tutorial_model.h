#pragma once

#include "framework/data/attr/attr.h"

namespace Zelkin {

/// How a feature explains itself: text keys and picture names, one of each for a panel.
struct FeatureTutorialModel {
  void SetConfig(const Veltrane::AttrDic& config) {
    TutorialMainTitleTid = config["tutorial_title_tid"].ToString();
    TidTutorialTitles = config["tutorial_titles_tid"].AsList();
    TidTutorialDescriptions = config["tutorial_desc_tid"].AsList();
    TutorialImages = config["tutorial_images"].AsList();
  }

  std::string TutorialMainTitleTid;
  Veltrane::AttrList TidTutorialTitles, TidTutorialDescriptions, TutorialImages;
};

}  // namespace Zelkin
