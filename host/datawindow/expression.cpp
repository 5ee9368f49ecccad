/*
 * Compiles the text of an expression into a tree of nodes, which is then evaluated for one record
 * and row at a time. The compiler descends through the grammar with one method for each level of
 * precedence, and a method returns null once an error is noted. A node answers get() with a value
 * and test() with yes, no or unknown; plain nodes derive test() from get(), conditions get() from
 * test(). Null runs through conditions as unknown, and holds() counts it as false. Nodes refer to
 * the scope they were compiled for, so it must outlive the tree.
 */
#include "host/datawindow/expression.h"

#include <algorithm>

#include "host/datawindow/syntax.h"
#include "host/value/text.h"

namespace host {

struct expression::node {
    enum class truth { no, yes, unknown };

    virtual ~node() = default;
    virtual value get(const place& at) const = 0;
    virtual truth test(const place& at) const {
        const auto v = get(at);
        if (v.is_null())
            return truth::unknown;
        // A plain value that is tested counts as true unless it is zero: 0 and 0.00 are no, 5 is
        // yes. Whole numbers are tested without the way through decimal.
        const auto* whole = std::get_if<long long>(&v.data());
        return (whole ? *whole != 0 : v.to_decimal() != 0) ? truth::yes : truth::no;
    }
    virtual bool holds(const place& at) const { return test(at) == truth::yes; }
};

namespace {

using node = expression::node;
using place = expression::place;
using truth = node::truth;
/// Shared, since "between" and "in" read the same operand several times.
using node_ptr = std::shared_ptr<const node>;

struct literal final : node {
    explicit literal(value v) : held{std::move(v)} {}
    value get(const place&) const override { return held; }
    const value held;
};

struct column_node final : node {
    column_node(const expression_scope& scope, int column) : scope{scope}, column{column} {}
    value get(const place& at) const override {
        // Columns are numbered from 1, the vector from 0. Without a record there is no data, so
        // the value is null.
        return at.record == expression::no_record ? value{} : scope.rows().columns()[column - 1].get(at.record);
    }
    const expression_scope& scope;
    const int column;
};

struct shown_node final : node {
    shown_node(const expression_scope& scope, int column) : scope{scope}, column{column} {}
    value get(const place& at) const override {
        return at.record == expression::no_record ? value{} : value{scope.shown_text(column, at.record)};
    }
    const expression_scope& scope;
    const int column;
};

/// A function of the values of its arguments. Null when one of them is null.
template <class F>
struct function_node final : node {
    function_node(F function, std::vector<node_ptr> arguments) : function{function}, arguments{std::move(arguments)} {}
    value get(const place& at) const override {
        // Holds up to four arguments; the table of functions allows at most three, and operators
        // pass two. A function with more than four needs a larger array. The first null ends the
        // evaluation, so the function itself never gets one.
        value given[4];
        for (std::size_t i = 0; i < arguments.size(); ++i)
            if ((given[i] = arguments[i]->get(at)).is_null())
                return {};
        return function(values{given, arguments.size()}, at);
    }
    const F function;
    const std::vector<node_ptr> arguments;
};

/// An expression that is true, false or null.
struct condition : node {
    value get(const place& at) const final {
        const auto result = test(at);
        return result == truth::unknown ? value{} : value{result == truth::yes};
    }
    truth test(const place& at) const override = 0;
};

// Joins two conditions that may be unknown. For "and", no decides alone: unknown and no is no,
// unknown and yes is unknown, yes and unknown is unknown. The second condition is not evaluated
// when the first one decides.
struct both final : condition {
    both(node_ptr a, node_ptr b, truth deciding) : a{std::move(a)}, b{std::move(b)}, deciding{deciding} {}
    truth test(const place& at) const override {
        const auto first = a->test(at);
        if (first == deciding)
            return first;
        const auto second = b->test(at);
        return second == deciding || first != truth::unknown ? second : first;
    }
    const node_ptr a, b;
    const truth deciding;  ///< the value that decides alone: no for "and", yes for "or"
};

// Unknown stays unknown, so that "not (a = 1)" doesn't hold for a null a either.
struct negation final : condition {
    explicit negation(node_ptr inner) : inner{std::move(inner)} {}
    truth test(const place& at) const override {
        const auto result = inner->test(at);
        return result == truth::unknown ? result : result == truth::yes ? truth::no : truth::yes;
    }
    const node_ptr inner;
};

struct null_test final : condition {
    explicit null_test(node_ptr inner) : inner{std::move(inner)} {}
    truth test(const place& at) const override { return inner->get(at).is_null() ? truth::yes : truth::no; }
    const node_ptr inner;
};

/// Compares two values. `holding` says in which of the three possible orders the condition holds.
struct comparison final : condition {
    // Powers of two, so that several orders can be joined: "<=" is 1 + 2 = 3, "<>" is 1 + 4 = 5.
    enum orders { less = 1, equal = 2, greater = 4 };

