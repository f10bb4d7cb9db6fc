#pragma once

#include <QtCore/QProperty>

#include "ui/badges/DynamicMessageIcon.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"

namespace velmora {

// A speech bubble on the desk, for example with the latest visitor. Taps on it reach the row behind it.
class WorkBenchBubble : public Group {
 public:
  static constexpr double HEIGHT = 74;

 protected:
  WorkBenchBubble(const QString& heading, const QString& nothing);
  // Shows `subject` and `rest` in one line. If `subject` is empty, shows the text `nothing` from the constructor
  // instead.
  void tell(const QString& subject, const QString& rest);
  // Calls `show` now and whenever one of the values changes.
  void follow(std::initializer_list<QProperty<QString>*> values, const std::function<void()>& show);

 private:
  const QString nothing_;
  std::shared_ptr<Label> text_;
  std::vector<QPropertyNotifier> notifiers_;
};

// A bubble with the area and the price that the latest recommended customer is looking for.
class WorkBenchBubbleTuiJian : public WorkBenchBubble {
 public:
  WorkBenchBubbleTuiJian();
};

// A bubble with the latest visitor.
class WorkBenchBubbleFangKe : public WorkBenchBubble {
 public:
  WorkBenchBubbleFangKe();
};

// A bubble with the latest chat partner.
class WorkBenchBubbleChat : public WorkBenchBubble {
 public:
  WorkBenchBubbleChat();
};

// The dot beside a bubble. It is filled while there is something new.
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
