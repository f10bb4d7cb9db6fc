#pragma once

namespace velmora {

// Something that can be destroyed once. A widget that is destroyed also destroys its direct children that implement
// this.
class IDestroyable {
 public:
  virtual ~IDestroyable() = default;
  virtual void destroy() = 0;
  virtual bool destroyed() const = 0;
};

class Destroyable : public IDestroyable {
 public:
  void destroy() override { _isDestroyed = true; }
  bool destroyed() const override { return _isDestroyed; }

 protected:
  bool _isDestroyed = false;
};

}  // namespace velmora
