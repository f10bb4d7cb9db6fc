/*
 * Defines the framework's exception and the fixed beginnings of its messages. The code that throws
 * converts a constant with QString::fromUtf16(), which relies on the terminating zero, and usually
 * appends details such as an id or a class name.
 */
#pragma once

#include "runtime/Guard.h"

namespace velmora {

// A wrong configuration of the framework, or a wrong use of it. Its texts are for developers.
class MVCError : public Error {
 public:
  static constexpr char16_t PARAMETER_ERROR[] = u"参数错误";
  // Covers both an empty id and a duplicate one; the text appended by Configuration::init() tells
  // them apart.
  static constexpr char16_t CONFIG_ID_ERROR[] = u"ID配置错误";
  static constexpr char16_t CONFIG_CLAZZ_ERROR[] = u"CLAZZ配置错误";
  static constexpr char16_t CONFIG_LISTENRE_TYPE_ERROR[] = u"LISTENRE TYPE配置不允许为空";
  static constexpr char16_t CONFIG_LISTENRE_HANDLER_ERROR[] = u"LISTENRE HANDLER配置不允许为空";
  static constexpr char16_t CONFIG_PROPERTY_NAME_ERROR[] = u"PROPERTY NAME配置不允许为空";
  static constexpr char16_t CONFIG_PROPERTY_REF_ERROR[] = u"PROPERTY REF配置不允许为空";
  static constexpr char16_t CONFIG_HANDLER_NOTEXIST[] = u"handler 不存在";
  static constexpr char16_t CREATE_BEAN_ERROR[] = u"创建类实例错误";
  static constexpr char16_t NOT_FONUD_ERROR[] = u"没有找到对应的实例";
  // Followed by the chain of ids that closes the cycle, such as A -> B -> A.
  static constexpr char16_t OVER_ERROR[] = u"依赖注入可能出现死循环";
  static constexpr char16_t PROPERTY_NOTFOUND_ERROR[] = u"依赖注入的属性名称可能未定义";
  static constexpr char16_t ARGUMENT_ERROR[] = u"传入侦听器的接口参数不正确";

  explicit MVCError(const QString& text = {}, int id = 0) : Error(text), id_(id) {}
  int id() const { return id_; }

 private:
  int id_;
};

}  // namespace velmora