    comparison(node_ptr a, node_ptr b, int holding) : a{std::move(a)}, b{std::move(b)}, holding{holding} {}
    truth test(const place& at) const override {
        const auto order = compare(a->get(at), b->get(at));
        if (order == std::partial_ordering::unordered)
            return truth::unknown;
        return holding & (order < 0 ? less : order > 0 ? greater : equal) ? truth::yes : truth::no;
    }
    const node_ptr a, b;
    const int holding;  ///< a sum of `orders`
};

struct like_node final : condition {
    like_node(node_ptr text, node_ptr pattern) : text{std::move(text)}, pattern{std::move(pattern)} {}
    truth test(const place& at) const override {
        const auto held = text->get(at), sought = pattern->get(at);
        if (held.is_null() || sought.is_null())
            return truth::unknown;
        return matches(held.to_text(), sought.to_text()) ? truth::yes : truth::no;
    }
    // Matches without recursion and in the exact letter case. "%" stands for any run of
    // characters, also an empty one, and "_" for one character. Only the last "%" has to be tried
    // again, as an earlier one that took more would just leave less text for the rest. For "abab"
    // and "%ab", the pattern is used up at position 2; "%" then takes one and, after a mismatch,
    // two characters, and the second "ab" fits.
    static bool matches(QStringView text, QStringView pattern) {
        // On a mismatch the last "%" takes one character more.
        qsizetype t = 0, p = 0, behind_any = -1, taken = 0;
        while (t < text.size()) {
            if (p < pattern.size() && pattern[p] == '%') {
                behind_any = ++p;
                taken = t;
            } else if (p < pattern.size() && (pattern[p] == '_' || pattern[p] == text[t])) {
                ++p;
                ++t;
            } else if (behind_any >= 0) {
                p = behind_any;
                t = ++taken;
            } else {
                return false;
            }
        }
        while (p < pattern.size() && pattern[p] == '%') ++p;
        return p == pattern.size();
    }
    const node_ptr text, pattern;
};

/// `contains(column,'text')`, which search boxes run over all rows at every key press.
struct contains_node final : condition {
    contains_node(const expression_scope& scope, int column, const QString& text)
        : scope{scope}, column{column}, sought{text.toLower().toStdString()} {}
    /// Whether this search finds the text in any letter case: not with letters beyond ASCII that have two cases.
    static bool serves(QStringView text) {
        // An empty text is refused because test() reads the first byte of what is sought. "é" is
        // refused because lower() changes only ASCII letters; Chinese characters pass, as they
        // have one case. Refused texts go to the slower "contains" in the table of functions.
        return !text.isEmpty() && std::ranges::all_of(text, [](QChar c) {
            return c < u'\x80' || (!c.isSurrogate() && c.toLower() == c.toUpper());
        });
    }
    truth test(const place& at) const override {
        const auto& data = scope.rows().columns()[column - 1];
        if (at.record == expression::no_record || data.is_null(at.record))
            return truth::unknown;
        const char first = sought.front();
        // Tries each byte as a beginning, in the column's own bytes and without building a string.
        // Comparing the first byte here saves the call of begins() where it differs.
        for (const char* text = data.text(at.record); *text != column_data::text_end; ++text)
            if (lower(*text) == first && begins(text))
                return truth::yes;
        return truth::no;
    }
    static char lower(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; }
    bool begins(const char* text) const {
        // text_end must not occur in the sought text: then the comparison stops there at the
        // latest and doesn't read beyond the end.
        return std::ranges::all_of(sought, [&](char c) { return c == lower(*text++); });
    }
    const expression_scope& scope;
    const int column;
    const std::string sought;  ///< in lower case
};

// A condition that is null chooses the "no" branch, and the branch not chosen isn't evaluated.
struct choice final : node {
    choice(node_ptr condition, node_ptr yes, node_ptr no)
        : condition{std::move(condition)}, yes{std::move(yes)}, no{std::move(no)} {}
    value get(const place& at) const override { return (condition->test(at) == truth::yes ? yes : no)->get(at); }
    const node_ptr condition, yes, no;
};

/// A sum or count over all rows shown, computed again only after the data has changed.
struct aggregate final : node {
    aggregate(const expression_scope& scope, node_ptr inner, bool counts)
        : scope{scope}, inner{std::move(inner)}, counts{counts} {}
    value get(const place&) const override {
        // 0 marks a result not yet computed, so data revisions have to start above it. A sum shown
        // beside each of 1000 rows is computed once this way, and not 1000 times.
        if (computed != scope.data_revision()) {
            decimal sum = 0;
            long number = 0, row = 0;
            for (const auto record : scope.rows().shown()) {
                const auto v = inner->get({record, ++row});
                if (v.is_null())
                    continue;
                ++number;
                if (!counts)
                    sum += v.to_decimal();
            }
            // Nulls are left out: 3, null and 4 give the sum 7 and the count 2. Without any value
            // the sum is null, but the count is 0.
            result = counts ? value{number} : number == 0 ? value{} : value{sum};
            computed = scope.data_revision();
        }
        return result;
    }
    const expression_scope& scope;
    const node_ptr inner;
    const bool counts;
    mutable unsigned long computed = 0;
    mutable value result;
};

value arithmetic(char sign, const value& a, const value& b) {
    // Only two texts are joined: '1' + '2' is "12", while a text and a number are added as
    // numbers.
    if (sign == '+' && a.is_text() && b.is_text())
        return a.to_text() + b.to_text();
    const auto x = a.to_decimal(), y = b.to_decimal();
    switch (sign) {
        case '+':
            return x + y;
        case '-':
            return x - y;
        case '*':
            return x * y;
        default:
            return y == 0 ? value{} : value{x / y};
    }
}

// The bounds for the number of arguments are checked once, when the call is compiled, so that the
// function may read its required arguments without a test. Names must be in lower case, as
// function_call compares them with a lowered name.
struct function {
    const char16_t* name;
    std::size_t least, most;
    value (*run)(values given);
};

constexpr function functions[] = {
    {u"abs", 1, 1,
     [](values v) -> value {
         const auto n = v[0].to_decimal();
         return n < 0 ? -n : n;
     }},
    {u"contains", 2, 2, [](values v) -> value { return v[0].to_text().toLower().contains(v[1].to_text().toLower()); }},
    {u"date", 1, 1, [](values v) -> value { return v[0].to_date(); }},
    {u"datetime", 1, 1, [](values v) -> value { return v[0].to_datetime(); }},
    {u"left", 2, 2,
     [](values v) -> value { return mid(v[0].to_text(), 1, std::max(0, static_cast<int>(v[1].to_integer()))); }},
    {u"len", 1, 1, [](values v) -> value { return static_cast<long long>(v[0].to_text().size()); }},
    {u"lower", 1, 1, [](values v) -> value { return v[0].to_text().toLower(); }},
    {u"mid", 2, 3,
     [](values v) -> value {
         return mid(v[0].to_text(), static_cast<int>(v[1].to_integer()),
                    v.size() > 2 ? static_cast<int>(v[2].to_integer()) : -1);
     }},
    {u"mod", 2, 2,
     [](values v) -> value {
         // The result has the sign of the first number: mod(-7, 3) is -7 - (-2 * 3) = -1. A
         // divisor of 0 gives null.
         const auto x = v[0].to_decimal(), y = v[1].to_decimal();
         return y == 0 ? value{} : value{x - (x / y).truncate() * y};
     }},
    {u"number", 1, 1, [](values v) -> value { return v[0].to_decimal(); }},
    {u"pos", 2, 2,
     [](values v) -> value { return static_cast<long long>(v[0].to_text().indexOf(v[1].to_text()) + 1); }},
    {u"rgb", 3, 3,
     [](values v) -> value { return v[0].to_integer() + 256 * v[1].to_integer() + 65536 * v[2].to_integer(); }},
    {u"round", 2, 2, [](values v) -> value { return v[0].to_decimal().round(static_cast<int>(v[1].to_integer())); }},
    {u"string", 1, 2, [](values v) -> value { return v.size() > 1 ? format(v[0], v[1].to_text()) : v[0].to_text(); }},
    {u"time", 1, 1, [](values v) -> value { return v[0].to_time(); }},
    {u"today", 0, 0, [](values) -> value { return today(); }},
    {u"trim", 1, 1,
     [](values v) -> value {
         const auto text = v[0].to_text();
         const auto space = [](QChar c) { return c == ' '; };
         const auto first = std::find_if_not(text.begin(), text.end(), space);
         const auto last = std::find_if_not(text.rbegin(), text.rend(), space).base();
         // A text of blanks only leaves first at the end and last at the beginning, which gives an
         // empty text.
         return first < last ? QString{first, last - first} : u""_s;
     }},
    {u"upper", 1, 1, [](values v) -> value { return v[0].to_text().toUpper(); }},
};

// Reads by recursive descent: alternatives, conjunction, denial, relations, sum, product and
// factor call each other in this order, and a later one binds more tightly. "a or b and not c = 1
// + 2 * 3" is read as a or (b and (not (c = (1 + (2 * 3))))).
class compiler {
public:
    compiler(const expression_scope& scope, QStringView text, int depth)
        : scope_{scope}, reader_{text}, depth_{depth} {}

