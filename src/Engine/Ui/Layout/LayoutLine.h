#pragma once
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// Where something is written.
struct LayoutSource {
    std::shared_ptr<const std::string> file;    // its path
    int number = 0;
};

// One line of a layout file with the lines below it, as written:
//
//   _okBt: button 200x64 -> OnClickOK
//   battleFieldToggles[]=Checkbox1: toggle
//   title = 경기장_도움말
struct LayoutLine : LayoutSource {
    enum class Kind : uint8_t { Element, Change /* ~ */, PartOfControl /* ^ */, Setting };
    static constexpr int noIndex = -1, append = -2;

    Kind kind = Kind::Element;
    std::string field;    // empty without a name
    std::string objectName;
    int index = noIndex;
    std::string controlField;          // of the control around it, which is to know this element too
    std::vector<std::string> words;    // of a setting: its value alone
    std::vector<LayoutLine> children;

    // A copy in which a sign such as "$sprite" is replaced, below too.
    LayoutLine With(std::string_view sign, std::string_view value) const;
    int GetCopyCount() const;    // "x5"; 0 without such a word
    // One of its copies: "$i" becomes the number and "$n" the next one, but for lines below that are copied themselves.
    LayoutLine GetCopy(int number) const;
    bool Mentions(std::string_view sign) const;

    static std::vector<LayoutLine> Read(std::string_view text, std::string_view file);    // the outermost lines
};

struct LayoutError : std::runtime_error {
    LayoutError(std::string_view file, int line, std::string_view reason);
    LayoutError(const LayoutSource& source, std::string_view reason) : LayoutError(*source.file, source.number, reason) {}
};
