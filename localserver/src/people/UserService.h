#pragma once

#include <QtCore/QSet>

#include "localserver/line/IMServer.h"
#include "localserver/people/People.h"
#include "localserver/web/HttpServer.h"
#include "localserver/web/WebSessions.h"
#include "user/Profile.pb.h"
#include "user/Session.pb.h"

namespace localserver {

// Serves logins, logouts and profiles, as the "user" service of the IM server. Clients also ask it to send HTTP
// requests to a web server for them. It sends none, but returns the page that another class of the local server has
// registered for the path:
//
//   users.onRelayed("/region3g", [](Person& merchant, const HttpRequest& request) { return QString("[]"); });
class UserService {
 public:
  // Returns the text of the page.
  using Page = std::function<QString(Person& merchant, const HttpRequest& request)>;

  explicit UserService(World& world);

  People& people;

  // Answers requests to this path, on any host. If the path ends in "/", also answers requests to the paths below it,
  // unless a longer path was registered for them. Requests without a valid passport cookie are refused.
  void onRelayed(const QString& path, Page page);
  // Like onRelayed(), but accepts requests for exactly this path without a passport cookie. Paths below it still need
  // one.
  void onRelayedWithoutCookie(const QString& path, Page page);

  // Ends all sessions of the user, as when the account logs in elsewhere, and returns how many there were.
  int kickOut(quint64 uid, quint32 fromSourceType = 0, quint32 reason = 1);
  // Changes fields of a profile (by EConstUserField), and notifies everybody who is logged in. The session `by`, which
  // has made the change, is not notified.
  void changeProfile(quint64 uid, const QMap<quint32, QString>& fields, const IMSession* by = nullptr);
  // Whether each login needs a captcha: the merchant must type the digits that a picture shows.
  bool askForCode = false;

 private:
  using Code = quint32;
  template <class Request, class Response, class Handler>
  void on(const char* subCmd, Handler handler);
  void serveSessions();
  void serveProfiles();
  void serveRecords();
  void serveBrokers();
  Code login(IMSession& session, const velmora::proto::user::CUserLoginReq& request,
             velmora::proto::user::CUserLoginResp& reply);
  Code passportLogin(const velmora::proto::user::CUserPassportLoginReq& request,
                     velmora::proto::user::CUserPassportLoginResp& reply);
  Code relay(Person& merchant, const velmora::proto::user::CUserHttpRequestReq& request,
             velmora::proto::user::CUserHttpRequestResp& reply);
  // Makes a new captcha, and returns its session and its picture.
  std::pair<std::string, std::string> makeCode();
  void kick(IMSession& session, quint32 fromSourceType, quint32 reason);

  Calls& calls_;
  IMServer& server_;
  WebSessions& web_;
  std::map<QString, Page> pages_;
  QSet<QString> withoutCookie_;
  QHash<QByteArray, QByteArray> codes_;                           // the digits of each captcha, by its session
  std::map<std::tuple<int, int, quint64>, std::string> records_;  // by sub-type, id type and id
};

}  // namespace localserver
