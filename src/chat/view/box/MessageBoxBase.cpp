/*
 * Decides which kind of box shows a message, and makes that box. One table holds for each type the
 * share of the width, the function that makes the box and whether a card is needed, and the
 * factory answers from it. shownType() falls back to the common type, so its result has an entry
 * in the table, while createMessageBox() returns null for a type without one.
 */
#include "chat/view/box/MessageBoxBase.h"

#include "chat/message/ChatTypeDatas.h"
#include "chat/view/box/MessageBoxCommon.h"
#include "chat/view/box/MessageBoxNotes.h"
#include "chat/view/box/MessageBoxPost.h"
#include "chat/view/box/MessageBoxTip.h"
#include "chat/view/box/MessageBoxZFDJJ.h"
#include "runtime/ListBase.h"

namespace velmora {
namespace {

struct Kind {
  const char* bellType;
  double widthShare;
  std::shared_ptr<MessageBoxBase> (*make)();
  // If true, a message without fitting card data is shown in the common box instead.
  bool needsCard = true;
};

template <class Box>
std::shared_ptr<MessageBoxBase> make() {
  return std::make_shared<Box>();
}

constexpr Kind KINDS[] = {
    {ChatTypeDatas::BELL_TYPE_COMMON, 0.8, make<MessageBoxCommon>, false},
    {ChatTypeDatas::BELL_TYPE_FANGCHAN, 0.8, make<MessageBoxPost>},
    {ChatTypeDatas::BELL_TYPE_ZHAOPIN, 0.8, make<MessageBoxPost>},
    {ChatTypeDatas::BELL_TYPE_ERSHOUCHE, 0.8, make<MessageBoxPost>},
    {ChatTypeDatas::BELL_TYPE_OTHER, 0.8, make<MessageBoxPost>},
    {ChatTypeDatas::BELL_TYPE_FKZJ, 0.9, make<MessageBoxFKZJ>},
    {ChatTypeDatas::BELL_TYPE_YHTJ, 0.8, make<MessageBoxYHTJ>},
    {ChatTypeDatas::BELL_TYPE_ZNTJ, 0.9, make<MessageBoxZNTJ>},
    {ChatTypeDatas::BELL_TYPE_FCDJJ, 0.75, make<MessageBoxZFDJJ>, false},
    {ChatTypeDatas::BELL_TYPE_TIP, 0.9, make<MessageBoxTip>, false},
};

const Kind* kindOf(const QString& bellType) {
  for (const Kind& kind : KINDS)
    if (bellType == QLatin1StringView(kind.bellType)) return &kind;
  return nullptr;
}

}  // namespace

// Climbs from the parent to the nearest list and dispatches the event there. Outside a list the
// event is dropped.
void MessageBoxBase::tell(EventObject&& event) {
  for (Element* at = parent(); at; at = at->parent())
    if (auto* const list = dynamic_cast<ListBase*>(at)) {
      list->dispatchEvent(event);
      return;
    }
}

QString MessageBoxFactory::shownType(const MsgItem& message) {
  const Kind* const kind = kindOf(message.type);
  // The card must be of the message's own type: a BELL_TYPE_FKZJ message with a card of another
  // type becomes BELL_TYPE_COMMON, but BELL_TYPE_TIP stays as it is without a card.
  const bool hasCard = message.msgBellData && message.msgBellData->type == message.type;
  return kind && (hasCard || !kind->needsCard) ? message.type : ChatTypeDatas::BELL_TYPE_COMMON;
}

std::shared_ptr<MessageBoxBase> MessageBoxFactory::createMessageBox(const QString& bellType) {
  const Kind* const kind = kindOf(bellType);
  return kind ? kind->make() : nullptr;
}

double MessageBoxFactory::widthShare(const QString& bellType) {
  const Kind* const kind = kindOf(bellType);
  return kind ? kind->widthShare : 0.8;
}

}  // namespace velmora
