/*
 * Reduces a message to a short text: words() prefers the message's text to a label for voice or
 * picture, and kept() escapes that result for storage unless the message is a readable
 * house-requirement order, whose body it keeps whole.
 */
#include "chat/hub/MessagePreview.h"

#include "contacts/FindHouseVO.h"
#include "contacts/KeptMessage.h"
#include "model/Config.h"
#include "text/RichText.h"

namespace velmora {
namespace {

// Removes the markup that colours the number in a discount note. Returns any other text unchanged.
QString replaceHtmlTextString(QString text) {
  if (!text.contains("此房享受中介费") || !text.contains("折优惠")) return text;
  text.replace("&gt;", ">").replace("&quot;", "\"").replace("&apos;", "'");
  const RichText read = RichText::fromHtml(text);
  return read.plainText(0, int(read.characters.size()));
}

}  // namespace

QString MessagePreview::words(const MsgItem& item) {
  if (!item.text.isEmpty()) return Config::replaceFaceStr(replaceHtmlTextString(KeptMessage::beginning(item.text)));
  if (item.msgVoiceData) return "[语音消息]";
  if (!item.picUrl.empty()) return "[图片消息]";
  return {};
}

QString MessagePreview::kept(const MsgItem& item, const QString& body) {
  pugi::xml_document order;
  if (!item.djjOid.isEmpty() && FindHouseVO::read(body, order)) return body;
  // Escape the ampersand first; otherwise the one in a new &lt; would be escaped again, giving
  // &amp;lt;.
  return words(item).replace('&', "&amp;").replace('<', "&lt;");
}

}  // namespace velmora
