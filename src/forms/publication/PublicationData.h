#pragma once

#include <QtCore/QStringList>

namespace velmora {

namespace PublicationUserTypeData {
enum : int { VIP_USER = 6, NORMAL_USER = 0 };
}

namespace PublicationDeviceTypeData {
enum : int { IOS_DEVICE = 21, ANDROID_DEVICE = 20 };
int getDeviceType();
}  // namespace PublicationDeviceTypeData

// The photos of a post as the site takes them: their paths, each with the kind of device, joined by "|".
QString pictureListOf(QStringList serverPaths);

// A post as it is sent: the document <Info>, with its elements in the order in which they were first set.
class PublicationData {
 public:
  void set(const char* name, int number) { putAsItIs(name, QString::number(number)); }
  void set(const char* name, const QString& text);
  // Addresses joined by "|": the one element that is not percent-encoded.
  void setPic(const QString& addresses) { putAsItIs("Pic", addresses); }

  // The document's text.
  QString data() const;

  bool operator==(const PublicationData&) const = default;

 private:
  void putAsItIs(const char* name, const QString& text);

  QList<std::pair<QString, QString>> elements_;
};

}  // namespace velmora
