#pragma once

#include <QtCore/QString>
#include <optional>

namespace velmora {

// The server's notices about customers, in XML. read() returns nullopt if a notice cannot be parsed. A text that is
// missing in the notice is empty.

// A customer has viewed a post.
struct VisitNotice {
  static std::optional<VisitNotice> read(const QString& xml);

  QString title;  // without " - " and the text after it, which the site adds
  QString postID;
  QString url;
  std::optional<qint64> postTime;  // time of the visit, in ms since 1970; 0 if missing, nullopt if not a number
};

// The site recommends to a broker a customer who is looking for a home.
struct RecommendNotice {
  static std::optional<RecommendNotice> read(const QString& xml);

  bool isRecommendation;  // false if the XML is another kind of notice
  QString uid, uName;
  QString catentryId, catentryName;
  QString regionName, localName, xiaoqu;  // district, business area, community
  QString price;
};

}  // namespace velmora
