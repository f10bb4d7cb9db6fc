/*
 * Checks how raw coordinates from a phone, a sensor or a file become a position with a city. A
 * local server plays the map services, and the fixture notes the path of each request and the city
 * of each completed position. The answers come through the event loop, so the tests wait until
 * found() or asked() reaches a count, which includes everything since the test began. The app's
 * timers follow a fake clock instead, which the tests advance by hand. start() must run before a
 * position is sent, since it chooses the platform and adds the listener that fills `cities`.
 */
#include <gmock/gmock.h>

#include "FakeBridge.h"
#include "localserver/web/WebServices.h"
#include "model/Settings.h"
#include "platform/LocationVo.h"
#include "platform/PlatformManager.h"
#include "test_support/Support.h"

using namespace velmora;
using testing::ElementsAre;

namespace {

struct Sensor : NativeGeolocation {
  // Changing `denied` tells nobody by itself, so a test must also call allowedChanged.
  bool muted() const override { return denied; }
  void setRequestedUpdateInterval(int milliseconds) override { interval = milliseconds; }
  bool denied = false;
  int interval = 0;
};

// Runs the map services, and records positions and requests.
struct Location : testing::Test {
  localserver::World world{{.bare = true}};
  localserver::WebServices& web = world.get<localserver::WebServices>();
  FakeBridge::Installed phone;
  PlatformManager platform;
  QTemporaryDir folder;
  // Copied before the constructor's body changes the global settings. The destructor puts the copy
  // back, or later tests would keep this server's address and a deleted folder.
  Settings before = Settings::instance();
  QStringList cities;
  QStringList requests;

  Location() {
    EXPECT_TRUE(web.http.listen());
    web.http.onRequest = [this](const localserver::HttpRequest& request) { requests.append(request.path); };
    Settings& settings = Settings::instance();
    // Both map addresses lead to the same server, so `requests` counts the calls to either of
    // them.
    settings.mapService = settings.mapApi = web.http.address();
    settings.dataFolder = folder.path();
  }
  ~Location() override { Settings::instance() = before; }

  ILocationManager& start(const char* type) {
    platform.regMainApp(nullptr, type);
    auto& location = platform.locationManager();
    location.addEventListeners(PlatformConstant::GET_LOCATION_COMPLETE, Listener([this](EventObject& event) {
                                 const auto& fix = *dynamic_cast<AndLocationEvent&>(event).data;
                                 // Adds " now" to positions that answer getNowLocation(), so one
                                 // string shows both the city and whether it was asked for.
                                 cities.append(fix.city + (fix.isNow ? " now" : ""));
                               }));
    return location;
  }
  void fix(const QString& code, const QString& latitude, const QString& longitude) {
    // Builds the phone's message, whose fields are known by their place alone. For example,
    // fix("62", "39.9", "116.4") sends "2015-03-03###62###39.9###116.4###50###建国路###0".
    phone->tell("andcontactcontext", "getLocationComplete",
                QStringList({"2015-03-03", code, latitude, longitude, "50", "建国路", "0"}).join("###"));
  }
  bool found(int count) {
    // Accepts more than `count`, so a test that must rule out extra positions compares the whole
    // list afterwards.
    return waitFor([&] { return cities.size() >= count; });
  }
  bool asked(int count) {
    return waitFor([&] { return requests.size() >= count; });
  }
};

}  // namespace

TEST_F(Location, TellsAPositionOnceItsCityIsKnown) {
  auto& location = start("android");
  EXPECT_EQ(location.vo, nullptr);
  location.getNowLocation();
  fix("62", "39.9", "116.4");  // an error code, but with a position
  ASSERT_NE(location.vo, nullptr);
  ASSERT_TRUE(found(1));
  // The path has the longitude first, while the phone reports the latitude first.
  EXPECT_EQ(requests, QStringList("/api/map/zbForVelmora/116.4/39.9/"));
  // Comes without a new getNowLocation(), so it is noted as "上海" and not as "上海 now".
  fix("161", "31.2", "121.5");
  ASSERT_TRUE(found(2));
  EXPECT_EQ(cities, QStringList({"北京 now", "上海"}));
  EXPECT_EQ(location.city, "上海");
  EXPECT_EQ(location.vo->localInfo["buss"].toArray().at(2).toString(), "陆家嘴");

  bool described = false;
  location.vo->descCallbackFun = [&](LocationVo& vo) { described = vo.descText.startsWith("建国路"); };
  location.vo->getLocationDesction();
  EXPECT_TRUE(waitFor([&] { return described; }));

  const QString address = location.vo->descText;
  location.vo->descCallbackFun = [](LocationVo&) { ADD_FAILURE() << "a refusal is no address"; };
  // The refusal arrives with HTTP status 200, so the app can recognise it only by the status 5
  // inside the answer. It must then keep the old text and not run the callback.
  web.http.on("/geocoder/v2/", [](auto&) -> localserver::HttpResponse { return {200, "<a><status>5</status></a>"}; });
  const LogLines log;
  location.vo->getLocationDesction();
  EXPECT_TRUE(waitFor([&] { return log.lines.contains("no street address, status 5"); }));
  EXPECT_EQ(location.vo->descText, address);
}

