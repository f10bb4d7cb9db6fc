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
  void setSource(int userType) { put("Source", userType); }
  void setDispCateID(int category) { put("DispCateID", category); }
  void setDispLocalID(int locality) { put("DispLocalID", locality); }
  void setTitle(const QString& title) { put("Title", title); }
  void setContent(const QString& description) { put("Content", description); }
  void setUserID(const QString& uid) { put("UserID", uid); }
  void setUserIP(const QString& address) { put("UserIP", address); }
  void setPhone(const QString& phone) { put("Phone", phone); }
  void setIsBiz(bool isBusiness) { put("IsBiz", isBusiness); }
  // Addresses joined by "|": the one element that is not percent-encoded.
  void setPic(const QString& addresses) { putAsItIs("Pic", addresses); }
  void setParas(const QString& parameters) { put("Paras", parameters); }
  void setPostSourceID(int origin) { put("PostSourceID", origin); }
  void setAppmac(const QString& hardwareAddress) { put("appmac", hardwareAddress); }
  void setInfoID(const QString& editedPost) { put("InfoID", editedPost); }

  // The document's text.
  QString data() const;

  bool operator==(const PublicationData&) const = default;

 private:
  void put(const char* name, int number) { putAsItIs(name, QString::number(number)); }
  void put(const char* name, const QString& text);
  void putAsItIs(const char* name, const QString& text);

  QList<std::pair<QString, QString>> elements_;
};

}  // namespace velmora
