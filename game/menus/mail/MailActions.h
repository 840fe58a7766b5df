#pragma once

#include <string>

struct Mail;

namespace ui {
class Object;
}

// What the two mail windows, and the buttons that lead to them, have in common.
namespace MailActions {

// A letter's title or body is a text id, or plain text.
std::string Translated(const std::string& idOrText);
// How long ago it was sent, in words. Empty if its time is no date.
std::string CheckTime(const Mail& mail);
// Keeps touches off until the platform has answered, grants the letter's rewards, and raises `MailsAlert`.
void Claim(const Mail& mail);
// Asks the platform, and then shows the dot if a letter is unclaimed.
void RefreshRedPoint(ui::Object& dot);

}  // namespace MailActions
