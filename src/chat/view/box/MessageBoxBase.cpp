#include "chat/view/box/MessageBoxBase.h"

#include "chat/message/ChatTypeDatas.h"
#include "chat/view/box/MessageBoxCommon.h"
#include "chat/view/box/MessageBoxTip.h"
#include "runtime/ListBase.h"

namespace velmora {
namespace {

struct Kind {
  const char* bellType;
  double widthShare;
  std::shared_ptr<MessageBoxBase> (*make)();
};

template <class Box>
std::shared_ptr<MessageBoxBase> make() {
  return std::make_shared<Box>();
}

constexpr Kind KINDS[] = {
    {ChatTypeDatas::BELL_TYPE_COMMON, 0.8, make<MessageBoxCommon>},
    {ChatTypeDatas::BELL_TYPE_TIP, 0.9, make<MessageBoxTip>},
};

const Kind* kindOf(const QString& bellType) {
  for (const Kind& kind : KINDS)
    if (bellType == QLatin1StringView(kind.bellType)) return &kind;
  return nullptr;
}

}  // namespace

void MessageBoxBase::tell(EventObject&& event) {
  for (Element* at = parent(); at; at = at->parent())
    if (auto* const list = dynamic_cast<ListBase*>(at)) {
      list->dispatchEvent(event);
      return;
    }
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
