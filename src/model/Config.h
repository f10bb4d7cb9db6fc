#pragma once

#include "model/AppBuildConfig.h"
#include "model/SecureLink.h"
#include "model/Settings.h"

namespace velmora {

// Values that many features share: addresses of web services, limits, intervals and texts.
struct Config {
  // These values can change while the application runs.
  inline static QString serverIp;  // the IM server to which the login connects
  inline static int serverPort = 443;
  inline static int clientType = -1;  // a ClientType of the IM protocol; set by the entry point
  inline static bool debug = AppBuildConfig::debug;
  inline static QString platformType = AppBuildConfig::platformType;
  inline static QString fromVersion = AppBuildConfig::fromVersion;
  inline static QByteArray TOCKEN_ID;  // the device's token for push messages; empty until it is registered
  inline static int msgTabIndex = -1;  // index of the recent messages in the main tab bar; -1 if they have no tab

  static constexpr char guideVersion[] = "3.0.0";
  static QString IOS_UDID() { return settings().iosId; }

  // Addresses of the servers, built from the current settings.
  static QString APP_SERVER() { return secured(settings().appServer); }
  static QString SERVER_URL() { return APP_SERVER() + "/server/server_new.xml"; }
  static QString UPDATE_LINK() { return APP_SERVER(); }
  static QString PUBLISH_TEMPLATE_SERVER() { return either(settings().templateServer) + "/template/"; }
  static QString CONFIG_SERVER_PATH() { return either(settings().configServer) + "/config/"; }
  static QString DICT_CONFIG() { return either(settings().configServer) + "/config/dictConfig.xml"; }
  static QString REPORT_SERVER_URL() { return APP_SERVER() + "/logreport/up"; }
  static QString SETTING_ACTIVIES_URL() { return APP_SERVER() + "/wx/yjhd.htm?from=vlm-shezhi"; }
  static QString INVITE_SETTING_URL() { return APP_SERVER() + "/mobile/static/invite/active.xml"; }
  static QString IMAGE_DOWNLOAD_URL() { return settings().pictureServer + "/download"; }
  static QString IMAGE_UPLOAD_URL() { return settings().pictureServer + "/upload"; }
  static QString VOIDE_UPLOAD_URL() { return voiceServer() + "/voiceupload"; }
  static QString VOIDE_DOWNLOAD_URL() { return voiceServer() + "/voicedownload"; }
  static QString WF_SERVER_URL() { return settings().webServer; }
  static QString WF_DEBUGSERVER_URL() { return settings().debugWebServer; }
  static QString MASTER_FEEDBACK_URL() { return settings().feedbackSite + "/leavewordsubmit/"; }
  static QString SETTING_COMMENT_URL() { return settings().storePage; }
  static QString AUCTIONRANK() { return settings().bidServer + "/bidrank"; }
  static QString AUCTION_BALANCE() { return settings().bidServer + "/balance"; }
  static QString AUCTION_ENDTIME() { return settings().bidServer + "/endtime"; }
  static QString SERVER_CURRENT_TIME() { return settings().bidServer + "/nowtime"; }
  static QString AUCTION_SUGGEST_LOCATION() { return settings().bidServer + "/regionlist"; }
  static QString AUCTION_DO_BID() { return settings().bidServer + "/dobid"; }
  static QString AUCTION_APPLY_ID() { return settings().bidServer + "/addbid"; }
  static QString AUCTION_SPECIFIC_ITEMS() { return settings().bidServer + "/infobid"; }
  static QString AUCTION_ALL_ITEMS() { return settings().bidServer + "/bidlist"; }

  // How many records of each kind are stored. When a merchant's database is opened, the oldest records above this
  // number are deleted, except recent contacts with unread messages. There are two exceptions:
  // - Chat messages are all kept. A chat shows the newest MAX_CHATMSG_COUNT when it opens.
  // - Customer cards are all kept, too. If there are CUSTOMER_NUMBER_LIMIT of them, none can be added.
  static constexpr int MAX_CONTACTS_COUNT = 20;
  static constexpr int MAX_IMGASSISTANT_COUNT = 20;
  static constexpr int MAX_CLIENTFOOTPRINT_COUNT = 30;
  static constexpr int MAX_PUSHNOTIFY_COUNT = 30;
  static constexpr int MAX_USERRECOMMEND_COUNT = 30;
  static constexpr int MAX_STRANGER_COUNT = 200;
  static constexpr int MAX_CHATMSG_COUNT = 30;
  static constexpr int MAX_TEAMMSG_COUNT = 30;
  static constexpr int CUSTOMER_NUMBER_LIMIT = 300;
  static constexpr int NEAR_DIC_COUNT = 6;  // greatest number of residential communities offered near a position

