#pragma once

#include <QInputMethodEvent>

namespace host {

/// What an input method composes in the box that has the keyboard.
class composed_text {
public:
    /// Notes what the input method sends. False for a word that was deleted before the last key or click: Qt's plug-in
    /// for ibus sends it once more when the box loses the keyboard.
    bool is_meant(const QInputMethodEvent& text);
    /// To be called at each key press and click.
    void go_on();
    /// The text that is still being composed; the box shows it underlined.
    const QString& shown() const { return shown_; }

private:
    QString shown_, deleted_, long_deleted_;
};

}  // namespace host
