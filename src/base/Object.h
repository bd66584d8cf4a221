// Shared objects. Windows, controls, record sets and the like are made with Make and held by Ref; whoever holds one
// keeps it alive, also after it was closed. Using an empty Ref raises NilObjectException instead of crashing.
//
//   Ref<AccountWindow> window = Make<AccountWindow>(accountId);
//   window->ShowModal();
#pragma once

#include "base/Exceptions.h"

class Object : public std::enable_shared_from_this<Object> {
 public:
  Object() = default;
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object() = default;

  // Called by Make as soon as the object is complete and shared. Windows run their steps of creation here.
  virtual void Made() {}

  // The name of the object's own class, with its namespace: "Data::Database".
  QString ClassName() const { return ClassNameOf(typeid(*this)); }
};

template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(std::shared_ptr<T> object) : mObject(std::move(object)) {}
  template <class U>
  requires std::convertible_to<U*, T*> Ref(const Ref<U>& other) : mObject(other.Shared()) {}
  // A new holder of an object that somebody already holds; empty for null.
  template <class U>
  requires std::convertible_to<U*, T*>
  explicit Ref(U* object) {
    if (object) mObject = std::shared_ptr<T>(object->shared_from_this(), static_cast<T*>(object));
  }

  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!mObject) throw NilObjectException();
    return *mObject;
  }
  T* Get() const { return mObject.get(); }
  const std::shared_ptr<T>& Shared() const { return mObject; }
  explicit operator bool() const { return mObject != nullptr; }

  // The same object as another class, empty when it is none.
  template <class U>
  Ref<U> As() const {
    return Ref<U>(std::dynamic_pointer_cast<U>(mObject));
  }

  template <class U>
  bool operator==(const Ref<U>& other) const {
    return mObject == other.Shared();
  }
  bool operator==(const T* other) const { return mObject.get() == other; }
  bool operator==(std::nullptr_t) const { return mObject == nullptr; }

 private:
  std::shared_ptr<T> mObject;
};

template <class T, class... Arguments>
Ref<T> Make(Arguments&&... arguments) {
  auto object = std::make_shared<T>(std::forward<Arguments>(arguments)...);
  object->Made();
  return Ref<T>(std::move(object));
}

// Whether an object is of a class or of one derived from it. IsA<PopupMenu>(combo) is true.
template <class T, class U>
bool IsA(const U* object) {
  return dynamic_cast<const T*>(object) != nullptr;
}
