#pragma once

#include <deque>

#include "model/Pictures.h"
#include "model/UserSession.h"
#include "mvc/BeanBase.h"
#include "runtime/Clock.h"
#include "runtime/Http.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Sends the pictures of a chat to the picture server, one after the other. It shows a ticket of the IM server first and
// keeps the ticket for the next picture. Each picture is answered once. When the picture server lets nobody in, all
// that wait have failed.
class ImgUpload : public AbstractLogicModel {
 public:
  // 0 when the server has the picture.
  using Callback = std::function<void(int code, const ImageUploadData& item)>;
  enum Code { SENT = 0, REFUSED = -1 };

  static constexpr int MAX_TRIES = 3;              // of getting in
  static constexpr qint64 TICKET_TIMEOUT = 10000;  // ms
  static constexpr qint64 ENTRY_TIMEOUT = 15000;   // ms; for the picture server's word on a ticket
  static constexpr qint64 FIRST_PAUSE = 1000;      // ms; each further one is twice as long

  // A picture without bytes is not taken.
  void startImageUpload(const ImageUploadData& item, Callback callback = {});
  bool isRunning() const { return !queue_.empty(); }

 private:
  struct Waiting {
    ImageUploadData item;
    Callback callback;
    std::weak_ptr<const void> session = UserSession::instance().alive();  // of the merchant who sends it
  };

  void enter();
  void askTicket();
  void showTicket();
  void upload();
  void tryAgain(void (ImgUpload::*refuse)());
  void refuseOne() { finish(REFUSED); }
  void finish(int code);
  void refuseAll();

  std::deque<Waiting> queue_;  // the first one is on its way
  QByteArray session_;         // the ticket, and whom it was given to
  QString sessionUid_;
  int tries_ = 0;
  LineCalls line_;
  Timer timer_;
  Subscription call_;
};

}  // namespace velmora
