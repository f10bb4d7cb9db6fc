/*
 * The fixture plays random talks against the test server and keeps its own record of what should
 * be true: messages that reached customers, visits that were shown, and recommendations marked as
 * received. Each talk adds visits, mixes the merchant's actions with server faults, and then
 * repairs the servers and lets the app catch up. The comparison reads the stored log and holds it
 * against that record. The record belongs to the fixture, so it carries on through the restarts of
 * the app and keeps growing until the end.
 */
#include <random>

#include "../Talk.h"
#include "chat/cards/ChatCards.h"
#include "chat/hub/RecentMessageRows.h"
#include "sql/proxy/ClientFootprintProxy.h"

namespace velmora {
namespace {

// Simulates a week of a broker with random chats, while servers refuse requests or answer late. Every few talks,
// compares the stored chats with what the customers have received: which messages were sent, which visits were
// answered, and which discounts were granted.
class Week : public Talk {
 protected:
  // 1000 / 7 is 142 in whole numbers, so the app restarts after talks 142, 284 and so on up to
  // 994, seven times in all.
  static constexpr int SEED = 20261227, TALKS = 1000, DAYS = 7, CUSTOMERS = 12;
  using Contact = std::shared_ptr<Friend>;

  void SetUp() override {
    Talk::SetUp();
    // The handler that was there before is kept in the capture and still called, so the server
    // goes on as usual. Messages are stored by id, so a repeated delivery of the same id leaves
    // one entry.
    chatServer.messages.onCustomer = [this, usual = chatServer.messages.onCustomer](const auto& message) {
      const QString uid = QString::number(message.to_uid()), id = QString::number(message.msgid());
      has[uid][id] = MsgXMLAnalysis::getMsgItem({uid, id, QString::fromStdString(message.msg_data()), true}, {}, true);
      usual(message);
    };
    for (const auto& post : server.get<localserver::People>().find(BROKER)->posts) posts += QString::number(post.id);
    for (const auto& group : user->friendListData->toVector())
      for (const auto& one : group->children.toVector())
        if (one->validated == FriendVerificationType::VALIDAT && customers.size() < CUSTOMERS) customers += one->uid;
    // anyOf() divides by the size of its list, so neither list may be empty.
    ASSERT_GE(customers.size(), 5);
    ASSERT_GE(posts.size(), 5);
  }

  // Gives 0 to most - 1; most must be above 0.
  int upTo(int most) { return int(chance() % quint32(most)); }
  bool happens(int percent) { return upTo(100) < percent; }
  template <class Some>
  const auto& anyOf(const Some& some) {
    return some.at(upTo(int(some.size())));
  }
  Contact partner(const QString& uid) const { return bean<UserInfoManager>("userInfoManager")->getFriend(uid); }
  bool hasPost(const QString& uid, const QString& post) const {
    return std::ranges::any_of(has.value(uid), [&](const auto& one) { return postIn(*one) == post; });
  }
  static QString postIn(const MsgItem& message) {
    const auto card = std::dynamic_pointer_cast<PostChatVo>(message.msgBellData);
    return card ? card->postID : QString();
  }
  // Returns the post of the first open note in the log's order, or an empty string, for which
  // sendPost() does nothing.
  static QString openNote(const QString& uid) {
    for (const MsglogRow& row : log(uid.toULongLong()))
      if (const auto note = UiyFKZJChatVo::in(*itemOf(row)); note && note->isOpen()) return note->postID;
    return {};
  }
  static std::shared_ptr<MsgItem> itemOf(const MsglogRow& row) {
    return MsgXMLAnalysis::getMsgItem(row, {}, row.isOutgoing);
  }

  // Lets enough time pass for a fetched card to be sent and answered.
  void shortly() {
    for (int i = 0; i < 2; ++i) {
      Clock::instance().advance(PostCardSender::PAUSE_MS);
      driver.settle();
    }
  }
  // Four of the twelve draws cause a fault, so about one action in three meets one. talk()
  // releases what is held here.
  void goWrong() {
    const auto send = server["msg.send"].next(), post = server["/misc/getpostinfo"].next();
    switch (upTo(12)) {
      case 0:
        return send.refuse();
      case 1:
        return send.hold();
      case 2:
        return post.fail();
      case 3:
        return post.hold();
      default:
        return;
    }
  }
  // Only cards that have reached the customer count as a reason to skip. A post whose card is
  // still held up can be picked again, and compare() checks that it does not arrive twice.
  void sendPost(const QString& uid, const QString& post, const char* from, int tenths = Concession::NOT_CHOSEN) {
    if (post.isEmpty() || hasPost(uid, post)) return;  // the broker sees that the customer has it already
    PostCardVo card{partner(uid), post, from, tenths};
    if (from == PostChatVo::FROM_RECOMMENDATION)
      card.then = [this, uid, post] { recommended.insert(uid + '/' + post); };
    HandleToken::make(ChatEvent::SEND_POST_CARD, card)
        ->req(Framework::getInstance().getControllerById(ChatController::ID));
  }
  // Sends a text. The app may hold it back until it has sent a card that the merchant picked before.
  void write(const QString& uid) {
    const SendMessageVo message{ChatTypeDatas::CHAT_TYPE_COMMON, "您好", partner(uid)};
    HandleToken::make(ChatEvent::SEND_MESSAGE, std::make_shared<SendMessageVo>(message))
        ->req(Framework::getInstance().getControllerById(ChatController::ID));
  }
  void talk() {
    const QString uid = anyOf(customers);
    for (int visits = upTo(3); visits > 0; --visits) {
      const QString post = anyOf(posts);
      ClientFootprintRow row{0,
                             uid,
                             QString::number(Clock::instance().now()),
                             "<remind><title>房</title><postID>" + post + "</postID></remind>",
                             "访客",
                             -1};
      ClientFootprintProxy::getInstance().insert_Footprint(row);
    }
    // In about one talk of five the visits are not shown, and then nothing is added to the
    // expected notes.
    const auto visits = happens(80) ? RecentMessageRows::visitsOf(uid) : std::nullopt;
    ask(ChatEvent::SHOW_FOOTPRINTS, {partner(uid), visits});
    if (visits)
      for (const auto& post : visits->extendData) visited[uid].insert(post.postID);
    // The latest visit is kept apart from the others, so it needs its own insert.
    if (visits) visited[uid].insert(visits->last.postID);

    for (int actions = 1 + upTo(3); actions > 0; --actions) {
      goWrong();
      // Of ten draws, 0 to 3 write a text, 4 and 5 answer an open note with a card, 6 and 7 send a
      // random post, and 8 and 9 let the customer speak.
      const int action = upTo(10);
      if (action < 4) write(uid);
      if (action == 4 || action == 5) sendPost(uid, openNote(uid), PostChatVo::FROM_FOOTPRINT);
      if (action == 6) sendPost(uid, anyOf(posts), PostChatVo::FROM_LIST, upTo(11));
      if (action == 7) sendPost(uid, anyOf(posts), PostChatVo::FROM_RECOMMENDATION, upTo(11));
      if (action > 7)
        for (int words = happens(5) ? 35 : 1; words > 0; --words)
          chatServer.customers.say(uid.toULongLong(), BROKER, "在吗");
      if (happens(50)) shortly();
    }
    if (upTo(250) == 0) seconds(160);  // long enough for the app to give up unanswered messages
    shortly();
    // What goWrong() left behind must be gone before the next talk. The second shortly() gives the
    // late answers time to be handled before anything is compared.
    for (const char* name : {"/misc/getpostinfo", "msg.send"}) {
      if (server[name].held() > 0) server[name].release();
      server[name].mend();
    }
    shortly();
  }

