#pragma once

#include <functional>
#include <string>

namespace ui {
class Panel;
}

// What the windows that offer a lead have in common.
namespace RoleOffer {

// Fills the children "gloader_lead", "text_name" and "text_buff".
void Describe(ui::Panel& card, const std::string& roleId);
// Makes a price button show what the lead costs.
void ShowPrice(ui::Panel& button, const std::string& roleId);
// Pays for the lead, makes him the player's and presents him; `closeAction` follows that popup. Who can't pay gets the
// shortage window.
void Buy(const std::string& roleId, std::function<void()> closeAction);

}  // namespace RoleOffer
