#include <random>

#include "CardStory.h"
#include "chat/picker/ChatPostDataVO.h"
#include "localserver/chat/OrdersService.h"
#include "localserver/people/People.h"
#include "model/ResourceDirectory.h"
#include "model/Settings.h"
#include "pictures/JpegFile.h"

namespace velmora {
namespace {

// Random conversations of a broker with a customer, while services fail, the connection breaks and the app restarts. In
// the end,
// - each message that the app shows as sent has reached the customer, and none has arrived twice,
// - each text is there exactly once: in the chat, or back in the input field.
class Talks : public CardStory {
 protected:
  static constexpr int STEPS = 14;
  using Numbers = QList<int>;

  void SetUp() override {
    CardStory::SetUp();
    for (auto* const hook : {&orders().onAnswer, &chatServer().messages.onCustomer})
      *hook = [this, former = *hook](const auto& message) {
        if (message.to_uid() == LIN) arrived += numbersIn(QString::fromStdString(message.msg_data()));
        former(message);
      };
  }

  localserver::OrdersService& orders() { return server.get<localserver::OrdersService>(); }
  int below(int most) { return int(chance() % quint32(most)); }
  // The test gives a number to each text, post and voice message that it sends. Returns the numbers that occur in a
  // message body. A voice message is recognised by its file.
  Numbers numbersIn(const QString& text) const {
    Numbers all;
    for (const auto& match : QRegularExpression("答(\\d+)。|<voice s=\"(\\w+)").globalMatch(text))
      all += match.hasCaptured(2) ? voices.value(match.captured(2)) : match.captured(1).toInt();
    all.erase(std::ranges::unique(all).begin(), all.end());  // a card contains its title twice
    return all;
  }

  static QString text(int number) { return QString("答%1。").arg(number); }

