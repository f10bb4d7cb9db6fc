#pragma once

#include <QtCore/QHash>
#include <QtGui/QImage>

namespace velmora {

// Keeps small pictures that are shown often, such as emoticons, in decoded form until the app ends.
struct IconCache {
  static void addIcon(const QString& key, const QImage& picture) {
    if (!key.isEmpty() && !picture.isNull()) iconDict[key] = picture;
  }
  // Returns a null image if there is no picture for the key.
  static QImage getIcon(const QString& key) { return iconDict.value(key); }

 private:
  inline static QHash<QString, QImage> iconDict;
};

}  // namespace velmora
