#include "localserver/posts/PostDocument.h"

#include <QtCore/QRegularExpression>
#include <QtCore/QUrl>
#include <QtCore/QXmlStreamReader>

namespace localserver {
namespace {

// A percent sign that begins no escape stands for itself.
QString unescaped(QString text) {
  return QUrl::fromPercentEncoding(text.replace(QRegularExpression("%(?![0-9A-Fa-f]{2})"), "%25").toUtf8());
}

}  // namespace

PostDocument PostDocument::read(const QString& xml) {
  QXmlStreamReader reader(xml);
  PostDocument post;
  if (reader.readNextStartElement() && reader.name() == u"Info")
    while (reader.readNextStartElement()) {
      const QString name = reader.name().toString();
      post.info[name] = unescaped(reader.readElementText());
    }
  if (reader.hasError()) return {};
  for (const QString& pair : post.info.value("Paras").split('$'))
    post.parameters[pair.section('|', 0, 0)] = pair.section('|', 1);
  return post;
}

}  // namespace localserver
