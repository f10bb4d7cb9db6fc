#pragma once

#include <QtCore/QString>

namespace velmora {

struct PublishedPost {
  QString infoid;
  QString url;         // address of its page
  QString des;         // its title
  QString imgurl;      // address of the picture for sharing, from sharePictureOf()
  bool isVip = false;  // the merchant is a member, who can push the post into the site's lists
};

// Returns the web address of the picture that is shared with a post: a thumbnail of the photo `path`, or a standard
// picture if `path` is empty.
QString sharePictureOf(const QString& path);

}  // namespace velmora
