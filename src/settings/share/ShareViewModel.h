#pragma once

#include "model/ShareDataVo.h"
#include "services/calls/LineCalls.h"
#include "settings/share/ShareHints.h"

namespace velmora {

// What the kit is given for an item.
struct ComposedShare {
  IShareKit::Target destination;
  ShareContent content;

  // In the words that suit its target; nothing for a target that leads nowhere.
  static std::optional<ComposedShare> of(const ShareDataVo& item, bool isIOS);
};

// Shares an item to the target that it names: with a short link if the server gives one, else with its own.
class ShareViewModel : public AbstractLogicModel {
 public:
  ShareViewModel();

  void shareInfo(const std::shared_ptr<ShareDataVo>& record);

 private:
  void share(const ShareDataVo& item) const;

  LineCalls line_;
  ShareHints hints_;
};

}  // namespace velmora
