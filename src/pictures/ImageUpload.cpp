/*
 * Posts the raw bytes of one picture and reduces the server's reply to a code for the callback.
 * upload() keeps the item and callback until answered() needs them.
 */
#include "pictures/ImageUpload.h"

#include "pictures/ChatPictureUrl.h"
#include "runtime/DLogger.h"

namespace velmora {

void ImageUpload::upload(const std::shared_ptr<ImgAssistantData>& item, Callback callback) {
  imgData_ = item;
  callback_ = std::move(callback);
  HttpRequest request{.method = "POST", .headers = {{"Content-Type", "application/octet-stream"}}, .body = item->data};
  // Sender and receiver are the same uid, because the picture goes to the user's own computer.
  request.url = chatPictureUrl(item->uid, item->uid, item->time, item->md5, item->data.size());
  DLogger::log(request.url.toString());
  send(request);
}

void ImageUpload::answered(const HttpReply& reply) {
  // Emptying the field first means that a second answer finds no callback and is ignored.
  const auto callback = std::exchange(callback_, nullptr);
  if (!callback) return;
  const bool hasAnswered = reply.ok() || reply.failure == HttpReply::STATUS;
  // An answer other than 200 gives STATUS: a 404, for instance, becomes -3.
  const int code = hasAnswered                            ? (reply.status == 200 ? SENT : STATUS)
                   : reply.failure == HttpReply::SECURITY ? SECURITY
                                                          : IO;
  callback(code, imgData_);
}

}  // namespace velmora
