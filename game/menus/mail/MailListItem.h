#pragma once

struct Mail;

namespace ui {
class Panel;
}

// A row of MailWindows: a whole letter, with its gift in words and the button that claims it.
namespace MailListItem {

void Init(ui::Panel& row, const Mail& mail);

}  // namespace MailListItem
