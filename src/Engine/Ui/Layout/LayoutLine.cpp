/*
 * Reads the indented text of a layout into a tree of lines and makes changed copies of such trees.
 * Read cuts off comments, finds the level from the indentation and lets ReadLine split the rest
 * into name and words. With and GetCopy leave the original as it is and put values in place of
 * signs in a copy, down through the children. What goes wrong while reading reaches the caller as
 * a LayoutError with file and line.
 */
#include "Engine/Ui/Layout/LayoutLine.h"

#include "Engine/Base/Numbers.h"

#include <algorithm>

LayoutError::LayoutError(std::string_view file, int line, std::string_view reason)
    : runtime_error(std::string(file) + ":" + std::to_string(line) + ": " + std::string(reason))
{
}

static void ReplaceAll(std::string& text, std::string_view sign, std::string_view value)
{
    // Goes on behind the inserted value, so a value that contains the sign doesn't loop forever.
    // The sign must not be empty, as that would be found again without end.
    for (size_t at = text.find(sign); at != text.npos; at = text.find(sign, at + value.size()))
        text.replace(at, sign.size(), value);
}

LayoutLine LayoutLine::With(std::string_view sign, std::string_view value) const
{
    LayoutLine copy = *this;
    ReplaceAll(copy.objectName, sign, value);
    for (std::string& word : copy.words)
        ReplaceAll(word, sign, value);
    for (LayoutLine& child : copy.children)
        child = child.With(sign, value);
    return copy;
}

// "x5" is a count; "200x32" is not, as it doesn't begin with x.
static bool IsCopyCount(std::string_view word) { return word[0] == 'x' && ParseInt(word.substr(1)); }

int LayoutLine::GetCopyCount() const
{
    const auto word = std::ranges::find_if(words, IsCopyCount);
    return word == words.end() ? 0 : int(*ParseInt(std::string_view(*word).substr(1)));
}

LayoutLine LayoutLine::GetCopy(int copyNumber) const
{
    LayoutLine copy = *this;
    // Without its count, the copy isn't taken for a line to repeat.
    std::erase_if(copy.words, [](const std::string& word) { return IsCopyCount(word); });
    // Copy 2 gets "2" for $i and "3" for $n.
    const std::pair<std::string_view, std::string> signs[] = {
        {"$i", std::to_string(copyNumber)}, {"$n", std::to_string(copyNumber + 1)}};
    for (const auto& [sign, value] : signs) {
        ReplaceAll(copy.objectName, sign, value);
        for (std::string& word : copy.words)
            ReplaceAll(word, sign, value);
    }
    // A child with a count of its own keeps its signs, as they stand for the numbers of its own
    // copies.
    for (LayoutLine& child : copy.children)
        if (!child.GetCopyCount())
            child = child.GetCopy(copyNumber);
    return copy;
}

bool LayoutLine::Mentions(std::string_view sign) const
{
    return std::ranges::any_of(words, [&](const std::string& word) { return word.find(sign) != word.npos; })
        || std::ranges::any_of(children, [&](const LayoutLine& child) { return child.Mentions(sign); });
}

// Words are separated by blanks, but not within quotes and parentheses.
static std::vector<std::string> SplitWords(std::string_view text)
{
    std::vector<std::string> words;
    std::string word;
    char quote = 0;
    int depth = 0;
    for (const char letter : text) {
        if (letter == ' ' && !quote && depth == 0) {
            if (!word.empty())
                words.push_back(std::move(word));
            // A moved-from string may hold anything, so it is emptied before the next word.
            word.clear();
            continue;
        }
        word += letter;
        // Within quotes, parentheses and the other kind of quote are plain letters. The quotes
        // stay in the word, and ReadLine tells texts from names by them.
        if (quote)
            quote = letter == quote ? 0 : quote;
        else if (letter == '"' || letter == '\'')
            quote = letter;
        else
            depth += letter == '(' ? 1 : letter == ')' ? -1 : 0;
    }
    if (quote || depth)
        throw std::runtime_error("a quote or parenthesis stays open");
    if (!word.empty())
        words.push_back(std::move(word));
    return words;
}

