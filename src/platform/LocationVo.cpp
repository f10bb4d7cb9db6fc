#include "platform/LocationVo.h"

#include <pugixml.hpp>

#include "model/Settings.h"
#include "runtime/DLogger.h"

namespace velmora {
namespace {

QString text(double number) {
  return QString::number(number, 'f', QLocale::FloatingPointShortest);
}

Subscription get(const QString& address, std::function<void(const HttpReply&)> answer) {
  constexpr qint64 MOST_BYTES = 64 << 10;  // an answer has only the names, ids or coordinates of one place
  return sendHttp({.url = QUrl(address), .maxBytes = MOST_BYTES, .onlyReads = true}, std::move(answer));
}

double decoded(const QJsonValue& value) {
  bool fits = false;
  const double number = QByteArray::fromBase64(value.toString().toLatin1()).trimmed().toDouble(&fits);
  return fits ? number : LocationVo::NONE;
}

}  // namespace

bool LocationVo::isPlace(double latitude, double longitude) {
  constexpr double NOWHERE = 1e-6;
  return std::abs(latitude) <= 90 && std::abs(longitude) <= 180 &&
         (std::abs(latitude) > NOWHERE || std::abs(longitude) > NOWHERE);
}

void LocationVo::setCity(double longitude, double latitude) {
  const QString place = text(longitude) + "/" + text(latitude) + "/";
  cityRequest_ = get(Settings::instance().mapService + "/api/map/zbForVelmora/" + place,
                     bound([this](const HttpReply& reply) { takeCity(reply); }));
}

void LocationVo::takeCity(const HttpReply& reply) {
  if (!reply.ok()) return;
  const QJsonObject answer = QJsonDocument::fromJson(reply.body).object();
  const QJsonObject result = answer["result"].toObject();
  const QJsonValue name = result["city"].toArray().at(2);
  if (answer["infocode"].toString() != "000000" || !name.isString()) return city.clear();
  city = name.toString();
  localInfo = result;
  if (const auto tell = cityCallbackFun) tell(*this);
}

void LocationVo::googleToBaidu() {
  if (type != GOOGLE) return;
  const QString place = "&x=" + text(g_lontitude) + "&y=" + text(g_latitude);
  conversionRequest_ = get(Settings::instance().mapApi + "/ag/coord/convert?from=2&to=4" + place,
                           bound([this](const HttpReply& reply) { takeConversion(reply); }));
}

void LocationVo::takeConversion(const HttpReply& reply) {
  const QJsonObject answer = QJsonDocument::fromJson(reply.body).object();
  const double longitude = decoded(answer["x"]), latitude = decoded(answer["y"]);
  if (!reply.ok() || answer["error"].toInt(-1) != 0 || !isPlace(latitude, longitude)) {
    errorCode = LOCATION_ERROR;
    return;
  }
  b_lontitude = longitude;
  b_latitude = latitude;
  errorCode = 0;
  type = BAIDU;
  setCity(b_lontitude, b_latitude);
}

void LocationVo::getLocationDesction() {
  QUrlQuery query;
  query.addQueryItem("ak", QUrl::toPercentEncoding(Settings::instance().mapKey));
  query.addQueryItem("output", "xml");
  query.addQueryItem("location", text(b_latitude) + "," + text(b_lontitude));
  descriptionRequest_ = get(Settings::instance().mapApi + "/geocoder/v2/?" + query.query(QUrl::FullyEncoded),
                            bound([this](const HttpReply& reply) { takeDescription(reply); }));
}

void LocationVo::takeDescription(const HttpReply& reply) {
  pugi::xml_document document;
  if (!reply.ok() || !document.load_buffer(reply.body.constData(), size_t(reply.body.size()))) return;
  const pugi::xml_node answer = document.document_element();
  const QString address = answer.child("result").child_value("formatted_address");
  if (address.isEmpty())
    return DLogger::log(QString("no street address, status ") + answer.child_value("status"), DLogger::WARN);
  descText = address;
  if (const auto tell = descCallbackFun) tell(*this);
}

}  // namespace velmora
