#include "services/changes/ChangeTry.h"

#include "runtime/Clock.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "utils/JSONUtil.h"
#include "utils/Json.h"

namespace velmora {
namespace {

// For this long after a change was sent, the app asks the merchant before they repeat it, if it has published something
// or has had no answer. Less than a day, so that merchants who publish the same post every morning are not asked.
constexpr qint64 LASTS_MS = 20 * 3'600'000LL;
constexpr char PREFIX[] = "change/";

}  // namespace

bool ChangeTry::isOld() const {
  return std::abs(Clock::instance().now() - since) >= LASTS_MS;  // the clock may have been set back
}

bool ChangeTry::isFoundBy(const QStringList& others) const {
  return std::ranges::any_of(keys, [&](const QString& key) { return others.contains(key); });
}

bool ChangeTry::store() const {
  const QJsonObject row{{"deed", action},      {"name", name},   {"keys", QJsonArray::fromStringList(keys)},
                        {"state", int(state)}, {"since", since}, {"isNamed", isNamed}};
  return CustomKeyValueProxy::getInstance().insert(PREFIX + QString::number(number), JSONUtil::encode(row));
}

bool ChangeTry::remove(qint64 number) {
  return CustomKeyValueProxy::getInstance().deleteInfo(PREFIX + QString::number(number));
}

std::vector<ChangeTry> ChangeTry::stored() {
  std::vector<ChangeTry> all;
  for (const KeyValueRow& row : CustomKeyValueProxy::getInstance().selectAll(PREFIX)) {
    const Json json = Json::parse(row.value);
    const ChangeTry one{row.key.mid(qsizetype(std::size(PREFIX)) - 1).toLongLong(),
                        json["deed"].text(),
                        json["name"].text(),
                        json["keys"].list(&Json::text),
                        State(json["state"].toInt()),
                        json["since"].wholeNumber().value_or(0),
                        json["isNamed"].flag()};
    // Delete rows that are not needed any more. The merchant is neither told nor asked about a try that is over. A row
    // without an action was written by a former version, in another format.
    const bool isOver = one.isOld() && (one.isNamed || one.state == PUBLISHED);
    one.action.isEmpty() || isOver ? void(CustomKeyValueProxy::getInstance().deleteInfo(row.key)) : all.push_back(one);
  }
  std::ranges::sort(all, {}, &ChangeTry::number);
  return all;
}

}  // namespace velmora
