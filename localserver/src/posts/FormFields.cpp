/*
 * Loads the form fields from a JSON file and answers two calls of the "vip" service with them.
 * Both calls build a key, and fill() turns the list under that key into the reply. `lists` is read
 * anew for each call, so a change to it shows in the next reply.
 */
#include "localserver/posts/FormFields.h"

#include <google/protobuf/util/json_util.h>

#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>

#include "localserver/Files.h"
#include "localserver/line/MerchantOperations.h"

namespace localserver {

using namespace velmora::proto;

FormFields::FormFields(World& world) {
  lists = documentIn("fields.json").object();

  MerchantOperations service(world, "vip");
  service.on<vip::CVipGetUnitParamReq, vip::CVipGetUnitParamResp>(
      "get_unit_param",
      [this](Person&, const auto& request, auto& reply) { return fill(QString::number(request.cate_id()), reply); });
  service.on<vip::CGetSubordinateParamValueReq, vip::CGetSubordinateParamValueResp>(
      "get_subordinate_param_value", [this](Person&, const auto& request, auto& reply) {
        // The id of the choice goes before its text if the request has both. Field 7 with the
        // choice 12 gives the key "7/12".
        const std::string& choice =
            request.has_superior_param_value() ? request.superior_param_value() : request.superior_param_value_text();
        return fill(QString::number(request.superior_param_id()) + '/' + QString::fromStdString(choice), reply);
      });
}

// Wraps the list in an object, because a protobuf message is parsed from a JSON object. An unknown
// key gives an empty list and still succeeds; JSON that doesn't fit the message gives a server
// error.
quint32 FormFields::fill(const QString& key, google::protobuf::Message& reply) const {
  const QByteArray json = QJsonDocument(QJsonObject{{"unit_params", lists[key].toArray()}}).toJson();
  return google::protobuf::util::JsonStringToMessage(json.toStdString(), &reply).ok() ? PB_RESP_SUCCESS
                                                                                      : PB_RESP_SERVER_ERROR;
}

const World::Member<FormFields> formFields;

}  // namespace localserver
