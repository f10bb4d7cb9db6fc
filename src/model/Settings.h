#pragma once

#include <QtCore/QSize>
#include <QtCore/QString>
#include <optional>
#include <variant>
#include <vector>

namespace velmora {

struct ServerAddress {
  QString host;
  quint16 port = 0;
  bool operator==(const ServerAddress&) const = default;
};

// The settings that are read when the app starts, such as the addresses of the servers. They come from the settings
// file and the command line. The table SETTINGS below lists them.
struct Settings {
  using ServerList = std::vector<ServerAddress>;
  struct Option {
    using Field = std::variant<QString Settings::*, int Settings::*, QSize Settings::*, ServerList Settings::*>;

    const char* name;
    Field field;
    // The form that the value must have, such as "host:port". "url" stands for a web address, "url,..." for a list of
    // web addresses.
    const char* form;
    const char* fallback;
    const char* meaning;
  };

  // The reason why the application does not start: the user has asked for the help, or the settings are wrong.
  struct Refusal {
    QString text;
    int exitCode;
  };

  static Settings& instance();
  Settings();

  // Reads the settings file and then the command line, which overrides the file. `arguments` begins with the program's
  // name. Returns nullopt if the application can start.
  [[nodiscard]] std::optional<Refusal> read(const QStringList& arguments);

  // The size of the phone that the app imitates on a desktop, and the smallest size of its window: pixels at 160 DPI.
  static constexpr QSize PHONE{360, 640}, LEAST_WINDOW{266, 340};
  static QSize pixels(const QSize& size, int dpi) { return size * dpi / 160; }
  // Returns the size that is set, or PHONE at the current density if none is set.
  QSize screenSize() const { return size.isEmpty() ? pixels(PHONE, dpi) : size; }
  // Returns the data folder that is set, or the system's usual place for application data if none is set.
  QString dataPath() const;

  ServerList imServer;
  ServerList debugImServer;
  QString imKeyPart;
  QString appServer;
  QString webServer;
  QString debugWebServer;
  QString pictureServer;
  QString picturePool;
  QString pictureSite;
  QString voiceServer;
  QString templateServer;
  QString configServer;
  QString bidServer;
  QString refreshServer;
  QString accountServer;
  QString promotionServer;
  QString postServer;
  QString publishServer;
  QString publishPassword;
  QString appointmentKey;
  QString suggestServer;
  QString mapService;
  QString mapApi;
  QString mapKey;
  QString registerSite;
  QString feedbackSite;
  QString helpSite;
  QString storePage;
  QString iosId;
  QString phone;
  int dpi;
  QSize size;
  QString dataFolder;
  QString deviceFolder;
  QStringList launchArguments;  // the program's arguments that are no settings
};

// The table SETTINGS lists all options. Each row has the option's name, its field in Settings, the form of its value,
// the default value, and the description that --help shows. README.md describes a few of them, too.
inline constexpr char LOCAL_IM[] = "127.0.0.1:7443";
inline constexpr char LOCAL_WEB[] = "http://127.0.0.1:7480";
inline constexpr Settings::Option SETTINGS[] = {
    {"im-server", &Settings::imServer, "host:port,...", LOCAL_IM, "IM servers to try until a server list is loaded"},
    {"debug-im-server", &Settings::debugImServer, "host:port", LOCAL_IM, "IM server if AppBuildConfig::debug is true"},
    {"im-key-part", &Settings::imKeyPart, "text", "vlm", "the client's part of the key in the IM handshake, 3 letters"},
    {"app-server", &Settings::appServer, "url", LOCAL_WEB,
     "server list, update check, usage reports, campaigns, pay page, map of a job's place"},
    {"web-server", &Settings::webServer, "url", LOCAL_WEB, "business web services"},
    {"debug-web-server", &Settings::debugWebServer, "url", LOCAL_WEB,
     "web services of the first tab if AppBuildConfig::debug is true"},
    {"picture-server", &Settings::pictureServer, "url", LOCAL_WEB, "chat pictures"},
    {"picture-pool", &Settings::picturePool, "url,...", LOCAL_WEB, "servers that take post pictures, one at random"},
    {"picture-site", &Settings::pictureSite, "url", LOCAL_WEB, "where post pictures are shown from"},
    {"voice-server", &Settings::voiceServer, "url", "", "voice messages; empty: the picture server"},
    {"template-server", &Settings::templateServer, "url", "", "post form templates; empty: the app server"},
    {"config-server", &Settings::configServer, "url", "", "configuration files; empty: the app server"},
    {"bid-server", &Settings::bidServer, "url", LOCAL_WEB, "bidding for top places"},
    {"refresh-server", &Settings::refreshServer, "url", LOCAL_WEB, "refreshes a post"},
    {"account-server", &Settings::accountServer, "url", LOCAL_WEB, "deletes a post"},
    {"promotion-server", &Settings::promotionServer, "url", LOCAL_WEB, "pushes and refreshes a member's posts"},
    {"post-server", &Settings::postServer, "url", LOCAL_WEB, "deletes a member's posts"},
    {"publish-server", &Settings::publishServer, "url", LOCAL_WEB, "publishes house posts"},
    {"publish-password", &Settings::publishPassword, "text", "", "the app's password at the publish server"},
    {"appointment-key", &Settings::appointmentKey, "text", "q7Tm2xK9aV", "signs a shop's answers to appointments"},
    {"suggest-server", &Settings::suggestServer, "url", LOCAL_WEB, "suggests the names of communities"},
    {"map-service", &Settings::mapService, "url", LOCAL_WEB, "city of a position"},
    {"map-api", &Settings::mapApi, "url", LOCAL_WEB, "coordinate conversion and street addresses"},
    {"map-key", &Settings::mapKey, "text", "", "access key for the map API"},
    {"register-site", &Settings::registerSite, "url", LOCAL_WEB, "where new merchants open an account"},
    {"feedback-site", &Settings::feedbackSite, "url", LOCAL_WEB, "takes the feedback form"},
    {"help-site", &Settings::helpSite, "url", LOCAL_WEB, "pages that introduce features"},
    {"store-page", &Settings::storePage, "url", "http://127.0.0.1:7480/store", "this application's page in the store"},
    {"ios-id", &Settings::iosId, "text", "", "application identifier on iOS"},
    {"phone", &Settings::phone, "text", "android", "android or ios: the phone to imitate, also towards servers"},
    {"dpi", &Settings::dpi, "number", "320", "density of the screen: 160 to 640; less than 320 if that does not fit"},
    {"size", &Settings::size, "WxH", "", "screen in pixels; empty: fits the density"},
    {"data", &Settings::dataFolder, "folder", "", "databases, pictures and voice; empty: the system's place"},
    {"device", &Settings::deviceFolder, "folder", "", "second folder to look in for device files"},
};

}  // namespace velmora
