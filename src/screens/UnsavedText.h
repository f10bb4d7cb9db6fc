#pragma once

#include "sql/proxy/CustomKeyValueProxy.h"

namespace velmora {

// A long text that the merchant has written, but not sent yet. It is stored when they leave the screen. When it has
// reached the server, it is deleted, unless the merchant has changed it since. keep() stores what is in the field, so
// the form must show the stored text when it opens, and clear the field when its text was sent:
//
//   area_->setText(FEEDBACK.kept());                                      // the form, when it opens
//   hear(SEND, [this](const QString& sent, Nothing) {                     // the form
//     if (area_->text() == sent) area_->setText({});
//   });
//   bool keepUnsaved() override { return FEEDBACK.keep(area_->text()); }  // the form
//   .then([](const QString& text, Nothing) { FEEDBACK.arrived(text); })   // the change that sends it
class UnsavedText {
 public:
  explicit UnsavedText(const QString& name) : key_("long_text_" + name) {}

  QString kept() const { return CustomKeyValueProxy::getInstance().select(key_); }
  // Stores the text; an empty one deletes what was stored. Returns false if the disk is full.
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
