#pragma once

#include "imsocket/user/SessionItems.h"
#include "runtime/EventDispatcher.h"
#include "services/calls/LineCalls.h"

namespace velmora {

// Keeps the passport cookie, without which the site's web services do not know the merchant. It is fetched over the IM
// session at each login, anew every five hours, and whenever somebody wants it while there is none.
//
// After each request EVENT_PPU_SUCC or EVENT_PPU_FAIL follows: the first also when the passport service refused, look
// at isGetPPUSuccess. COMPLETE tells a new cookie.
class PPUManager : public EventDispatcher {
 public:
  static constexpr char COMPLETE[] = "complete";
  static constexpr char EVENT_PPU_SUCC[] = "event_ppu_succ";
  static constexpr char EVENT_PPU_FAIL[] = "event_ppu_fail";
  static constexpr qint64 REFRESH_MS = 18'000'000;

  static PPUManager& getinstance();
  PPUManager();

  QString ppu;  // PPU="value", or empty
  bool isGetPPUSuccess = false;
  QString PPUERRORMESSAGE;  // why there is no cookie, for the user
  QString serverMsg;        // what the passport service said of it

  // Who is logged in. Fetches the cookie. Throws for an empty account or password.
  void createNewSingleton(const QString& account, const QString& password);
  // The cookie, or null. While there is none, the user is told why and it is fetched, once for all who ask.
  QString ppuValue();
  // A web service has given another cookie, or an empty one in place of it.
  void replaceCookie(const QString& cookie);
  // The user has gone.
  void forget();
  void disposeTimer() { refresh_.stop(); }

  // The part of a passport service's cookie that the web services want to see; empty when it is none.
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
