#include "pictures/ImageUpload.h"

#include "pictures/ChatPictureUrl.h"
#include "utils/ReportLog.h"

namespace velmora {

void ImageUpload::upload(const std::shared_ptr<ImgAssistantData>& item, Callback callback) {
  imgData_ = item;
  callback_ = std::move(callback);
  HttpRequest request{.method = "POST", .headers = {{"Content-Type", "application/octet-stream"}}, .body = item->data};
  request.url = chatPictureUrl(item->uid, item->uid, item->time, item->md5, item->data.size());
  ReportLog::mtrace(request.url.toString());
  send(request);
}

void ImageUpload::answered(const HttpReply& reply) {
  const auto callback = std::exchange(callback_, nullptr);
  if (!callback) return;
  const int code = reply.ok()                             ? SENT
                   : reply.failure == HttpReply::SECURITY ? SECURITY
                   : reply.failure == HttpReply::STATUS   ? STATUS
                                                          : IO;
  callback(code, imgData_);
}

}  // namespace velmora
