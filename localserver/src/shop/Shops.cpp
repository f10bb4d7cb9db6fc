#include <QtCore/QDate>

#include "life/Life.pb.h"
#include "localserver/line/MerchantOperations.h"

namespace localserver {

using namespace velmora::proto;

namespace {

// Serves the "life" service. A merchant who applies for a shop has it at once.
class Shops {
 public:
  explicit Shops(World& world);

 private:
  using Shop = life::CLifeGetInfoResp;

  static void open(Shop& shop, const life::CLifeApplyReq& application);
  // Changes one text of the shop. value.field() is the field number of this text in the message Shop. Returns false if
  // Shop has no such text.
  static bool change(Shop& shop, const life::CLifeInfoValue& value);

  std::map<quint64, Shop> shops_;
};

Shops::Shops(World& world) {
  using namespace life;
  MerchantOperations service(world, "life");
  service.on<CLifeApplyReq, Nothing>("apply", [this](Person& merchant, const auto& request, auto&) {
    if (request.shop_name().empty()) return PB_RESP_CLIENT_LACK_PARAM;
    open(shops_[merchant.uid] = {}, request);
    return PB_RESP_SUCCESS;
  });
  service.on<CLifeGetInfoReq, Shop>("get_info", [this](Person& merchant, const auto&, auto& reply) {
    reply.set_is_life_service(PB_LIFE_GET_INFO_IS_LIFE_SERVICE_NO);
    if (shops_.contains(merchant.uid)) reply = shops_[merchant.uid];
    return PB_RESP_SUCCESS;
  });
  service.on<CLifeSetInfoReq, Nothing>("set_info", [this](Person& merchant, const auto& request, auto&) {
    if (!shops_.contains(merchant.uid)) return PB_RESP_CLIENT_OP_NOT_PERMIT;
    Shop changed = shops_[merchant.uid];
    for (const auto& value : request.values())
      if (!change(changed, value)) return PB_RESP_CLIENT_ERROR;
    shops_[merchant.uid] = changed;
    return PB_RESP_SUCCESS;
  });
  service.on<CLifeStatisReq, CLifeStatisResp>("statis", [](Person&, const auto&, auto& reply) {
    const QDate today = World::now().date();
    reply.set_timestamp_today(quint64(today.startOfDay().toSecsSinceEpoch()));
    reply.set_timestamp_yesterday(quint64(today.addDays(-1).startOfDay().toSecsSinceEpoch()));
    return PB_RESP_SUCCESS;
  });
  // Answers 1 if these are the categories of the merchant's shop, else 0.
  service.on<CLifeCheckReq, CLifeCheckResp>("check", [this](Person& merchant, const auto& request, auto& reply) {
    const auto shop = shops_.find(merchant.uid);
    reply.set_result(shop != shops_.end() && shop->second.cateid() == request.cateid() &&
                     shop->second.cateid_product() == request.cateid_product());
    return PB_RESP_SUCCESS;
  });
}

void Shops::open(Shop& shop, const life::CLifeApplyReq& application) {
  // Parse the serialised application as a shop, because both messages have the same field numbers. Only three fields
  // have other numbers, and are copied singly.
  life::CLifeApplyReq common = application;
  common.clear_id_pic();
  common.clear_cateid_product();
  common.clear_driving_license_pic();
  shop.ParseFromString(common.SerializeAsString());
  shop.set_id_pic(application.id_pic());
  shop.set_cateid_product(application.cateid_product());
  shop.set_driving_license_pic(application.driving_license_pic());
  shop.set_is_life_service(life::PB_LIFE_GET_INFO_IS_LIFE_SERVICE_YES);
}

bool Shops::change(Shop& shop, const life::CLifeInfoValue& value) {
  const auto* const field = Shop::descriptor()->FindFieldByNumber(int(value.field()));
  if (!field || field->type() != google::protobuf::FieldDescriptor::TYPE_STRING) return false;
  shop.GetReflection()->SetString(&shop, field, value.info_value());
  return true;
}

const World::Member<Shops> shops;

}  // namespace
}  // namespace localserver
