#pragma once

#include <QtCore/QHash>
#include <typeindex>

#include "runtime/Element.h"

namespace velmora {

// A class of views as a value: a holder makes its view when it is first needed, and tells whether it has one.
class ViewClass {
 public:
  ViewClass() = default;  // none
  template <class View, class... Args>
  static ViewClass of(const Args&... args) {
    ViewClass made;
    made.make_ = [args...] { return std::make_shared<View>(args...); };
    made.type_ = typeid(View);
    return made;
  }

  // The classes that stored documents name, such as the list of tabs. A module registers its own before they are used.
  static void registerName(const QString& name, const ViewClass& viewClass) { names()[name] = viewClass; }
  // None when nobody registered the name.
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
