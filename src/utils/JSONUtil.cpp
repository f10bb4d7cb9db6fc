#include "utils/JSONUtil.h"

#include <QtCore/QJsonDocument>

namespace velmora {

// Qt reads and writes only lists and objects. So both functions put the value into a list, whatever its type is.
std::optional<QJsonValue> JSONUtil::decode(const QString& text) {
  if (text.size() > LONGEST) return {};
  const QJsonArray list = QJsonDocument::fromJson('[' + text.toUtf8() + ']').array();
  return list.size() == 1 ? std::optional<QJsonValue>(list.first()) : std::nullopt;
}

QString JSONUtil::encode(const QJsonValue& value) {
  const QByteArray list = QJsonDocument(QJsonArray{value}).toJson(QJsonDocument::Compact);
  return QString::fromUtf8(list.mid(1, list.size() - 2));
}

}  // namespace velmora
