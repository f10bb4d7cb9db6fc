#pragma once

#include <QtCore/QJsonObject>
#include <functional>
#include <limits>
#include <memory>

#include "runtime/CallbackOwner.h"
#include "runtime/Http.h"

namespace velmora {

// One position of the device and what the map services know of it. Its requests end with it.
class LocationVo : public CallbackOwner, public std::enable_shared_from_this<LocationVo> {
 public:
  enum Type { BAIDU = 0, GOOGLE = 1 };        // coordinates of the map, or of the device and still to be converted
  static constexpr int LOCATION_ERROR = 162;  // there are no map coordinates
  static constexpr double NONE = std::numeric_limits<double>::quiet_NaN();

  Type type = BAIDU;
  double b_latitude = NONE, b_lontitude = NONE;  // on the map
  double g_latitude = NONE, g_lontitude = NONE;  // as the device has them
  int errorCode = 0;                             // the provider's result, or LOCATION_ERROR
  QString time;
  double radius = NONE;
  QString addr;
  bool isCellChangeFlag = false;
  bool isNow = false;  // answers getNowLocation()
  QString city;
  // Arrays "city", "area" and "buss", each of an identifier, something, and a name.
  QJsonObject localInfo;
  QString descText;  // street address
  std::function<void(LocationVo&)> cityCallbackFun;
  std::function<void(LocationVo&)> descCallbackFun;

  // The provider's codes for a position that can be used.
  bool success() const { return errorCode == 61 || errorCode == 65 || errorCode == 68 || errorCode == 161; }
  // Whether two numbers name a place on the earth; the zeros of a failed search do not.
  static bool isPlace(double latitude, double longitude);

  // Finds the city, then calls cityCallbackFun.
  void setCity(double longitude, double latitude);
  // Converts the device's coordinates to the map's and finds the city.
  void googleToBaidu();
  // Finds the street address, then calls descCallbackFun. A lookup that fails or is refused changes nothing.
  void getLocationDesction();

 private:
  void takeCity(const HttpReply& reply);
  void takeConversion(const HttpReply& reply);
  void takeDescription(const HttpReply& reply);

  Subscription cityRequest_, conversionRequest_, descriptionRequest_;
};

}  // namespace velmora
