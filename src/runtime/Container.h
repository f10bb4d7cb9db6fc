#pragma once

#include "runtime/Element.h"
#include "runtime/Layout.h"

namespace velmora {

// An element whose children are placed by a layout: a ConstraintLayout, unless another one is set.
class Container : public Element {
 public:
  Container() : Container(std::make_unique<ConstraintLayout>()) {}
  explicit Container(std::unique_ptr<Layout> layout) : layout_(std::move(layout)) {}

  void addElement(const std::shared_ptr<Element>& element) { addChild(element); }
  void addElementAt(const std::shared_ptr<Element>& element, int index) { addChildAt(element, index); }
  void removeElement(const Element* element) { removeChild(element); }
  void removeAllElements();

  Layout& layout() { return *layout_; }
  void setLayout(std::unique_ptr<Layout> layout);

 protected:
  void measure() override;
  void updateDisplayList(double width, double height) override;

 private:
  std::unique_ptr<Layout> layout_;
};

}  // namespace velmora
