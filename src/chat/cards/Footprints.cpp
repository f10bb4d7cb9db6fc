#include "chat/cards/Footprints.h"

#include "chat/cards/ChatCards.h"
#include "chat/message/ChatTypeDatas.h"
#include "chat/message/MsgXMLAnalysis.h"
#include "chat/talk/ChatModel.h"
#include "sql/SQLConnect.h"

namespace velmora {
namespace {

// Returns the messages of a conversation that contain a card, oldest first: the merchant's if `areOwn`, else the
// customer's. Only the newest 200 are returned, because a stranger can send any number of cards.
std::vector<MsglogRow> rowsWithCards(const QString& uid, bool areOwn) {
  constexpr int MOST = 200;
  return userTable().rows<MsglogRow>(
      "WHERE id IN (SELECT id FROM msglog WHERE uid = ? AND isrecrived = ? AND instr(content, '<bell') > 0 "
      "ORDER BY id DESC LIMIT ?) ORDER BY id",
      uid, areOwn, MOST);
}

std::shared_ptr<MsgItem> itemOf(const MsglogRow& row) {
  return MsgXMLAnalysis::getMsgItem(row, {}, row.isOutgoing);
}

QString answeredBody(const QString& body) {
  pugi::xml_document document;
  if (!MsgXMLAnalysis::parse(body, document)) return body;
  for (pugi::xml_node& bell : document.document_element().children("bell"))
    if (bell.attribute("type").value() == std::string_view(ChatTypeDatas::BELL_TYPE_FKZJ))
      if (pugi::xml_attribute answered = bell.first_child().attribute("a")) answered = "1";
  return MsgXMLAnalysis::write(document);
}

}  // namespace

void Footprints::chatOpened(const FootprintsVo& chat) {
  const QString& uid = chat.partner->uid;
  answered_.remove(uid);
  last_.remove(uid);
  if (!chat.visits) return;
  last_[uid] = {chat.partner, chat.visits->last.postID};
  QSet<QString> noted;
  for (const MsglogRow& row : rowsWithCards(uid, false))
    if (const auto note = UiyFKZJChatVo::in(*itemOf(row))) noted.insert(note->postID);
  std::vector<ChatViewInfo::Post> posts{chat.visits->last};
  std::ranges::copy(chat.visits->extendData, std::back_inserter(posts));
  // Drop each visit to a post that has a note already. If a post without a note was visited several times, keep only
  // the latest visit.
  std::erase_if(posts, [&](const ChatViewInfo::Post& post) {
    const bool isNoted = noted.contains(post.postID);
    noted.insert(post.postID);
    return isNoted;
  });
  for (auto post = posts.rbegin(); post != posts.rend(); ++post) {
    const auto note = std::make_shared<UiyFKZJChatVo>();
    note->title = post->title;
    note->postID = post->postID;
    chat_.simulateMessage({.partner = chat.partner, .content = post->title, .uiyChatVo = note, .time = post->time});
  }
}

void Footprints::delivered(const QString& uid, const QString& msgid) {
  if (answered_.contains(uid) || !answerNotes(uid, msgid)) return;
  const Visit visit = last_.take(uid);
  // Send no card to a customer with a current house order. It would be sent as a second answer to the order, and
  // refused.
  if (!visit.customer || visit.postID.isEmpty() || chat_.houseOrders->hasCurrent(*visit.customer)) return;
  if (chat_.cards().answersVisit(*visit.customer, visit.postID) || hasCard(*visit.customer, visit.postID, msgid))
    return;
  PostCardVo post{visit.customer, visit.postID, PostChatVo::FROM_FOOTPRINT};
  post.isByItself = true;
  chat_.cards().sendCard(post, [](const auto&) {});
}

// Marks the customer's unanswered footprints above this message as answered. Returns whether there were any.
bool Footprints::answerNotes(const QString& uid, const QString& msgid) {
  const qint64 message = userTable()
                             .number("SELECT id FROM msglog WHERE msgid = ? AND uid = ? AND isrecrived = 1", msgid, uid)
                             .value_or(std::numeric_limits<qint64>::max());
  std::vector<MsglogRow> open = rowsWithCards(uid, false);
  std::erase_if(open, [](const MsglogRow& row) {
    const auto note = UiyFKZJChatVo::in(*itemOf(row));
    return !note || !note->isOpen();
  });
  const auto later = std::ranges::find_if(open, [&](const MsglogRow& row) { return row.id > message; });
  const bool hasLater = later != open.end(), hasAny = later != open.begin();
  const bool stored = userTable().together([&] {
    for (auto row = open.begin(); row != later; ++row)
      MsglogProxy::getInstance().updateContent(row->id, answeredBody(row->content));
  });
  if (stored && !hasLater) answered_.insert(uid);
  return hasAny;
}

// Whether the customer needs no card of this post, because they have one, or it is being sent. `word` is the id of the
// merchant's message that the server has just received. If this message is itself a card that answers a visit, the
// result is true whatever post the card shows: one card is enough.
bool Footprints::hasCard(const Friend& customer, const QString& postID, const QString& word) const {
  return std::ranges::any_of(rowsWithCards(customer.uid, true), [&](const MsglogRow& row) {
    const auto card = std::dynamic_pointer_cast<PostChatVo>(itemOf(row)->msgBellData);
    if (card && row.msgid == word && card->sendType == PostChatVo::FROM_FOOTPRINT) return true;
    return card && card->postID == postID && chat_.chatManager->unsentOf(row) == Unsent::NOTHING;
  });
}

}  // namespace velmora
