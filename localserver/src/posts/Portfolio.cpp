/*
 * Generates the broker's listings by arithmetic on a running number, so a number leads to the same
 * kind of home, price and promotions on each run. The constructor does all the work: it builds a
 * post with listing(), appends it to the broker's posts, fetches the post's record from Posts and
 * lets promote() change that record in place. The account "fangchan" must already exist at that
 * time.
 */
#include "localserver/Demo.h"
#include "localserver/places/Places.h"
#include "localserver/posts/Posts.h"

namespace localserver {
namespace {

// Gives the demo's broker as many listings as after ten years of business: three pages of homes to let and two of homes
// for sale.
class Portfolio {
 public:
  explicit Portfolio(World& world);

 private:
  static constexpr int TO_LET = 75, TO_SELL = 38;

  Post listing(int number, bool toLet) const;
  static void promote(int number, int mark, Standing& standing);

  const Places& places_;
};

Portfolio::Portfolio(World& world) : places_(world.get<Places>()) {
  using namespace velmora::proto::vip;
  Person& broker = *world.get<People>().findAccount("fangchan");
  for (int number = 0; number < TO_LET + TO_SELL; ++number) {
    const bool toLet = number < TO_LET;
    const Post post = listing(number, toLet);
    broker.posts.append(post);
    Standing& standing = world.get<Posts>().standing(post);
    // Both groups count from 0 here, so number 75, the first home for sale, is promoted like
    // number 0.
    promote(toLet ? number : number - TO_LET, toLet ? QRN_REALHOUSE : QRN_FREETAX, standing);
    // The broker's membership allows the mark "real" only for whole homes: remove it from single rooms (category 10).
    if (post.category == 10) standing.refreshes.erase(QRN_REALHOUSE);
  }
}

Post Portfolio::listing(int number, bool toLet) const {
  static const QStringList homes{"一居室", "两居室", "三居室"}, rooms{"主卧", "次卧"};
  static const QStringList forTenants{
      "精装修",   "近地铁 随时看房", "家电齐全 可月付", "高层采光好 集中供暖 房东直租不收中介费",
      "首次出租", "带车位",          "安静不临街"};
  static const QStringList forBuyers{"满五唯一", "南北通透 明厨明卫", "业主急售",  "电梯房 人车分流 小区中心位置看花园",
                                     "带学位",   "婚房装修",          "低楼层带院"};
  const QList<const Community*> around = places_.near(39.90, 116.46, 5000);
  // The index skips one place after each dozen: number 11 takes place 11, number 12 takes place
  // 13. near() must find at least one community, because the index is a remainder by the list's
  // size.
  const Community& community = *around[(number + number / 12) % around.size()];
  const QString area = places_.locality(community.area)->name;
  const QString place = community.name.startsWith(area) ? community.name : area + community.name;
  const int size = (number + number / 10) % int(homes.size());
  const auto post = [&](quint32 category, const QString& home, const QStringList& merits, const QString& price) {
    return Post{demo::PORTFOLIO[quint64(number)], category,
                QStringList{place, home, merits[number % merits.size()], price}.join(' ')};
  };
  // Number 75 has size (75 + 7) % 3 = 1 and costs 260 + 210 + 75 = 545万. Adding the number keeps
  // the prices, and so the texts, distinct within a category. The price must stay the last word,
  // where Posts::priceOf() looks for it.
  if (!toLet) return post(12, homes[size], forBuyers, QString("%1万").arg(260 + size * 210 + number));
  if (number % 5 == 4) return post(10, rooms[number % 2], forTenants, QString("%1元/月").arg(2100 + number * 10));
  return post(8, homes[size], forTenants, QString("%1元/月").arg(4800 + size * 1900 + number * 20));
}

// A count of 0 still puts the post under the product, because Standing::under() looks only for the
// key: number 16 is pushed with 16 % 4 = 0 refreshes. Number 24 gets a running `top` but a paused
// `smart`, since 24 % 16 is 8.
void Portfolio::promote(int number, int mark, Standing& standing) {
  if (number % 15 == 1) standing.refreshes[velmora::proto::vip::QRN_PUSH] = number % 4;
  if (number % 9 == 2) standing.refreshes[mark] = number % 5;
  if (number % 12 == 0) standing.top = number < 36 ? Standing::RUNNING : Standing::OVER;
  if (number % 8 == 0) standing.smart = number % 16 ? Standing::OVER : Standing::RUNNING;
}

const World::Member<Portfolio> portfolio;

}  // namespace
}  // namespace localserver
