/*
 * Collects named texts and writes them as one XML element "Info", in the order in which the names
 * were first set. It also joins picture paths into a single text marked with the device type.
 */
#include "forms/publication/PublicationData.h"

#include "platform/PlatformManager.h"

namespace velmora {

int PublicationDeviceTypeData::getDeviceType() {
  // Every platform other than "ios" counts as Android.
  return PlatformManager::instance().platformType() == "ios" ? IOS_DEVICE : ANDROID_DEVICE;
}

QString pictureListOf(QStringList serverPaths) {
  // "a.jpg" gets the parameter appended, while "b.jpg?x=1" stays as it is.
  for (QString& path : serverPaths)
    if (!path.contains('?')) path += "?postsourceid=" + QString::number(PublicationDeviceTypeData::getDeviceType());
  return serverPaths.join('|');
}

QString PublicationData::data() const {
  QString document;
  QXmlStreamWriter writer(&document);
  writer.writeStartElement("Info");
  for (const auto& [name, text] : elements_) writer.writeTextElement(name, text);
  writer.writeEndElement();
  return document;
}

void PublicationData::set(const char* name, const QString& text) {
  // Spaces, '%' and non-ASCII letters are encoded, so "a b" becomes "a%20b". The listed characters
  // stay, and data() escapes '&' for XML.
  putAsItIs(name, QUrl::toPercentEncoding(text, ";/?:@&=+$,!*'()#"));
}

void PublicationData::putAsItIs(const char* name, const QString& text) {
  // Setting a name again replaces its text but keeps its place.
  const auto element = std::ranges::find(elements_, QString(name), &std::pair<QString, QString>::first);
  if (element == elements_.end())
    elements_.append({name, text});
  else
    element->second = text;
}

}  // namespace velmora
