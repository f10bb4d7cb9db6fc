#pragma once

#include <QtCore/QProperty>

#include "ui/badges/DynamicMessageIcon.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"

namespace velmora {

// What happened last, in a speech bubble: a heading, and below it what it tells. Touches pass through to what it stands
// on.
class WorkBenchBubble : public Group {
 public:
  static constexpr double HEIGHT = 74;

 protected:
  WorkBenchBubble(const QString& heading, const QString& nothing);
  // Without whom or what it tells of, there is nothing to tell.
  void tell(const QString& subject, const QString& rest);
  // Runs it now and whenever one of the values changes.
  void follow(std::initializer_list<QProperty<QString>*> values, const std::function<void()>& show);

 private:
  const QString nothing_;
  std::shared_ptr<Label> text_;
  std::vector<QPropertyNotifier> notifiers_;
};

// The latest recommended customer.
class WorkBenchBubbleTuiJian : public WorkBenchBubble {
 public:
  WorkBenchBubbleTuiJian();
};

// The latest visitor.
class WorkBenchBubbleFangKe : public WorkBenchBubble {
 public:
  WorkBenchBubbleFangKe();
};

// The latest chat partner.
class WorkBenchBubbleChat : public WorkBenchBubble {
 public:
  WorkBenchBubbleChat();
};

// The dot beside a bubble that tells of something new.
class DynamicMessageColumn : public VGroup {
 public:
  const std::shared_ptr<DynamicMessageIcon> icon;

 protected:
  explicit DynamicMessageColumn(BoxLayout::Align align) : icon(std::make_shared<DynamicMessageIcon>()) {
    setWidth(24);
    setHorizontalAlign(BoxLayout::MIDDLE);
    setVerticalAlign(align);
    addElement(icon);
  }
};

struct DynamicMessageIconTop : DynamicMessageColumn {
  DynamicMessageIconTop() : DynamicMessageColumn(BoxLayout::START) {}
};
struct DynamicMessageIconMiddle : DynamicMessageColumn {
  DynamicMessageIconMiddle() : DynamicMessageColumn(BoxLayout::MIDDLE) {}
};
struct DynamicMessageIconBottom : DynamicMessageColumn {
  DynamicMessageIconBottom() : DynamicMessageColumn(BoxLayout::END) {}
};

}  // namespace velmora