    /// Returns null after an error.
    node_ptr run() {
        auto result = alternatives();
        if (result && !reader_.at_end())
            return failure(u"The expression goes on where it should end."_s);
        return result;
    }
    QString error;

private:
    node_ptr failure(const QString& text) {
        // The first error is kept, since outer levels report their own as they give up: after a
        // missing value in "between", its general message would hide the cause.
        if (error.isEmpty())
            error = text;
        return nullptr;
    }

    /// Reads this word if it is the next one.
    bool word(QStringView sought) {
        // The reader is copied and put back, so that a word that doesn't fit is still there for
        // the next test. Whole identifiers are compared: "order" isn't taken for "or".
        const auto before = reader_;
        if (reader_.identifier().compare(sought, Qt::CaseInsensitive) == 0)
            return true;
        reader_ = before;
        return false;
    }

    node_ptr alternatives() {
        auto result = conjunction();
        while (result && word(u"or")) {
            auto next = conjunction();
            result = next ? std::make_shared<both>(std::move(result), std::move(next), truth::yes) : nullptr;
        }
        return result;
    }

    node_ptr conjunction() {
        auto result = denial();
        while (result && word(u"and")) {
            auto next = denial();
            result = next ? std::make_shared<both>(std::move(result), std::move(next), truth::no) : nullptr;
        }
        return result;
    }

