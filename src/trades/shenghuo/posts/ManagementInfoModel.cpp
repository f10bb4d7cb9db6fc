/*
 * Fetches the shop's posts page by page and turns each into the record that the list shows.
 * Refreshing and deleting are defined in the shared Changes registry, which hands the chosen post
 * back to this model when one is carried out. The list request and both changes run through line_,
 * while sharing is handed to ShareCom.
 */
#include "shenghuo/posts/ManagementInfoModel.h"

#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "runtime/DLogger.h"
#include "screens/share/ShareCom.h"
#include "services/membership/OwnPosts.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

// The shop's list requests only posts in these categories and states. The categories are the site's life services.
// Posts in other states, such as those under review, are not shown on the site.
constexpr quint32 SHOP_CATEGORIES[] = {
    92,   135,  1912, 1913, 142,  136,  1815, 363,  141,  724,  140,  139,  137,  104,  800,  515,  310,  311,  207,
    1010, 476,  1062, 156,  1061, 478,  1060, 1779, 1066, 1104, 526,  113,  560,  554,  754,  752,  751,  1135, 1015,
    1136, 1137, 1138, 538,  1141, 1139, 1006, 1056, 1059, 536,  542,  540,  1013, 1014, 1840, 1841, 1055, 1058, 1011,
    1012, 1842, 1009, 234,  1043, 1045, 1024, 1048, 1916, 495,  95,   96,   102,  103,  111,  168,  1032, 203,  1033,
    1818, 1816, 1817, 484,  497,  498,  778,  511,  774,  775,  776,  777,  2019, 500,  1102, 1103, 501,  1051, 1052,
    513,  1101, 1095, 1049, 1100, 1050, 1096, 1097, 1098, 1099, 1110, 1111, 1112, 1113, 2005, 2020, 2021, 2027, 534,
    718,  190,  130,  199,  1914, 504,  309,  541,  97,   128,  533,  505,  125,  1979, 133,  523,  1929, 755,  186,
    196,  212,  1115, 789,  1819, 1820, 719,  1008, 499,  1034, 1018, 1019, 1020, 1021, 1022, 1023, 1016, 1083, 1084,
    2006, 2007, 2008, 2009, 2010, 2011, 2023, 2024, 2025, 2026, 3272, 143,  1038, 350,  1035};
constexpr int LISTED_STATES[] = {1, 11, 12};

ShopPostPtr shopPostOf(const PostInfo& info) {
  const auto post = std::make_shared<InfoManagerVO>();
  post->id = info.postId;
  post->title = info.title;
  post->browse = int(info.yesterdayVisitCount);
  // A time that cannot be converted becomes 0, so one bad value does not cost the whole page.
  post->posttime = TimeShift::fromSeconds(QString::number(info.time)).value_or(0);
  post->posturl = info.postUrl;
  post->catename = info.cate_name;
  post->isvip = info.vip_post == 0;
  return post;
}

}  // namespace

ManagementInfoModel::ManagementInfoModel() {
  using namespace ManagementEvent;
  // Both list requests share one handler, because the page number in the query already says which
  // part is wanted.
  for (const auto& request : {GET_MANAGEMENT_NEW_INFO, GET_MANAGEMENT_LIST_INFO})
    serve(request, &ManagementInfoModel::getPostList);
  serve(SHARE_MANAGEMENT_INFO, &share);
  // Gives both changes the same frame: the call gets only the post's id, while id and title
  // describe the target. It returns a reference so that the caller can add settings, as the
  // deletion does below.
  const auto define = [this](const auto& change, auto carryOut) -> auto& {
    return Changes::instance()
        .define(change, [this, carryOut](const Chosen& chosen,
                                         const Reply<QString>& reply) { carryOut(line_, chosen.post->id, reply); })
        .to([](const Chosen& chosen) {
          return ChangeTarget{chosen.post->id, chosen.post->title};
        })
        .saying([action = change.action](auto&, const QString& words) {
          // The site's own words come first. If they are empty, the action's name is completed
          // instead: "刷新" becomes "刷新成功".
          return words.isEmpty() ? QString(action) + "成功" : words;
        });
  };
  define(REFRESH_MANAGEMENT_INFO, postRefresh);
  // Each refresh costs a fee, so only the deletion is marked as repeatable.
  define(DELETE_MANAGEMENT_INFO, postDelete).repeatable();
}

void ManagementInfoModel::getPostList(const PageQuery<>& page, const Answer<Page<InfoManagerVO>>& answer) {
  GetPostListReq request;
  request.state = {std::begin(LISTED_STATES), std::end(LISTED_STATES)};
  request.cateID = {std::begin(SHOP_CATEGORIES), std::end(SHOP_CATEGORIES)};
  request.pageNum = page.number;
  request.pageSize = page.size;
  line_.ask<GetPostListResp>(IMSocket::vip(), &IVip::getPostlist, request, [answer](const auto& listed) {
    if (!listed) {
      const Failure& failure = listed.failure();
      DLogger::log("错误码：" + QString::number(failure.serverCode) + ";错误信息：");
      // FAIL_SERVER with server code 0 is answered as a data failure with a general text. With
      // another server code, such as 5, the failure is passed on unchanged.
      const bool isUnreadable = failure.code == ResultCode::FAIL_SERVER && failure.serverCode == 0;
      return answer(isUnreadable ? Failure{ResultCode::FAIL_SERVER_DATA, "服务异常，请稍后重试"} : failure);
    }
    Page<InfoManagerVO> posts;
    // If the site lists no posts, the answer is an empty page and not a failure.
    for (const PostInfo& info : listed->postList) posts.rows.push_back(shopPostOf(info));
    answer(posts);
  });
}

void ManagementInfoModel::share(const ShopPostPtr& post) {
  // Remember that the merchant has shared a post. Until then, the list of own posts in module posting, which other
  // trades use, marks its share button as new.
  CustomKeyValueProxy::getInstance().insert("normalPostListShareNewIcon", "userOperate");
  // The title is a fixed phrase, so the post's own title goes into the description.
  ShareCom::offer({.title = "我为大家推荐", .dis = post->title, .disLink = post->posturl});
}

}  // namespace velmora
