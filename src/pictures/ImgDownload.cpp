#include "pictures/ImgDownload.h"

#include <QtCore/QBuffer>
#include <QtCore/QCryptographicHash>
#include <QtCore/QUrlQuery>
#include <QtCore/QtEndian>
#include <QtGui/QImageReader>

#include "model/Config.h"
#include "model/ResourceDirectory.h"
#include "pictures/JpegFile.h"
#include "platform/PlatformManager.h"
#include "runtime/Background.h"
#include "runtime/DLogger.h"
#include "runtime/Limits.h"
#include "runtime/PictureFile.h"
#include "ui/alerts/AlertView.h"

namespace velmora {
namespace {

// Returns the path of the picture's file; empty if the md5 is invalid. The md5 comes from a stranger's message, and
// must not lead to another file.
QString fileOf(const PicUrlItem& item) {
  return ResourceDirectory::sharedFile(ResourceType::IMAGE, item.md5);
}

// Whether the end of a picture is missing. To decode the picture would not show that, since some decoders make up the
// missing part.
bool isCutShort(const QByteArray& data) {
  if (data.startsWith("\xFF\xD8"))
    return data.lastIndexOf("\xFF\xD9") <= data.lastIndexOf("\xFF\xDA");  // the end mark must follow the picture data
  if (data.startsWith("GIF")) return !data.endsWith(';');
  if (data.startsWith("\x89PNG")) return data.lastIndexOf("IEND") < 0;
  if (data.size() < 8) return true;
  if (data.startsWith("BM")) return data.size() < qFromLittleEndian<quint32>(data.constData() + 2);
  if (data.startsWith("RIFF")) return data.size() - 8 < qFromLittleEndian<quint32>(data.constData() + 4);
  return false;
}

bool decodesToItsEnd(const QByteArray& data) {
  return !isCutShort(data) && !PictureFile::readSent(data).isNull();
}

bool hasDigest(const QByteArray& data, const QString& md5) {
  return QCryptographicHash::hash(data, QCryptographicHash::Md5).toHex() == md5.toLower().toLatin1();
}

// Whether the picture is stored completely. Earlier versions of the app have also stored incomplete files. Remembers
// the complete ones, so that each of them is read only once.
bool isStored(const QString& path, const QString& md5) {
  static QSet<QString> whole;
  QFile file(path);
  if (path.isEmpty() || file.size() > limits::PICTURE_BYTES || !file.open(QIODevice::ReadOnly)) return false;
  if (whole.contains(path)) return true;
  QByteArray data = file.readAll();
  // Does not decode the picture: that was done before it was stored. Here, it would block the window while a chat with
  // pictures is opened.
  QBuffer head(&data);
  const bool isWhole = (!isCutShort(data) && QImageReader(&head).canRead()) || hasDigest(data, md5);
  if (isWhole) whole.insert(path);
  return isWhole;
}

}  // namespace

void ImgDownload::startDownloadImg(const std::shared_ptr<PicUrlItem>& item) {
  if (!item || !checkImg(item, true)) return;
  const QString& url = item->url.value();
  if (!url.isEmpty() && url != DEFAULT_IMG && url != FAIL_IMG) return;
  if (fileOf(*item).isEmpty()) {
    item->url = FAIL_IMG;
    return;
  }
  downloadQueue_.push_back(item);
  item->url = LOADING_IMG;
  if (downloadQueue_.size() == 1) downloadNext();
}

bool ImgDownload::checkImg(const std::shared_ptr<PicUrlItem>& item, bool showAlert) {
  if (!item) return true;
  if (!PlatformManager::instance().fileManager().hasSDCard()) {
    if (showAlert) {
      tellOfNoStorage();
      item->url = FAIL_IMG;
    }
    return false;
  }
  const QString file = fileOf(*item);
  if (!isStored(file, item->md5)) return true;
  item->url = file;
  return false;
}

// Tells the user that there is no storage, with one alert for all pictures that wait.
void ImgDownload::tellOfNoStorage() {
  if (const auto open = told_.lock(); open && open->parent()) return;
  told_ = AlertView::ask(Config::DEVICE_NO_SDCARD_CANNOT_LOAD_IMAGE, {{"确定"}});
}

void ImgDownload::downloadNext() {
  if (downloadQueue_.empty()) return;
  const auto item = downloadQueue_.front();
  // The picture may be stored by now, because an earlier message in the queue contained it, too.
  if (!checkImg(item, true)) return finish(item->url.value());

  QUrlQuery form{{"did", item->fromUid}, {"dtp", QString::number(item->dtp)}, {"md5", item->md5}};
  const HttpRequest request{.url = QUrl(Config::IMAGE_DOWNLOAD_URL()),
                            .method = "POST",
                            .body = form.toString(QUrl::FullyEncoded).toUtf8(),
                            .longestMs = limits::PICTURE_MS,
                            .maxBytes = limits::PICTURE_BYTES,
                            .lane = Lane::STRANGERS,
                            .onlyReads = true};
  call_ = sendHttp(request, [this, file = fileOf(*item), md5 = item->md5](const HttpReply& reply) {
    if (!reply.ok()) return finish(FAIL_IMG);
    const auto store = [file, md5, data = reply.body] {
      const bool whole = hasDigest(data, md5) ? !PictureFile::readSent(data).isNull() : decodesToItsEnd(data);
      return whole && storeFile(file, data).isEmpty();
    };
    inBackground<bool>(store, bound([this, file](bool stored) {
                         if (stored) DLogger::log("图片下载完成。。。");
                         finish(stored ? file : FAIL_IMG);
                       }),
                       Lane::STRANGERS);
  });
}

void ImgDownload::finish(const QString& url) {
  const auto item = downloadQueue_.front();
  downloadQueue_.pop_front();
  downloadNext();
  item->url = url;
}

}  // namespace velmora
