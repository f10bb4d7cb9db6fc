#pragma once

#include "car/parts/CollectCarPhotoList.h"

namespace velmora {

// Shows a post's photos over the whole of the screen to which it is added. A tap beside them closes it.
class QuickItemPicLook : public Group {
 public:
  explicit QuickItemPicLook(const QStringList& photoUrls);

 protected:
  void layoutContents(double width, double height) override;

 private:
  const std::shared_ptr<CollectCarPhotoList> pager_;
};

}  // namespace velmora
