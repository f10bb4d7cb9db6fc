/*
 * Reads the server's XML notices about visits and recommended customers into plain structs. Both
 * read() functions parse the text first, then take each field from a child of the root element.
 */
#include "chat/leads/LeadNotices.h"

#include "chat/message/MsgXMLAnalysis.h"

namespace velmora {
namespace {

// As a string_view, it is compared with the attribute by text. Two char pointers would be compared
// by address.
constexpr std::string_view RECOMMENDATION_TID = "002";

QString childText(const pugi::xml_document& document, const char* name) {
  return QString::fromUtf8(document.document_element().child_value(name));
}

}  // namespace

std::optional<VisitNotice> VisitNotice::read(const QString& xml) {
  pugi::xml_document document;
  if (!MsgXMLAnalysis::parse(xml, document)) return {};
  const QString time = childText(document, "postTime");
  bool isNumber = false;
  // An empty text also fails to convert, hence the separate check below: "" gives 0, "1500" gives
  // 1500, and "abc" gives nullopt.
  const qint64 milliseconds = time.toLongLong(&isNumber);
  // Keeps the part before the first " - ", so "A - B - C" becomes "A". A title without it stays
  // whole.
  return VisitNotice{.title = childText(document, "title").section(" - ", 0, 0),
                     .postID = childText(document, "postID"),
                     .url = childText(document, "url"),
                     .postTime = isNumber || time.isEmpty() ? std::optional(milliseconds) : std::nullopt};
}

std::optional<RecommendNotice> RecommendNotice::read(const QString& xml) {
  pugi::xml_document document;
  if (!MsgXMLAnalysis::parse(xml, document)) return {};
  return RecommendNotice{.isRecommendation = document.document_element().attribute("tid").value() == RECOMMENDATION_TID,
                         .uid = childText(document, "uid"),
                         .uName = childText(document, "uName"),
                         .catentryId = childText(document, "catentryId"),
                         .catentryName = childText(document, "catentryName"),
                         .regionName = childText(document, "regionName"),
                         .localName = childText(document, "localName"),
                         .xiaoqu = childText(document, "xiaoqu"),
                         .price = childText(document, "price")};
}

}  // namespace velmora
