/*
 * Builds the speech bubbles and keeps their second line in step with WorkBenchData. A derived
 * constructor passes its fixed texts to the base, then calls follow() with the properties it
 * depends on. Each change runs the callback, which reads the current values and hands them to
 * tell().
 */
#include "desk/WorkBenchBubble.h"

#include "model/WorkBenchData.h"
#include "ui/badges/RowIcons.h"

namespace velmora {
namespace {

constexpr Style HEADING{.color = 0x99928D, .size = 22, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr Style TEXT{.color = 0x40352D, .size = 26, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr double LEFT = 36, RIGHT = 16;

}  // namespace

WorkBenchBubble::WorkBenchBubble(const QString& heading, const QString& nothing) : nothing_(nothing) {
  setHeight(HEIGHT);
  mouseEnabled = mouseChildren = false;
  // Added first, so that it lies behind the text.
  const auto back = add<Bubble>();
  back->fillParent();
  const auto lines = add<VGroup>();
  lines->setLeft(LEFT);
  lines->setRight(RIGHT);
  lines->setVerticalCenter(0);
  lines->setGap(2);
  lines->add<Label>(HEADING, heading)->setPercentWidth(100);
  text_ = lines->add<Label>(TEXT);
  text_->setPercentWidth(100);
}

// An empty subject drops `rest` as well: without a business area, a known price is not shown
// either.
void WorkBenchBubble::tell(const QString& subject, const QString& rest) {
  text_->setText(subject.isEmpty() ? nothing_ : subject + " " + rest);
}

// The first call fills the line, since notifiers report only later changes. If two followed values
// are set one after the other, `show` runs twice, the first time with one new and one old value,
// so it must cope with such a mix.
void WorkBenchBubble::follow(std::initializer_list<QProperty<QString>*> values, const std::function<void()>& show) {
  show();
  for (QProperty<QString>* value : values) notifiers_.push_back(value->addNotifier(show));
}

WorkBenchBubbleTuiJian::WorkBenchBubbleTuiJian() : WorkBenchBubble("为您推荐的客户", "查看推荐的客户") {
  WorkBenchData& data = WorkBenchData::getInstance();
  follow({&data.businessArea, &data.price}, [this, &data] { tell(data.businessArea, data.price); });
}

WorkBenchBubbleFangKe::WorkBenchBubbleFangKe() : WorkBenchBubble("最近来访", "查看来访的客户") {
  WorkBenchData& data = WorkBenchData::getInstance();
  follow({&data.fangKeName}, [this, &data] { tell(data.fangKeName, "看了您的信息"); });
}

WorkBenchBubbleChat::WorkBenchBubbleChat() : WorkBenchBubble("最近联系", "查看聊天记录") {
  WorkBenchData& data = WorkBenchData::getInstance();
  follow({&data.chatName}, [this, &data] { tell(data.chatName, "和您聊过"); });
}

}  // namespace velmora
