#include "View/Util/WrittenText.h"

#include "Engine/Ui/UILabel.h"

#include <algorithm>

void GameViewUtil::ShowWritten(UILabel& label, std::string_view plain)
{
    label.SetText("");
    label.GetPrintedSize();    // the text before may have made the letters smaller
    std::string text, word;
    while (!plain.empty()) {    // where lines end between words is up to the label, whose letters may be smaller
        const size_t length = std::min(plain.find_first_of(" \n"), plain.size());
        if (length == 0)
            word = plain.front();
        else
            label.Wrap(plain.substr(0, length), word, UntranslatedTextMarkType::Never);
        text += word;
        plain.remove_prefix(std::max<size_t>(length, 1));
    }
    label.SetText(text);
}