    node_ptr denial() {
        if (!word(u"not"))
            return relations();
        auto inner = denial();
        return inner ? std::make_shared<negation>(std::move(inner)) : nullptr;
    }

    /// Reads a comparison operator. Returns the orders for which it holds, or 0 when there is no operator.
    int holding() {
        if (reader_.take('='))
            return comparison::equal;
        if (reader_.take('<'))
            return reader_.take('>') ? comparison::less | comparison::greater
                                     : comparison::less | (reader_.take('=') ? comparison::equal : 0);
        if (reader_.take('>'))
            return comparison::greater | (reader_.take('=') ? comparison::equal : 0);
        return 0;
    }

    node_ptr relations() {
        auto left = sum();
        if (!left)
            return nullptr;
        // There is one comparison at most: in "a = b = c" the second "=" is left over, and run()
        // reports it.
        if (const int orders = holding()) {
            auto right = sum();
            return right ? std::make_shared<comparison>(std::move(left), std::move(right), orders) : nullptr;
        }
        const bool negated = word(u"not");
        node_ptr result;
        if (word(u"like")) {
            auto pattern = sum();
            result = pattern ? std::make_shared<like_node>(std::move(left), std::move(pattern)) : nullptr;
        } else if (word(u"between")) {
            result = between(left);
        } else if (word(u"in")) {
            result = one_of(left);
        } else if (negated) {
            return failure(u"\"not\" stands at a wrong place."_s);
        } else {
            return left;
        }
        return result && negated ? std::make_shared<negation>(std::move(result)) : result;
    }

