#pragma once

#include <QKeyEvent>
#include <QMouseEvent>

namespace host {

/// What is held down now, and the key whose event is running.
class keys_down {
public:
    void note(const QKeyEvent& key);
    void note(const QMouseEvent& mouse);
    /// Releases are not seen while another program has the keyboard.
    void forget();

    bool holds(int code) const;
    int key() const { return key_; }
    void set_key(int code) { key_ = code; }
    /// What the key types; "" for one that types nothing.
    const QString& text() const { return text_; }

private:
    int key_ = 0;
    QString text_ = "";
    Qt::KeyboardModifiers modifiers_;
    Qt::MouseButtons buttons_;
};

}  // namespace host
