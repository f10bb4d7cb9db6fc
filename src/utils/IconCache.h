#pragma once

#include <QtCore/QHash>
#include <QtGui/QImage>

namespace velmora {

// Small pictures that are shown again and again, the emoticons for one: decoded once, kept while the process lives.
struct IconCache {
  static void addIcon(const QString& key, const QImage& picture) {
    if (!key.isEmpty() && !picture.isNull()) iconDict[key] = picture;
  }
  // Null when it was never added.
  static QImage getIcon(const QString& key) { return iconDict.value(key); }

 private:
  inline static QHash<QString, QImage> iconDict;
};

}  // namespace velmora
