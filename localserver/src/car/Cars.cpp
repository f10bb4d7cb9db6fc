#include <QtCore/QDateTime>
#include <QtCore/QJsonDocument>

#include "ershouche/ErShouChe.pb.h"
#include "localserver/car/CarStock.h"
#include "localserver/line/MerchantOperations.h"
#include "localserver/line/Paging.h"
#include "localserver/posts/ClickPromotions.h"

namespace localserver {

using namespace velmora::proto;

namespace {

// Serves a car dealer's posts in four lists, as the "ershouche" service.
class Cars {
 public:
  explicit Cars(World& world);

 private:
  QList<Post> list(const Person& dealer, int kind);
  void describe(const Post& post, ershouche::CErShouChePostInfo& info);
  // Refreshes a post, pushes it or ends the push. Returns why that was refused; empty if it was done.
  QString operate(const Person& dealer, const ershouche::CErShouChePostOperatorReq& request);

  Posts& posts_;
  CarStock& stock_;
  const ClickPromotions& promotions_;
};

Cars::Cars(World& world)
    : posts_(world.get<Posts>()), stock_(world.get<CarStock>()), promotions_(world.get<ClickPromotions>()) {
  using namespace ershouche;
  MerchantOperations service(world, "ershouche");
  service.on<CErShouCheGetPostCountReq, CErShouCheGetPostCountResp>(
      "get_post_count", [this](Person& dealer, const auto& request, auto& reply) {
        for (const int kind : request.post_type()) {
          auto& entry = *reply.add_post_count();
          entry.set_post_type(kind);
          entry.set_count(quint32(list(dealer, kind).size()));
        }
        return PB_RESP_SUCCESS;
      });
  service.on<CErShouCheGetPostListReq, CErShouCheGetPostListResp>(
      "get_post_list", [this](Person& dealer, const auto& request, auto& reply) {
        for (const Post& post : pageOf(list(dealer, request.post_type()), request.pagenum(), request.pagesize()))
          describe(post, *reply.add_post_info());
        return PB_RESP_SUCCESS;
      });
  service.on<CErShouCheGetFreeCountReq, CErShouCheGetFreeCountResp>("get_free_publish_count",
                                                                    [this](Person& dealer, const auto&, auto& reply) {
                                                                      reply.set_count(stock_.freePosts(dealer));
                                                                      reply.set_cost(CarStock::POST_YUAN);
                                                                      return PB_RESP_SUCCESS;
                                                                    });
  service.on<CErShouChePostOperatorReq, CErShouChePostOperatorResp>(
      "post_operator", [this](Person& dealer, const auto& request, auto& reply) {
        const QString refusal = operate(dealer, request);
        const int code = refusal.isEmpty() ? 0 : 1;
        const bool refresh = request.op_type() == ERSHOUCHE_OP_REFRESH;
        const QString words = code ? refusal : refresh ? "刷新成功" : "操作成功";
        // "code" and "bizCode" are the same. After a push, a client reads "bizCode" if the dealer has version 1.0 of
        // the car membership, and "code" if the dealer has a newer one.
        const QJsonObject page = refresh ? QJsonObject{{"result", code ? "fail" : "succ"}, {"reason", words}}
                                         : QJsonObject{{"code", code}, {"bizCode", code}, {"msg", words}};
        reply.set_data(QJsonDocument(page).toJson(QJsonDocument::Compact).toStdString());
        return PB_RESP_SUCCESS;
      });
}

QList<Post> Cars::list(const Person& dealer, int kind) {
  QList<Post> cars = Posts::among(dealer, std::array{CarStock::CATEGORY});
  cars.removeIf([&](const Post& post) {
    const Standing& standing = posts_.standing(post);
    if (kind == ershouche::GET_ERSHOUCHE_REFRESH) return standing.refreshed == standing.added;
    if (kind == ershouche::GET_ERSHOUCHE_PRIORITY) return !standing.under(vip::QRN_PUSH);
    if (kind == ershouche::GET_ERSHOUCHE_ACCURATE) return !promotions_.entryOf(post.id);
    return kind != ershouche::GET_ERSHOUCHE_ALL;
  });
  return cars;
}

void Cars::describe(const Post& post, ershouche::CErShouChePostInfo& info) {
  const CarOnSale car = stock_.carOf(post);
  const Standing& standing = posts_.standing(post);
  info.set_postid(post.id);
  info.set_title(car.title.toStdString());
  info.set_price(car.price.toStdString());
  info.set_color(car.colour.toStdString());
  info.set_rundistance(car.distance.toStdString());
  info.set_register_time(car.registered.toStdString());
  info.set_add_time(quint32(standing.added));
  info.set_update_time(int(standing.refreshed));
  info.set_visit_count(int(standing.visits));
  info.set_is_push(standing.under(vip::QRN_PUSH));
  info.set_m_url(posts_.link(post).toStdString());
}

QString Cars::operate(const Person& dealer, const ershouche::CErShouChePostOperatorReq& request) {
  const Post* const post = Posts::find(dealer, request.post_id());
  if (!post) return "车源不存在或已删除";
  Standing& standing = posts_.standing(*post);
  double& cash = posts_.balance(dealer, vip::ACCOUNT_CASH);
  switch (request.op_type()) {
    case ershouche::ERSHOUCHE_OP_REFRESH:
      if (standing.freeRefreshes > 0)
        --standing.freeRefreshes;
      else if (cash >= Posts::REFRESH_YUAN)
        cash -= Posts::REFRESH_YUAN;
      else
        return "余额不足";
      standing.refreshed = World::clock() / 1000;
      return {};
    case ershouche::ERSHOUCHE_OP_PUSH:
      if (!QList<quint32>{1, 2, 3, 5, 7}.contains(request.push_days())) return "请选择推送时长";
      if (posts_.countUnder(dealer, vip::QRN_PUSH) >= Posts::PUSHES) return "推送条数已用完";
      return standing.refreshes.try_emplace(vip::QRN_PUSH, 0).second ? "" : "该车源已在推送中";
    case ershouche::ERSHOUCHE_OP_CANCEL_PUSH:
      return standing.refreshes.erase(vip::QRN_PUSH) ? "" : "该车源未在推送中";
    default:
      return "不支持的操作";
  }
}

const World::Member<Cars> cars;

}  // namespace
}  // namespace localserver
