#pragma once

#include <QtGui/QImage>

#include "runtime/CallbackOwner.h"
#include "runtime/Subscription.h"

namespace velmora {

// One picture on its way from the package, a file or an address. All who show the same picture share it. A picture that
// fails is a normal case.
class PictureLoad : public CallbackOwner {
 public:
  enum State { WAITING, COMPLETE, FAILED };

  explicit PictureLoad(const QString& source) : source(source) {}

  // The source for a file or an address whose picture is wanted no larger than it takes to cover that size.
  static QString sourceForSize(const QString& source, const QSize& size);

  // What is at hand is there at once. An address and a source from sourceForSize() may be anybody's picture: they are
  // decoded beside the one thread, and answer later. Tells those who wait, once.
  void start();
  // Breaks it off: nobody is told. It can be started again.
  void close();

  const QString source;
  State state() const { return state_; }
  const QImage& image() const { return image_; }
  // Called when a waiting picture is complete or has failed.
  [[nodiscard]] Subscription onEnd(std::function<void()> ended) { return ended_.add(std::move(ended)); }

 private:
  void decodeAside(std::function<QImage()> read);
  void finish(const QImage& image);

  State state_ = WAITING;
  QImage image_;
  Subscription call_;
  Callbacks<> ended_;
};

// Where pictures come from: a cache, or nothing at all between them and their source.
class PictureSource {
 public:
  virtual ~PictureSource() = default;
  virtual std::shared_ptr<PictureLoad> load(const QString& source) = 0;
};

}  // namespace velmora