    // The limits are read with sum(), so that the "and" between them is left for this method and
    // not taken as a conjunction. "x between 1 and 5" becomes x >= 1 and x <= 5: both limits
    // belong to the range, and both comparisons share the operand.
    node_ptr between(const node_ptr& left) {
        auto low = sum();
        if (!low || !word(u"and"))
            return failure(u"\"between\" needs two values with \"and\" between them."_s);
        auto high = sum();
        if (!high)
            return nullptr;
        constexpr int at_least = comparison::greater | comparison::equal,
                      at_most = comparison::less | comparison::equal;
        return std::make_shared<both>(std::make_shared<comparison>(left, std::move(low), at_least),
                                      std::make_shared<comparison>(left, std::move(high), at_most), truth::no);
    }

    // Builds a chain of comparisons: "x in (1, 2)" is x = 1 or x = 2. With a null in the list the
    // result is yes or unknown, never no.
    node_ptr one_of(const node_ptr& left) {
        if (!reader_.take('('))
            return failure(u"\"in\" needs a list in brackets."_s);
        node_ptr result;
        do {
            auto one = sum();
            if (!one)
                return nullptr;
            node_ptr equal = std::make_shared<comparison>(left, std::move(one), comparison::equal);
            result =
                result ? std::make_shared<both>(std::move(result), std::move(equal), truth::yes) : std::move(equal);
        } while (reader_.take(','));
        return reader_.take(')') ? result : failure(u"A closing bracket is missing."_s);
    }

    node_ptr operation(char sign, node_ptr a, node_ptr b) {
        if (!a || !b)
            return nullptr;
        return call([sign](values v, const place&) { return arithmetic(sign, v[0], v[1]); }, {a, b});
    }

    /// Reads operands with any of these operators between them, and computes them from the left.
    node_ptr series(node_ptr (compiler::*operand)(), QStringView operators) {
        auto result = (this->*operand)();
        while (result && operators.contains(reader_.peek())) {
            const auto sign = reader_.peek().toLatin1();
            reader_.skip();
            result = operation(sign, std::move(result), (this->*operand)());
        }
        return result;
    }
    node_ptr sum() { return series(&compiler::product, u"+-"); }
    node_ptr product() { return series(&compiler::factor, u"*/"); }

