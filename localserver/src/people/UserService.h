#pragma once

#include <QtCore/QSet>

#include "localserver/line/IMServer.h"
#include "localserver/people/People.h"
#include "localserver/web/HttpServer.h"
#include "localserver/web/WebSessions.h"
#include "user/Profile.pb.h"
#include "user/Session.pb.h"

namespace localserver {

// The "user" service of the IM server: logging in and out, profiles, recommendations, and HTTP requests that the server
// makes for its clients. The latter are answered from a table, which a trade fills with
//
//   users.onRelayed("/region3g", [](Person& merchant, const HttpRequest& request) { return QString("[]"); });
class UserService {
 public:
  // Answers with the text of the page.
  using Page = std::function<QString(Person& merchant, const HttpRequest& request)>;

  explicit UserService(World& world);

  People& people;

  // For requests to that path on any host; a path that ends in "/" serves all below it, and the longest that fits
  // counts. The values are those of the address and of a form, the latter as the client wrote them. Only clients with a
  // passport cookie get that far.
  void onRelayed(const QString& path, Page page);
  // For one path whose service wants none. The body of the request is its form as it came.
  void onRelayedWithoutCookie(const QString& path, Page page);

  // Ends every session of the user, as when the account logs in elsewhere; tells how many there were.
  int kickOut(quint64 uid, quint32 fromSourceType = 0, quint32 reason = 1);
  // Changes a profile (by EConstUserField) and tells it to the user's own terminals and to everybody else who is logged
  // in. Whoever did it knows already.
  void changeProfile(quint64 uid, const QMap<quint32, QString>& fields, const IMSession* by = nullptr);
  // From now on each login needs the code that a picture shows.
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
  // Makes a new code; gives its session and the picture.
  std::pair<std::string, std::string> makeCode();
  void kick(IMSession& session, quint32 fromSourceType, quint32 reason);

  Calls& calls_;
  IMServer& server_;
  WebSessions& web_;
  std::map<QString, Page> pages_;
  QSet<QString> withoutCookie_;
  QHash<QByteArray, QByteArray> codes_;                           // those asked for, by their session
  std::map<std::tuple<int, int, quint64>, std::string> records_;  // by sub-type, id type and id
};

}  // namespace localserver
