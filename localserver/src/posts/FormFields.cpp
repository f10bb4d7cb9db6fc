#include <google/protobuf/util/json_util.h>

#include <QtCore/QFile>
#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>

#include "localserver/line/MerchantOperations.h"

namespace localserver {

using namespace velmora::proto;

namespace {

// The fields of the post forms, of the "vip" service. In files/fields.json each list of them stands under its category,
// or under "id of a field/text of its choice" for those that depend on a choice.
class FormFields {
 public:
  explicit FormFields(World& world) {
    QFile file(LOCALSERVER_FILES "/fields.json");
    if (!file.open(QIODevice::ReadOnly)) throw std::runtime_error("cannot read " + file.fileName().toStdString());
    lists_ = QJsonDocument::fromJson(file.readAll()).object();

    MerchantOperations service(world, "vip");
    service.on<vip::CVipGetUnitParamReq, vip::CVipGetUnitParamResp>(
        "get_unit_param",
        [this](Person&, const auto& request, auto& reply) { return fill(QString::number(request.cate_id()), reply); });
    service.on<vip::CGetSubordinateParamValueReq, vip::CGetSubordinateParamValueResp>(
        "get_subordinate_param_value", [this](Person&, const auto& request, auto& reply) {
          const QString choice = QString::fromStdString(request.superior_param_value_text());
          return fill(QString::number(request.superior_param_id()) + '/' + choice, reply);
        });
  }

 private:
  quint32 fill(const QString& key, google::protobuf::Message& reply) const {
    const QByteArray json = QJsonDocument(QJsonObject{{"unit_params", lists_[key].toArray()}}).toJson();
    return google::protobuf::util::JsonStringToMessage(json.toStdString(), &reply).ok() ? PB_RESP_SUCCESS
                                                                                        : PB_RESP_SERVER_ERROR;
  }

  QJsonObject lists_;
};

const World::Member<FormFields> formFields;

}  // namespace
}  // namespace localserver