  // Uses up the marks in recommended for each card found, so the caller must save the set if it is
  // needed again.
  void compare(const QString& uid) {
    const auto rows = log(uid.toULongLong());
    const auto& his = has[uid];
    QStringList notes, cards;
    int discounts = 0, lines = 0;
    // Whether the customer has received a message that the merchant wrote after this row. The loop goes from the newest
    // row to the oldest.
    bool isAnswered = false;
    for (auto row = rows.rbegin(); row != rows.rend(); ++row) {
      const auto item = itemOf(*row);
      if (const auto note = UiyFKZJChatVo::in(*item)) {
        notes += note->postID;
        // With the rows note A, received text, note B, the loop meets B first, which must be open;
        // the text then sets isAnswered, and A must be closed.
        EXPECT_NE(note->isOpen(), isAnswered) << "the note of " << note->postID.toStdString();
      }
      if (!item->isOutgoing) continue;
      // These lines are counted but not looked up among the received messages, nor taken as an
      // answer to a note. Their number must equal that of the received cards with a granted
      // discount.
      if (item->text.startsWith("此房")) {
        ++lines;
        continue;
      }
      // Holds in both directions: a row marked as unsent must not have reached the customer, and
      // any other must have.
      EXPECT_EQ(row->unsent == Unsent::NOTHING, his.contains(row->msgid)) << item->text.toStdString();
      isAnswered = isAnswered || his.contains(row->msgid);
    }
    for (const auto& message : his) {
      const QString post = postIn(*message);
      if (post.isEmpty()) continue;
      cards += post;
      const auto house = std::dynamic_pointer_cast<PostsFCChatVo>(message->msgBellData);
      if (house && Concession::granted(house->concession)) ++discounts;
      if (house && house->sendType == PostChatVo::FROM_RECOMMENDATION) {
        EXPECT_TRUE(recommended.remove(uid + '/' + post)) << "he has it, and no mark says so";
      }
    }
    EXPECT_EQ(lines, discounts);
    notes.sort();
    QStringList expected = visited[uid].values();
    expected.sort();
    // Expected posts come from a set but notes from a list, so two notes for the same post fail
    // even if the customer visited it twice.
    EXPECT_EQ(notes, expected);
    EXPECT_EQ(cards.removeDuplicates(), 0) << "posts that he has twice";
  }

  std::mt19937 chance{SEED};
  QStringList customers, posts;
  // The messages that each customer has received, by the customer's uid and the message id.
  QHash<QString, QHash<QString, std::shared_ptr<MsgItem>>> has;
  QHash<QString, QSet<QString>> visited;
  QSet<QString> recommended;  // "uid/post" of recommendations that are marked as received
};

TEST_F(Week, WhatTheAppWritesAndMarksByItselfIsTrue) {
  for (int talks = 1; talks <= TALKS; ++talks) {
    SCOPED_TRACE("seed " + std::to_string(SEED) + ", talk " + std::to_string(talks));
    talk();
    if (talks % (TALKS / DAYS) == 0) {
      restartApp();
      Clock::instance().setManualTime(Clock::instance().now() + 24 * 3'600'000);
      ASSERT_TRUE(logIn("fangchan", BaseIdentityChooseType::HOUSE));
    }
    if (talks % 50 == 0) {
      // compare() goes through all messages since the start each time and removes a mark for each
      // recommendation. Whatever is left belongs to a card that nobody received. The full set is
      // put back, or the next comparison would miss the marks of older cards.
      const auto marks = recommended;
      for (const QString& uid : customers) compare(uid);
      EXPECT_EQ(recommended.size(), 0) << "nobody got what they say";
      recommended = marks;
    }
    // The record is never reset, so one wrong row would fail again in every later comparison.
    if (HasFailure()) break;
  }
}

}  // namespace
}  // namespace velmora
