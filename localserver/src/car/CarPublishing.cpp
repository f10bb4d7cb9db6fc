#include <QtCore/QRegularExpression>

#include "localserver/car/CarFields.h"
#include "localserver/car/CarPictures.h"
#include "localserver/web/WebServices.h"
#include "user/Profile.pb.h"

namespace localserver {
namespace {

// Serves the form for car posts: accepts new and edited posts, charges for those that are not free, and returns a post
// for editing.
class CarPublishing {
 public:
  explicit CarPublishing(World& world)
      : people_(world.get<People>()),
        posts_(world.get<Posts>()),
        stock_(world.get<CarStock>()),
        fields_(world.get<CarFields>()) {
    WebServices& web = world.get<WebServices>();
    const auto serve = [&](const char* path, HttpResponse (CarPublishing::*page)(Person&, const HttpRequest&)) {
      web.http.on(path, web.loggedIn([this, page](const HttpRequest& request) {
        return (this->*page)(*people_.find(request.value("uid").toULongLong()), request);
      }));
    };
    serve("/misc/isbroker", &CarPublishing::businesses);
    serve("/ershouche/getpostinfo", &CarPublishing::postInfo);
    serve("/ershouche/transitpost", &CarPublishing::take);
  }

 private:
  static constexpr int CAR_MERCHANT = 4, CARS_OF_A_MERCHANT = 3, DEMO_CITY = 3;
  static constexpr char GONE[] = "车源不存在或已删除";

  HttpResponse businesses(Person& seller, const HttpRequest&) {
    const bool deals = Posts::among(seller, std::array{CarStock::CATEGORY}).size() >= CARS_OF_A_MERCHANT;
    return answered(deals ? QJsonArray{CAR_MERCHANT} : QJsonArray());
  }

  // Returns a document for a post that no form has sent, such as one that exists when the server starts.
  PostDocument documentOf(const Person& dealer, const Post& post) const {
    using namespace velmora::proto::user;
    const CarOnSale car = stock_.carOf(post);
    const QString photo = car.series ? CarPictures::path(car.series->body, car.colour, 0) : "/cards/big/car.jpg";
    PostDocument document{.info = {{"Title", car.title},
                                   {"Content", "车况良好，无事故无泡水，保养记录齐全。\n手续齐全，欢迎到店试驾。"},
                                   {"Pic", photo},
                                   {"Phone", dealer.profile.value(USER_FIELD_MOBILE)},
                                   {"DispLocalID", QString::number(DEMO_CITY)}},
                          .parameters = CarFields::parametersOf(car)};
    document.parameters["goblianxiren"] = dealer.profile.value(USER_FIELD_REAL_NAME);
    return document;
  }

  HttpResponse postInfo(Person& dealer, const HttpRequest& request) {
    const Post* const post = Posts::find(dealer, request.value("infoid").toULongLong());
    if (!post || post->category != CarStock::CATEGORY) return refused(GONE);
    const auto [info, parameters] = sent_.contains(post->id) ? sent_[post->id] : documentOf(dealer, *post);
    QJsonObject data = fields_.forEditing(parameters);
    data["pic"] = picturesOf(info).replaceInStrings("/big/", "/tiny/").join('|');
    data["content"] = info["Content"];
    data["title"] = info["Title"];
    data["phone"] = info["Phone"];
    data["dispCity"] = info["DispLocalID"].toInt();
    return answered(data);
  }

  static QStringList picturesOf(const PostDocument::Values& info) {
    return info["Pic"].split('|', Qt::SkipEmptyParts).replaceInStrings(QRegularExpression("\\?.*"), "");
  }

  HttpResponse take(Person& dealer, const HttpRequest& request) {
    const PostDocument post = PostDocument::read(request.value("infoxml"));
    if (request.method != "POST" || post.info["UserID"].toULongLong() != dealer.uid) return refused("请求无效");
    CarOnSale car = CarFields::carOf(post.parameters);
    car.title = post.info["Title"];
    if (!car.model) return refused("请重新选择品牌、车系和车型");
    if (car.title.isEmpty() || post.info["Phone"].isEmpty() || post.parameters["minprice"].toDouble() <= 0)
      return refused("信息不完整");

    quint64 id = post.info["InfoID"].toULongLong();
    if (post.info.contains("InfoID")) {
      if (!stock_.describe(dealer, id, car)) return refused(GONE);
    } else {
      const auto isCopy = [&](const Post& own) { return sent_.value(own.id).info == post.info; };
      if (std::ranges::any_of(dealer.posts, isCopy)) return refused("该车源已发布，请勿重复发布");
      if (const char* const why = charge(dealer, post.parameters["shifoufufeifabu"] == "1")) return refused(why);
      id = stock_.add(dealer, car);
    }
    sent_[id] = post;
    posts_.standing(*Posts::find(dealer, id)).picture = picturesOf(post.info).value(0);
    return answered(QJsonObject{{"infoid", QString::number(id)}});
  }

  // Charges for a new post, unless a free one is left. Returns the reason for a refusal; null if the post can be
  // published. The dealer must have agreed to pay, either in the form (`hasAgreed`) or by having the first version of
  // the membership.
  const char* charge(const Person& dealer, bool hasAgreed) {
    using namespace velmora::proto::vip;
    if (quint32& free = stock_.freePosts(dealer); free > 0) {
      --free;
      return nullptr;
    }
    const auto isFirstVersion = [](const auto& one) {
      return one.qrn_type() == QRN_ERSHOUCHE_V10 || one.qrn_type() == QRN_ERSHOUCHE_HONEST_V10;
    };
    if (!hasAgreed && std::ranges::none_of(dealer.membership.vip_infos(), isFirstVersion)) return "免费发布条数已用完";
    for (const int account : {ACCOUNT_GIFT, ACCOUNT_CASH})
      if (double& balance = posts_.balance(dealer, account); balance >= CarStock::POST_YUAN) {
        balance -= CarStock::POST_YUAN;
        return nullptr;
      }
    return "余额不足";
  }

  People& people_;
  Posts& posts_;
  CarStock& stock_;
  const CarFields& fields_;
  QHash<quint64, PostDocument> sent_;  // the documents that forms have sent, by the post's id
};

const World::Member<CarPublishing> carPublishing;

}  // namespace
}  // namespace localserver
