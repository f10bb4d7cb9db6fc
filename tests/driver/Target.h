#pragma once

#include <QtCore/QString>
#include <functional>
#include <optional>
#include <source_location>

namespace velmora {

class Element;

// Names something on the screen that a test wants to tap or read:
//
//   "登录"                         this text; if there is none, a text that contains it
//   Target("删除").near("两室一厅")  of several such texts, the one nearest to another text
//   Target("删除").nth(1)          or the second one from the top
//   icon("back.png")               a picture, by the end of its path
//   a<ToggleSwitch>().near("声音")  a widget, by its class
//
// Also records the line of the test, for error messages.
struct Target {
  using Line = std::source_location;
  using Test = std::function<bool(const Element&)>;

  Target(const QString& text, Line line = Line::current()) : text(text), line(line) {}
  Target(const char* text, Line line = Line::current()) : text(text), line(line) {}
  Target(const QString& description, Test test, Line line) : text(description), test(std::move(test)), line(line) {}

  [[nodiscard]] Target near(const QString& otherText) const;
  [[nodiscard]] Target nth(int fromTheTop) const;
  QString description() const;

  QString text;
  Test test;  // if set, finds the element in place of `text`
  QString neighbour;
  std::optional<int> index;
  Line line;
};

Target icon(const QString& pathEnd, Target::Line line = Target::Line::current());

// Returns the name of a class as in the source, without namespaces.
QString className(const std::type_info& type);

template <class Widget>
Target a(Target::Line line = Target::Line::current()) {
  return {className(typeid(Widget)), [](const Element& one) { return dynamic_cast<const Widget*>(&one) != nullptr; },
          line};
}

}  // namespace velmora
