/*
 * Registers bean configurations, creates beans from them on demand, and routes events and requests
 * to those beans. Configuration::init() fills the static tables and must run before a bean is
 * asked for: getBean() takes a bean's configuration from them, and deliver() an event's listeners.
 * Delivering an event therefore also creates the beans that listen to it. The created beans belong
 * to a Framework, whereas the tables and the listeners added with addListener() are statics,
 * independent of any instance.
 */
#include "mvc/Framework.h"

#include <cxxabi.h>

#include "mvc/Configuration.h"

namespace velmora {
namespace {

Framework* instance = nullptr;

QString text(const char16_t* constant) {
  return QString::fromUtf16(constant);
}

QString plainName(const char* mangled) {
  int status = 0;
  // __cxa_demangle() allocates its result with malloc(), so free() must release it.
  const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(mangled, nullptr, nullptr, &status), std::free);
  return status == 0 ? QString::fromUtf8(name.get()) : QString::fromUtf8(mangled);
}

QString classOf(const BeanBase& bean) {
  return plainName(typeid(bean).name());
}

struct Tables {
  QHash<QString, std::shared_ptr<const BeanConfig>> configs;
  QHash<QString, std::vector<BusListener>> listeners;
};

Tables& tables() {
  static Tables tables;
  return tables;
}

// The listeners added with Framework::listen(), by event name. This must be a std::map, which never moves its entries:
// a listener that is being called may add a listener for another event.
std::map<QString, Callbacks<const Args&>>& listening() {
  static std::map<QString, Callbacks<const Args&>> all;
  return all;
}

}  // namespace

void Configuration::init() {
  for (const auto& entry : entries_) {
    if (entry->pid.isEmpty())
      throw MVCError(text(MVCError::CONFIG_ID_ERROR) + " 错误配置clazz：" + plainName(entry->className));
    if (tables().configs.contains(entry->pid))
      throw MVCError(text(MVCError::CONFIG_ID_ERROR) + "  重复配置id：" + entry->pid);
    for (BusListener& listener : entry->listeners) {
      listener.targetId = entry->pid;
      if (listener.type.isEmpty()) throw MVCError(text(MVCError::CONFIG_LISTENRE_TYPE_ERROR) + " id=" + entry->pid);
      auto& all = tables().listeners[listener.type];
      // The bean and the handler identify a listener. The priority is not compared, so a repeated
      // listener keeps the place of the first.
      const bool there = std::any_of(all.begin(), all.end(), [&](const BusListener& other) {
        return other.targetId == listener.targetId && other.handler == listener.handler;
      });
      if (there) continue;
      // Inserting before the first higher number keeps the list sorted, and equal priorities in
      // order of registration: a 5 added to 1, 5, 9 goes between 5 and 9.
      const auto after = std::find_if(all.begin(), all.end(),
                                      [&](const BusListener& other) { return other.priority > listener.priority; });
      all.insert(after, listener);
    }
    tables().configs.insert(entry->pid, entry);
  }
}

// The pointer leads into the static table. Do not keep it, since a later init() or resetForTest()
// may invalidate it.
const std::vector<BusListener>* Configuration::getListeners(const QString& type) {
  const auto found = tables().listeners.constFind(type);
  return found == tables().listeners.constEnd() ? nullptr : &*found;
}

std::shared_ptr<const BeanConfig> Configuration::getConfig(const QString& id) {
  return tables().configs.value(id);
}

QStringList Configuration::ids() {
  return tables().configs.keys();
}

// Leaves the listeners added with listen() and the beans of a Framework in place.
void Configuration::resetForTest() {
  tables() = {};
}

void Configuration::wrongType(const BeanBase& bean, const QString& ref) {
  throw MVCError(text(MVCError::PROPERTY_NOTFOUND_ERROR) + "模型：" + bean.beanPid + "，不存在属性：" + ref);
}

void Configuration::wrongArguments(const BeanBase& bean, const Args& args) {
  throw MVCError(text(MVCError::ARGUMENT_ERROR) + " bean=" + classOf(bean) + ",该方法需要" +
                 QString::number(args.count()) + "个参数");
}

