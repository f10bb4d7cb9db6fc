/*
 * Posts a JPEG to a randomly chosen picture server and builds the picture's path from the file
 * name in the answer. The subclasses choose the folder and size, which go out as headers; the
 * folder also starts serverPath.
 */
#include "pictures/PoolUpload.h"

#include "model/Settings.h"

namespace velmora {
namespace {

// Whether the server's answer is a plain file name, and neither an error page nor a path that leads out of the folder.
bool isPlainFileName(const QString& text) {
  // The first character cannot be a dot and slashes are not allowed, so ".." does not match. The
  // length is 1 to 200 characters.
  static const QRegularExpression form(QRegularExpression::anchoredPattern("[A-Za-z0-9_-][A-Za-z0-9_.-]{0,199}"));
  return form.match(text).hasMatch();
}

}  // namespace

void PoolUpload::upLoadPic(const QByteArray& jpeg) {
  const QStringList servers = Settings::instance().picturePool.split(',', Qt::SkipEmptyParts);
  HttpRequest request{.method = "POST", .body = jpeg};
  // With no servers there is no index to draw, so the URL stays empty.
  if (!servers.isEmpty())
    request.url = QUrl(servers[QRandomGenerator::global()->bounded(servers.size())].trimmed() + '/');
  request.headers = {{"Content-Type", "application/octet-stream"},
                     {"Pic-Flash", "1"},
                     {"Pic-Path", folder_},
                     {"Pic-Size", size_},
                     {"Pic-Bulk", "0"},
                     {"Pic-dpi", "0"},
                     {"Pic-Cut", " 0*0*0*0"},
                     {"Pic-IsAddWaterPic", "true"},
                     {"File-Extensions", "jpg"}};
  send(request);
}

void PoolUpload::answered(const HttpReply& reply) {
  const QString name = QString::fromUtf8(reply.body).trimmed();
  const bool named = reply.ok() && isPlainFileName(name);
  // Set before the event, because listeners read it there. "a1.jpg" in "/p1/big/" gives
  // "/p1/big/a1.jpg".
  serverPath = folder_ + (named ? name : QString());
  // ERROR means that the server replied but not with a usable name, IO_ERROR that the request
  // itself failed.
  dispatchEvent(EventObject(named ? COMPLETE : reply.ok() ? ERROR : IO_ERROR));
}

}  // namespace velmora
