#pragma once

#include <deque>

#include "model/Pictures.h"
#include "model/UserSession.h"
#include "mvc/BeanBase.h"
#include "runtime/Clock.h"
#include "runtime/Http.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Sends chat pictures to the picture server, one after the other. To use the picture server, the app needs a ticket
// from the IM server. If the picture server accepts no ticket, all waiting pictures fail.
class ImgUpload : public AbstractLogicModel {
 public:
  // The code is SENT if the picture server has confirmed the picture, else REFUSED.
  using Callback = std::function<void(int code, const ImageUploadData& item)>;
  enum Code { SENT = 0, REFUSED = -1 };

  // How many times the app tries to get a ticket that the picture server accepts.
  static constexpr int MAX_TRIES = 3;
  // If there is no IM connection, the app waits this long, in milliseconds, in addition to the pause before the next
  // try. While a request for a ticket is under way, it checks at this interval whether the merchant has logged out.
  static constexpr qint64 TICKET_TIMEOUT = 10000;
  static constexpr qint64 ENTRY_TIMEOUT = 15000;  // milliseconds that the picture server has to check a ticket
  // The pause before the second try, in milliseconds. Each further pause is twice as long.
  static constexpr qint64 FIRST_PAUSE = 1000;

  // Ignores a picture whose `data` is null: its callback is not called.
  void startImageUpload(const ImageUploadData& item, Callback callback = {});
  bool isRunning() const { return !queue_.empty(); }

 private:
  struct Waiting {
    ImageUploadData item;
    Callback callback;
    // Expires when the merchant who sends the picture logs out. No ticket is requested for the picture after that.
    std::weak_ptr<const void> session = UserSession::instance().alive();
  };

  void enter();
  void askTicket();
  void showTicket();
  void upload();
  void tryAgain(void (ImgUpload::*refuse)());
  void refuseOne() { finish(REFUSED); }
  void finish(int code);
  void refuseAll();

  std::deque<Waiting> queue_;  // the first one is being sent
  // `session_` is the ticket from the IM server, `sessionUid_` the uid for which it was issued. Without a ticket,
  // `session_` is empty.
  QByteArray session_;
  QString sessionUid_;
  int tries_ = 0;
  LineCalls line_;
  Timer timer_;
  Subscription call_;
};

}  // namespace velmora
