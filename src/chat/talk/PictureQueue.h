#pragma once

#include <deque>

#include "pictures/ImageCompression.h"

namespace velmora {

// Makes the pictures that were chosen for a chat small, one after the other, so that they go out in their order.
class PictureQueue : public Owner {
 public:
  // Null when the file cannot be read, or the small one not be stored.
  using Done = std::function<void(const ImageCompression::Result* picture)>;

  PictureQueue();
  void add(const QString& file, int mostPixels, Done done);

 private:
  struct Waiting {
    QString file;
    int mostPixels;  // of either side
    Done done;
  };
  void compressNext();
  void onCompression(ImageCompressionEvent& event);

  std::deque<Waiting> waiting_;  // the first one is being made small
  const std::shared_ptr<ImageCompression> compression_ = std::make_shared<ImageCompression>();
};

}  // namespace velmora
