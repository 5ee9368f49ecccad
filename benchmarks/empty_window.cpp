#include <QLabel>

#include "benchmarks/first_picture.h"

/// The least that a program with Qt needs: a window with one line of text.
int main(int argc, char** argv) {
    QApplication application{argc, argv};
    const first_picture picture;
    QLabel line{"登录系统"};
    QFont font{"Noto Sans CJK SC"};
    font.setPixelSize(13);
    line.setFont(font);
    line.show();
    return QApplication::exec();
}
