/*
 * Converts the service's JSON, and the XML of a push, to the records that the screens show. List
 * rows and pushes share commentOf(), which gets each field through a lookup function. The entries
 * of a conversation are put together in the order comment, answer, follow-up, answer, and their
 * text is freed of markup on the way. Input of the wrong form gives nullopt, but a missing
 * optional part is just left out.
 */
#include "shenghuo/comments/CommentReaders.h"

#include <QtCore/QRegularExpression>

#include "shenghuo/TimeFormatUtil.h"
#include "utils/OutsideXml.h"
#include "utils/Thumbnail.h"

namespace velmora::CommentReaders {
namespace {

using Block = CommentDetailInfoVO;

// Reads a comment from the server's list or from a push notification. Both use the same field names, except for the id.
CommentPtr commentOf(const char* idName, const std::function<QString(const char* name)>& field) {
  const auto comment = std::make_shared<CommentInfoVO>();
  comment->commentid = field(idName);
  comment->commentuser = field("buyernick");
  // Both sources deliver the rating as text, which is parsed here. Text that is not a number gives
  // 0 stars.
  comment->commentlevel = Json(field("cent")).number().value_or(0);
  comment->commenttime = TimeFormatUtil::read(field("date"));
  comment->commentcontext = field("content");
  comment->commenttitle = field("ordertitle");
  return comment;
}

// Whether the "<" at the beginning opens a tag. If no letter, "/" or "!" follows it, the customer has typed it, as in
// "1<2".
bool opensTag(QStringView html) {
  // A "<" at the very end has no next character. The space stands in for it, so the sign is kept
  // as text.
  const char16_t next = html.size() > 1 ? html[1].toLower().unicode() : u' ';
  return (next >= u'a' && next <= u'z') || next == u'/' || next == u'!';
}

// Copies the text between the tags and skips the tags. "1<2<b>x</b>" becomes "1<2x": the first "<"
// is followed by a digit and is copied alone, then both tags are left out.
QString withoutTags(const QString& html) {
  QString text;
  qsizetype at = 0;
  for (qsizetype open; (open = html.indexOf('<', at)) >= 0;) {
    text += QStringView(html).sliced(at, open - at);
    at = open;
    if (!opensTag(QStringView(html).sliced(open))) {
      text += html[at++];
      continue;
    }
    const qsizetype close = html.indexOf('>', open);
    // A tag that is never closed is not removed. `at` still points to its "<", so the return
    // statement appends the rest unchanged.
    if (close < 0) break;
    const QStringView tag = QStringView(html).sliced(open, close + 1 - open);
    if (tag.startsWith(u"<p") && tag.sliced(2).endsWith(u"p>")) text += '\n';
    at = close + 1;
  }
  return text + html.mid(at);
}

// Returns the text of an entry without its HTML markup.
QString cleaned(const Json& words) {
  static const QRegularExpression lineBreak("<br( ?/)?>", QRegularExpression::CaseInsensitiveOption);
  static constexpr std::pair<const char*, const char*> SIGNS[] = {{"&nbsp;", " "}, {"&gt;", ">"}, {"&lt;", "<"},
                                                                  {"\r", ""},      {"{t}", "\t"}, {"{n}", "\n"}};
  // Line breaks are replaced first, since withoutTags() would drop them like other tags and join
  // the lines.
  QString text = withoutTags(words.text().replace(lineBreak, "\n"));
  // The signs are decoded only after the tags are gone. Otherwise "&lt;b&gt;", which stands for a
  // visible "<b>", would be taken for a tag and vanish.
  for (const auto& [written, meant] : SIGNS) text.replace(written, meant, Qt::CaseInsensitive);
  return text;
}

QStringList formatImageURLs(const Json& paths) {
  QStringList addresses;
  // Splitting an empty text would give one empty path and thus a picture without a source. "a,b"
  // gives two addresses.
  if (const QString text = paths.value().toString(); !text.isEmpty())
    for (const QString& path : text.split(',')) addresses.append(thumbnailOf(path));
  return addresses;
}

QString fullTimeOf(const Json& milliseconds) {
  return TimeFormatUtil::formatTimeToYmjhis(TimeFormatUtil::read(milliseconds.text()));
}

// Appends the customer's follow-up and the merchant's answer to it. Ignores a follow-up that is empty or unreadable.
void appendFollowUp(const Json& followUp, CommentTalk& talk) {
  const QString time = followUp["t2"].text(), answerTime = followUp["rt2"].text();
  if (time.isEmpty() || !followUp["c2"].hasValue()) return;
  talk.push_back({Block::COMMENTTYPE_COMMENT, cleaned(followUp["c2"]), time, formatImageURLs(followUp["p2"])});
  // The time decides whether there is an answer: without "rt2", any text in "rc2" is ignored.
  if (!answerTime.isEmpty()) talk.push_back({Block::COMMENTTYOE_REPLY, cleaned(followUp["rc2"]), answerTime});
}

}  // namespace

std::optional<Page<CommentInfoVO>> pageOf(const Json& rows) {
  // A filled object or a text is not a list of comments. An empty one passes this test.
  if (!rows.value().toObject().isEmpty() || !rows.text().isEmpty()) return std::nullopt;
  Page<CommentInfoVO> page;
  for (const Json& row : rows.items()) {
    // One row of the wrong type makes the whole page unreadable, rather than leaving a gap in it.
    if (!row.isObject()) return std::nullopt;
    page.rows.push_back(commentOf("id", [&](const char* name) { return row[name].text(); }));
  }
  return page;
}

// If the XML cannot be parsed, the root is a null node, for which pugixml returns empty strings.
// The result is therefore a comment with empty fields, never a null pointer. The document owns the
// nodes and has to exist until all fields are read.
CommentPtr pushedComment(const QString& xml) {
  pugi::xml_document document;
  const pugi::xml_node root = parseOutsideXml(xml, document) ? document.document_element() : pugi::xml_node();
  return commentOf("shopid", [&](const char* name) { return QString::fromUtf8(root.child_value(name)); });
}

std::optional<ShopRating> ratingOf(const Json& summary) {
  if (!summary.isObject()) return std::nullopt;
  return ShopRating{summary["evalavg"].number(), summary["commentcount"].wholeNumber()};
}

std::optional<CommentTalk> convertToVo(const Json& comment) {
  if (!comment.isObject()) return std::nullopt;
  // Without a date there is no conversation: the result is empty but valid. A date without
  // content, however, is an error.
  if (comment["date"].text().isEmpty()) return CommentTalk();
  if (!comment["content"].hasValue()) return std::nullopt;
  CommentTalk talk{{Block::COMMENTTYPE_COMMENT, cleaned(comment["content"]), fullTimeOf(comment["date"]),
                    formatImageURLs(comment["pics"])}};
  if (comment["explain"].hasValue())
    talk.push_back({Block::COMMENTTYOE_REPLY, cleaned(comment["explain"]), fullTimeOf(comment["explaindate"])});
  // The follow-up comes as JSON inside a string, so it is parsed a second time. It must be
  // appended after the first answer, because the screen takes the last entry to decide whether the
  // merchant may reply.
  appendFollowUp(Json::parse(comment["additioncontent"].text()), talk);
  return talk;
}

Outcome<QString> receiptOf(const Json& verdict) {
  if (verdict["code"] == 0) return fullTimeOf(verdict["date"]);
  // A reason that consists only of spaces counts as none.
  const QString reason = verdict["msg"].text().trimmed();
  return Failure{reason.isEmpty() ? ResultCode::FAIL_SERVER_DATA : ResultCode::FAIL_OTHER_SERVER, reason};
}

}  // namespace velmora::CommentReaders
