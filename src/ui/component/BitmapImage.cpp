/*
 * Loads pictures by path, and wraps one in a widget whose path may be set before its child exists:
 * setSource() stores it, and the commit pass hands it on.
 */
#include "ui/component/BitmapImage.h"

#include "ui/core/ResourceDirectoryUtil.h"

namespace velmora {

void BitmapImage::setSource(const QString& source) {
  ListenerTracking::setSource(ResourceDirectoryUtil::getResourceDirectory(source, ApplicationInfo::currentDPI()));
}

void BitmapImage::setIsCache(bool cache) {
  // A loader of nullptr bypasses the shared cache. The loader changes only if the flag does.
  if (std::exchange(_isCache, cache) != cache) setLoader(cache ? &ImageCatchLoader::getInstance() : nullptr);
}

void BitmapImage::destroy() {
  if (!listenerManager) return;
  listenerManager->destroy();
  // Only a picture loaded for this image alone is let go here; a cached one is left untouched.
  if (!_isCache) setImage({});
  removeFromParent();
  listenerManager = nullptr;
}

void RichBitmapImage::setSource(const QString& source) {
  if (source == _source) return;
  _source = source;
  changed_ = true;
  invalidateProperties();
}

void RichBitmapImage::createChildren() {
  Group::createChildren();
  bitmapImage = add<BitmapImage>();
  for (const char* type : {EventObject::COMPLETE, Picture::FAILED})
    bitmapImage->addEventListener(type, listener(this, &RichBitmapImage::onEnd));
}

void RichBitmapImage::commitProperties() {
  Group::commitProperties();
  if (std::exchange(changed_, false)) bitmapImage->setSource(_source);
}

}  // namespace velmora
