/*
 * Gets the device's position, then asks the map service for the city and the server for the
 * communities nearby. Requests wait in wantsCity_ and wantsCommunities_, one callback each, and
 * share one position listener and one timer. The first usable position, or the timeout, ends the
 * listening. Results are kept in cityInfo_ and communityInfo_, and tellCity() and
 * tellCommunities() hand them to whoever is waiting.
 */
#include "forms/places/GeoLocationManager.h"

#include "events/Reports.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "model/Config.h"
#include "platform/LocationVo.h"
#include "platform/PlatformManager.h"
#include "runtime/DLogger.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr double WORST_ACCURACY_METRES = 1500;
constexpr int PLACE_ID = 0, PLACE_NAME = 2;  // indices in the arrays of the map's answer

// The 'f' format avoids exponents such as 1e-05, which would end up in the path of the map
// request.
QString degreesText(double degrees) {
  return QString::number(degrees, 'f', QLocale::FloatingPointShortest);
}

struct MapAnswer {
  DispLocal city;
  bool isWhole;  // the answer has a district and a business area, too
};

// Only the id and the name of the city are required. An answer without district or business area
// is logged but still used.
std::optional<MapAnswer> mapAnswerOf(const Json& page) {
  if (page["infocode"].text() != "000000") {
    DLogger::log("城市信息返回失败 ： " + page["infotext"].text());
    return std::nullopt;
  }
  const Json result = page["result"];
  const QList<Json> city = result["city"].items();
  // A missing id becomes -1 and fails the check below, while an id of 0 passes.
  const MapAnswer answer{{city.value(PLACE_ID).toInt(-1), city.value(PLACE_NAME).text()},
                         result["area"].isList() && result["buss"].isList()};
  const bool hasCity = answer.city.displocal_id >= 0 && !answer.city.displocal_name.isEmpty();
  if (!hasCity || !answer.isWhole) DLogger::log("异常数据");
  return hasCity ? std::optional(answer) : std::nullopt;
}

}  // namespace

void GeoLocationManager::getCity(const Reply<DispLocal>& reply) {
  if (cityInfo_) return reply(*cityInfo_);
  // Set before the listener starts, so that the callback is in place whichever way the search
  // ends.
  wantsCity_ = reply;
  startGeolocationListener();
}

void GeoLocationManager::getNearAreas(const std::function<void(const Communities&)>& use) {
  if (!use) return;
  wantsCommunities_ = use;
  if (!communityInfo_.empty()) tellCommunities();
  startGeolocationListener();
}

// Asks the device for its position, and waits for it for at most POSITION_MS.
void GeoLocationManager::startGeolocationListener() {
  patience_.start(POSITION_MS, [this] {
    DLogger::log("获取位置失败");
    // Has to come before the callbacks: if one of them starts a new search, stopping afterwards
    // would end that search as well.
    stopGeolocationListener();
    tellCity(Failure{ResultCode::TIMEOUT});
    tellCommunities();
  });
  DLogger::log("正在定位……");
  ILocationManager& device = PlatformManager::instance().locationManager();
  // Listens before asking, so that a position delivered at once is not missed.
  device.addEventListeners(PlatformConstant::GET_LOCATION_COMPLETE, listener(this, &GeoLocationManager::onPosition));
  device.getNowLocation();
}

void GeoLocationManager::stopGeolocationListener() {
  patience_.stop();
  PlatformManager::instance().locationManager().removeEventListeners(PlatformConstant::GET_LOCATION_COMPLETE,
                                                                     listener(this, &GeoLocationManager::onPosition));
}

void GeoLocationManager::onPosition(AndLocationEvent& event) {
  const auto position = event.data;
  // An unusable position leaves the listener and the timer running, so a better one can still
  // arrive in time. A radius of exactly 1500 metres is accepted.
  if (!position || !LocationVo::isPlace(position->b_latitude, position->b_lontitude)) return;
  if (position->radius > WORST_ACCURACY_METRES) return DLogger::log("未达到水平精度");
  stopGeolocationListener();
  // The city is looked up even if only communities were requested, so a later getCity() can answer
  // at once.
  if (!cityInfo_) askCity(position->b_lontitude, position->b_latitude);
  if (wantsCommunities_) askCommunities(position->b_lontitude, position->b_latitude);
}

void GeoLocationManager::askCity(double longitude, double latitude) {
  const QString x = degreesText(longitude), y = degreesText(latitude);
  // The path takes the longitude first, then the latitude.
  map_.get(Settings::instance().mapService + "/api/map/zb/" + x + '/' + y + '/')
      .within(PlainCalls::ANSWER_MS)
      .traced("/api/map/zb/")
      .readPage(mapAnswerOf, [=, this](const Outcome<MapAnswer>& answer) {
        // After a failure, cityInfo_ stays empty, so the next getCity() searches again.
        if (!answer) return tellCity(answer.failure());
        cityInfo_ = answer->city;
        if (answer->isWhole)
          ReportLog::report(ReportLogData::GEO_LOCATION_INFO, {"cid", "longitude", "latitude", "cityname"},
                            {vipUserInfo->userServerCatesValues(), x, y, answer->city.displocal_name});
        tellCity(answer->city);
      });
}

void GeoLocationManager::askCommunities(double longitude, double latitude) {
  GetNearDicReq request;
  request.latitude = latitude;
  request.longitude = longitude;
  request.distance = Config::NEAR_DIC_DISTANCE;
  request.count = Config::NEAR_DIC_COUNT;
  line_.ask<GetNearDicResp>(IMSocket::vip(), &IVip::getNearDicByLatAndLon, request, [this](const auto& answer) {
    if (answer) {
      // Cleared only when a new answer is there. After a failure, the callback gets the list as it
      // was, which is empty if none was ever found.
      communityInfo_.clear();
      for (const DictInfo& community : answer->dict_infos)
        communityInfo_.push_back(std::make_shared<DictInfo>(community));
    } else {
      DLogger::log("小区信息获取失败");
    }
    tellCommunities();
  });
}

// Empties wantsCity_ before the call, so a callback runs once and can register a new request. Does
// nothing if nobody is waiting.
void GeoLocationManager::tellCity(const Outcome<DispLocal>& city) {
  if (const auto reply = std::exchange(wantsCity_, nullptr)) reply(city);
}

void GeoLocationManager::tellCommunities() {
  // The callback gets a reference to the member, which a later answer refills, so it must copy the
  // list if it wants to keep it.
  if (const auto use = std::exchange(wantsCommunities_, nullptr)) use(communityInfo_);
}

}  // namespace velmora
