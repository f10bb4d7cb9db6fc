#pragma once

#include <QtCore/QJsonObject>
#include <functional>
#include <limits>
#include <memory>

#include "runtime/CallbackOwner.h"
#include "runtime/Http.h"

namespace velmora {

// A position of the device, and what the map services know about it. Its pending requests are cancelled when it is
// destroyed.
class LocationVo : public CallbackOwner, public std::enable_shared_from_this<LocationVo> {
 public:
  enum Type { BAIDU = 0, GOOGLE = 1 };        // BAIDU: has map coordinates; GOOGLE: they are still unknown or outdated
  static constexpr int LOCATION_ERROR = 162;  // the conversion to map coordinates has failed
  static constexpr double NONE = std::numeric_limits<double>::quiet_NaN();

  Type type = BAIDU;
  double b_latitude = NONE, b_lontitude = NONE;  // coordinates in the map service's own system (BAIDU)
  double g_latitude = NONE, g_lontitude = NONE;  // coordinates from the device; googleToBaidu() converts them
  int errorCode = 0;                             // result code of the location provider, or LOCATION_ERROR
  QString time;
  double radius = NONE;
  QString addr;
  bool isCellChangeFlag = false;
  bool isNow = false;  // whether getNowLocation() requested this position
  QString city;
  // The place's city, district ("area") and business district ("buss"), as the map service names them. Each is an array
  // with an id at index 0 and a name at index 2.
  QJsonObject localInfo;
  QString descText;  // street address
  std::function<void(LocationVo&)> cityCallbackFun;
  std::function<void(LocationVo&)> descCallbackFun;

  // Whether the provider's result code stands for a usable position. Always false on iOS, which gives no such code.
  bool success() const { return errorCode == 61 || errorCode == 65 || errorCode == 68 || errorCode == 161; }
  // Whether the two numbers are a position on the earth. 0, 0 is not: a failed search returns it.
  static bool isPlace(double latitude, double longitude);

  // Requests the position's city, then calls cityCallbackFun. If the request fails or finds no city, cityCallbackFun is
  // not called.
  void setCity(double longitude, double latitude);
  // Converts the device coordinates to map coordinates, then calls setCity() with them. If the conversion fails, only
  // sets errorCode to LOCATION_ERROR.
  void googleToBaidu();
  // Requests the street address, stores it in descText and calls descCallbackFun. If no address is received, does
  // neither.
  void getLocationDesction();

 private:
  void takeCity(const HttpReply& reply);
  void takeConversion(const HttpReply& reply);
  void takeDescription(const HttpReply& reply);

  Subscription cityRequest_, conversionRequest_, descriptionRequest_;
};

}  // namespace velmora
