#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Describe.h"
#include "engine/base/Enum.h"
#include "engine/ui/paint/Picture.h"

namespace ui {

// Turns addresses into pictures, for Picture::Find. All who show one file share it, and it goes with the last of them;
// only icons, which are small and everywhere, are kept.
class PictureLibrary : public Asset {
 public:
  static std::shared_ptr<PictureLibrary> Get();
  // Reads the list of package urls.
  static std::shared_ptr<PictureLibrary> Load(const std::string& path);

  std::shared_ptr<const Picture> Find(std::string_view address);
  bool Has(std::string_view address) const;

 private:
  NAMED_MEMBER_ENUM(Kind, icon, goods, picture, frame, number);

  // What a package url shows.
  struct Row {
    Kind kind = Kind::icon;
    std::string picture;
    std::optional<Color> color;
  };

  // Where its file would be.
  std::string FileOf(std::string_view address) const;
  std::shared_ptr<const Picture> FindIcon(const std::string& file, std::optional<Color> color);

  std::map<std::string, Row, std::less<>> urls;
  std::map<std::string, std::weak_ptr<const Picture>> textures;  // by file
  std::map<std::string, std::shared_ptr<const Picture>> icons;   // by name and colour
};

}  // namespace ui
