#pragma once

#include <QStringView>
#include <functional>
#include <memory>

namespace host {

class event_base;

/// What has events. An object counts as dead from the moment it is closed, though it is freed only when the outermost
/// event has returned.
class object {
public:
    object() = default;
    virtual ~object();
    object(const object&) = delete;
    object& operator=(const object&) = delete;

    /// Runs the event of this name now; an event that does not exist, or has no script, does nothing and gives 0.
    long trigger(QStringView event);
    /// Runs a function after the current event has returned, in order of posting; skipped when this object is dead by then.
    void post(std::function<void()> function);
    void post(QStringView event);

    bool alive() const { return !life_ || *life_; }

protected:
    /// From now on no reference finds the object alive.
    void retire();

private:
    friend class event_base;
    template <class T>
    friend class ref;
    std::shared_ptr<bool> life() const;

    event_base* events_ = nullptr;
    mutable std::shared_ptr<bool> life_;
};

/// A weak reference with three states: null, alive, dead.
template <class T>
class ref {
public:
    ref() = default;
    ref(std::nullptr_t) {}
    ref(T* target) : target_{target}, life_{target ? target->life() : nullptr} {}
    ref(T& target) : ref{&target} {}

    bool is_null() const { return !life_; }
    explicit operator bool() const { return life_ && *life_; }
    T* get() const { return *this ? target_ : nullptr; }
    /// A script_error when nothing living is there.
    T& operator*() const;
    T* operator->() const { return &**this; }

private:
    T* target_ = nullptr;
    std::shared_ptr<bool> life_;
};

[[noreturn]] void throw_null_object();

template <class T>
T& ref<T>::operator*() const {
    if (!*this)
        throw_null_object();
    return *target_;
}

/// Runs what the toolkit or a timer reports: posted calls follow it, closed objects are freed after it, and a
/// script_error ends here with a report. Nested calls run inside the outer one.
long dispatch(const std::function<long()>& handler);
/// Runs everything posted so far; tests and modal loops use it.
void run_posted();

}  // namespace host
