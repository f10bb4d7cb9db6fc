#pragma once

#include "ui/component/ClosesOnBack.h"
#include "ui/component/Group.h"
#include "zp/stream/StreamRequests.h"

namespace velmora {

// The card of the login reward, on a shade that covers its parent until it is tapped anywhere.
class ZPFreeResumeComponent : public Group {
 public:
  explicit ZPFreeResumeComponent(const FreeResumeVo& reward);

 private:
  void layoutContents(double width, double height) override;

  std::shared_ptr<Group> card_;
  const ClosesOnBack back_{*this};
};

}  // namespace velmora
