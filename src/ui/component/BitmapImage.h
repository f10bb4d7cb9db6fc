#pragma once

#include "runtime/Picture.h"
#include "ui/component/Group.h"
#include "ui/core/ImageCatchLoader.h"

namespace velmora {

// A picture by its design path: it comes from the folder of the screen's density, through the shared cache, and shows
// at its own pixel size. A container that is taken down leaves it alone: its picture may be shared.
class BitmapImage : public ListenerTracking<Picture> {
 public:
  BitmapImage() { setLoader(&ImageCatchLoader::getInstance()); }
  explicit BitmapImage(const QString& source) : BitmapImage() { setSource(source); }

  void setSource(const QString& source);
  // Off: the picture belongs to this image alone.
  void setIsCache(bool cache);

  void destroy();

 private:
  bool _isCache = true;
};

// The same as a widget, to be placed, listened to and destroyed like any other. It sends "complete" when the picture
// has loaded.
class RichBitmapImage : public Group {
 public:
  RichBitmapImage() = default;
  explicit RichBitmapImage(const QString& source) { setSource(source); }

  void setSource(const QString& source);
  const QString& source() const { return _source; }

  std::shared_ptr<BitmapImage> bitmapImage;

 protected:
  void createChildren() override;
  void commitProperties() override;

 private:
  void onEnd(EventObject& event) { dispatchEvent(EventObject(event.type())); }

  QString _source;
  bool changed_ = false;
};

}  // namespace velmora
