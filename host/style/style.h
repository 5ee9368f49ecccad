#pragma once

#include <QColor>
#include <QProxyStyle>

namespace host {

/// The colours of controls in every state.
namespace tone {
inline constexpr QRgb ink = 0xff1f2a37, soft_ink = 0xff5b6778, faint_ink = 0xff9aa5b4;
inline constexpr QRgb edge = 0xffc3ccd9, edge_hover = 0xff8fa6cc;
inline constexpr QRgb accent = 0xff2f6fde, accent_hover = 0xff4a84ea, accent_pressed = 0xff2459b8;
inline constexpr QRgb accent_tint = 0xffe8f0fd, pressed_tint = 0xffd3e2fa;
inline constexpr QRgb surface = 0xfffafbfd, disabled_surface = 0xfff3f5f8, face = 0xffeef1f5;
}  // namespace tone

/// How all controls look: flat, thin edges, one accent colour, inner margins as small as the layouts need.
class calm_style : public QProxyStyle {
public:
    calm_style();

    void polish(QPalette& palette) override;
    void polish(QWidget* widget) override;
    using QProxyStyle::polish;
    void drawPrimitive(PrimitiveElement element, const QStyleOption* option, QPainter* painter,
                       const QWidget* widget) const override;
    void drawControl(ControlElement element, const QStyleOption* option, QPainter* painter,
                     const QWidget* widget) const override;
    void drawComplexControl(ComplexControl control, const QStyleOptionComplex* option, QPainter* painter,
                            const QWidget* widget) const override;
    QRect subControlRect(ComplexControl control, const QStyleOptionComplex* option, SubControl part,
                         const QWidget* widget) const override;
    QRect subElementRect(SubElement element, const QStyleOption* option, const QWidget* widget) const override;
    QPixmap standardPixmap(StandardPixmap picture, const QStyleOption* option, const QWidget* widget) const override;
    QIcon standardIcon(StandardPixmap picture, const QStyleOption* option, const QWidget* widget) const override;
    int pixelMetric(PixelMetric metric, const QStyleOption* option, const QWidget* widget) const override;
    int styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                  QStyleHintReturn* data) const override;
};

/// The property of a scroll bar that shows small arrows; without it the thumb has the whole length.
inline constexpr const char* arrows_at_ends = "arrows";

/// The thin edge of an edit, button or box.
void draw_edge(QPainter& painter, const QRect& box, QColor colour, double radius = 3);
void draw_check_mark(QPainter& painter, const QRect& box, bool checked, bool enabled, bool hover);
void draw_radio_mark(QPainter& painter, const QRect& box, bool checked, bool enabled, bool hover);
/// A disc with a letter: information, warning, error, question.
enum class sign { information, warning, error, question };
void draw_sign(QPainter& painter, const QRect& disc, sign sign);
/// A small arrow in the middle of the box; it points downward and may be turned, in degrees.
void draw_arrow(QPainter& painter, const QRect& box, QColor colour, int turned = 0);

}  // namespace host
