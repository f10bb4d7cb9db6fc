#include "chat/message/MsgXMLAnalysis.h"

#include "chat/message/ChatTypeDatas.h"
#include "chat/message/DJJData.h"
#include "contacts/KeptMessage.h"
#include "model/FaceCodes.h"
#include "utils/OutsideXml.h"

namespace velmora {
namespace {

// Limits far above what any client sends.
constexpr size_t MOST_PICTURES = 50;
constexpr double LONGEST_VOICE_MS = 3'600'000;

// Shown in place of emoticons ("faces") and other content that this version cannot show, mostly because it comes from a
// newer client.
constexpr char UNKNOWN_FACE[] = "[表情]", UNKNOWN_CONTENT[] = "[当前版本无法显示此内容]";

QString codeOf(const char* name) {
  for (const Config::Face& face : Config::faceDict)
    if (std::strcmp(face.name, name) == 0) return face.code;
  return UNKNOWN_FACE;
}

pugi::xml_node append(pugi::xml_node parent, const char* name,
                      std::initializer_list<std::pair<const char*, QString>> attributes) {
  pugi::xml_node node = parent.append_child(name);
  for (const auto& [attribute, value] : attributes) node.append_attribute(attribute) = xmlText(value).constData();
  return node;
}

pugi::xml_node start(pugi::xml_document& document, const QString& senderName) {
  const pugi::xml_node message = append(document, "msg", {{"n", senderName}});
  append(message, "font", {{"n", "宋体"}, {"s", "12"}, {"b", "0"}, {"i", "0"}, {"ul", "0"}, {"c", "#000000"}});
  return message;
}

void appendText(pugi::xml_node message, QStringView text) {
  int from = 0;
  for (const auto& [at, face] : FaceCodes::in(text)) {
    append(message, "text", {{"c", text.mid(from, at - from).toString()}});
    append(message, "face", {{"n", face->name}});
    from = at + FaceCodes::LENGTH;
  }
  append(message, "text", {{"c", text.mid(from).toString()}});
}

void appendLineFeed(pugi::xml_node message) {
  append(message, "text", {{"c", "\n"}});
}

QString attribute(const pugi::xml_node& node, const char* name) {
  return QString::fromUtf8(node.attribute(name).value());
}

// Escapes the markup in a text, because other users' texts must not enter a message as markup.
QString plain(QString text) {
  return text.replace('&', "&amp;").replace('<', "&lt;");
}

void readVoice(const pugi::xml_node& node, MsgItem& item) {
  // Accept nothing but an MD5 hash, since the key becomes a file name.
  static const QRegularExpression md5(QRegularExpression::anchoredPattern("[0-9a-fA-F]{32}"));
  const QString key = attribute(node, "s");
  if (!md5.match(key).hasMatch()) return;
  if (!item.msgVoiceData) item.msgVoiceData = std::make_shared<MsgVoiceData>();
  item.msgVoiceData->voiceMd5 = key;
  const double duration = node.attribute("t").as_double();
  item.msgVoiceData->voiceDuration = duration > 0 ? qint64(std::min(duration, LONGEST_VOICE_MS)) : 0;
  // In a received message, accept no status but LOAD_FAILED, which this device stores after a failed download. Any
  // other status may come from the partner, and says nothing about this device.
  const int status = node.attribute("status").as_int();
  if (item.isOutgoing || status == MsgVoiceData::LOAD_FAILED) item.msgVoiceData->voiceStatus = status;
}

void readOrigin(const pugi::xml_node& node, MsgItem& item) {
  if (!item.msgOriginData) item.msgOriginData = std::make_shared<MsgOriginData>();
  const QString title = attribute(node, "title"), url = attribute(node, "url");
  if (title.isEmpty() || url.isEmpty()) return;
  item.msgOriginData->msgTitle = title;
  item.msgOriginData->msgURL = url;
}

bool hasCard(const MsgItem& item) {
  return item.msgBellData && item.msgBellData->type == item.type;
}

void readCard(const pugi::xml_node& node, MsgItem& item) {
  const QString type = attribute(node, "type");
  // A "bell" element without a type, or of type "10", is no card. Also ignore tips, which only the app itself makes.
  if (type.isEmpty() || type == "10" || type == ChatTypeDatas::BELL_TYPE_TIP) return;
  if (hasCard(item)) return;
  item.type = type;
  auto card = ChatVoFactory::createChatVo(type);
  if (card->xmlToVo(node)) item.msgBellData = std::move(card);
}

void readPicture(const pugi::xml_node& node, const QString& uid, MsgItem& item) {
  if (item.picUrl.size() < MOST_PICTURES)
    item.picUrl.push_back(std::make_shared<PicUrlItem>(uid, 1, attribute(node, "s"), node.attribute("w").as_int(),
                                                       node.attribute("h").as_int()));
}

void readOrder(const pugi::xml_node& node, MsgItem& item) {
  const QString id = QString::fromUtf8(node.text().get());
  if (!id.isEmpty() && (item.isOutgoing || item.msgid == DJJData::messageId(id))) item.djjOid = id;
}

// Call it for each element of a message in which no text, voice or picture was found. Returns whether the element has
// other content. A "font" or "text" element has none, unless it contains elements or text: every client adds a font,
// and a "text" whose attribute is only a line end.
bool saysMore(const pugi::xml_node& part) {
  const std::string_view name = part.name();
  return (name != "font" && name != "text") || part.first_child();
}

// Returns the text to add for a card or other content that the chat cannot show: the card's title, or UNKNOWN_CONTENT.
// Empty if there is nothing to add.
// If the message contains only a card, returns its title even if the chat shows the card: the message list and
// notifications need a text.
QString unshown(const pugi::xml_node& body, const MsgItem& item) {
  const bool isEmpty = item.text.trimmed().isEmpty() && !item.msgVoiceData && item.picUrl.empty();
  const bool isShown = hasCard(item);
  if (item.msgBellData && !item.msgBellData->title.isEmpty() && (isEmpty || !isShown))
    return plain(item.msgBellData->title);
  const bool isLost = item.type != ChatTypeDatas::BELL_TYPE_COMMON || (body.child("voice") && !item.msgVoiceData) ||
                      (isEmpty && std::ranges::any_of(body, saysMore));
  return isLost && !isShown ? UNKNOWN_CONTENT : QString();
}

constexpr struct {
  std::string_view name;
  void (*read)(const pugi::xml_node& node, const QString& uid, MsgItem& item);
} ELEMENTS[] = {
    {"text", [](auto& node, auto&, auto& item) { item.text += plain(attribute(node, "c")); }},
    {"face", [](auto& node, auto&, auto& item) { item.text += codeOf(node.attribute("n").value()); }},
    {"url", [](auto& node, auto&, auto& item) { item.text += plain(attribute(node, "href")); }},
    {"capimg", readPicture},
    {"extend", [](auto& node, auto&, auto& item) { readOrigin(node, item); }},
    {"voice", [](auto& node, auto&, auto& item) { readVoice(node, item); }},
    {"bell", [](auto& node, auto&, auto& item) { readCard(node, item); }},
    {"oid", [](auto& node, auto&, auto& item) { readOrder(node, item); }},
};

}  // namespace

QString MsgXMLAnalysis::createMsgXml(const QString& text, const QString& senderName, const ImageUploadData* picture,
                                     const BaseChatVo* card) {
  pugi::xml_document document;
  const pugi::xml_node message = start(document, senderName);
  appendText(message, text);
  if (picture)
    append(
        message, "capimg",
        {{"s", picture->md5}, {"w", QString::number(picture->imgWidth)}, {"h", QString::number(picture->imgHeight)}});
  appendLineFeed(message);
  if (card) card->voToXml(message);
  return write(document);
}

QString MsgXMLAnalysis::createVoiceMsgXml(const QString& md5, const QString& senderName, qint64 durationMs,
                                          std::optional<int> status) {
  pugi::xml_document document;
  const pugi::xml_node message = start(document, senderName);
  pugi::xml_node voice = append(message, "voice", {{"s", md5}, {"t", QString::number(durationMs)}});
  if (status) voice.append_attribute("status") = *status;
  appendLineFeed(message);
  return write(document);
}

std::shared_ptr<MsgItem> MsgXMLAnalysis::getMsgItem(const ChatMsgData& record, const QString& uid, bool isSelf) {
  const auto item = std::make_shared<MsgItem>();
  item->msgid = record.msgid;
  item->type = ChatTypeDatas::BELL_TYPE_COMMON;
  item->time = record.time;
  item->isOutgoing = isSelf;
  pugi::xml_document document;
  if (!parse(record.content, document)) {
    item->text = record.content.trimmed().isEmpty() ? UNKNOWN_CONTENT : plain(record.content);
    return item;
  }
  // Position in the text after the last emoticon ("face"). If the text from there on ends with a link, a space is
  // inserted before the next emoticon: otherwise, the emoticon's code would become part of the link.
  qsizetype behindFace = 0;
  for (const pugi::xml_node& node : document.document_element()) {
    const bool isFace = node.name() == std::string_view("face");
    if (isFace && FaceCodes::wouldJoinLink(QStringView(item->text).mid(behindFace))) item->text += ' ';
    for (const auto& element : ELEMENTS)
      if (node.type() == pugi::node_element && node.name() == element.name) element.read(node, uid, *item);
    if (isFace) behindFace = item->text.size();
  }
  while (item->text.endsWith('\n')) item->text.chop(1);
  // Do not add the card's title if the text already consists of it: some senders write the title into the text, too.
  if (const QString more = unshown(document.document_element(), *item); !more.isEmpty() && more != item->text)
    item->text = item->text.trimmed().isEmpty() ? more : item->text + '\n' + more;
  item->numIndex = NumberDistinguish::startDistinguish(item->text);
  if (item->msgVoiceData) item->msgVoiceData->isDJJ = !item->djjOid.isEmpty();
  return item;
}

QString MsgXMLAnalysis::getContentByMsgData(const QString& body) {
  pugi::xml_document document;
  return plain(parse(body, document) ? KeptMessage::wordsOf(document) : body);
}

QStringList MsgXMLAnalysis::elements() {
  QStringList names;
  for (const auto& element : ELEMENTS) names += QString::fromUtf8(element.name);
  return names;
}

bool MsgXMLAnalysis::parse(const QString& body, pugi::xml_document& document) {
  return parseOutsideXml(body, document);
}

QString MsgXMLAnalysis::write(const pugi::xml_document& document) {
  struct : pugi::xml_writer {
    QByteArray bytes;
    void write(const void* data, size_t size) override {
      bytes.append(static_cast<const char*>(data), qsizetype(size));
    }
  } text;
  document.save(text, "  ", pugi::format_indent | pugi::format_no_declaration, pugi::encoding_utf8);
  // Other clients write line feeds, carriage returns and tabs in hexadecimal.
  text.bytes.replace("&#10;", "&#xA;").replace("&#13;", "&#xD;").replace("&#9;", "&#x9;").replace("&#09;", "&#x9;");
  return QString::fromUtf8(text.bytes.trimmed());
}

}  // namespace velmora
