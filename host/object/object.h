#pragma once

#include <QStringView>
#include <functional>
#include <memory>
#include <vector>

namespace host {

class event_base;

/// The base of windows, controls, menu items and everything else with events. An object counts as dead from the moment
/// it is closed (`retire`), though it is freed only when the outermost event has returned (`free_later`).
class object {
public:
    object() = default;
    virtual ~object();
    object(const object&) = delete;
    object& operator=(const object&) = delete;

    /// Runs the event of this name now; returns 0 when there is none, or it has no script.
    long trigger(QStringView event);
    /// The same with parameters that the event reads from `message()`.
    long trigger(QStringView event, long word, long parameter);
    long trigger(QStringView event, long word, const QString& text);
    /// Runs a function after the current event has returned, in order of posting; skipped when this object is dead by
    /// then.
    void post(std::function<void()> function);
    void post(QStringView event);

    bool alive() const { return !life_ || *life_; }
    /// For the gallery, which shows each event that runs.
    std::vector<event_base*> events() const;

protected:
    /// From now on no reference finds the object alive.
    void retire();

private:
    friend class event_base;
    template <class T>
    friend class ref;
    std::shared_ptr<bool> life() const;
    long trigger_with(QStringView event, long word, long parameter, const QString& text);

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
    template <class U>
        requires std::is_convertible_v<U*, T*>
    ref(const ref<U>& other) : target_{other.get()}, life_{other.life_} {}

    bool is_null() const { return !life_; }
    explicit operator bool() const { return life_ && *life_; }
    T* get() const { return *this ? target_ : nullptr; }
    /// Throws a script_error when the object is null or dead.
    T& operator*() const;
    T* operator->() const { return &**this; }

    /// Whether both refer to the same living object, or neither to any.
    friend bool operator==(const ref& a, const ref& b) { return a.get() == b.get(); }

private:
    template <class U>
    friend class ref;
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

// Events run nested and at once. What was posted runs afterwards, from Qt's event loop: also from the loop of an open
// modal window or message box.

/// Runs a function after the current event has returned, in one order with what objects post. Any thread may call it.
void run_later(std::function<void()> function);
/// Runs everything that is posted, and frees closed objects if no event is running: what the event loop does by itself.
void run_posted();
/// Keeps a closed object until the outermost event has returned, then frees it.
void free_later(std::unique_ptr<object> closed);

/// `report` is called after the running event has returned, when an error has ended a script; the windows show a
/// message box. Each error is also printed to stderr; those that happen before `report` is done are only printed.
void set_error_report(std::function<void(const QString& text)> report);

/// An event is running as long as one of these exists. Errors end at the first one of each event loop.
class event_scope {
public:
    event_scope();
    ~event_scope();
    event_scope(const event_scope&) = delete;
    event_scope& operator=(const event_scope&) = delete;

    /// Whether Qt has called this event, not another event.
    bool outermost() const { return outermost_; }

private:
    int outer_level_;
    bool outermost_;
};

/// Reports the exception being handled, if it is a std::exception; throws any other on.
void report_error();

/// Runs a script. An error goes on to the script that called it, and ends here with a report when there is none.
/// Returns the script's number, or 0.
template <class Script>
long run_script(Script&& script) {
    const event_scope running;
    try {
        if constexpr (!std::is_void_v<std::invoke_result_t<Script&>>)
            return script();
        script();
    } catch (...) {
        if (!running.outermost())
            throw;
        report_error();
    }
    return 0;
}

/// Runs a script from an event handler or a slot of Qt. An exception must not pass through Qt, whose state it would
/// spoil: it ends here with a report, also when another script is waiting for this one.
template <class Script>
long dispatch(Script&& script) {
    try {
        return run_script(script);
    } catch (...) {
        report_error();
        return 0;
    }
}

}  // namespace host
