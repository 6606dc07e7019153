/*
 * Marks up text for a console, describes exceptions and cuts long texts into pieces. The Style
 * overloads end in the last one, which returns the message unchanged when there is nothing to mark
 * and otherwise lets CalcMessage put the colour inside and bold and italic around it.
 * ExceptionDetails joins the class, the message and one nested exception with a stack from
 * LogService. The functions keep no state between calls.
 */
#include "Framework/Log/LogUtil.h"

#include "Engine/Base/Utf.h"
#include "Framework/Log/LogService.h"

#include <algorithm>
#include <cerrno>
#include <cxxabi.h>
#include <exception>
#include <memory>

std::string ColoredLogHelper::ColorToHex(Color color)
{
    // Clamping keeps each channel within two hex digits, and the fraction is cut off: 0.5 gives
    // 127.5, then 127, so LogUtil::grey becomes "#7F7F7F". Alpha isn't written.
    const auto byte = [](float channel) { return int(std::clamp(channel, 0.0f, 1.0f) * 255); };
    return Format("#{0:X2}{1:X2}{2:X2}", byte(color.r), byte(color.g), byte(color.b));
}

std::string ColoredLogHelper::AddTag(std::string_view s, std::string_view tag) { return Format("<{1}>{0}</{1}>", s, tag); }
std::string ColoredLogHelper::AddColorTag(std::string_view s, std::string_view hex)
{
    return Format("<color={1}>{0}</color>", s, hex);
}

std::string ColoredLogHelper::AddColorToKeyPhrase(
    std::string_view str, std::string_view phrase, Color color, bool bold, bool italic)
{
    std::string text(str);
    // An empty phrase must leave here: find would match it at each position and the loop below
    // would never end.
    if (phrase.empty() || Lower(str).find(Lower(phrase)) == std::string::npos)
        return text;
    std::string marked = AddColorTag(phrase, color);
    if (bold)
        marked = AddTag(marked, "b");
    if (italic)
        marked = AddTag(marked, "i");
    // Goes on behind the inserted text, because the marked text contains the phrase itself and
    // would be found again.
    for (size_t at = 0; (at = text.find(phrase, at)) != text.npos; at += marked.size())
        text.replace(at, phrase.size(), marked);
    return text;
}

bool ColoredLogHelper::IsCompletelyEmpty(std::string_view s) { return s.find_first_not_of(' ') == s.npos; }

static std::string CalcMessage(std::string_view message, std::string_view keyPhrase, Color color, LogUtil::TextStyle style)
{
    using enum LogUtil::TextStyle;
    const bool isBold = style == Bold || style == BoldAndItalic, isItalic = style == Italic || style == BoldAndItalic;
    std::string text(message);
    // A colour of four zeros means no colour: the text gets no colour mark, and a key phrase then
    // plays no part.
    if (color != Color{0, 0, 0, 0}) {
        text = keyPhrase.empty() ? ColoredLogHelper::AddColorTag(message, color)
                                 : ColoredLogHelper::AddColorToKeyPhrase(message, keyPhrase, color, isBold, isItalic);
    }
    // Bold goes on first, so BoldAndItalic gives "<i><b>text</b></i>".
    if (isBold)
        text = ColoredLogHelper::AddTag(text, "b");
    return isItalic ? ColoredLogHelper::AddTag(text, "i") : text;
}

std::string LogUtil::Style(std::string_view message, TextStyle style) { return Style(message, grey, style); }
std::string LogUtil::Style(std::string_view message, Color color, TextStyle style) { return Style(message, "", color, style); }
std::string LogUtil::Style(std::string_view message, std::string_view keyPhrase, Color color, TextStyle style)
{
    // Grey counts as plain only together with Normal; grey with Bold gets both marks. An empty key
    // phrase is found at position 0, so the overloads without one pass the test below.
    const bool isPlain = color == grey && style == TextStyle::Normal;
    return isPlain || message.find(keyPhrase) == message.npos ? std::string(message)
                                                              : CalcMessage(message, keyPhrase, color, style);
}

// Uses the dynamic class of the exception. The demangled name comes from malloc, hence the deleter
// with free; when demangling fails the raw name serves.
static std::string NameOfClass(const std::exception& e)
{
    int status;
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(typeid(e).name(), nullptr, nullptr, &status), &std::free);
    return name ? name.get() : typeid(e).name();
}

static std::string AsText(const std::exception& e) { return NameOfClass(e) + ": " + e.what(); }

static std::string DescribeInner(const std::exception& e)
{
    try {
        // Throws only if the exception carries a nested one, as std::throw_with_nested makes it;
        // otherwise the result is empty. One level is described, not the whole chain.
        std::rethrow_if_nested(e);
    } catch (const std::exception& inner) {
        return AsText(inner);
    } catch (...) {
        return "unknown";
    }
    return {};
}

// An exception doesn't know where it was thrown: the stack is the one of whoever asks.
std::string LogUtil::ExceptionDetails(const std::exception& e)
{
    // Taken once, since its first line also serves as the TargetSite.
    const std::string stack = LogService::GetStackTrace();
    return Format("{0}\nInnerException: {1}\nMessage: {2}\nSource: {3}\nStackTrace: {4}\nTargetSite: {5}", AsText(e),
        DescribeInner(e), e.what(), program_invocation_short_name, stack, stack.substr(0, stack.find('\n')));
}

std::vector<std::string_view> LogUtil::SplitPieces(std::string_view text, std::string_view stops)
{
    // The size is a minimum: the search for a stop begins 15,000 bytes into the piece. With the
    // next stop at 15,200 the first piece is 0 to 15,199 and the second begins with the stop
    // itself. Text behind the hundredth piece is left out.
    constexpr size_t pieceSize = 15'000, maxPieces = 100;
    std::vector<std::string_view> pieces;
    for (size_t start = 0; start < text.size() && pieces.size() < maxPieces;) {
        // Without a further stop, min turns npos into the end of the text. The pieces are views,
        // so the caller's text must outlive them.
        const size_t end = std::min(text.find_first_of(stops, start + pieceSize), text.size());
        pieces.push_back(text.substr(start, end - start));
        start = end;
    }
    return pieces;
}
