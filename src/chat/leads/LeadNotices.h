#pragma once

#include <QtCore/QString>
#include <optional>

namespace velmora {

// What the server's notices about customers say. They are stored as they came and read anew each time: one that is no
// XML reads as nothing, a part that is missing as an empty text.

// Somebody looked at a post.
struct VisitNotice {
  static std::optional<VisitNotice> read(const QString& xml);

  QString title;  // without what the site puts behind it
  QString postID;
  QString url;
  std::optional<qint64> postTime;  // of the visit, in milliseconds since 1970; nothing when that is no number
};

// The site tells a broker of a customer who looks for a home.
struct RecommendNotice {
  static std::optional<RecommendNotice> read(const QString& xml);

  bool isRecommendation;  // other pushes come in the same form
  QString uid, uName;
  QString catentryId, catentryName;
  QString regionName, localName, xiaoqu;  // district, business area, community
  QString price;
};

}  // namespace velmora
