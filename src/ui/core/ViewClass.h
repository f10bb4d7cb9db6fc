#pragma once

#include <QtCore/QHash>
#include <typeindex>

#include "runtime/Element.h"

namespace velmora {

// Stands for a class of views, so that a tab can create its view when it is first selected. It also tells whether a
// view is of this class.
class ViewClass {
 public:
  ViewClass() = default;  // stands for no class
  template <class View, class... Args>
  static ViewClass of(const Args&... args) {
    ViewClass made;
    made.make_ = [args...] { return std::make_shared<View>(args...); };
    made.type_ = typeid(View);
    return made;
  }

  // Gives a class of views a name, such as "MyClientView". Other modules create the view by this name, for example for
  // a tab of the main screen.
  static void registerName(const QString& name, const ViewClass& viewClass) { names()[name] = viewClass; }
  // Returns an empty ViewClass if the name is not registered.
  static ViewClass byName(const QString& name) { return names().value(name); }

  std::shared_ptr<Element> make() const { return make_(); }
  bool isClassOf(const Element& view) const { return type_ == typeid(view); }
  explicit operator bool() const { return bool(make_); }

 private:
  static QHash<QString, ViewClass>& names() {
    static QHash<QString, ViewClass> all;
    return all;
  }

  std::function<std::shared_ptr<Element>()> make_;
  std::type_index type_ = typeid(void);
};

}  // namespace velmora
