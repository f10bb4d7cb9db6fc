/*
 * Plays the web sites that a client talks to: picture storage, maps and addresses, static pages,
 * pages that need a login, and log reports. The constructor enters the handlers in the path table
 * of HttpServer, where "/" catches the paths that no longer entry fits and leads to the picture
 * pool. A chat picture takes two steps, since a ticket shown at /upload/auth admits the sender to
 * /upload; the picture is then filed by recipient and MD5. The pool instead names its pictures
 * itself and returns the name. json(), answered() and refused() build replies in a common form.
 */
#include "localserver/web/WebServices.h"

#include <QtCore/QCryptographicHash>
#include <QtCore/QDir>
#include <QtCore/QFile>
#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>
#include <QtCore/QJsonObject>

#include "localserver/Files.h"

namespace localserver {
namespace {

constexpr int MAX_REPORTS = 10000;
const QString MOBILE_CLIENT = "7";

// The cities of the demo's merchants, each with a district and a business area. The three texts of a place are its id
// in places.json, a short name in Latin letters, and its name.
struct Place {
  double longitude, latitude;
  QStringList city, area, business;
};

const Place PLACES[] = {
    {116.40, 39.91, {"1", "bj", "北京"}, {"1142", "chaoyang", "朝阳"}, {"1195", "guomao", "国贸"}},
    {121.47, 31.23, {"2", "sh", "上海"}, {"1411", "pudong", "浦东"}, {"1571", "lujiazui", "陆家嘴"}},
    {113.26, 23.13, {"3", "gz", "广州"}, {"1657", "tianhe", "天河"}, {"1701", "tiyuzhongxin", "体育中心"}},
    {114.06, 22.54, {"4", "sz", "深圳"}, {"1813", "futian", "福田"}, {"1851", "chegongmiao", "车公庙"}},
};

HttpResponse cityAt(const HttpRequest& request) {
  const QStringList parts = request.path.split('/', Qt::SkipEmptyParts);
  // For /api/map/zb/116.4/39.9 there are five parts, and parts[3] and parts[4] are longitude and
  // latitude. With another number of parts neither is read, as both flags start out false.
  bool known = parts.size() == 5, right = known;
  const double longitude = known ? parts[3].toDouble(&known) : 0;
  const double latitude = right ? parts[4].toDouble(&right) : 0;
  if (!known || !right) return json({{"infocode", "000001"}});
  const Place* nearest = PLACES;
  const auto distance = [&](const Place& place) {
    // Plain distance in degrees, which is enough to choose among four cities far apart.
    return std::hypot(place.longitude - longitude, place.latitude - latitude);
  };
  for (const Place& place : PLACES)
    if (distance(place) < distance(*nearest)) nearest = &place;
  return json({{"infocode", "000000"},
               {"result", QJsonObject{{"city", QJsonArray::fromStringList(nearest->city)},
                                      {"area", QJsonArray::fromStringList(nearest->area)},
                                      {"buss", QJsonArray::fromStringList(nearest->business)}}}});
}

HttpResponse convert(const HttpRequest& request) {
  bool known, right;
  const double x = request.value("x").toDouble(&known), y = request.value("y").toDouble(&right);
  if (!known || !right) return json({{"error", 1}});
  const auto moved = [](double value, double by) {
    // An x of 116.4 becomes "116.406500" and is sent as the Base64 of these characters.
    return QString::fromLatin1(QByteArray::number(value + by, 'f', 6).toBase64());
  };
  return json({{"error", 0}, {"x", moved(x, 0.0065)}, {"y", moved(y, 0.006)}});
}

HttpResponse streetAddress(const HttpRequest& request) {
  // The number lies between 1 and 200 and is derived from the text of the location, so that
  // repeated questions about one place get the same address.
  const QString address = "建国路" + QString::number(qHash(request.value("location")) % 200 + 1) + "号恒通大厦";
  return {200,
          QString("<?xml version=\"1.0\" encoding=\"utf-8\"?><GeocoderSearchResponse><status>0</status><result>"
                  "<formatted_address>%1</formatted_address></result></GeocoderSearchResponse>")
              .arg(address)
              .toUtf8(),
          "text/xml; charset=utf-8"};
}

// Serves a file below localserver/files. A path that leads out of that folder is not found.
HttpResponse file(const HttpRequest& request) {
  const QString root = QDir(filesFolder()).canonicalPath();
  // canonicalFilePath() resolves ".." and links, and is empty if nothing exists there. The check
  // below includes the slash after root, so a neighbouring folder whose name merely begins like
  // root does not pass.
  const QString path = QFileInfo(root + request.path).canonicalFilePath();
  QFile found(path);
  if (!path.startsWith(root + '/') || !QFileInfo(path).isFile() || !found.open(QIODevice::ReadOnly))
    return {404, "no such file"};
  static const QHash<QString, QByteArray> types{{"xml", "text/xml; charset=utf-8"},
                                                {"html", "text/html; charset=utf-8"},
                                                {"css", "text/css"},
                                                {"png", "image/png"}};
  return {200, found.readAll(), types.value(QFileInfo(path).suffix(), "text/plain; charset=utf-8")};
}

// Returns what is wrong with the headers that describe an uploaded picture; empty if nothing is.
QString wrongHeaders(const HttpRequest& request) {
  const QString folder = QString::fromUtf8(request.header("pic-path"));
  if (folder != "/p1/big/" && folder != "/bidding/big/") return "no folder " + folder;
  const std::pair<const char*, QByteArray> headers[] = {
      {"pic-flash", "1"},         {"pic-size", folder == "/p1/big/" ? "0*0" : "640*0"},
      {"pic-bulk", "0"},          {"pic-dpi", "0"},
      {"pic-cut", "0*0*0*0"},     {"pic-isaddwaterpic", "true"},
      {"file-extensions", "jpg"}, {"content-type", "application/octet-stream"}};
  // The first header that differs ends the check. For "/bidding/big/", pic-size must be "640*0"; a
  // missing header counts as empty and is reported too.
  for (const auto& [name, value] : headers)
    if (request.header(name) != value) return QString("%1 is \"%2\"").arg(name, QString(request.header(name)));
  return request.headers.contains("ppu") ? "his cookie goes to a stranger" : "";
}

QString md5(const QByteArray& bytes) {
  return QString::fromLatin1(QCryptographicHash::hash(bytes, QCryptographicHash::Md5).toHex());
}

}  // namespace

HttpResponse json(const QJsonObject& object) {
  return {200, QJsonDocument(object).toJson(QJsonDocument::Compact), "application/json; charset=utf-8"};
}

WebServices::WebServices(World& world)
    : http(world.get<HttpServer>()), calls_(world.calls), sessions_(world.get<WebSessions>()) {
  http.on("/upload/auth", [this](const HttpRequest& request) -> HttpResponse {
    const QString uid = request.value("uid");
    if (!sessions_.hasTicket(uid.toUtf8(), request.body)) return {403, "no such ticket"};
    // The admission must outlast this request, because the ticket and the picture come in separate
    // ones.
    admitted_.insert(uid);
    return {200, "ok"};
  });
  http.onUnread("/upload", [this](const HttpRequest& request) { return upload(request); });
  http.on("/download", [this](const HttpRequest& request) -> HttpResponse {
    const QByteArray picture = chatPicture(request.value("did"), request.value("md5"));
    if (picture.isEmpty()) return {404, "no such picture"};
    return {200, picture, "image/jpeg"};
  });
  http.on("/", [this](const HttpRequest& request) { return pool(request); });
  http.on("/logreport/batup", [this](const HttpRequest& request) { return report(request); });
  for (const char* folder : {"/api/map/zbForVelmora/", "/api/map/zb/"}) http.on(folder, cityAt);
  http.on("/ag/coord/convert", convert);
  http.on("/geocoder/v2/", streetAddress);
  for (const char* folder : {"/config/", "/help/", "/template/", "/mobile/static/"}) http.on(folder, file);
  http.on("/316.html", file);
  // Takes the request by value to change its path: whatever is asked for below /reg/, the same
  // index page is sent.
  http.on("/reg/", [](HttpRequest request) {
    request.path = "/reg/index.html";
    return file(request);
  });
}

HttpServer::Handler WebServices::loggedIn(HttpServer::Handler handler) const {
  return [this, handler = std::move(handler)](const HttpRequest& request) -> HttpResponse {
    if (request.value("source") != MOBILE_CLIENT) return {400, "unknown client type"};
    // The cookie must belong to the uid in the query, because handlers such as those of ShopSite
    // go by that uid.
    if (!sessions_.hasCookie(request.value("uid").toUtf8(), request.header("ppu"))) return {401, "not logged in"};
    return handler(request);
  };
}

void WebServices::listIMServer(const QString& host, quint16 port) {
  const QString list =
      QString(R"(<?xml version="1.0" encoding="utf-8"?><servers><es><s ip="%1" port="%2"/></es></servers>)")
          .arg(host.toHtmlEscaped())
          .arg(port);
  // The list is fixed at the time of the call. Another call replaces the handler, and with it the
  // list.
  http.on("/server/server_new.xml", [list](const HttpRequest&) -> HttpResponse {
    return {200, list.toUtf8(), "text/xml; charset=utf-8"};
  });
}

void WebServices::addChatPicture(const QString& uid, const QByteArray& jpeg) {
  // The same picture sent twice to one uid has the same key and is kept once.
  pictures_.insert(uid + '/' + md5(jpeg), jpeg);
}

HttpResponse WebServices::upload(const HttpRequest& request) {
  const QString from = request.value("sid"), to = request.value("did");
  if (request.method != "POST" || from.isEmpty() || to.isEmpty()) return {400, "not an upload"};
  // Merchants need no ticket to send pictures from the phone to their own desktop.
  if (from != to && !admitted_.contains(from)) return {403, "show your ticket first"};
  // The name must be the MD5 in lower-case hex with ".jpg" added, and len the exact size. On a
  // mismatch nothing is stored.
  if (request.value("md5") != md5(request.body) || request.value("len").toLongLong() != request.body.size() ||
      request.value("name") != request.value("md5") + ".jpg")
    return {400, "the picture does not fit its description"};
  addChatPicture(to, request.body);
  return {200, "ok"};
}

HttpResponse WebServices::pool(const HttpRequest& request) {
  if (request.method == "GET") {
    // There are no thumbnails: the large picture is sent instead.
    const QByteArray picture = poolPicture(QString(request.path).replace("/tiny/", "/big/"));
    return picture.isEmpty() ? HttpResponse{404, "no such picture"} : HttpResponse{200, picture, "image/jpeg"};
  }
  // A wrong header is reported but does not stop the upload; only the checks below refuse it.
  if (const QString wrong = wrongHeaders(request); !wrong.isEmpty()) calls_.complain("the picture pool: " + wrong);
  const QString folder = QString::fromUtf8(request.header("pic-path"));
  if (request.method != "POST" || request.path != "/" || !folder.startsWith('/') || !folder.endsWith('/'))
    return {400, "not a picture for the pool"};
  // An empty body succeeds without a name, and uses up no number.
  if (request.body.isEmpty()) return {200};
  // With two pictures in the pool, the next becomes n_s00000003.jpg. The key also includes the
  // folder, but the client gets the name alone.
  const QString name = QString("n_s%1.jpg").arg(pool_.size() + 1, 8, 10, QChar('0'));
  pool_.insert(folder + name, request.body);
  return {200, name.toUtf8()};
}

HttpResponse WebServices::report(const HttpRequest& request) {
  // qUncompress() expects the length of the text in the first four bytes. Any guess will do, such as 4096, because
  // qUncompress() enlarges its buffer if necessary.
  const QByteArray text = qUncompress(QByteArray::fromHex("00001000") + request.body);
  // qUncompress() returns nothing for damaged data, so an empty report and a damaged one are
  // refused alike.
  if (text.isEmpty()) return {400, "not compressed"};
  reports += QString::fromUtf8(text).split('\n', Qt::SkipEmptyParts);
  // Drops the oldest lines: of 10003, the first 3 go.
  if (reports.size() > MAX_REPORTS) reports.remove(0, reports.size() - MAX_REPORTS);
  return {200, reportAnswer, "application/json; charset=utf-8"};
}

// Success and refusal both have the HTTP status 200, so respCode is what tells them apart: 0 here,
// -1 in refused().
HttpResponse answered(const QJsonValue& data) {
  return json({{"respCode", 0}, {"respData", data}});
}

HttpResponse refused(const QString& words) {
  return json({{"respCode", -1}, {"errMsg", words}});
}

const World::Member<WebServices> webServices;

}  // namespace localserver
