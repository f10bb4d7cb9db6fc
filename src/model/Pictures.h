#pragma once

#include "runtime/EventDispatcher.h"
#include "runtime/ItemList.h"

#include <QtCore/QProperty>

namespace velmora {

// One picture of a chat message.
class PicUrlItem {
 public:
  PicUrlItem(QString fromUid, int dtp, QString md5, int pWidth, int pHeight);

  QString fromUid;
  int dtp;      // the kind of picture to request from the picture server: 1 for chat pictures
  QString md5;  // the picture's key on the picture server, and the name of its file
  int pWidth;
  int pHeight;
  // Path of the picture's file, once it is on the device. Before that, empty, ImgDownload::LOADING_IMG or FAIL_IMG.
  QProperty<QString> url;

 private:
  QPropertyNotifier log_;
};

// One chat picture to upload.
struct ImageUploadData {
  QString selfUid;
  QString toUid;
  QString md5;
  QByteArray data;  // the JPEG
  int imgWidth;
  int imgHeight;
};

// A picture that the user sends to their own computer with the image assistant. CompressImage returns such a record,
// too, but sets only md5, data and img.
struct ImgAssistantData : Item {
  enum Status : int { UPLOADING = 1, SENDING = 2, SENT = 3, UPLOAD_FAILED = -1, SENDING_FAILED = -2 };

  QString uid;
  QProperty<int> status;
  QProperty<qint64> time;  // when the upload started, milliseconds since the epoch
  QString md5;
  QProperty<QString> img;  // path of the JPEG file
  QByteArray data;
  // The number of pictures in the list. A row needs it to know whether it is the last one, which draws no line to a
  // next row.
  QProperty<int> num;
};

// The data of one picture cell of a post form. Notifies the cell's thumbnail when the compression starts and ends.
class ImageCubeVO : public Item, public EventDispatcher {
 public:
  static constexpr char NORMAL[] = "normal";
  static constexpr char SUCCESS[] = "success";
  static constexpr char FAIL[] = "fail";
  enum Upload { NOT_UPLOADED, UPLOAD_DUE, UPLOADING, UPLOADED, UPLOAD_FAILED };

  // Where the picture is: the path of the photo that the user has chosen, the web address of a photo on the server (if
  // `update` is true), or the path of an icon (if `isPlus` is true).
  QString localFile;
  QString compressdImageUrl;
  bool isPlus = false;  // this is the cell that adds a picture
  QByteArray compressedJPGBytes;
  bool isCompressed = false;
  QString compressedState = NORMAL;
  QString serverUrl;
  bool update = false;  // the picture belongs to the edited post and is on the server already
  QProperty<Upload> upload{NOT_UPLOADED};

  bool hasFailed() const { return compressedState == QLatin1String(FAIL) || upload == UPLOAD_FAILED; }

  // The path by which the app notices that a photo is chosen a second time. It lacks the part "FlashTmp.…", which is
  // different in each temporary copy of the photo.
  const QString& oldUrl() const { return oldUrl_; }
  void setOldUrl(const QString& path);

  void startCompress();
  void completeCompress();

 private:
  QString oldUrl_;
};

// Pictures that come with the application.
namespace Resource {
inline constexpr char PIC_DEFAULT[] = "resource3_0/chat/pic_default.png";
inline constexpr char PIC_LOADING[] = "resource3_0/chat/pic_loading.png";
inline constexpr char PIC_FAIL[] = "resource3_0/chat/pic_fail.png";
inline constexpr char ICON_GALLERY_BUTTON_DECORATE[] = "resource3_0/post/gallery_add.png";
inline constexpr char VOICE_RECORD_START[] = "resource3_0/chat/voice_record_start.png";
inline constexpr char VOICE_RECORD_WARNING[] = "resource3_0/chat/voice_record_warning.png";
// The microphone's level, from quiet to loud.
inline constexpr char VOICE_RECORD01[] = "resource3_0/chat/voice_record01.png";
inline constexpr char VOICE_RECORD02[] = "resource3_0/chat/voice_record02.png";
inline constexpr char VOICE_RECORD03[] = "resource3_0/chat/voice_record03.png";
inline constexpr char VOICE_RECORD04[] = "resource3_0/chat/voice_record04.png";
inline constexpr char VOICE_RECORD05[] = "resource3_0/chat/voice_record05.png";
inline constexpr char VOICE_RECORD06[] = "resource3_0/chat/voice_record06.png";
inline constexpr char VOICE_RECORD07[] = "resource3_0/chat/voice_record07.png";
inline constexpr char FEATURE_FEATUREHELP[] = "resource3_0/feature/featurehelp.png";
}  // namespace Resource

}  // namespace velmora
