/*
 * Resolves an address in a fixed order: render textures, then package urls from a tab-separated
 * list, then files among the resources or below art/ui. A url can stand for a frame or a figure,
 * which are made on the spot without a file. Files in the icon folder become shapes that take a
 * tint, the others become textures. Icons are held by strong pointers and textures by weak ones,
 * so a texture is loaded again once its last user has gone.
 */
#include "engine/ui/paint/PictureLibrary.h"

#include "engine/base/Log.h"
#include "engine/render/RenderTexture.h"
#include "engine/storage/FileStore.h"
#include "engine/storage/ResourceCache.h"
#include "engine/ui/style/Style.h"

namespace ui {
namespace {

constexpr std::string_view kIconFolder = "art/ui/icons/png/";
constexpr std::string_view kFileEnding = ".png";
constexpr std::string_view kPhotoEnding = ".jpg";
constexpr std::string_view kRenderTextures = "RenderTexture/";
constexpr std::string_view kPlainInk = "text";

Coverage ShapeOf(const Image& image) {
  Coverage shape{image.width, image.height, std::vector<uint8_t>(image.pixels.size() / Image::kChannels)};
  // Keeps the last channel of each pixel and drops the others, so an icon's own colours do not
  // matter.
  for (size_t i = 0; i < shape.pixels.size(); ++i) shape.pixels[i] = image.pixels[(i + 1) * Image::kChannels - 1];
  return shape;
}

// A card. One with the opaque colour of a quality or a currency has a stronger border, and a breath of that colour.
BoxLook FrameOf(Color color) {
  constexpr float kBreath = 0.14f;
  const std::shared_ptr<const Style> style = Style::Get();
  const ControlLook* card = style->FindControl("card");
  // A style without a card gives a default box, which still gets the border colour.
  BoxLook frame = card ? card->In(ControlState::Normal).box : BoxLook();
  frame.borderColor = color;
  // Exactly 1: a colour that is even slightly transparent changes the border colour and nothing
  // else.
  if (color.a == 1) {
    frame.border = style->FindBorder("thin").value_or(frame.border);
    frame.fill = Lerp(frame.fill, color, kBreath);
  }
  return frame;
}

}  // namespace

std::shared_ptr<PictureLibrary> PictureLibrary::Get() { return Resources().Load<PictureLibrary>("art/ui/urls.tsv"); }

std::shared_ptr<PictureLibrary> PictureLibrary::Load(const std::string& path) {
  enum Column { kUrl, kKind, kPicture, kColor, kColumns };
  auto library = std::make_shared<PictureLibrary>();
  const std::shared_ptr<const Style> style = Style::Get();
  // A list that cannot be read counts as empty; addresses are then looked up as files only.
  const std::string list = Files().Read(path).value_or("");
  int number = 0;
  for (const std::string_view line : Lines(list)) {
    // Counted before lines are skipped, so that the error below names the true line.
    ++number;
    if (!line.starts_with("ui://")) continue;
    const std::vector<std::string> cells = Split(line, '\t');
    // The number of cells is checked first, as a short row has no kind to read.
    const std::optional<Kind> kind = cells.size() < kColumns ? std::nullopt : EnumFromName<Kind>(cells[kKind]);
    if (!kind || (!cells[kColor].empty() && !style->FindColor(cells[kColor]))) {
      Log::Error("content/{0}:{1}: a row has a url, a kind, a picture and a colour of the style", path, number);
      continue;
    }
    // The plain ink is stored as no colour, so such a picture follows the ink it stands on. If a
    // url comes twice, the later row holds.
    library->urls[cells[kUrl]] = {*kind, cells[kPicture],
                                  cells[kColor] == kPlainInk ? std::nullopt : style->FindColor(cells[kColor])};
  }
  return library;
}

std::string PictureLibrary::FileOf(std::string_view address) const {
  if (const auto url = urls.find(address); url != urls.end()) {
    const Row& row = url->second;
    // The picture cell is an address in its own right and goes through the whole search again.
    if (row.kind == Kind::picture) return FileOf(row.picture);
    // Kinds without a file are answered by Has and Find before they get here. A goods row with
    // "gift" goes on as "goods/gift".
    return FileOf((row.kind == Kind::icon ? "icons/" : "goods/") + row.picture);
  }
  for (const std::string_view kind : {"picture", "texture"}) {
    const std::vector<ResourceFile>& files = Resources().Locate(address, kind);
    if (!files.empty()) return files.front().path;
  }
  const std::string photo = Format("art/ui/{0}{1}", address, kPhotoEnding);
  // The .png path is returned even if there is no such file; Has checks that for itself.
  return Files().Exists(photo) ? photo : Format("art/ui/{0}{1}", address, kFileEnding);
}

bool PictureLibrary::Has(std::string_view address) const {
  const auto url = urls.find(address);
  if (url != urls.end() && (url->second.kind == Kind::frame || url->second.kind == Kind::number)) return true;
  // Render textures count as present by their prefix alone, without a look at any file.
  return address.starts_with(kRenderTextures) || Files().Exists(FileOf(address));
}

std::shared_ptr<const Picture> PictureLibrary::Find(std::string_view address) {
  if (address.starts_with(kRenderTextures)) return Picture::Of(Resources().Load<RenderTexture>(address));

  std::optional<Color> color;
  if (const auto url = urls.find(address); url != urls.end()) {
    const Row& row = url->second;
    if (row.kind == Kind::frame) return std::make_shared<Picture>(FrameOf(row.color.value_or(kWhite)));
    // For this kind the picture cell holds the figure to write.
    if (row.kind == Kind::number) return std::make_shared<Picture>(Picture::Number{row.picture, {}}, row.color);
    color = row.color;
  }

  const std::string file = FileOf(address);
  if (file.starts_with(kIconFolder)) return FindIcon(file, color);
  // Empty both for a new file and for one whose last user has gone. If no picture comes of it, the
  // entry stays empty and the next call tries again.
  std::shared_ptr<const Picture> picture = textures[file].lock();
  if (!picture) textures[file] = picture = Picture::Of(Texture::Load(file));
  return picture;
}

std::shared_ptr<const Picture> PictureLibrary::FindIcon(const std::string& file, std::optional<Color> color) {
  // "art/ui/icons/png/coin.png" gives "coin". The file must lie in the icon folder and have an
  // ending as long as kFileEnding.
  const std::string name = file.substr(kIconFolder.size(), file.size() - kIconFolder.size() - kFileEnding.size());
  // An icon that is named like a colour has it everywhere: coin, diamond, done.
  if (!color) color = Style::Get()->FindColor(name);

  // The colour is part of the key, since a picture's own colour is fixed: one shape in two colours
  // is two pictures. This is a reference into the map, so setting it below stores the icon, and a
  // failed read leaves it null for another try.
  std::shared_ptr<const Picture>& icon = icons[color ? name + ToText(*color) : name];
  if (icon) return icon;
  if (const std::optional<Image> image = Image::FromFile(Files().Read(file).value_or(""))) {
    icon = std::make_shared<Picture>(Picture::Icon{name, ShapeOf(*image)}, color);
  }
  return icon;
}

}  // namespace ui
