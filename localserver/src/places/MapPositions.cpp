#include "localserver/places/MapPositions.h"

namespace localserver {
namespace {

constexpr double SAME_DEGREES = 1e-5;  // about a metre

// Accepts what `judge` accepts, except a coordinate as the device has measured it. Clients must first have such a
// coordinate converted for the map, by sending it to "/ag/coord/convert" in the field `measured`.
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