Framework::Framework() {
  if (instance) throw MVCError("MVC框架被重复初始化");
  instance = this;
}

Framework::~Framework() {
  if (instance == this) instance = nullptr;
}

Framework& Framework::getInstance() {
  if (!instance) new Framework;  // the constructor sets `instance`; the object is never deleted
  return *instance;
}

void Framework::deliver(const QString& type, const Args& args) {
  const std::vector<BusListener>* listeners = Configuration::getListeners(type);
  for (size_t i = 0; listeners && i < listeners->size(); ++i) {
    // This reference keeps the bean alive during the call, even if its handler removes it from the
    // container.
    const auto bean = getBean((*listeners)[i].targetId);
    (*listeners)[i].call(*bean, type, args);
  }
  if (const auto screens = listening().find(type); screens != listening().end()) screens->second.call(args);
}

Subscription Framework::addListener(const QString& type, std::function<void(const Args&)> listener) {
  return listening()[type].add(std::move(listener));
}

std::shared_ptr<HandleController> Framework::getControllerById(const QString& id, bool create) {
  if (!create && !beans_.contains(id)) return nullptr;
  return std::dynamic_pointer_cast<HandleController>(getBean(id));
}

// Whoever still holds the bean keeps the old object, while the next getBean() creates a new one.
void Framework::removeBean(const QString& id) {
  beans_.remove(id);
}

// The order of creation matters: a constructor cannot use `framework` or `beanPid` yet, and
// onCreated() runs before the referenced beans are stored. A bean enters `beans_` only when
// complete, so a cycle is caught through `inCreation_` and never yields a half-filled bean.
std::shared_ptr<BeanBase> Framework::getBean(const QString& id) {
  if (const auto found = beans_.constFind(id); found != beans_.constEnd()) return *found;
  const auto config = Configuration::getConfig(id);
  if (!config) throw MVCError(text(MVCError::NOT_FONUD_ERROR) + "：" + id);
  if (inCreation_.contains(id)) throw MVCError(text(MVCError::OVER_ERROR) + "：" + (inCreation_ << id).join(" -> "));

  inCreation_.append(id);
  // Cuts the list back to its earlier length instead of removing one entry, because the cycle
  // error appends an id too. For A -> B -> A, the list holds three ids at the throw; B's guard
  // leaves one, A's none.
  const auto done = qScopeGuard([this, depth = inCreation_.size() - 1] { inCreation_.resize(depth); });
  std::shared_ptr<BeanBase> bean;
  try {
    bean = config->make();
    bean->framework = this;
    bean->beanPid = id;
    bean->onCreated();
  } catch (const std::exception& error) {
    throw MVCError(text(MVCError::CREATE_BEAN_ERROR) + " clazz=" + plainName(config->className) +
                   " INFO:" + QString::fromUtf8(error.what()));
  }
  // Outside the try block, so that an error from a referenced bean is not wrapped again at each
  // level.
  for (const auto& property : config->properties) property.put(*bean, getBean(property.ref));
  beans_.insert(id, bean);
  return bean;
}

void BeanBase::destory() {
  framework->removeBean(beanPid);
}

void BroadcastBean::broadcastHandle(const QString&, const Args&) {}

void HandleBean::reqHandler(const HandleTokenPtr& token) {
  const int code = reqFilter(token);
  // A refused request is answered here with the filter's code, and no handler sees it.
  if (code != ResultCode::SUCCESS) return token->result(Failure{code});
  if (const auto handler = handlers_.constFind(token->eventType); handler != handlers_.cend()) return (*handler)(token);
  req(token);
}

// Reached from reqHandler() if the request's name has no handler. The token is not answered here;
// the caller receives the exception.
void HandleBean::req(const HandleTokenPtr& token) {
  throw MVCError("nobody serves " + token->eventType);
}

void HandleController::broadcastToView(const QString& type, const Args& args) {
  // The controller does not keep its view alive. Once the view is gone, events for it are dropped
  // silently.
  if (const auto held = view.lock()) held->push(type, args);
}

void HandleController::destory() {
  HandleBean::destory();
  view.reset();
}

}  // namespace velmora
