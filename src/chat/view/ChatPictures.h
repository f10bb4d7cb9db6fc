#pragma once

#include <deque>

#include "pictures/ImageCompression.h"

namespace velmora {

// Gets pictures for the chat from the camera or the album and makes them small, one after the other.
class ChatPictures : public Owner {
 public:
  using Result = ImageCompression::Result;

  ChatPictures();

  int mostPixels = 720;  // of either side
  std::function<void(const Result&)> onReady;
  std::function<void(const QString& why)> onFailed;
  std::function<void(bool working)> onWorking;

  void fromCamera();
  void fromAlbum();
  // Forgets what is not yet ready.
  void drop();

 private:
  bool hasStorage() const;
  void take(const QString& file);
  void compressNext();
  void onCompression(EventObject& event);

  std::deque<QString> waiting_;
  std::shared_ptr<ImageCompression> compression_;
};

}  // namespace velmora
