#pragma once

#include "runtime/Picture.h"
#include "ui/component/Group.h"
#include "ui/core/ImageCatchLoader.h"

namespace velmora {

// A picture from the app's own files, another file or the web, loaded through a shared cache. For a path such as
// "resource3_0/icon/back.png", it loads the copy that fits the screen's density. Set a size for a picture from another
// file or the web: without one, it is not loaded.
class BitmapImage : public ListenerTracking<Picture> {
 public:
  BitmapImage() { setLoader(&ImageCatchLoader::getInstance()); }
  explicit BitmapImage(const QString& source) : BitmapImage() { setSource(source); }

  void setSource(const QString& source);
  // If false, the picture is loaded for this image alone, without the shared cache. Call it before setSource().
  void setIsCache(bool cache);

  void destroy();

 private:
  bool _isCache = true;
};

// A widget that shows one of the app's own pictures. It sends "complete" when the picture has loaded, or "ioError" if
// that has failed. For a picture from another file or the web, use BitmapImage.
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
