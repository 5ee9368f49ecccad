#pragma once

#include <QInputMethodEvent>

namespace host {

/// What an input method composes in the box that has the keyboard.
class composed_text {
public:
    /// Notes what comes from it. False for a word that was deleted before the last key or click: Qt's plug-in for
    /// ibus hands it over once more when the box loses the keyboard.
    bool is_meant(const QInputMethodEvent& text);
    /// Another key or a click has come.
    void go_on();
    /// What the box shows underlined.
    const QString& shown() const { return shown_; }

private:
    QString shown_, deleted_, long_deleted_;
};

}  // namespace host
