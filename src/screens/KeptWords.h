#pragma once

#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>

#include "runtime/Stage.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/core/ApplicationInfo.h"

namespace velmora {

// What he has written in a form that makes no draft. It is on the disk while the app is out of sight; if that ends
// there, it stands in the form when he opens it again.
class KeptWords : public Owner {
 public:
  // Of the form, and of what that is about.
  explicit KeptWords(const QString& name) : key_("half_written_" + name) {
    Stage& stage = *ApplicationInfo::stage();
    stage.addEventListener(Stage::ACTIVATE, listener(this, &KeptWords::onBack));
    // Not each copy is made because he goes: a login elsewhere may leave him his screens.
    stage.addEventListener(TouchEvent::DOWN, listener(this, &KeptWords::onBack), true);
    stage.addEventListener(KeyEvent::KEY_DOWN, listener(this, &KeptWords::onBack), false, INT_MAX);
  }

  // For keepUnsaved().
  bool keep(const QStringList& words) {
    const QByteArray written = QJsonDocument(QJsonArray::fromStringList(words)).toJson(QJsonDocument::Compact);
    return isKept_ = CustomKeyValueProxy::getInstance().insert(key_, written);
  }
  // For the new form; empty without any.
  QStringList take() {
    CustomKeyValueProxy& all = CustomKeyValueProxy::getInstance();
    const QString kept = all.select(key_);
    if (!kept.isNull()) all.deleteInfo(key_);
    return QJsonDocument::fromJson(kept.toUtf8()).toVariant().toStringList();
  }
  // They have arrived, or stand in the form.
  void forget() {
    if (std::exchange(isKept_, false)) CustomKeyValueProxy::getInstance().deleteInfo(key_);
  }

 private:
  void onBack(EventObject&) { forget(); }

  const QString key_;
  bool isKept_ = false;
};

}  // namespace velmora
