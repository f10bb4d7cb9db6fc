#pragma once

#include "ui/component/ClosesOnBack.h"
#include "ui/component/Group.h"
#include "zp/stream/StreamRequests.h"

namespace velmora {

// A card that shows the login reward: money for résumé downloads. It lies on a dark layer, which covers the parent. A
// tap anywhere closes the card and the layer.
class ZPFreeResumeComponent : public Group {
 public:
  explicit ZPFreeResumeComponent(const FreeResumeVo& reward);

 private:
  void layoutContents(double width, double height) override;

  std::shared_ptr<Group> card_;
  const ClosesOnBack back_{*this};
};

}  // namespace velmora
