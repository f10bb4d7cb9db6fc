#pragma once

#include "runtime/EventDispatcher.h"
#include "runtime/ItemList.h"

#include <QtCore/QProperty>

namespace velmora {

// One picture of a received chat message.
class PicUrlItem {
 public:
  PicUrlItem(QString fromUid, int dtp, QString md5, int pWidth, int pHeight);

  QString fromUid;
  int dtp;      // what kind of picture the picture server shall give: 1 for chat pictures
  QString md5;  // its key on the picture server, and its file's name
  int pWidth;
  int pHeight;
  // Where it is shown from: a placeholder, the downloaded file, or the picture for a failure.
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

// One picture of the image assistant, which sends pictures to the user's own desktop client. A compressed picture comes
// in the same form, with md5, data and img.
struct ImgAssistantData : Item {
  enum Status : int { UPLOADING = 1, SENDING = 2, SENT = 3, UPLOAD_FAILED = -1, SENDING_FAILED = -2 };

  QString uid;
  QProperty<int> status;
  QProperty<qint64> time;  // when the upload started, milliseconds since the epoch
  QString md5;
  QProperty<QString> img;  // path of the JPEG file
  QByteArray data;
  QProperty<int> num;  // rows in the assistant's list
};

// One picture cell of a post form. Its thumbnail hears from it when the compression starts and ends.
class ImageCubeVO : public Item, public EventDispatcher {
 public:
  static constexpr char NORMAL[] = "normal";
  static constexpr char SUCCESS[] = "success";
  static constexpr char FAIL[] = "fail";
  enum Upload { NOT_UPLOADED, UPLOAD_DUE, UPLOADING, UPLOADED, UPLOAD_FAILED };

  QString localFile;  // the picked file, or the picture of the add cell
  QString compressdImageUrl;
  bool isPlus = false;  // the add cell
  QByteArray compressedJPGBytes;
  bool isCompressed = false;
  QString compressedState = NORMAL;
  QString serverUrl;
  bool update = false;  // a picture of the edited post, which is on the server already
  QProperty<Upload> upload{NOT_UPLOADED};

  bool hasFailed() const { return compressedState == QLatin1String(FAIL) || upload == UPLOAD_FAILED; }

  // The picked file's path without the mark of a temporary copy, so that a photo that is picked twice gives the same.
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
// From quiet to loud.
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
