#pragma once

#include "model/Pictures.h"
#include "model/UserInfo.h"
#include "services/calls/LineCalls.h"
#include "sql/SQLManager.h"

namespace velmora {

// Sends pictures to the merchant's own desktop client. A picture is first uploaded to the picture server. Then the
// desktop client gets a message with the picture's MD5.
class ImageAssistantManager : public AbstractLogicModel {
 public:
  using Record = std::shared_ptr<ImgAssistantData>;

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<SQLManager> sqlManager;

  // Returns the stored pictures, newest first. They are loaded only once per login: after another load, a picture that
  // is still being sent would look failed.
  const std::shared_ptr<ListOf<ImgAssistantData>>& pictures();
  // Stores and sends a compressed picture. Deletes the oldest one if there are more than
  // Config::MAX_IMGASSISTANT_COUNT.
  void startUploadImageAssistant(const Record& picture);
  // Sends a picture again after a failure, beginning with the step that has failed. Returns false if its file is needed
  // for that, but cannot be read.
  [[nodiscard]] bool sendAgain(const Record& picture);

 private:
  void upload(const Record& picture);
  void send(const Record& picture);
  void setStatus(ImgAssistantData& picture, int status);
  void countRows();

  std::shared_ptr<ListOf<ImgAssistantData>> pictures_;  // null until loaded from the database
  LineCalls line_;
  const Subscription merchantGone_ = UserSession::instance().onEnd([this] { pictures_.reset(); });
};

}  // namespace velmora
