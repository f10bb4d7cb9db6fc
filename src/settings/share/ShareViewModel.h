#pragma once

#include "model/ShareDataVo.h"
#include "services/calls/LineCalls.h"
#include "settings/share/ShareHints.h"

namespace velmora {

// The target and the content that the share kit gets when the merchant shares something.
struct ComposedShare {
  IShareKit::Target destination;
  ShareContent content;

  // Returns the content in the wording that suits the item's target; nullopt for a target that the share kit does not
  // have, such as ShareTarget::OTHER.
  static std::optional<ComposedShare> of(const ShareDataVo& item, bool isIOS);
};

// Shares an item to the target that it names, with a short link if the server gives one, else with the item's own link.
// A link that is no safe web address is left out.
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
