/*
 * Controls the map page through the fragment of its address, and reads the answers from the page's
 * address changes. Commands that set the view go through want(), which remembers the latest one
 * until the page is loaded. A question from getPos() waits in asking_ until tell() answers it,
 * with a position, or with nullopt after a failed load or the time limit.
 */
#include "zp/jobs/workarea/BaiduMapCom.h"

#include <QtCore/QRandomGenerator>

#include "model/Config.h"
#include "platform/LocationVo.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {
namespace {

constexpr char MAP_PAGE[] = "/mobile/static/imbaidu.html", MAP_RESULT_PAGE[] = "result.html";
constexpr int MAP_TAGS = 1000;

// Scheme, host and port must match the map's own, so a page elsewhere with the same file name is
// no answer.
bool isResultOf(const QUrl& map, const QUrl& address) {
  return address.scheme() == map.scheme() && address.host() == map.host() && address.port() == map.port() &&
         address.path().contains(MAP_RESULT_PAGE);
}

// Parses "2&116.4&39.9": the number of values, the longitude and the latitude. Returns nullopt if that is no position.
std::optional<BaiduMapCom::Position> positionIn(const QString& fragment) {
  const QStringList pieces = fragment.split('&');
  // value() gives an empty text for a missing piece, which becomes 0, so a short fragment such as
  // "0" can be parsed before isWhole rejects it.
  const BaiduMapCom::Position position{pieces.value(1).toDouble(), pieces.value(2).toDouble()};
  const bool isWhole = pieces.size() > 2 && pieces[0].toDouble() >= 2;
  return isWhole && LocationVo::isPlace(position.latitude, position.longitude) ? std::optional(position) : std::nullopt;
}

}  // namespace

// The query is chosen once per object: commands may change only the fragment, because another
// query would load the page anew.
BaiduMapCom::BaiduMapCom()
    : address_(Config::UPDATE_LINK() + MAP_PAGE +
               "?rand=" + QString::number(QRandomGenerator::global()->bounded(MAP_TAGS))) {
  onEnd = [this](bool hasCome) {
    if (hasCome) return;
    // A later successful load then sends wanted_ again.
    loaded = false;
    tell({});
  };
  // Send the latest command once the page is loaded, which READABLE or FINISHED reports. Ignore later events of these
  // types: each command can cause them again.
  for (const char* type : {WebPage::READABLE, WebPage::FINISHED})
    page->addEventListener(type, [this](EventObject&) {
      if (!std::exchange(loaded, true) && !wanted_.isEmpty()) send(wanted_);
    });
  page->addEventListener(WebPage::ADDRESS_CHANGED, listener(this, &BaiduMapCom::onAddress));
  load(address_);
}

void BaiduMapCom::setPos(const Position& position) {
  want("setPos&" + coordinateText(position.longitude) + '&' + coordinateText(position.latitude));
}

void BaiduMapCom::setCenter(const QString& city) {
  want("setCenter&" + city);
}

void BaiduMapCom::getPos(OnPosition answer) {
  if (!loaded) return answer({});
  // Only one question can wait: a second call replaces the first callback, which then gets no
  // answer.
  asking_ = std::move(answer);
  patience_.start(ANSWER_MS, [this] { tell({}); });
  // This bypasses want(), so the question is neither dropped as a repetition nor sent again after
  // a reload.
  send("getPos");
}

void BaiduMapCom::want(const QString& command) {
  if (std::exchange(wanted_, command) != command && loaded) send(command);
}

void BaiduMapCom::send(const QString& command) {
  page->load(address_ + '#' + command);
}

void BaiduMapCom::onAddress(EventObject&) {
  if (isResultOf(QUrl(address_), page->address())) tell(positionIn(page->address().fragment()));
}

void BaiduMapCom::tell(const std::optional<Position>& position) {
  patience_.stop();
  // Empty asking_ before the call, so that a late result finds nobody to answer, and the callback
  // can ask again.
  if (const OnPosition answer = std::exchange(asking_, nullptr)) answer(position);
}

}  // namespace velmora