    node_ptr factor() {
        // A sign belongs to the next factor only: -2 * 3 is (0 - 2) * 3. It is computed as a
        // subtraction from 0, so a null stays null.
        if (reader_.take('-'))
            return operation('-', std::make_shared<literal>(0), factor());
        if (reader_.take('+'))
            return factor();
        if (reader_.take('(')) {
            auto inner = alternatives();
            return inner && !reader_.take(')') ? failure(u"A closing bracket is missing."_s) : std::move(inner);
        }
        if (reader_.at_quote()) {
            const auto text = reader_.value();
            return text ? std::make_shared<literal>(*text) : failure(u"A quote is not closed."_s);
        }
        if (reader_.peek().isDigit() || reader_.peek() == '.')
            return number();
        const auto name = reader_.identifier().toString().toLower();
        if (name.isEmpty())
            return failure(u"A value is missing."_s);
        return reader_.take('(') ? function_call(name) : named(name);
    }

    node_ptr number() {
        // "1.50" is read as "1" and "50" around the point. A number without decimals becomes a
        // whole one, which compare() can take as it is; what parse() refuses is reported.
        auto digits = reader_.identifier().toString();
        if (reader_.take('.'))
            digits += '.' + reader_.identifier().toString();
        const auto parsed = decimal::parse(digits);
        return parsed ? std::make_shared<literal>(parsed->scale() == 0 ? value{parsed->to_integer()} : value{*parsed})
                      : failure(u"\"%1\" is no number."_s.arg(digits));
    }

    node_ptr named(const QString& name) {
        // A column comes first: it hides a computed field of the same name, and even the word
        // "null".
        if (const auto column = scope_.layout().column_number(name))
            return std::make_shared<column_node>(scope_, column);
        if (name == u"null")
            return std::make_shared<literal>(value{});
        const auto* object = scope_.layout().object(name);
        const auto* text = object && object->keyword == u"compute" ? object->find(u"expression") : nullptr;
        if (!text)
            return failure(u"There is no column \"%1\"."_s.arg(name));
        // The limit stops fields that refer to each other in a circle. It also refuses a chain of
        // more than 21 nested fields without one.
        if (depth_ > 20)
            return failure(u"The computed field \"%1\" refers to itself."_s.arg(name));
        // The text of the field is compiled anew wherever its name occurs and becomes part of this
        // tree; its first error is passed on.
        compiler inner{scope_, *text, depth_ + 1};
        auto result = inner.run();
        return result ? std::move(result) : failure(inner.error);
    }

    template <class F>
    node_ptr call(F function, std::vector<node_ptr> arguments = {}) {
        return std::make_shared<function_node<F>>(function, std::move(arguments));
    }

    node_ptr function_call(const QString& name) {
        std::vector<node_ptr> arguments;
        // The opening bracket has been read already. A missing value and a missing comma both end
        // the loop with an error, so it also ends when the text does.
        while (!reader_.take(')')) {
            if (!arguments.empty() && word(u"for")) {
                reader_.identifier();  // "all": the only group there is
                continue;
            }
            if (!arguments.empty() && !reader_.take(','))
                return failure(u"A closing bracket is missing."_s);
            if (!arguments.emplace_back(alternatives()))
                return nullptr;
        }
        const auto count = arguments.size();
        // Functions that live on in the tree capture the scope through this reference, and not the
        // compiler, which is gone after compile().
        auto& scope = scope_;
        // These need nodes of their own: function_node would answer null at the first null
        // argument, and it computes its arguments only for the given row, not for all rows.
        if (name == u"if" && count == 3)
            return std::make_shared<choice>(std::move(arguments[0]), std::move(arguments[1]), std::move(arguments[2]));
        if (name == u"isnull" && count == 1)
            return std::make_shared<null_test>(std::move(arguments[0]));
        if ((name == u"sum" || name == u"count") && count == 1)
            return std::make_shared<aggregate>(scope, std::move(arguments[0]), name == u"count");
        if (name == u"lookupdisplay" && count == 1) {
            const auto* column = dynamic_cast<const column_node*>(arguments[0].get());
            return column ? std::make_shared<shown_node>(scope, column->column)
                          : failure(u"Only columns are looked up."_s);
        }
        if (name == u"getrow" && count == 0)
            return call([](values, const place& at) { return value{at.number}; });
        if (name == u"currentrow" && count == 0)
            return call([&scope](values, const place&) { return value{scope.current_row()}; });
        if (name == u"rowcount" && count == 0)
            return call(
                [&scope](values, const place&) { return value{static_cast<long>(scope.rows().shown().size())}; });
        if (name == u"page" && count == 0)
            return call([&scope](values, const place& at) { return value{scope.page(at.number)}; });
        if (name == u"pagecount" && count == 0)
            return call([&scope](values, const place&) { return value{scope.page_count()}; });
        if (name == u"contains" && count == 2)
            if (auto quick = quick_search(*arguments[0], *arguments[1]))
                return quick;
        const auto found =
            std::ranges::find_if(functions, [&](const function& one) { return name == QStringView{one.name}; });
        if (found == std::end(functions) || count < found->least || count > found->most)
            return failure(u"There is no function \"%1\" with %2 arguments."_s.arg(name).arg(count));
        return call([run = found->run](values given, const place&) { return run(given); }, std::move(arguments));
    }

