/*
 * Fetches districts and zones through the functions in sources() and puts them into the picker's
 * two lists. The arrival of a city's districts leads on to leftSpinnerChangeHandler(), which also
 * runs when the left wheel reports a change; it empties the zones and asks the source that
 * interfacetype selects. The user may turn to another district before a reply comes, so zone
 * replies are first checked by lacksZonesOf().
 */
#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>
#include <QtCore/QJsonObject>

#include "model/Config.h"
#include "runtime/Guard.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/widgets/DualSpinnerComponent.h"

namespace velmora {
namespace {

std::vector<std::shared_ptr<DispLocal2>> rowsOf(const std::vector<DispLocal>& localities) {
  std::vector<std::shared_ptr<DispLocal2>> rows;
  for (const DispLocal& locality : localities) {
    rows.push_back(std::make_shared<DispLocal2>());
    // Assigns just the DispLocal part; whatever DispLocal2 adds keeps its defaults.
    static_cast<DispLocal&>(*rows.back()) = locality;
  }
  return rows;
}

// Says that the loading has failed. The hint closes all pop-ups, also the picker, which is of no use without the data.
void sayFailure(const DualSpinnerComponent& picker) {
  DLogger::log("未成使用预置信息加载二级或者三级信息,可能是网络问题");
  // If the picker is not on the stage, the failure is only logged.
  if (picker.stage()) TinyAlertView::instance().showHint(Config::SERVER_FAIL_TEXT, TinyAlertMode::STATE_WARN);
}

}  // namespace

DualSpinnerComponentController::Sources& DualSpinnerComponentController::sources() {
  // One set serves all pickers. The functions are empty until the app sets them, so the loaders
  // test them before a call.
  static Sources sources;
  return sources;
}

bool DualSpinnerComponentController::select(SpinnerList& wheel, int id) {
  for (int i = 0; i < wheel.items()->count(); ++i) {
    if (std::static_pointer_cast<DispLocal2>(wheel.items()->item(i))->displocal_id != id) continue;
    wheel.setSelectedIndex(i);
    return true;
  }
  return false;
}

DualSpinnerComponentController::DualSpinnerComponentController(DualSpinnerComponent& host) : host_(host) {
  host.leftSpinner->addEventListener(SpinnerList::CHANGE,
                                     listener(this, &DualSpinnerComponentController::onLeftChange));
}

void DualSpinnerComponentController::tryLoadByCityId() {
  // The callback keeps this object, so preDefinedDistrictId comes from the start values of this
  // request even if historyVO is replaced meanwhile.
  const auto from = host_.historyVO;
  if (!from || !from->cityID || !sources().getLocalChild) return;
  isLoading = true;
  sources().getLocalChild(from->cityID, bound([this, from](const std::optional<std::vector<DispLocal>>& districts) {
                            if (!districts) return sayFailure(host_);
                            isLoading = false;
                            host_.dataLeftside->setItems(rowsOf(*districts));
                            // The id is cleared once it has been used. If no row has it, select()
                            // leaves the wheel as it is.
                            if (from->preDefinedDistrictId && select(*host_.leftSpinner, from->preDefinedDistrictId))
                              from->preDefinedDistrictId = 0;
                            leftSpinnerChangeHandler();
                          }));
}

void DualSpinnerComponentController::leftSpinnerChangeHandler() {
  // Must come before the request: old zones left here would make lacksZonesOf() reject the reply.
  host_.dataRightside->clear();
  if (interfacetype == ESTATE_PUBLISH_LOCATION_SERVICE) return loadDisplayZones();
  if (interfacetype == VIP_AUCTION_LOCATION_SERVICE) return loadAuctionZones();
  throw Error("还没有指定加载数据类型");
}

// Whether the picker still needs the zones of this district when they arrive. Returns false if the user has selected
// another district meanwhile, or if the zones are shown already.
bool DualSpinnerComponentController::lacksZonesOf(int districtId) const {
  // After a turn from district A to B and back, two requests for A may be open. Once the first has
  // filled the list, the second reply is dropped, so it cannot reset the user's selection.
  const auto district = host_.dataLeftside->value(host_.leftSpinner->selectedIndex());
  return district && district->displocal_id == districtId && host_.dataRightside->empty();
}

void DualSpinnerComponentController::loadDisplayZones() {
  const auto district = host_.dataLeftside->value(host_.leftSpinner->selectedIndex());
  if (!district) return DLogger::log("无法取到左则区域ID,同时无法取右侧商圈信息");
  if (!sources().getLocalChild) return;
  const int id = district->displocal_id;
  isLoading = true;
  sources().getLocalChild(id, bound([this, id](const std::optional<std::vector<DispLocal>>& zones) {
                            // A dropped reply leaves isLoading alone, since the request for the
                            // newer district may still be under way.
                            if (!lacksZonesOf(id)) return;
                            isLoading = false;
                            if (!zones) return sayFailure(host_);
                            host_.dataRightside->setItems(rowsOf(*zones));
                            // The preset zone counts for the first zones that arrive. It is then
                            // set to 0, so that it does not affect the zones of a district
                            // selected later.
                            if (const auto preset = host_.historyVO)
                              select(*host_.rightSpinner, std::exchange(preset->preDefinedZoneId, 0));
                          }));
}

void DualSpinnerComponentController::loadAuctionZones() {
  const auto district = host_.dataLeftside->value(host_.leftSpinner->selectedIndex());
  if (!district || !sources().bidding) return DLogger::log("竞价商圈加载失败");
  const int id = district->displocal_id;
  const auto show = [this, id](const std::optional<QString>& reply) {
    if (!lacksZonesOf(id)) return;
    // A failed request becomes an empty text and then an empty object, which gives an empty list
    // and the warning below. A `code` of -1 or "-1" means a refusal; a missing one becomes 0 and
    // does not.
    const QJsonObject answer = QJsonDocument::fromJson(reply.value_or(QString()).toUtf8()).object();
    // The service writes numbers as texts now and then.
    const bool refused = answer["code"].toVariant().toDouble() < 0;
    std::vector<DispLocal> zones;
    for (const QJsonValue& zone : refused ? QJsonArray() : answer["data"].toArray())
      zones.push_back({zone["localId"].toVariant().toInt(), zone["localName"].toString()});
    host_.dataRightside->setItems(rowsOf(zones));
    if (refused || answer.isEmpty()) showWarning(textOf({ResultCode::FAIL_SERVER, answer["msg"].toString()}));
  };
  sources().bidding("/region3g", "dlid=" + QString::number(id), bound(show));
}

}  // namespace velmora
