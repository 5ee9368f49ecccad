/*
 * Runs an object's events by name and tracks whether the object is still alive. Parameters travel
 * through the shared message(), which trigger_with fills for one event and then restores. Posted
 * functions and references share the object's life flag, which outlasts the object and so can
 * still tell them that it is dead.
 */
#include "host/object/object.h"

#include <QScopeGuard>

#include "host/object/event.h"
#include "host/object/message.h"

namespace host {

object::~object() {
    retire();
}

long object::trigger(QStringView event) {
    for (auto* it = events_; it; it = it->next_)
        if (event.compare(QLatin1StringView{it->name_}, Qt::CaseInsensitive) == 0)
            return it->run_plain();
    return 0;
}

long object::trigger(QStringView event, long word, long parameter) {
    return trigger_with(event, word, parameter, {});
}

long object::trigger(QStringView event, long word, const QString& text) {
    return trigger_with(event, word, 0, text);
}

long object::trigger_with(QStringView event, long word, long parameter, const QString& text) {
    auto& running = message();
    // Restores also when the event throws. If an event with word 3 triggers one with word 5, it
    // reads 3 again afterwards.
    const auto restore = qScopeGuard([&running, outer_word = running.word_parameter,
                                      outer_long = running.long_parameter, outer_text = running.long_text] {
        running.word_parameter = outer_word;
        running.long_parameter = outer_long;
        running.long_text = outer_text;
    });
    running.word_parameter = word;
    running.long_parameter = parameter;
    running.long_text = text;
    return trigger(event);
}

std::vector<event_base*> object::events() const {
    std::vector<event_base*> all;
    for (auto* it = events_; it; it = it->next_) all.push_back(it);
    return all;
}

void object::post(std::function<void()> function) {
    // The flag is held by value and tested before the call, because the object may be freed by
    // then.
    run_later([life = life(), function = std::move(function)] {
        if (*life)
            function();
    });
}

void object::post(QStringView event) {
    post([this, name = event.toString()] { trigger(name); });
}

void object::retire() {
    // Without a flag the object counts as alive. A dead one needs a flag, so that a reference
    // taken from now on is dead and not null.
    if (life_)
        *life_ = false;
    else
        life_ = std::make_shared<bool>(false);
}

std::shared_ptr<bool> object::life() const {
    // Made when first asked for, so an object that nothing refers to or posts from goes without
    // one.
    if (!life_)
        life_ = std::make_shared<bool>(true);
    return life_;
}

}  // namespace host
