/*
 * Sets the rules for a merchant's web.recommend_post call. The single fields are judged first by
 * their own terms, such as whether the customer was ever recommended to this merchant;
 * recommendsHisPost() then parses the XML in recommend_data and compares it with the merchant's
 * real post.
 */
#include <QtCore/QXmlStreamReader>

#include "localserver/calls/Terms.h"
#include "localserver/leads/Leads.h"

namespace localserver {
namespace {

// Returns what is wrong with a merchant's recommendation of a post to a customer; empty if nothing is. The post must be
// one of the merchant's own.
QString recommendsHisPost(const Asked& asked) {
  // The elements must come in exactly this order, as the loop below reads them one after the
  // other. The hour in "lastmod" runs from 01 to 12: "01:30:00" fits, "13:30:00" and "00:30:00" do
  // not.
  const std::pair<const char*, Judge> parts[] = {{"id", hisPost()},
                                                 {"title", text(200)},
                                                 {"image", either(is(""), webAddress())},
                                                 {"url", webAddress()},
                                                 {"lastmod", like(R"(\d{4}-\d\d-\d\d (0[1-9]|1[0-2])(:[0-5]\d){2})")},
                                                 {"reason", text(1000, 0)}};
  QXmlStreamReader xml(asked.call.value("recommend_data"));
  QMap<QString, QString> told;
  if (!xml.readNextStartElement() || xml.name() != u"info") return "no recommendation";
  for (const auto& [name, judge] : parts) {
    if (!xml.readNextStartElement() || xml.name() != QString(name)) return QString("its %1 is missing").arg(name);
    // Leaves the reader at the end of this element, so that the next round finds its sibling.
    told[name] = xml.readElementText();
    if (const QString wrong = judge(asked, told[name]); !wrong.isEmpty()) return QString("its %1: %2").arg(name, wrong);
  }
  // Refuses a further element after "reason", and also catches XML errors that came up while the
  // parts were read.
  if (xml.readNextStartElement() || xml.hasError()) return "more than a recommendation";
  // The pointer is used without a test, relying on hisPost() having judged the id in the loop.
  const Post& post = *Posts::find(*asked.merchant, told["id"].toULongLong());
  if (told["title"] != post.text) return "the title of another post";
  return told["url"] == asked.world.get<Posts>().desktopLink(post) ? "" : "the page of another post";
}

QString recommendedToHim(const Asked& asked, const QString& value) {
  const bool isKnown = asked.world.get<Leads>().hasRecommended(value.toULongLong(), asked.call.uid);
  return isKnown ? "" : "was not recommended to him";
}

struct SiteTerms {
  explicit SiteTerms(World& world) {
    Terms(world, "web.recommend_post")
        .has("from_uid", himself())
        .has("to_uid", recommendedToHim)
        .has("recommend_data", text(5000))
        .has("type", is("1"))
        .holds(recommendsHisPost);
    nobodyAsks(world, {"web.remind", "mis."});
  }
};

const World::Member<SiteTerms> siteTerms;

}  // namespace
}  // namespace localserver
