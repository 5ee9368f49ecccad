/*
 * A paint device that draws nothing but keeps each text with its place, so that a test can check
 * what was printed. QPainter asks the device for its engine, whose drawTextItem() collects the
 * texts that texts() and lines() then give out.
 */
#pragma once

#include <QPaintDevice>
#include <QPaintEngine>
#include <QRectF>
#include <QStringList>
#include <vector>

/// Paper that remembers what is written on it, and where.
class drawn_texts final : public QPaintDevice {
public:
    struct text {
        QString text;
        QRectF place;
    };

    drawn_texts(QSizeF size, int dots_per_inch) : size_{size.toSize()}, dots_per_inch_{dots_per_inch} {}

    const std::vector<text>& texts() const { return engine_.texts; }
    /// The texts line by line, from the top, with spaces between them.
    QStringList lines() const;

    QPaintEngine* paintEngine() const override { return &engine_; }

protected:
    int metric(PaintDeviceMetric metric) const override;

private:
    struct engine final : QPaintEngine {
        engine() : QPaintEngine{AllFeatures} {}
        bool begin(QPaintDevice*) override { return true; }
        bool end() override { return true; }
        void updateState(const QPaintEngineState&) override {}
        void drawPixmap(const QRectF&, const QPixmap&, const QRectF&) override {}
        void drawPolygon(const QPointF*, int, PolygonDrawMode) override {}
        void drawPath(const QPainterPath&) override {}
        void drawTextItem(const QPointF& at, const QTextItem& item) override {
            // `at` lies on the baseline, so the place ends there and its bottom() is the same for
            // large and small print on one line, which lines() relies on.
            texts.push_back({item.text(), {at.x(), at.y() - item.ascent(), item.width(), item.ascent()}});
        }
        Type type() const override { return User; }
        std::vector<text> texts;
    };
    // Mutable because paintEngine() is const but has to hand out an engine that can be changed.
    mutable engine engine_;
    QSize size_;
    int dots_per_inch_;
};
