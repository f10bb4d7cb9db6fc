#pragma once

#include "sql/proxy/CustomKeyValueProxy.h"

namespace velmora {

// A new text that takes the merchant minutes. What stands in its field when he leaves, by whatever way, stands there
// when he opens it again, until that very text has arrived:
//
//   bool keepUnsaved() override { return FEEDBACK.keep(area_->text()); }  // the form
//   .then([](const QString& text, Nothing) { FEEDBACK.arrived(text); })   // the change that sends it
class UnsavedText {
 public:
  explicit UnsavedText(const QString& name) : key_("long_text_" + name) {}

  QString kept() const { return CustomKeyValueProxy::getInstance().select(key_); }
  // An empty one is none. False on a full disk.
  bool keep(const QString& text) const {
    CustomKeyValueProxy& texts = CustomKeyValueProxy::getInstance();
    return text == kept() || (text.isEmpty() ? texts.deleteInfo(key_) : texts.insert(key_, text));
  }
  void arrived(const QString& text) const {
    if (text == kept()) keep({});
  }

 private:
  QString key_;
};

}  // namespace velmora
