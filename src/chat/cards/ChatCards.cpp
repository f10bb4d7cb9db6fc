/*
 * Converts chat cards between objects and the "bell" element of a message. A reader first gets an
 * empty card from createChatVo() and then fills it with xmlToVo(); voToXml() does the reverse.
 * Both walk the table that the card's class returns from fields(), so an attribute that is added
 * there is read and written alike. Values that don't fit into a text field go through readMore()
 * and writeMore(), which run after the table.
 */
#include "chat/cards/ChatCards.h"

#include <cmath>

#include "chat/message/ChatTypeDatas.h"
#include "chat/message/MsgItem.h"
#include "runtime/DLogger.h"
#include "utils/OutsideXml.h"
#include "utils/WebLink.h"

namespace velmora {
namespace {

// Reads an attribute as an integer, without its decimals; 0 if it is not a number. Of a larger number, only the lowest
// 32 bits are kept.
qint32 number(const pugi::xml_node& content, const char* attribute) {
  const double value = QString::fromUtf8(content.attribute(attribute).value()).toDouble();
  // The remainder is taken first, because converting a double beyond the range of qint64 is
  // undefined. For example, 4294967301 gives 5, and 3000000000 wraps to -1294967296. Infinity and
  // NaN give 0.
  return std::isfinite(value) ? qint32(quint32(qint64(std::fmod(value, 4294967296.0)))) : 0;
}

}  // namespace

// Type "4" has no line of its own: it ends in the fallback, like any unknown type. Such a card is
// written again as type "4", whatever its type was before.
std::shared_ptr<BaseChatVo> ChatVoFactory::createChatVo(const QString& type) {
  if (type == "1") return std::make_shared<PostsFCChatVo>();
  if (type == "2") return std::make_shared<PostsZPChatVo>();
  if (type == "3") return std::make_shared<PostsESCChatVo>();
  if (type == "20") return std::make_shared<UiyFKZJChatVo>();
  if (type == "21") return std::make_shared<UiyYHTJChatVo>();
  if (type == "22") return std::make_shared<UiyZNTJChatVo>();
  if (type == "23") return std::make_shared<UiyZFDJJChatVo>();
  return std::make_shared<PostsOtherChatVo>();
}

// Expects a single child, named "content". Otherwise it returns false before it has changed any
// field.
bool AttributeCard::xmlToVo(const pugi::xml_node& bell) {
  const pugi::xml_node content = bell.first_child();
  if (!content || content.next_sibling() || std::strcmp(content.name(), "content") != 0) {
    DLogger::log("bad xml!");
    return false;
  }
  type = bellType();
  for (const Field& field : fields()) {
    // A missing attribute gives an empty text, which also replaces a default such as the "-1" of
    // concession.
    const QString value = QString::fromUtf8(content.attribute(field.attribute).value());
    QString& text = this->*field.text;
    if (field.words.empty()) {
      text = value;
      continue;
    }
    // Clear first, so that an unknown number leaves no earlier text behind. With the words of
    // businessType, "2" gives "招聘", while "0", "4" and "02" give an empty text.
    text.clear();
    for (size_t i = 0; i < field.words.size(); ++i)
      if (value == QString::number(i + 1)) text = field.words[i];
  }
  readMore(content);
  return true;
}

void AttributeCard::voToXml(pugi::xml_node message) const {
  pugi::xml_node bell = message.append_child("bell");
  bell.append_attribute("type") = bellType();
  pugi::xml_node content = bell.append_child("content");
  for (const Field& field : fields()) {
    const QString& text = this->*field.text;
    if (field.words.empty()) {
      // The converted text is a temporary that lives until the end of this statement. That is
      // enough, since pugixml copies the value.
      content.append_attribute(field.attribute) = xmlText(text).constData();
      continue;
    }
    // A text that matches no word adds no attribute, and is therefore empty when the card is read
    // back.
    for (size_t i = 0; i < field.words.size(); ++i)
      if (text == QString(field.words[i])) content.append_attribute(field.attribute) = unsigned(i + 1);
  }
  writeMore(content);
}

std::shared_ptr<UiyFKZJChatVo> UiyFKZJChatVo::in(const MsgItem& message) {
  if (message.type != ChatTypeDatas::BELL_TYPE_FKZJ) return nullptr;
  // The cast also gives null if the message has no card data.
  return std::dynamic_pointer_cast<UiyFKZJChatVo>(message.msgBellData);
}

QUrl PostChatVo::page() const {
  return webLink(post_m_Url);
}

// The fields of each kind of card, in the order in which they are written.

const std::vector<AttributeCard::Field>& PostsFCChatVo::fields() const {
  using Card = PostsFCChatVo;
  // The table is built once and shared by all cards of the class, as it holds pointers to members,
  // not values. List only members of this class or its bases: field() casts the pointers to
  // BaseChatVo, and using one on a card without that member is undefined.
  static const std::vector<Field> all{
      field("c", &Card::title),       field("id", &Card::postID), field("l", &Card::postUrl),
      field("m", &Card::post_m_Url),  field("u", &Card::picUrl),  field("n", &Card::communityName),
      field("p", &Card::price),       field("a", &Card::area),    field("ht", &Card::houseType),
      field("co", &Card::concession), field("t", &Card::cateID),  field("k", &Card::sendType),
      field("r", &Card::showRead)};
  return all;
}

const std::vector<AttributeCard::Field>& PostsZPChatVo::fields() const {
  using Card = PostsZPChatVo;
  static const std::vector<Field> all{
      field("c", &Card::title),      field("id", &Card::postID),  field("l", &Card::postUrl),
      field("m", &Card::post_m_Url), field("u", &Card::picUrl),   field("d", &Card::updateTime),
      field("j", &Card::jobType),    field("k", &Card::sendType), field("r", &Card::showRead)};
  return all;
}

const std::vector<AttributeCard::Field>& PostsESCChatVo::fields() const {
  using Card = PostsESCChatVo;
  static const std::vector<Field> all{
      field("c", &Card::title),      field("id", &Card::postID),  field("l", &Card::postUrl),
      field("m", &Card::post_m_Url), field("u", &Card::picUrl),   field("i", &Card::info),
      field("p", &Card::price),      field("k", &Card::sendType), field("r", &Card::showRead)};
  return all;
}

const std::vector<AttributeCard::Field>& PostsOtherChatVo::fields() const {
  using Card = PostsOtherChatVo;
  static const std::vector<Field> all{
      field("c", &Card::title),  field("id", &Card::postID),  field("l", &Card::postUrl), field("m", &Card::post_m_Url),
      field("u", &Card::picUrl), field("k", &Card::sendType), field("r", &Card::showRead)};
  return all;
}

const std::vector<AttributeCard::Field>& UiyFKZJChatVo::fields() const {
  using Card = UiyFKZJChatVo;
  // Footprints.cpp changes "a" directly in the stored XML, and only where the attribute exists. So
  // keep its name the same there, and keep writing it even for an open footprint.
  static const std::vector<Field> all{field("c", &Card::title), field("id", &Card::postID),
                                      field("s", &Card::businessType, {"房源", "招聘", "二手车"}),
                                      field("a", &Card::isAnswered)};
  return all;
}

const std::vector<AttributeCard::Field>& UiyYHTJChatVo::fields() const {
  static const std::vector<Field> all{field("c", &UiyYHTJChatVo::title)};
  return all;
}

const std::vector<AttributeCard::Field>& UiyZNTJChatVo::fields() const {
  // Here "t" is a number, 1 for "二手房" and 2 for "租房", whereas in PostsFCChatVo it is the plain
  // text of cateID.
  static const std::vector<Field> all{field("c", &UiyZNTJChatVo::title),
                                      field("t", &UiyZNTJChatVo::houseType, {"二手房", "租房"})};
  return all;
}

const std::vector<AttributeCard::Field>& UiyZFDJJChatVo::fields() const {
  static const std::vector<Field> all{field("c", &UiyZFDJJChatVo::title)};
  return all;
}

// A missing or unreadable attribute gives 0, which for the distance means unknown.
void UiyZFDJJChatVo::readMore(const pugi::xml_node& content) {
  distance = number(content, "distance");
  leftTime = number(content, "rest");
}

void UiyZFDJJChatVo::writeMore(pugi::xml_node content) const {
  content.append_attribute("distance") = distance;
  content.append_attribute("rest") = leftTime;
}

}  // namespace velmora
