#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>

#include "localserver/places/Places.h"
#include "localserver/web/HttpServer.h"

namespace localserver {
namespace {

// Suggests communities whose names contain the typed text. The answer is JSONP: a script that calls the function named
// in the request.
class Suggestions {
 public:
  explicit Suggestions(World& world) : places_(world.get<Places>()) {
    world.get<HttpServer>().on("/searchsuggest_6.do", [this](const HttpRequest& request) -> HttpResponse {
      const QJsonDocument answer(QJsonObject{{"w", suggest(request)}});
      return {200, request.value("callback").toUtf8() + '(' + answer.toJson(QJsonDocument::Compact) + ')'};
    });
  }

 private:
  QJsonArray suggest(const HttpRequest& request) const {
    QJsonArray found;
    for (const Community& community : places_.communities()) {
      const Locality& district = *places_.locality(places_.locality(community.area)->parent);
      if (found.size() < request.value("num").toInt() && district.parent == request.value("cityid").toInt() &&
          community.name.contains(request.value("inputbox").trimmed(), Qt::CaseInsensitive))
        found.append(QJsonObject{{"k", community.name}, {"r", district.id}, {"m", community.area}});
    }
    return found;
  }

  const Places& places_;
};

const World::Member<Suggestions> suggestions;

}  // namespace
}  // namespace localserver
