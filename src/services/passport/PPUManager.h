#pragma once

#include "imsocket/user/SessionItems.h"
#include "runtime/EventDispatcher.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Requests and stores the passport cookie, by which the site's web services recognise the merchant. It is requested at
// each login, every five hours, and when it is missing. These events tell how a request ended:
//
// - COMPLETE: there is a new cookie. EVENT_PPU_SUCC follows.
// - EVENT_PPU_SUCC: the passport service has answered. It may have refused: check isGetPPUSuccess.
// - EVENT_PPU_FAIL: no usable answer has come.
//
// If a request cannot be sent because the connection to the IM server is down, none of these events is sent.
class PPUManager : public EventDispatcher {
 public:
  static constexpr char COMPLETE[] = "complete";
  static constexpr char EVENT_PPU_SUCC[] = "event_ppu_succ";
  static constexpr char EVENT_PPU_FAIL[] = "event_ppu_fail";
  static constexpr qint64 REFRESH_MS = 18'000'000;

  static PPUManager& getinstance();
  PPUManager();

  QString ppu;  // the passport cookie, as a text like PPU="value"; empty if there is none
  bool isGetPPUSuccess = false;
  QString PPUERRORMESSAGE;  // tells the user why there is no cookie
  QString serverMsg;        // the reason in the passport service's own words; not shown

  // Call it after a login, with the account and password. Requests the cookie. Throws an Error if one of them is empty.
  void createNewSingleton(const QString& account, const QString& password);
  // Returns the cookie; null if there is none. If the cookie is missing, requests a new one, and tells the user why it
  // is missing, if the reason is known.
  QString ppuValue();
  // Call it when a web service has sent another cookie, or an empty one because the old one has ended.
  void replaceCookie(const QString& cookie);
  // Call it when the user has logged out.
  void forget();
  void disposeTimer() { refresh_.stop(); }

  // Returns the part of a passport service's cookie that the web services expect; empty if there is no such part.
  static QString cookieText(const QString& cookie);

 private:
  bool hasCookie() const;
  void updataPPU();
  void onReply(const Outcome<UserPassportLoginResp>& reply);
  void take(const QString& code, const QString& message, const QString& cookie);
  void fail(const QString& message);

  QString username_, password_;
  int errorCount_ = 0;
  bool isAsking_ = false;
  LineCalls line_;
  Timer refresh_;
};

}  // namespace velmora
