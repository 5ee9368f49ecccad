#pragma once

#include <type_traits>
#include <utility>
#include <vector>

#include "host/object/object.h"

namespace host {

/// What all events have in common, whatever their arguments: an object finds and runs them by their names.
class event_base {
public:
    event_base(object& owner, const char* name) : owner_{owner}, name_{name}, next_{owner.events_} {
        owner.events_ = this;
    }
    virtual ~event_base() = default;
    event_base(const event_base&) = delete;
    event_base& operator=(const event_base&) = delete;

    const char* name() const { return name_; }
    /// Runs the event with default arguments.
    virtual long run_plain() = 0;
    /// Adds a script without arguments.
    virtual void extend_plain(std::function<void()> script) = 0;

protected:
    object& owner_;

private:
    friend class object;
    const char* name_;
    event_base* next_;
};

/// An event is a chain of scripts: first those of the ancestor class, then those of the derived class, unless it has
/// replaced them.
///
/// Calling an event is what a click does; scripts and tests do the same. A script takes the event's arguments or none,
/// and returns a number or nothing. The last number is the result; 0 lets the standard handling go on.
template <class... Args>
class event final : public event_base {
public:
    using event_base::event_base;

    /// Adds a script that runs after those already there.
    template <class F>
    void extend(F&& script) {
        own_chain().push_back(wrap(std::forward<F>(script)));
    }
    /// Drops the scripts already there.
    template <class F>
    void replace(F&& script) {
        chain_.reset();
        extend(std::forward<F>(script));
    }
    bool scripted() const { return chain_ != nullptr; }

    long operator()(Args... args) {
        return chain_ ? run_script([&] { return run(args...); }) : 0;
    }
    /// Runs after the current event has returned.
    void post(Args... args) {
        owner_.post([this, args...] { (*this)(args...); });
    }
    long run_plain() override { return (*this)(std::decay_t<Args>{}...); }
    void extend_plain(std::function<void()> script) override { extend(std::move(script)); }

private:
    using script = std::function<void(long&, Args...)>;

    long run(Args... args) {
        // A script may add scripts or close its own window: only those run that were there at the start.
        const auto chain = chain_;
        long result = 0;
        for (const auto& script : *chain) script(result, args...);
        return result;
    }
    /// The chain to change: a copy while the event is running.
    std::vector<script>& own_chain() {
        if (!chain_)
            chain_ = std::make_shared<std::vector<script>>();
        else if (chain_.use_count() > 1)
            chain_ = std::make_shared<std::vector<script>>(*chain_);
        return *chain_;
    }

    template <class F>
    static script wrap(F f) {
        if constexpr (std::is_invocable_v<F&, Args...>) {
            if constexpr (std::is_void_v<std::invoke_result_t<F&, Args...>>)
                return [f](long&, Args... args) mutable { f(args...); };
            else
                return [f](long& result, Args... args) mutable { result = f(args...); };
        } else {
            if constexpr (std::is_void_v<std::invoke_result_t<F&>>)
                return [f](long&, Args...) mutable { f(); };
            else
                return [f](long& result, Args...) mutable { result = f(); };
        }
    }

    std::shared_ptr<std::vector<script>> chain_;
};

}  // namespace host
