#include "chat/assistant/ImageAssistantManager.h"

#include <QtCore/QFile>

#include "imsocket/IMSocket.h"
#include "imsocket/msg/IMsg.h"
#include "model/Config.h"
#include "pictures/ImageUpload.h"
#include "ui/alerts/AlertView.h"

namespace velmora {
namespace {

constexpr quint32 NOTICE_RETRIES = 3, NOTICE_TIMEOUT_MS = 30'000;

// Returns the status of a picture that was loaded from the database. A picture that was still being sent has failed,
// because the app ended or the merchant logged out.
int statusAtRest(int stored) {
  if (stored == ImgAssistantData::UPLOADING) return ImgAssistantData::UPLOAD_FAILED;
  return stored == ImgAssistantData::SENDING ? ImgAssistantData::SENDING_FAILED : stored;
}

}  // namespace

const std::shared_ptr<ListOf<ImgAssistantData>>& ImageAssistantManager::pictures() {
  if (pictures_) return pictures_;
  pictures_ = std::make_shared<ListOf<ImgAssistantData>>();
  for (const ImageAssistantRow& row : sqlManager->getImageAssistantByUid()) {
    const auto picture = std::make_shared<ImgAssistantData>();
    picture->uid = row.uid;
    picture->time = row.time;
    picture->md5 = row.md5;
    picture->img = row.img;
    picture->status = statusAtRest(row.status);
    pictures_->append(picture);
  }
  countRows();
  return pictures_;
}

void ImageAssistantManager::startUploadImageAssistant(const Record& picture) {
  auto& list = *pictures();
  picture->uid = userInfo->selfUid;
  picture->time = Clock::instance().now();
  picture->status = ImgAssistantData::UPLOADING;
  // Insert the new row before the oldest one is deleted. If both show the same picture, its file is then still in use,
  // and is not deleted.
  sqlManager->insetImageAssistant(*picture);
  list.prepend(picture);
  while (list.count() > Config::MAX_IMGASSISTANT_COUNT) {
    sqlManager->deleteImageAssistant(*list.at(list.count() - 1));
    list.removeAt(list.count() - 1);
  }
  countRows();
  upload(picture);
}

bool ImageAssistantManager::sendAgain(const Record& picture) {
  if (picture->status == ImgAssistantData::SENDING_FAILED) {
    send(picture);
  } else if (picture->status == ImgAssistantData::UPLOAD_FAILED) {
    if (QFile file(picture->img); picture->data.isEmpty() && file.open(QIODevice::ReadOnly))
      picture->data = file.readAll();
    if (picture->data.isEmpty()) return false;
    setStatus(*picture, ImgAssistantData::UPLOADING);
    upload(picture);
  }
  return true;
}

void ImageAssistantManager::upload(const Record& picture) {
  const auto uploaded = [this](int code, const Record& one) {
    code == ImageUpload::SENT ? send(one) : setStatus(*one, ImgAssistantData::UPLOAD_FAILED);
  };
  std::make_shared<ImageUpload>()->upload(picture, UserSession::instance().bound(bound(uploaded)));
}

void ImageAssistantManager::send(const Record& picture) {
  if (userInfo->isOffline()) {
    setStatus(*picture, ImgAssistantData::SENDING_FAILED);
    return AlertView::say(Config::SERVER_FAIL_TEXT);
  }
  MsgSendCmReq request;
  request.fromUid = request.toUid = picture->uid;
  request.time = QString::number(picture->time);
  request.type = MsgCmTypes::MSG_CM_TYPE_SEND_PIC_ASSISTANT;
  // The last two tags have no slashes: the desktop client expects this form.
  request.cmData = QString("<data><md5>" + picture->md5 + "<md5><data>");
  request.retryCount = NOTICE_RETRIES;
  request.timeOut = NOTICE_TIMEOUT_MS;
  setStatus(*picture, ImgAssistantData::SENDING);
  line_.ask<Nothing>(IMSocket::msg(), &IMsg::sendCm, request, [this, picture](const auto& done) {
    setStatus(*picture, done ? ImgAssistantData::SENT : ImgAssistantData::SENDING_FAILED);
  });
}

void ImageAssistantManager::setStatus(ImgAssistantData& picture, int status) {
  picture.status = status;
  sqlManager->updateImageAssistant(picture);
}

void ImageAssistantManager::countRows() {
  for (const Record& picture : pictures_->toVector()) picture->num = pictures_->count();
}

}  // namespace velmora
