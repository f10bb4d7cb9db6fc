#include <QtCore/QXmlStreamReader>

#include "localserver/calls/Terms.h"

namespace localserver {
namespace {

// One of his posts, which he recommends to a customer.
QString recommendation(const Asked& asked, const QString& document) {
  const std::pair<const char*, Judge> parts[] = {{"id", hisPost()},
                                                 {"title", text(200)},
                                                 {"image", either(is(""), webAddress())},
                                                 {"url", webAddress()},
                                                 {"lastmod", like(R"(\d{4}-\d\d-\d\d (0[1-9]|1[0-2])(:[0-5]\d){2})")},
                                                 {"reason", text(1000, 0)}};
  QXmlStreamReader xml(document);
  if (!xml.readNextStartElement() || xml.name() != u"info") return "no recommendation";
  for (const auto& [name, judge] : parts) {
    if (!xml.readNextStartElement() || xml.name() != QString(name)) return QString("its %1 is missing").arg(name);
    if (const QString wrong = judge(asked, xml.readElementText()); !wrong.isEmpty())
      return QString("its %1: %2").arg(name, wrong);
  }
  return xml.readNextStartElement() || xml.hasError() ? "more than a recommendation" : "";
}

struct SiteTerms {
  explicit SiteTerms(World& world) {
    Terms(world, "web.recommend_post")
        .has("from_uid", himself())
        .has("to_uid", somebody())
        .has("recommend_data", recommendation)
        .has("type", is("1"));
    nobodyAsks(world, {"web.remind", "mis."});
  }
};

const World::Member<SiteTerms> siteTerms;

}  // namespace
}  // namespace localserver
