/*
 * Brings customers to merchants, driven by a timer that ticks once a second. live() counts the
 * seconds that each merchant is online and, at fixed counts, triggers a first batch, then single
 * visits, recommendations and messages. Visitors and writers are taken in turn from those who want
 * what the merchant offers, while recommendations must fit the broker's own conditions. Chance
 * plays no part: choices follow from uids and from counters kept by merchant.
 */
#include "localserver/leads/Leads.h"

#include <QtCore/QMultiHash>

namespace localserver {
namespace {

using namespace velmora::proto::user;
using namespace std::chrono_literals;

// Compared with the counts in stays_, so they are seconds spent online, not time since the start.
constexpr int WELCOME_AFTER_S = 4, VISIT_EVERY_S = 100, RECOMMEND_EVERY_S = 170, SELECT_EVERY_S = 410;
// From about three days ago to 15 minutes ago, oldest first, so that the visits are reported in
// the order in which they happened.
constexpr qint64 EARLIER_VISITS_S[] = {260'000, 170'000, 95'000, 82'000, 21'000, 15'500,
                                       9'800,   7'100,   4'300,  2'600,  900};
constexpr int FIRST_RECOMMENDED = 4, FIRST_SELECTED = 3;
constexpr quint32 PERSONAL_PUSH = 2;

// A kind of home that recommended customers look for. A customer's price lies between `cheapest` and `dearest`, but is
// adjusted to the limits that the broker has set for recommended customers.
struct Home {
  quint32 category;
  int usertype;
  const char *name, *unit;
  quint32 cheapest, dearest, step;
};
// The order matters: recommend() takes the first home that fits both customer and broker.
constexpr Home HOMES[] = {{8, 1, "租房", "元", 4500, 9000, 100},
                          {10, 1, "租房", "元", 2000, 3800, 100},
                          {12, 2, "二手房", "万元", 380, 900, 10}};

// Messages of customers whom the site has selected for a merchant, by the category in which they look for something.
const QMultiHash<quint32, QString> WORDS{
    {8, "想整租一套两居，月底前入住，最好离地铁十分钟以内"},
    {8, "带一只猫，找能养宠物的一居"},
    {10, "刚到国贸上班，找个朝南的次卧，预算三千以内"},
    {10, "想合租，室友最好都是女生"},
    {12, "首套自住，首付已经备好，想看双井的两居"},
    {12, "孩子明年上学，想换一套带学位的三居，周末都可以看房"},
    {9224, "做过两年餐饮，想找包吃住的工作，随时可以到岗"},
    {9224, "请问还招人吗？我住浦东"},
    {29, "想买一辆十万以内的自动挡代步车，不要事故车"},
    {29, "家里人多，想看看七座车，可以置换"},
    {168, "三居室，想每周保洁一次，长期的"},
    {168, "新房下周交付，需要开荒保洁"},
    {25, "想收一张实木书桌，能送货最好"},
};

// Returns the price that the customer looks for, within the broker's limits. It depends on the customer's uid, not on
// chance.
quint32 priceFor(const Person& customer, const Home& home, const CBrokerParam& wanted) {
  // Uid 1001 and the first home give 45 steps and 7007 % 45 = 32, so the price is 4500 + 32 * 100
  // = 7700. The remainder stays below the number of steps, so `dearest` itself is not reached.
  const quint32 usual =
      home.cheapest + quint32(customer.uid * 7 % ((home.dearest - home.cheapest) / home.step)) * home.step;
  // With a pricemax of 6000, the 7700 becomes 6000. The lower limit is applied last, so it wins if
  // the two contradict each other.
  return std::max(std::min(usual, wanted.pricemax()), wanted.pricemin());
}

// Returns the first category in which the customer looks for something and the merchant has a post; 0 if there is none.
quint32 sharedCategory(const Person& customer, const Person& merchant) {
  for (const quint32 category : customer.wants)
    if (std::ranges::count(merchant.posts, category, &Post::category) > 0) return category;
  return 0;
}

}  // namespace

Leads::Leads(World& world)
    : people_(world.get<People>()),
      chat_(world.get<ChatServer>()),
      posts_(world.get<Posts>()),
      places_(world.get<Places>()) {
  // Without the lively option the timer never starts, and customers come only through calls of the
  // public methods.
  life_.callOnTimeout([this] { live(); });
  if (world.options.lively) life_.start(1s);
}

void Leads::live() {
  for (const Person* const merchant : people_.all()) {
    // An offline merchant's count stands still and is not reset, so the welcome happens once, not
    // at each login.
    if (!merchant->isMerchant() || !chat_.friends.isOnline(merchant->uid)) continue;
    const int stay = ++stays_[merchant->uid];
    if (stay == WELCOME_AFTER_S) welcome(merchant->uid);
    if (stay % VISIT_EVERY_S == 0) visitNext(*merchant);
    if (stay % RECOMMEND_EVERY_S == 0) recommendNext(*merchant);
    if (stay % SELECT_EVERY_S == 0) selectNext(*merchant);
  }
}

// The uid must belong to a known person, because the result of find() is used unchecked. A second
// call brings more: the turns go on, and customers already recommended are passed over.
void Leads::welcome(quint64 merchant) {
  const Person& him = *people_.find(merchant);
  for (const qint64 secondsAgo : EARLIER_VISITS_S) visitNext(him, secondsAgo);
  for (int i = 0; i < FIRST_SELECTED; ++i) selectNext(him);
  for (int i = 0; i < FIRST_RECOMMENDED; ++i) recommendNext(him);
}

// The list is made anew each time, so changed posts take effect at once. With three customers,
// turns 0, 1 and 2 give each of them, and turn 3 gives the first again. visitNext() and
// selectNext() share the turns, so a visit also moves on who writes next.
const Person* Leads::nextCustomer(const Person& merchant) {
  QList<const Person*> customers = people_.all();
  customers.removeIf([&](const Person* one) { return sharedCategory(*one, merchant) == 0; });
  return customers.isEmpty() ? nullptr : customers[turns_[merchant.uid]++ % customers.size()];
}

void Leads::visitNext(const Person& merchant, qint64 secondsAgo) {
  const Person* const customer = nextCustomer(merchant);
  if (!customer) return;
  // Never empty below, since nextCustomer() returns only customers who want a category in which
  // the merchant has a post.
  QList<qsizetype> his;
  for (qsizetype post = 0; post < merchant.posts.size(); ++post)
    if (customer->wants.contains(merchant.posts[post].category)) his += post;
  visit(customer->uid, merchant.uid, his[turns_[merchant.uid] % his.size()], secondsAgo);
}

void Leads::selectNext(const Person& merchant) {
  const Person* const customer = nextCustomer(merchant);
  if (!customer) return;
  // Empty for a category that has no messages. Then nothing is sent, though the turn is used up.
  const QStringList words = WORDS.values(sharedCategory(*customer, merchant));
  qsizetype& told = selected_[{merchant.uid, customer->uid}];
  // Each customer sends each message once, starting at a place given by the uid. With two
  // messages, uid 1001 sends number 1, then number 0, and then falls silent.
  if (told < words.size())
    select(customer->uid, merchant.uid, words[(qsizetype(customer->uid) + told++) % words.size()]);
}

void Leads::recommendNext(const Person& merchant) {
  // Tries the people from the start until one recommendation succeeds. If the broker's switch is
  // off or the limit is reached, each attempt fails and nothing happens.
  for (const Person* const customer : people_.all())
    if (!recommended_[merchant.uid].contains(customer->uid) && recommend(customer->uid, merchant.uid)) return;
}

void Leads::visit(quint64 customer, quint64 merchant, qsizetype post, qint64 secondsAgo) {
  const Post& seen = people_.find(merchant)->posts.at(post);
  chat_.peers.visit(customer, merchant, seen, posts_.link(seen), secondsAgo);
}

void Leads::select(quint64 customer, quint64 merchant, const QString& words) {
  // The words stand in a quoted attribute, so quotes and angle brackets must be escaped or they
  // would break the message.
  chat_.messages.write(customer, merchant,
                       QString(R"(<msg><bell type="21"><content c="%1"/></bell></msg>)").arg(words.toHtmlEscaped()));
}

bool Leads::recommend(quint64 customer, quint64 broker) {
  Person& taker = *people_.find(broker);
  const Person& seeker = *people_.find(customer);
  // Despite its name, the field counts the recommendations already made: it rises by one with each
  // and is compared with the maximum.
  const int today = int(taker.state.remaincounts());
  if (taker.profile.value(USER_FIELD_RECOMMEND_SWITCH) != "1" || today >= int(taker.state.maxcounts())) return false;
  for (const Home& home : HOMES)
    for (const CBrokerParam& wanted : taker.conditions) {
      const auto communities = places_.communitiesOf(int(wanted.bizid()));
      // A condition with a pricemax of 0 is skipped; priceFor() would otherwise push the price
      // down to the lower limit.
      if (int(wanted.usertype()) != home.usertype || wanted.pricemax() == 0) continue;
      if (!seeker.wants.contains(home.category) || communities.isEmpty()) continue;
      const Locality& area = *places_.locality(int(wanted.bizid()));
      // All values are filled in by one call of arg(), so a nickname that contains something like
      // %3 is not itself replaced. The community depends on the customer's uid and so stays the
      // same for an unchanged area.
      const QString push =
          QString(R"(<push tid="002"><uid>%1</uid><uName>%2</uName><catentryId>%3</catentryId>)"
                  "<catentryName>%4</catentryName><regionName>%5</regionName><localName>%6</localName>"
                  "<xiaoqu>%7</xiaoqu><price>%8</price></push>")
              .arg(QString::number(customer), seeker.profile.value(USER_FIELD_NICK_NAME).toHtmlEscaped(),
                   QString::number(home.category), home.name, places_.locality(area.parent)->name, area.name,
                   communities[qsizetype(customer) % communities.size()]->name,
                   QString::number(priceFor(seeker, home, wanted)) + home.unit);
      chat_.messages.push(broker, PERSONAL_PUSH, push);
      // Updated only after a push, so failed attempts do not use up the limit. The set serves
      // hasRecommended() and recommendNext(); this method does not consult it, so a direct call
      // can recommend the same customer again.
      taker.state.set_remaincounts(today + 1);
      taker.counts.set_recommend_count(taker.counts.recommend_count() + 1);
      recommended_[broker].insert(customer);
      return true;
    }
  return false;
}

const World::Member<Leads> leads;

}  // namespace localserver
