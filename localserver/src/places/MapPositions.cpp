#include "localserver/places/MapPositions.h"

namespace localserver {
namespace {

constexpr double SAME_DEGREES = 1e-5;  // a metre

// The device's own are what the client has had converted.
Judge converted(const Judge& judge, const QString& measured) {
  return [=](const Asked& asked, const QString& value) {
    const auto isMeasured = [&](const Call& call) {
      return call.name == "/ag/coord/convert" &&
             std::abs(call.value(measured).toDouble() - value.toDouble()) < SAME_DEGREES;
    };
    const QString wrong = judge(asked, value);
    return wrong.isEmpty() && std::ranges::any_of(asked.world.calls.asked(), isMeasured) ? "not the map's" : wrong;
  };
}

}  // namespace

Judge mapLatitude() {
  return converted(latitude(), "y");
}

Judge mapLongitude() {
  return converted(longitude(), "x");
}

}  // namespace localserver
