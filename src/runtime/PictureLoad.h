#pragma once

#include <QtGui/QImage>

#include "runtime/CallbackOwner.h"
#include "runtime/Subscription.h"

namespace velmora {

// Loads one picture from a file or a URL. Elements that show the same picture can share this object.
class PictureLoad : public CallbackOwner {
 public:
  enum State { WAITING, COMPLETE, FAILED };

  explicit PictureLoad(const QString& source) : source(source) {}

  // Returns the source (a file or URL) with a size added. Its picture is then loaded no larger than needed to cover
  // this size.
  static QString sourceForSize(const QString& source, const QSize& size);

  // Loads the picture, and then calls the listeners of onEnd() once. A plain file is loaded before start() returns. A
  // URL, or a source from sourceForSize(), is loaded in the background, since a stranger's picture may take long to
  // decode.
  void start();
  // Cancels the loading. The listeners are not called. start() can be called again.
  void close();

  const QString source;
  State state() const { return state_; }
  const QImage& image() const { return image_; }
  // Calls `ended` when the loading ends, with or without success; never if it has ended already.
  [[nodiscard]] Subscription onEnd(std::function<void()> ended) { return ended_.add(std::move(ended)); }

 private:
  void decodeAside(std::function<QImage()> read);
  void finish(const QImage& image);

  State state_ = WAITING;
  QImage image_;
  Subscription call_;
  Callbacks<> ended_;
};

// Provides pictures, for example from a cache. load() must also start the loading, since its callers do not.
class PictureSource {
 public:
  virtual ~PictureSource() = default;
  virtual std::shared_ptr<PictureLoad> load(const QString& source) = 0;
};

}  // namespace velmora
