#pragma once

#include "model/Pictures.h"
#include "model/UserInfo.h"
#include "services/calls/LineCalls.h"
#include "sql/SQLManager.h"

namespace velmora {

// Sends pictures to the merchant's own desktop client: first to the picture server, then their name over the line. It
// keeps the records while he is logged in, so that every screen shows the same attempt.
class ImageAssistantManager : public AbstractLogicModel {
 public:
  using Record = std::shared_ptr<ImgAssistantData>;

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<SQLManager> sqlManager;

  // Newest first.
  const std::shared_ptr<ListOf<ImgAssistantData>>& pictures();
  // Takes a compressed picture.
  void startUploadImageAssistant(const Record& picture);
  // Goes on where a failed one has stopped. False when its file is needed and gone.
  [[nodiscard]] bool sendAgain(const Record& picture);

 private:
  void upload(const Record& picture);
  void send(const Record& picture);
  void setStatus(ImgAssistantData& picture, int status);
  void countRows();

  std::shared_ptr<ListOf<ImgAssistantData>> pictures_;  // null until they are read
  LineCalls line_;
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { pictures_.reset(); });
};

}  // namespace velmora
