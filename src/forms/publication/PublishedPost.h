#pragma once

#include <QtCore/QString>

namespace velmora {

// A post that has just gone out.
struct PublishedPost {
  QString infoid;
  QString url;         // of its page
  QString des;         // its title
  QString imgurl;      // see sharePictureOf()
  bool isVip = false;  // the merchant is a member, and may push it
};

// The address of the picture that goes with a shared post: the thumbnail of that path on the picture site, and the
// app's own picture for an empty one.
QString sharePictureOf(const QString& path);

}  // namespace velmora
