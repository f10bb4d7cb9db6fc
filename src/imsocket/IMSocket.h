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

// The one door to the IM client.
class IMSocket {
 public:
  static constexpr char VERSION[] = "1.0.0";

  IMSocket() = delete;

  // The service clients. Each is made on the first call, and hears its notifications only from then on.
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
  // The login session calls keepLive() every 30 s and pollingTimeOut() every second while it lasts.
  static void keepLive(int channelId = 0);
  static void pollingTimeOut();
  // The answer comes as a SocketManage::SOCKET_ERROR with SocketErrorCode::SOCKET_ECHO_TEST.
  static void echo();
  static void setBackground();
  // While the gate is closed, notifications wait. Opening it delivers them before the call returns.
  static void setNotifyGate(bool open);
  static QString version() { return VERSION; }
  static Debug& debug();
};

}  // namespace velmora