  static constexpr int NEAR_DIC_DISTANCE = 3000;
  static constexpr int RECOMMEND_TIME_LIMIT = 600000;  // milliseconds until a recommended customer expires
  static constexpr int KEEP_LIVE_GAP = 30;             // seconds between two checks of the connection to the IM server
  static constexpr int KEEP_POOLLING_GAP = 1;          // seconds between two searches for requests that have timed out
  static constexpr int KEEP_GEOLOCATION_GAP = 10000;   // milliseconds between two location updates; not used yet
  static constexpr int LOGIN_TIME_OUT = 10;            // in seconds, for each attempt at a step of the login
  // When the stored list of IM servers is this old, it is downloaded again. The unit is 2.4 hours
  // (ServerIPManager::PERIOD_MS), so 7 means about 17 hours.
  static constexpr int SERVER_IP_UPDATE_GAP = 7;

  static constexpr char ACCOUNT_ERROR_TEXT[] = "帐号或密码错误，请重新输入！";
  static constexpr char PASSWORLD_ERROR_TEXT[] = "帐号或密码错误，请重新输入！";
  static constexpr char SERVER_FAIL_TEXT[] = "网络不给力，请重试";
  static constexpr char VELMORA_OFFLINE_TEXT[] = "Velmora已掉线，请重新登录";
  static constexpr char DEVICE_SUPPLE_CAMERSHOT[] = "您的手机不支持拍照！";
  static constexpr char DEVICE_NO_SDCARD[] = "您的手机没有安装SD卡，不能加载相机！";
  static constexpr char DEVICE_NO_SDCARD_CANNOT_SEND_IMAGE[] = "您的手机没有安装SD卡，无法发送图片！";
  static constexpr char DEVICE_NO_SDCARD_CANNOT_SEND_VOICE[] = "您的手机没有安装SD卡，无法发送语音！";
  static constexpr char DEVICE_NO_SDCARD_CANNOT_LOAD_VOICE[] = "您的手机没有安装SD卡，不能加载语音！";
  static constexpr char DEVICE_NO_SDCARD_CANNOT_LOAD_IMAGE[] = "您的手机没有安装SD卡，不能加载图片！";
  static constexpr char DEVICE_NO_IMAGE[] = "图片不存在";
  static constexpr char CONNECT_SERVER_TIMEOUT[] = "连接服务器超时";

  // The fields of a user's profile that are requested from the server: 2 user name, 3 nick name, 7 who may add the user
  // as a friend, 26 presence on the mobile client, 27 presence on the desktop.
  static constexpr int friendQueryDefine[] = {3, 2, 27, 26};
  static constexpr int friendLevelQueryDefine[] = {3, 2, 7, 27, 26};

  // An emoticon: its code in a text, its name inside a message's XML, and its picture.
  struct Face {
    const char* code;
    const char* name;
    const char* picture;
  };
  static const Face faceDict[33];

  // Replaces only one emoticon in the text by "[表情]": the one that comes first in faceDict. To replace all, call it
  // until the text stays the same.
  static QString replaceFaceStr(const QString& text);

 private:
  static const Settings& settings() { return Settings::instance(); }
  // Makes the address HTTPS, unless the server runs on this device. Without HTTPS, an attacker in the network could
  // forge the server's answers, and redirect payments and customers' data.
  static QString secured(const QString& server) { return secureLink(server).toString(); }
  static QString either(const QString& server) { return server.isEmpty() ? APP_SERVER() : secured(server); }
  static const QString& voiceServer() {
    return settings().voiceServer.isEmpty() ? settings().pictureServer : settings().voiceServer;
  }
};

}  // namespace velmora