// Everything behind a "#" that begins a word is a comment.
static std::string_view WithoutComment(std::string_view text)
{
    // A "#" within quotes or inside a word stays, as in "color=#fff".
    char quote = 0;
    for (size_t i = 0; i < text.size(); i++) {
        if (quote)
            quote = text[i] == quote ? 0 : quote;
        else if (text[i] == '"' || text[i] == '\'')
            quote = text[i];
        else if (text[i] == '#' && (i == 0 || text[i - 1] == ' '))
            return text.substr(0, i);
    }
    return text;
}

// "~_stars[2]=Star:" without its colon
static void ReadName(LayoutLine& line, std::string_view name)
{
    if (name.starts_with('~') || name.starts_with('^')) {
        line.kind = name[0] == '~' ? LayoutLine::Kind::Change : LayoutLine::Kind::PartOfControl;
        name.remove_prefix(1);
    }
    // The object name is cut off first, as an index is only found when "]" ends the rest.
    // "~_stars[2]=Star" gives a Change of field "_stars" with index 2 and object name "Star"; "[]"
    // means append.
    if (const auto sign = name.find('='); sign != name.npos) {
        line.objectName = name.substr(sign + 1);
        name = name.substr(0, sign);
    }
    if (const auto bracket = name.find('['); bracket != name.npos && name.ends_with(']')) {
        const std::string_view index = name.substr(bracket + 1, name.size() - bracket - 2);
        line.index = index.empty() ? LayoutLine::append : int(ParseInt(index).value_or(LayoutLine::append));
        name = name.substr(0, bracket);
    }
    line.field = name;
}

static LayoutLine ReadLine(std::string_view text)
{
    LayoutLine line;
    line.words = SplitWords(text);
    if (line.words.size() >= 2 && line.words[1] == "=") {
        line.kind = LayoutLine::Kind::Setting;
        line.field = line.words[0];
        // The value is taken from the text itself, so blanks within it stay as written. "title ="
        // gives an empty value.
        const size_t value = text.find('=') + 1;
        line.words = {std::string(text.substr(std::min(text.find_first_not_of(' ', value), text.size())))};
    } else if (line.words[0].ends_with(':') && line.words[0][0] != '"' && line.words[0][0] != '\'') {
        ReadName(line, std::string_view(line.words[0]).substr(0, line.words[0].size() - 1));
        line.words.erase(line.words.begin());
    }
    return line;
}

std::vector<LayoutLine> LayoutLine::Read(std::string_view text, std::string_view file)
{
    const auto path = std::make_shared<const std::string>(file);
    LayoutLine top;
    std::vector<LayoutLine*> open{&top};    // the last line of every level
    int number = 0;
    while (!text.empty()) {
        const size_t end = std::min(text.find('\n'), text.size());
        std::string_view content = WithoutComment(text.substr(0, end));
        text.remove_prefix(std::min(end + 1, text.size()));
        number++;
        content = content.substr(0, content.find_last_not_of(" \r") + 1);
        const size_t indent = std::min(content.find_first_not_of(' '), content.size());
        content.remove_prefix(indent);
        if (content.empty())
            continue;
        const size_t level = indent / 2;
        // After a line on level 0, open holds two entries, so level 1 is allowed and level 2
        // throws.
        if (content[0] == '\t' || indent % 2 || level >= open.size())
            throw LayoutError(file, number, "each level is indented by two more blanks");
        // Drops the lines of this level and deeper ones before the push below, which may move the
        // siblings and leave pointers to them dangling.
        open.resize(level + 1);
        try {
            open.back()->children.push_back(ReadLine(content));
        } catch (const std::runtime_error& failure) {
            throw LayoutError(file, number, failure.what());
        }
        LayoutLine& line = open.back()->children.back();
        line.file = path;
        line.number = number;
        open.push_back(&line);
    }
    return std::move(top.children);
}