TEST_F(Location, KeepsTheLastGoodPositionWhenASearchFails) {
  auto& location = start("android");
  fix("161", "39.9", "116.4");
  ASSERT_TRUE(found(1));
  // Compared as a pointer below, so equality means that the very same position object is still in
  // place.
  const auto good = location.vo;
  // These latitudes are missing, the smallest positive double, not a number, and beyond 90
  // degrees. None may replace the position or cause a request.
  for (const char* latitude : {"", "4.9E-324", "NaN", "200"}) fix("63", latitude, "0");
  EXPECT_EQ(location.vo, good);
  world["/"].fail(500);
  fix("161", "31.2", "121.5");
  ASSERT_TRUE(asked(2));
  // Wait until the app has received the failure. Otherwise, the next position could cancel this request just when the
  // failure arrives. Then the request for the next position could be lost, too, and the count below would be too low.
  waitFor([] { return false; }, 50);
  world["/"].mend();
  // The JSON is valid and names another city, followed by 1,048,576 spaces. So its length is the
  // one reason to refuse it.
  const QByteArray tooLong =
      R"({"infocode": "000000", "result": {"city": ["", "", "上海"]}})" + QByteArray(1 << 20, ' ');
  for (const QByteArray& answer : {QByteArray(R"({"infocode": "1"})"), tooLong}) {
    web.http.on("/api/map/zbForVelmora/", [=](auto&) -> localserver::HttpResponse { return {200, answer}; });
    fix("161", "31.2", "121.5");
    // That nothing arrives can only be seen by waiting, so this takes the full 100 ms for each
    // answer when the test passes.
    EXPECT_FALSE(waitFor([&] { return cities.size() > 1; }, 100));
  }
  // One request for the good position, one that failed and two with unusable answers make 4. The
  // four bad latitudes added none.
  EXPECT_EQ(requests.size(), 4);
  EXPECT_EQ(location.city, "北京");
}

TEST_F(Location, LooksAgainEveryHalfHourForAMinuteAtMost) {
  auto& location = start("android");
  const auto calls = [&] { return phone.takeCalls().replaceInStrings("andcontactcontext.", "").join(' '); };
  calls();
  location.startLocation();
  // The request at 40 s starts the minute anew, so the search still runs at 99.999 s and stops at
  // 100 s. The half hour counts from startLocation() instead: 100 s + 1,700 s = 1,800 s.
  Clock::instance().advance(40'000);
  location.getNowLocation();
  Clock::instance().advance(59'999);
  EXPECT_EQ(calls(), "startLocation() startLocation() requestLocation()");
  Clock::instance().advance(1);
  EXPECT_EQ(calls(), "stopLocation()");
  Clock::instance().advance(1'700'000);
  EXPECT_EQ(calls(), "startLocation() startLocation() requestLocation()");
}

TEST_F(Location, ConvertsTheCoordinatesOfAnIosPhone) {
  const auto sensor = std::make_shared<Sensor>();
  // Must be in place before start(), which creates the location service.
  phone->sensor = sensor;
  auto& location = start("ios");
  const auto update = [&](double latitude, double longitude) {
    // Asks first, since the service ignores a position that nobody has requested.
    location.getNowLocation();
    sensor->update.call(latitude, longitude);
  };
  update(LocationVo::NONE, 116.4);
  sensor->update.call(39.9, 116.4);  // ignored, since the invalid position above has ended the request
  EXPECT_EQ(location.vo, nullptr);

  world["/ag/coord/convert"].fail(500);
  update(39.9, 116.4);
  ASSERT_TRUE(waitFor([&] { return location.vo->errorCode == LocationVo::LOCATION_ERROR; }));
  world["/ag/coord/convert"].mend();
  update(39.9, 116.4);
  ASSERT_TRUE(found(1));
  EXPECT_EQ(cities, QStringList("北京 now"));
  EXPECT_EQ(location.vo->errorCode, 0);
  // The sensor gave 39.9. The position keeps the latitude that the conversion service returned for
  // it.
  EXPECT_DOUBLE_EQ(location.vo->b_latitude, 39.906);

  Hints hints;
  sensor->denied = true;
  sensor->allowedChanged.call();
  location.getNowLocation();
  EXPECT_EQ(hints.texts.size(), 1);
  sensor->denied = false;
  sensor->allowedChanged.call();
  // Accepted without another getNowLocation(), since the permission was granted after the refused
  // request.
  sensor->update.call(31.2, 121.5);
  EXPECT_TRUE(found(2));
}

TEST_F(Location, OfADesktopStandsInAFile) {
  // Without a bridge to a phone, the type "android" leads to the desktop's service, which reads
  // positions from a file.
  NativeBridge::install(nullptr);
  Hints hints;
  auto& location = start("android");
  for (int i = 0; i < 2; ++i) {
    location.getNowLocation();
    // The answer comes from a timer, not from within getNowLocation(), so the clock has to move
    // before anything can be checked.
    Clock::instance().advance(1);
  }
  EXPECT_TRUE(hints.texts.isEmpty());  // no hint, since the app requests positions automatically
  QDir().mkpath(folder.filePath("device"));
  QFile file(folder.filePath("device/location.json"));
  ASSERT_TRUE(file.open(QIODevice::WriteOnly));
  file.write(R"({"latitude": 23.1, "longitude": 113.3})");
  file.close();
  location.getNowLocation();
  Clock::instance().advance(1);
  ASSERT_TRUE(found(1));
  EXPECT_EQ(cities, QStringList("广州 now"));

  // The file in the data folder takes precedence over the one in the device folder.
  const QTemporaryDir spare;
  Settings::instance().deviceFolder = spare.path();
  QFile spareFile(spare.filePath("location.json"));
  ASSERT_TRUE(spareFile.open(QIODevice::WriteOnly));
  spareFile.write(R"({"latitude": 31.2, "longitude": 121.5})");
  spareFile.close();
  // The first pass finds 23.1 in the data folder and then deletes that file, so the second pass
  // falls back to 31.2 in the device folder.
  for (const double latitude : {23.1, 31.2}) {
    location.getNowLocation();
    Clock::instance().advance(1);
    EXPECT_EQ(location.vo->b_latitude, latitude);
    file.remove();
  }
}
