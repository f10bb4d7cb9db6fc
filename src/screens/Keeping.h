#pragma once

#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>

#include "runtime/Clock.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/component/Leaving.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

struct KeptCopy {
  QString key_;
  bool isStored_ = false;  // what it is about, which he may change elsewhere, too

  // It goes as it is, without what he has begun in its pickers.
  void forgetPicked() const {
    QStringList begun;
    for (const KeyValueRow& copy : CustomKeyValueProxy::getInstance().selectAll("half_written_" + key_ + ' '))
      begun += copy.key;
    if (!begun.isEmpty()) CustomKeyValueProxy::getInstance().deleteInfos(begun);
  }
};

// A form that makes no draft. What he has written is on the disk before the app goes out of sight; if that ends there,
// it stands in the form when he opens it again. The copy stays until he has saved, sent or thrown that away; so what is
// refused after he has left stands there, too.
template <class Base>
class Keeping : public Base, public KeptCopy {
 public:
  bool keepUnsaved() override {
    // What is being saved may be refused yet.
    const bool isOnItsWay = !key_.isEmpty() && (this->busy() || !goesOn().isEmpty());
    if (this->leaveQuestion().isEmpty() && !isOnItsWay) {
      forgetKept();
      return true;
    }
    const QByteArray words = QJsonDocument(QJsonArray::fromStringList(unsaved())).toJson(QJsonDocument::Compact);
    if (key_.isEmpty() || !CustomKeyValueProxy::getInstance().insert(key_, words)) return false;
    isKept_ = outlasts_ = true;
    callLater(0, this->bound([this] { outlasts_ = false; }));
    return true;
  }
  void askToLeave(std::function<void()> go) override {
    Base::askToLeave([this, go = std::move(go)] {
      letGo();
      go();
    });
  }
  void destroy() override {
    if (!outlasts_) letGo();
    Base::destroy();
  }
  // The form has done its work, and the app may end before it has gone.
  void close() {
    if (!outlasts_) forgetKept();
    forgetPicked();
    Base::close();
  }

 protected:
  using Base::Base;

  // With its work undone: what he has written stands there when he opens it again. What cannot be kept stays open.
  void closeUndone() {
    if (!keepUnsaved()) return;
    isKept_ = false;
    Base::close();
  }

  // See Errands. A part of the form may have sent it.
  virtual QString goesOn(const std::function<void()>& then = {}) { return this->errands().goesOn(then); }
  // What he has written. Of something stored that is only what he has touched.
  virtual QStringList unsaved() const = 0;
  // The same from an app that has ended, once the form can take it; empty without any. The name says which form it is,
  // and what that is about.
  QStringList takeKept(const QString& name) {
    key_ = "half_written_" + name;
    const QString kept = CustomKeyValueProxy::getInstance().select(key_);
    isKept_ = !kept.isNull();
    return QJsonDocument::fromJson(kept.toUtf8()).toVariant().toStringList();
  }
  // The same for a picker: what he has begun there belongs to the form that opens it, and of something stored to what
  // was given.
  QStringList takeKeptFor(const QString& name, const QString& given = {}) {
    const auto* const form = dynamic_cast<const KeptCopy*>(ViewNavigator::instance().currentView().get());
    return takeKept((form ? form->key_ : "") + ' ' + name + (form && form->isStored_ ? ' ' + given : ""));
  }
  // The form that takes the answer has it on the disk before this one's copy goes.
  void closeAfter(const std::function<void()>& answer) {
    Base::closeAfter([&] {
      answer();
      if (isKept_) leaving::keepUnsaved();
    });
  }
  // He leaves. What is on its way may be refused yet.
  void letGo() {
    if (goesOn().isEmpty() || !Keeping::keepUnsaved()) return forgetKept();
    isKept_ = false;
    const auto stored = [key = key_] { return CustomKeyValueProxy::getInstance().select(key); };
    goesOn([stored, key = key_, sent = stored()] {
      if (stored() == sent) CustomKeyValueProxy::getInstance().deleteInfo(key);
    });
  }
  // It has arrived.
  void forgetKept() {
    if (std::exchange(isKept_, false)) CustomKeyValueProxy::getInstance().deleteInfo(key_);
  }

 private:
  bool isKept_ = false;
  bool outlasts_ = false;  // who closes the form right after that, does so because he has to go
};

}  // namespace velmora
