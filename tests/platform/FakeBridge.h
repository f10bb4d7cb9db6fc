#pragma once

#include "platform/DeviceHint.h"
#include "platform/NativeBridge.h"
#include "platform/ShareKit.h"
#include "runtime/Guard.h"

namespace velmora {

// A fake phone. Records calls as "context.function(arguments)", and answers with the values that a test has set.
class FakeBridge : public NativeBridge {
 public:
  struct Phone {
    QStringList calls;
    QMap<QString, QVariant> answers;         // by function name; the text "throw" as an answer makes the call throw
    QMap<QString, NativeContext*> contexts;  // the last context of each type
    std::vector<QVariantList> arguments;     // of each call to a context, oldest first
    bool hasExtension = true;
    std::shared_ptr<NativeGeolocation> sensor;
    std::shared_ptr<IShareKit> kit;
    std::function<void(const QString&)> pushToken;

    void tell(const QString& context, const QString& code, const QString& level = {}) {
      contexts.value(context)->status.call(code, level);
    }
  };

  // Shared, because services that have called the phone keep a pointer to it, and live as long as the process.
  using PhonePtr = std::shared_ptr<Phone>;

  // Installs the fake phone for as long as this object lives.
  class Installed {
   public:
    Installed() { NativeBridge::install(std::make_unique<FakeBridge>(phone)); }
    ~Installed() { NativeBridge::install(nullptr); }
    Phone* operator->() { return phone.get(); }
    QStringList takeCalls() {
      phone->arguments.clear();
      return std::exchange(phone->calls, {});
    }

   private:
    const PhonePtr phone = std::make_shared<Phone>();
  };

  explicit FakeBridge(PhonePtr phone) : phone_(std::move(phone)) {}

  std::shared_ptr<NativeContext> createContext(const QString& extensionId, const QString& type) override {
    if (!phone_->hasExtension) return nullptr;
    auto context = std::make_shared<Context>(phone_, type.isEmpty() ? extensionId : type);
    phone_->contexts[context->name] = context.get();
    return context;
  }
  std::shared_ptr<NativeGeolocation> geolocation() override { return phone_->sensor; }
  std::shared_ptr<IShareKit> shareKit() override { return phone_->kit; }
  void subscribePush(const QStringList& styles, std::function<void(const QString&)> token) override {
    phone_->calls.append("push(" + styles.join(',') + ")");
    phone_->pushToken = std::move(token);
  }

 private:
  struct Context : NativeContext {
    Context(PhonePtr phone, QString name) : phone(std::move(phone)), name(std::move(name)) {}
    QVariant call(const QString& function, const QVariantList& arguments) override {
      QStringList texts;
      for (const QVariant& one : arguments) texts.append(one.toString());
      phone->calls.append(name + "." + function + "(" + texts.join(',') + ")");
      phone->arguments.push_back(arguments);
      const QVariant answer = phone->answers.value(function);
      if (answer == "throw") throw Error("the phone is angry");
      return answer;
    }
    const PhonePtr phone;
    QString name;
  };
  const PhonePtr phone_;
};

// Records the hints that the user sees while this object lives.
struct Hints {
  QStringList texts, done, toNote;
  Subscription subscription = DeviceHint::onHint([this](const QString& text, DeviceHint::Kind kind) {
    texts.append(text);
    if (kind == DeviceHint::DONE) done.append(text);
    if (kind == DeviceHint::TO_NOTE) toNote.append(text);
  });
};

}  // namespace velmora
