#pragma once

#include "imsocket/line/IControl.h"

namespace velmora {

class Debug;
class ICode;
class IErShouChe;
class IFile;
class IFriend;
class IGroup;
class IHire;
class ILife;
class IMedia;
class IMis;
class IMsg;
class IOrders;
class IResume;
class ISign;
class IUser;
class IVip;
class Istatis;
class Iweb;

// The entry point to the IM client: the services of the IM server, and the connection to it.
class IMSocket {
 public:
  static constexpr char VERSION[] = "1.0.0";

  IMSocket() = delete;

  // The service clients, each created by its first call. Before that call, notifications of the service are ignored.
  static IUser& user();
  static IFriend& friends();
  static IMsg& msg();
  static Iweb& web();
  static IMedia& media();
  static IFile& file();
  static IVip& vip();
  static IHire& hire();
  static IOrders& orders();
  static ISign& sign();
  static Istatis& statis();
  static IMis& mis();
  static ICode& code();
  static IErShouChe& ershouche();
  static ILife& life();
  static IResume& resume();
  static IGroup& group();

  static ICustomSocket& socket();
  static bool isLoggedIn();
  // After a login, call keepLive() every 30 s, and pollingTimeOut() every second to resend or end overdue requests.
  static void keepLive(int channelId = 0);
  static void pollingTimeOut();
  // Sends an echo request, to test the connection. The answer comes as a SocketManage::SOCKET_ERROR with the code
  // SocketErrorCode::SOCKET_ECHO_TEST. The code is SOCKET_CLOSE if there is no connection, or if this call closes it
  // because the server has sent nothing since an earlier echo request.
  static void echo();
  static void setBackground();
  // Pass false when a login begins or the user logs out: notifications are then held back, since their listeners are
  // not ready. Pass true when the listeners are ready: the held notifications are delivered before the call returns.
  static void setNotifyGate(bool open);
  static QString version() { return VERSION; }
  static Debug& debug();
};

}  // namespace velmora
