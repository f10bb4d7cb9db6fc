#pragma once

#include "car/parts/CollectCarPhotoList.h"

namespace velmora {

// A post's photos over the whole of the screen that it is added to. A tap beside them takes it away.
class QuickItemPicLook : public Group {
 public:
  explicit QuickItemPicLook(const QStringList& photoUrls);

 protected:
  void layoutContents(double width, double height) override;

 private:
  const std::shared_ptr<CollectCarPhotoList> pager_;
};

}  // namespace velmora
