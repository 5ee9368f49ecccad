#pragma once

#include <QObject>
#include <QWidget>

namespace host {

/// Shuts the program's other windows off while a message stands, and keeps what is typed. The toolkit's own modal
/// windows lose the keys that still go to the window before.
class type_ahead : private QObject {
public:
    explicit type_ahead(QWidget& message);
    const QString& text() const { return text_; }

private:
    bool eventFilter(QObject* receiver, QEvent* event) override;
    bool keep(const QKeyEvent& key);

    QWidget& message_;
    QString text_;
};

}  // namespace host
