#include "localserver/Demo.h"
#include "localserver/posts/Posts.h"

namespace localserver {
namespace {

// Gives the demo's shop three pages of posts in categories that its memberships do not cover. Three of these posts come
// first in the shop's list, the others last.
class ShopPosts {
 public:
  explicit ShopPosts(World& world) {
    static constexpr struct {
      quint32 category;
      const char *categoryName, *offer, *price;
    } OFFERS[] = {{92, "搬家", "居民搬家 小件搬运 含拆装", "起步价280元"},
                  {95, "保姆月嫂", "持证月嫂 26天住家", "12800元"},
                  {96, "家电清洗", "油烟机 空调 洗衣机上门清洗", "每台99元"},
                  {102, "管道疏通", "马桶地漏疏通 不通不收费 节假日和夜间照常上门", "80元"},
                  {103, "钟点工", "做饭接送孩子", "每小时50元"},
                  {111, "未知", "甲醛检测治理", "每平米25元"},
                  {113, "家具保养", "地板打蜡 皮沙发护理", "199元起"}};
    static const QStringList areas{"景田",   "梅林",   "香蜜湖", "车公庙", "华强北",
                                   "八卦岭", "上下沙", "莲花北", "皇岗",   "石厦"};
    Person& shop = *world.get<People>().findAccount("shenghuo");
    for (int number = 0; number < POSTS; ++number) {
      const auto& offer = OFFERS[number % std::ssize(OFFERS)];
      const QStringList words{areas[number % areas.size()], offer.offer, offer.price};
      const Post post{demo::SHOP_POSTS[quint64(number)], offer.category, words.join(' ')};
      shop.posts.insert(number < NEWEST ? number : shop.posts.size(), post);
      world.get<Posts>().standing(post).categoryName = offer.categoryName;
    }
  }

 private:
  static constexpr int POSTS = 65, NEWEST = 3;
};

const World::Member<ShopPosts> shopPosts;

}  // namespace
}  // namespace localserver
