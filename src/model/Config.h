#pragma once

#include "model/AppBuildConfig.h"
#include "model/SecureLink.h"
#include "model/Settings.h"

namespace velmora {

// The global configuration: what the start and the login choose, the addresses of the web services, limits, intervals
// and the texts that several features share.
struct Config {
  // Written while the application runs, each by one writer.
  inline static QString serverIp;  // the IM server that the login chose
  inline static int serverPort = 443;
  inline static int clientType = -1;  // as the IM protocol counts; set by the entry point
  inline static bool debug = AppBuildConfig::debug;
  inline static QString platformType = AppBuildConfig::platformType;
  inline static QString fromVersion = AppBuildConfig::fromVersion;
  inline static QByteArray TOCKEN_ID;  // empty until the push registration has answered
  inline static int msgTabIndex = -1;  // where the recent messages stand in the main tab bar

  static constexpr char guideVersion[] = "3.0.0";
  static QString IOS_UDID() { return settings().iosId; }

  // Addresses. They follow the settings.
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

  // How many of each are kept.
  static constexpr int MAX_CONTACTS_COUNT = 20;
  static constexpr int MAX_IMGASSISTANT_COUNT = 20;
  static constexpr int MAX_CLIENTFOOTPRINT_COUNT = 30;
  static constexpr int MAX_PUSHNOTIFY_COUNT = 30;
  static constexpr int MAX_USERRECOMMEND_COUNT = 30;
  static constexpr int MAX_STRANGER_COUNT = 200;
  static constexpr int MAX_CHATMSG_COUNT = 30;
  static constexpr int MAX_TEAMMSG_COUNT = 30;
  static constexpr int CUSTOMER_NUMBER_LIMIT = 300;
  static constexpr int NEAR_DIC_COUNT = 6;  // communities near a position

  static constexpr int NEAR_DIC_DISTANCE = 3000;
  static constexpr int RECOMMEND_TIME_LIMIT = 600000;  // ms that a recommendation counts down
  static constexpr int KEEP_LIVE_GAP = 30;             // s
  static constexpr int KEEP_POOLLING_GAP = 1;          // s
  static constexpr int KEEP_GEOLOCATION_GAP = 10000;   // ms
  static constexpr int LOGIN_TIME_OUT = 10;            // s for each step of the login
  static constexpr int SERVER_IP_UPDATE_GAP = 7;       // periods until the server list is old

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

  // What the profile queries of the "user" service ask for: nick name 3, user name 2, who may add the user 7, presence
  // on the desktop 27 and on the mobile client 26.
  static constexpr int friendQueryDefine[] = {3, 2, 27, 26};
  static constexpr int friendLevelQueryDefine[] = {3, 2, 7, 27, 26};

  // The emoticons: the code in a text, the name inside a message's XML, and the picture.
  struct Face {
    const char* code;
    const char* name;
    const char* picture;
  };
  static const Face faceDict[33];

  // One emoticon of the text as the word for it, for one-line summaries: the first of the table that occurs.
  static QString replaceFaceStr(const QString& text);

 private:
  static const Settings& settings() { return Settings::instance(); }
  // What the app server gives, and what takes its place, decides where customers, money and the passport cookie go.
  static QString secured(const QString& server) { return secureLink(server).toString(); }
  static QString either(const QString& server) { return server.isEmpty() ? APP_SERVER() : secured(server); }
  static const QString& voiceServer() {
    return settings().voiceServer.isEmpty() ? settings().pictureServer : settings().voiceServer;
  }
};

}  // namespace velmora
