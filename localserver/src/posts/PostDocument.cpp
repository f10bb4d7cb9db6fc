/*
 * Turns the XML of a post into two tables: the elements of <Info>, and the name and value pairs
 * packed into its element "Paras".
 */
#include "localserver/posts/PostDocument.h"

#include <QtCore/QRegularExpression>
#include <QtCore/QUrl>
#include <QtCore/QXmlStreamReader>

namespace localserver {
QString PostDocument::unescaped(QString text) {
  // Stray percent signs are escaped first, so that decoding restores them: "50% %41" becomes
  // "50%25 %41", then "50% A".
  return QUrl::fromPercentEncoding(text.replace(QRegularExpression("%(?![0-9A-Fa-f]{2})"), "%25").toUtf8());
}

PostDocument PostDocument::read(const QString& xml) {
  QXmlStreamReader reader(xml);
  PostDocument post;
  if (reader.readNextStartElement() && reader.name() == u"Info")
    while (reader.readNextStartElement()) {
      const QString name = reader.name().toString();
      // A nested element counts as an error here, and the check after the loop then discards
      // everything read so far.
      post.info[name] = unescaped(reader.readElementText());
    }
  if (reader.hasError()) return {};
  post.parameters = valuesIn(post.info.value("Paras"));
  return post;
}

PostDocument::Values PostDocument::valuesIn(const QString& parameters) {
  Values values;
  // Only the first bar separates: "a|b|c" gives "a" the value "b|c". A repeated name keeps its
  // last value, and empty input yields one entry with an empty name.
  for (const QString& pair : parameters.split('$')) values[pair.section('|', 0, 0)] = pair.section('|', 1);
  return values;
}

}  // namespace localserver
