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

// Empty for an md5 that is none: it came with a message and must not name any other file.
QString fileOf(const PicUrlItem& item) {
  return ResourceDirectory::sharedFile(ResourceType::IMAGE, item.md5);
}

// By the end or the length that its format asks for. Some decoders make up what is missing.
bool isCutShort(const QByteArray& data) {
  if (data.startsWith("\xFF\xD8"))
    return data.lastIndexOf("\xFF\xD9") <= data.lastIndexOf("\xFF\xDA");  // no end after the last scan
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

// Whether the picture is there. What an earlier version left half written, or took for a picture, does not count. It is
// looked through once: a message may name the same picture again and again.
bool isStored(const QString& path, const QString& md5) {
  static QSet<QString> whole;
  QFile file(path);
  if (path.isEmpty() || file.size() > limits::PICTURE_BYTES || !file.open(QIODevice::ReadOnly)) return false;
  if (whole.contains(path)) return true;
  QByteArray data = file.readAll();
  // It was decoded before it was stored. Here, on the one thread, that would hold up the window at each opening.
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

// Once for all pictures that wait.
void ImgDownload::tellOfNoStorage() {
  if (const auto open = told_.lock(); open && open->parent()) return;
  told_ = AlertView::ask(Config::DEVICE_NO_SDCARD_CANNOT_LOAD_IMAGE, {{"确定"}});
}

void ImgDownload::downloadNext() {
  if (downloadQueue_.empty()) return;
  const auto item = downloadQueue_.front();
  // The same picture may have come with an earlier message of the queue.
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
