#pragma once

struct PvpPlayerRecord;

namespace ui {
class Image;
}

// A duellist with his rifle, in what he wears in the match.
namespace Duellist {

void Show(ui::Image& image, const PvpPlayerRecord& record);

}  // namespace Duellist