    node_ptr quick_search(const node& where, const node& what) {
        const auto* column = dynamic_cast<const column_node*>(&where);
        const auto* text = dynamic_cast<const literal*>(&what);
        // The sought text must be a literal, as it is prepared once for all rows, and the column
        // must hold text, as contains_node reads its bytes.
        if (!column || !text || scope_.rows().columns()[column->column - 1].type() != column_data::kind::text ||
            !contains_node::serves(text->held.to_text()))
            return nullptr;
        return std::make_shared<contains_node>(scope_, column->column, text->held.to_text());
    }

    const expression_scope& scope_;
    syntax_reader reader_;
    const int depth_;
};

}  // namespace

std::partial_ordering compare(const value& a, const value& b) {
    if (a.is_null() || b.is_null())
        return std::partial_ordering::unordered;
    const auto *x = std::get_if<long long>(&a.data()), *y = std::get_if<long long>(&b.data());
    if (x && y)
        return *x <=> *y;
    // Two texts are compared by their characters even if they hold digits: "10" is less than "9".
    if (a.is_text() && b.is_text())
        return std::get<QString>(a.data()).compare(std::get<QString>(b.data())) <=> 0;
    // One number is enough to compare as numbers, so 2 equals 2.00, and a text beside a number is
    // converted.
    if (a.is_number() || b.is_number())
        return a.to_decimal() <=> b.to_decimal();
    if (std::holds_alternative<QTime>(a.data()) || std::holds_alternative<QTime>(b.data()))
        return a.to_time().msecsSinceStartOfDay() <=> b.to_time().msecsSinceStartOfDay();
    // Dates, and texts beside them, are compared as points in time. What is no valid date has no
    // order, and comparison turns that into unknown.
    const auto first = a.to_datetime(), second = b.to_datetime();
    if (!first.isValid() || !second.isValid())
        return std::partial_ordering::unordered;
    return first < second   ? std::partial_ordering::less
           : second < first ? std::partial_ordering::greater
                            : std::partial_ordering::equivalent;
}

expression::expression(std::shared_ptr<const node> root) : root_{std::move(root)} {}

std::shared_ptr<const expression> expression::compile(const expression_scope& scope, QStringView text, QString* error) {
    compiler run{scope, text, 0};
    auto root = run.run();
    // The error is set in both cases, and is empty after success.
    if (error)
        *error = run.error;
    return root ? std::make_shared<const expression>(std::move(root)) : nullptr;
}

value expression::evaluate(const place& at) const {
    return root_->get(at);
}

bool expression::holds(const place& at) const {
    return root_->holds(at);
}

}  // namespace host
