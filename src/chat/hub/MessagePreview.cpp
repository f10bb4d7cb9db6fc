#include "chat/hub/MessagePreview.h"

#include "chat/hub/FindHouseVO.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "model/Config.h"
#include "text/RichText.h"

namespace velmora {
namespace {

QString beginning(const QString& escaped) {
  QString text = escaped.left(MessagePreview::LONGEST);
  if (!text.isEmpty() && text.back().isHighSurrogate()) text.chop(1);
  return text.replace("&lt;", "<");
}

// The line about a discount holds a coloured number; a preview shows its words alone.
QString replaceHtmlTextString(QString text) {
  if (!text.contains("此房享受中介费") || !text.contains("折优惠")) return text;
  text.replace("&gt;", ">").replace("&quot;", "\"").replace("&apos;", "'");
  const RichText read = RichText::fromHtml(text);
  return read.plainText(0, int(read.characters.size()));
}

}  // namespace

QString MessagePreview::words(const MsgItem& item) {
  if (!item.text.isEmpty()) return Config::replaceFaceStr(replaceHtmlTextString(beginning(item.text)));
  if (item.msgVoiceData) return "[语音消息]";
  if (!item.picUrl.empty()) return "[图片消息]";
  return {};
}

QString MessagePreview::kept(const MsgItem& item, const QString& body) {
  pugi::xml_document order;
  if (!item.djjOid.isEmpty() && FindHouseVO::read(body, order)) return body;
  return words(item).replace('<', "&lt;");
}

QString MessagePreview::line(const QString& kept) {
  pugi::xml_document order;
  QString text = FindHouseVO::read(kept, order) ? FindHouseVO::typeName(FindHouseVO::stateOf(order)) +
                                                      beginning(MsgXMLAnalysis::getContentByMsgData(kept))
                                                : beginning(kept);
  for (QString former; former != text;) former = std::exchange(text, Config::replaceFaceStr(text));
  return text.simplified();
}

}  // namespace velmora