  void goWrong() {
    const auto next = server[hasOrder ? "orders.rush" : "msg.send"].next();
    const int seconds = 1 + below(60);
    switch (below(10)) {
      case 0:
        story += "lost:";
        return next.silent();
      case 1:
        // The broker may answer an order several times. If the server's replies are lost, the app cannot know which
        // answer the customer has received, so it shows none as sent.
        mayMissIt |= hasOrder;
        story += "without a reply:";
        return next.hold();
      case 2:
        story += QString("%1 s late:").arg(seconds);
        return next.late(seconds * 1000);
      case 3:
        mayMissIt = true;
        story += "failed:";
        return next.fail();
      case 4:
        mayMissIt = true;
        story += "refused:";
        return hasOrder ? void(orders().places = 0) : next.refuse(402014);
    }
  }
  void write() {
    goWrong();
    story += QString("writes %1").arg(++last);
    CardStory::write(typed() + text(last));
  }
  void speak() {
    goWrong();
    if (below(3) == 0) server["/voiceupload"].next().late(below(20'000));
    story += QString("speaks %1").arg(++last);
    const QByteArray sound = "#!AMR\n" + QByteArray::number(last);
    voices[QCryptographicHash::hash(sound, QCryptographicHash::Md5).toHex()] = last;
    const QString file =
        ResourceDirectory::getUserDictoryByType(QString::number(demo::BROKER.uid), ResourceType::VOICE) + "new.amr";
    ASSERT_EQ(storeFile(Settings::instance().dataPath() + '/' + file, sound), "");
    chat().request(ChatEvent::START_UPLOAD_VOICE, UploadVoiceVo{file, 2000});
  }
  // Recommends a new listing of the broker's: a card, followed by a text about it.
  void recommend() {
    goWrong();
    const QString id = QString::number(9'000'000 + ++last);
    const auto page = postInfo().with("postid", id).next();
    if (const int fault = below(6); fault < 2) fault == 0 ? page.fail() : page.late(1000 * below(20));
    server.get<localserver::People>().find(demo::BROKER.uid)->posts += {id.toULongLong(), 8, text(last)};
    story += QString("recommends %1").arg(last);
    about[last + 1] = last;
    ++last;
    leaveChat();
    openChat({.zntjData = ChatViewInfo::Recommendation{id, "双井", "租房", below(2) ? "8" : "", text(last)}});
  }
  void sendPost() {
    goWrong();
    const auto post = std::make_shared<ChatPostDataVO>();
    post->postID = QString::number(9'000'000 + ++last);
    if (below(2) == 0) postInfo().with("postid", post->postID).next().late(below(10'000));
    server.get<localserver::People>().find(demo::BROKER.uid)->posts += {post->postID.toULongLong(), 12, text(last)};
    story += QString("sends post %1").arg(last);
    chat().getPostsFromPostsList(post);
    posts += last;
  }
  void sendPhoto() {
    goWrong();
    story += QString("sends photo %1").arg(++last);
    album = {photo()};
    chat().chatViewOperate->msgInputTxt->setText(typed() + text(last));
    chat().chatViewOperate->myChatTab->dispatchEvent(EventObject(ChatTab::EVENT_CLICK_SELECTIMAGE));
  }
  void step() {
    const int action = below(24);
    if (action < 9) {
      constexpr void (Talks::*USER_ACTIONS[])() = {&Talks::write, &Talks::speak, &Talks::sendPost, &Talks::sendPhoto};
      if (UserInfo::isOnline) (this->*USER_ACTIONS[size_t(below(int(std::size(USER_ACTIONS))))])();
    } else if (action < 11) {
      story += "the line breaks";
      for (const auto& session : server.get<localserver::IMServer>().sessions()) session->reset();
    } else if (action < 12) {
      story += "the customer writes";
      hasOrder = false;
      chatServer().customers.say(LIN, demo::BROKER.uid, "好的");
      wait(1);
    } else if (action < 13) {
      story += "opened anew";
      leaveChat();
      openChat();
    } else if (action < 14) {
      story += "the app ends";
      restart();
      mayMissIt = true;
      lostPosts += std::exchange(posts, {});
      openChat();
    } else if (action < 18) {
      if (UserInfo::isOnline) recommend();
    } else {
      const int seconds = 1 + below(below(4) ? 5 : 60);
      story += QString("%1 s").arg(seconds);
      wait(seconds);
    }
  }
  void settle() {
    for (const char* const call : {"orders.rush", "msg.send", "/voiceupload", "/misc/getpostinfo"}) {
      server[call].mend();
      if (server[call].held() > 0) server[call].release();
    }
    wait(200);
  }

  void compare(int first) {
    Numbers stored, sent;
    for (const MsglogRow& row : MsglogProxy::getInstance().check_msglog_from_uid(QString::number(LIN))) {
      if (!row.isOutgoing) continue;
      const Numbers numbers = numbersIn(row.content);
      stored += numbers;
      if (row.unsent == Unsent::NOTHING && !row.content.contains("status=\"-4\"")) sent += numbers;
    }
    const auto isOld = [first](int number) { return number < first; };
    for (Numbers* const some : {&stored, &sent}) some->removeIf(isOld);
    const Numbers inField = numbersIn(typed());
    // The texts in the input field must be in the order in which they were written. Leave out texts about recommended
    // posts: each waits for the card of its post. So if it cannot be sent, it may return to the input field later than
    // newer texts.
    Numbers typedThere = inField;
    typedThere.removeIf([this](int number) { return about.contains(number); });
    EXPECT_TRUE(std::ranges::is_sorted(typedThere)) << typed().toStdString();

    Numbers everywhere = stored + inField, written;
    std::ranges::sort(everywhere);
    for (int number = first; number <= last; ++number) written += number;
    // Leave out posts without a card. A recommended post has none if its data could not be read, and any other post if
    // the app ended before the data came.
    written.removeIf([&](int number) {
      return (about.values().contains(number) || lostPosts.contains(number)) && !everywhere.contains(number);
    });
    EXPECT_EQ(everywhere, written);
    for (const auto& [words, post] : about.asKeyValueRange()) {
      const auto at = arrived.indexOf(words), postAt = arrived.indexOf(post);
      EXPECT_TRUE(at < 0 || (postAt >= 0 && postAt < at)) << words << " without its post";
    }

    for (const int number : arrived) {
      EXPECT_EQ(arrived.count(number), 1) << number << " reached him more than once";
      EXPECT_TRUE(stored.contains(number)) << number << " is with him and not in the chat";
      EXPECT_TRUE(mayMissIt || sent.contains(number)) << number << " reads as unsent";
    }
    for (const int number : sent) EXPECT_TRUE(arrived.contains(number)) << number << " reads as sent";
  }

  std::mt19937 chance;
  int last = 0;
  bool hasOrder = false;
  bool mayMissIt = false;      // whether the chat may show a message as unsent although the customer has received it
  QHash<QString, int> voices;  // numbers of the voice messages, by the MD5 of their files
  // For each text that was sent with a recommended post: maps the text's number to the post's.
  QMap<int, int> about;
  Numbers arrived;  // numbers of all messages that the customer has received in this conversation
  // The numbers of the posts from sendPost(). `lostPosts` has those that were sent before the app last ended: their
  // cards may be missing.
  Numbers posts, lostPosts;
  QStringList story;
};

TEST_F(Talks, WhatReadsAsSentIsWithTheCustomerOnce) {
  const QStringList seeds = qEnvironmentVariable("TALK_SEEDS", "1-12").split('-');
  QStringList wrong;
  for (int seed = seeds.first().toInt(); seed <= seeds.last().toInt(); ++seed) {
    chance.seed(quint32(seed));
    arrived.clear();
    story.clear();
    const int first = last + 1;
    hasOrder = below(3) > 0;
    story += hasOrder ? "an order" : "a talk";
    mayMissIt = false;
    orders().places = 3;
    if (hasOrder)
      orders().release(*server.get<localserver::People>().find(LIN), 800);
    else
      chatServer().customers.say(LIN, demo::BROKER.uid, "在吗");
    wait(1);
    openChat();
    for (int steps = STEPS; steps > 0 && !HasFatalFailure(); --steps) step();
    settle();
    const int before = testing::UnitTest::GetInstance()->current_test_info()->result()->total_part_count();
    {
      SCOPED_TRACE(std::to_string(seed) + ": " + story.join(", ").toStdString());
      compare(first);
    }
    if (testing::UnitTest::GetInstance()->current_test_info()->result()->total_part_count() > before)
      wrong += QString::number(seed);
    chat().chatViewOperate->msgInputTxt->setText({});
    chatServer().customers.say(LIN, demo::BROKER.uid, "好的");
    wait(1);
    leaveChat();
  }
  EXPECT_EQ(wrong, QStringList());
}

}  // namespace
}  // namespace velmora
