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

// Returns the photos of a post in the site's format: their paths, each with the type of the device, joined by "|".
QString pictureListOf(QStringList serverPaths);

// A post as it is sent: an XML document <Info>, whose elements stand in the order in which they were first set.
class PublicationData {
 public:
  void set(const char* name, int number) { putAsItIs(name, QString::number(number)); }
  void set(const char* name, const QString& text);
  // Sets the photos, as a text that pictureListOf() has returned. Unlike all other texts, it is not percent-encoded.
  void setPic(const QString& addresses) { putAsItIs("Pic", addresses); }

  // Returns the XML document.
  QString data() const;

  bool operator==(const PublicationData&) const = default;

 private:
  void putAsItIs(const char* name, const QString& text);

  QList<std::pair<QString, QString>> elements_;
};

}  // namespace velmora
