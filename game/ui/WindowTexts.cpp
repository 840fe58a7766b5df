/*
 * Looks up texts in the player's language, animates them into fields, floats messages over panels,
 * and hangs effects in graphs. The single reveal and the typewriter are coroutines started on
 * their field, while the reveal of several fields is started on the whole UI and so checks each
 * field itself. Both messy reveals cut plain text to a growing length, add random characters, and
 * put the original text with its markup back at the end. The new chapter tip is a flag in the
 * preferences.
 */
#include "game/ui/WindowTexts.h"

#include <algorithm>
#include <array>

#include "engine/base/Random.h"
#include "engine/scene/Template.h"
#include "engine/storage/Preferences.h"
#include "engine/tween/Tweener.h"
#include "engine/ui/Ui.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameManager.h"
#include "game/core/Language.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/EffectUIEntity.h"
#include "game/ui/GuidManager.h"
#include "game/ui/TweenAnimationManager.h"

namespace {

constexpr Vec2 kEffectCanvas{1280, 720};
constexpr float kEffectScale = 100;

// A floating message: shares of its panel's height, and of its time. It stays opaque until it leaves, since half
// transparent it would mix with the words below it.
constexpr float kMessageSeconds = 2.75f;
constexpr float kMessageStart = 2.0f / 5;
constexpr float kMessageEnd = 1.0f / 3;
// Of 2.75 seconds the message is opaque for the first 2.53 and fades during the last 0.22.
constexpr float kMessageFade = 0.92f;

constexpr float kRevealStepSeconds = 0.05f;
constexpr float kTypewriterDelay = 0.01f;
constexpr std::string_view kMessyCharacters = "#@%&^!$&";

// What the field shows of a text, and the way back: plain characters that it is to show as they are.
std::string PlainText(const ui::Text& field, const std::string& text) {
  // Tags must go before characters are counted or cut, or a step could end in the middle of a tag.
  return field.Look().markup ? ui::StripMarkup(text) : text;
}

void ShowPlain(ui::Text& field, std::string_view text) {
  // Escaped, so that a field with markup doesn't read the text's own symbols or the random ones as
  // tags.
  field.SetText(field.Look().markup ? ui::EscapeMarkup(text) : std::string(text));
}

// Takes its text by value because it runs on after the caller has returned. At 0.05 seconds a
// step, 20 characters take about one second; an empty text skips the loop and is set directly.
Routine RevealOne(Ref<ui::Text> field, std::string text) {
  const std::string plain = PlainText(*field, text);
  const int length = CountCharacters(plain);
  field->SetText({});
  co_await Wait::EndOfFrame();
  for (int shown = 1; shown <= length; ++shown) {
    // The last step has a single random character behind the whole text, whatever the tail's
    // length was before.
    const int messy = shown == length ? 1 : TweenAnimationManager::Instance().MapPanelCodeNum;
    ShowPlain(*field, std::string(FirstCharacters(plain, shown)) + WindowTexts::GetAddMessy(messy));
    co_await Wait::Seconds(kRevealStepSeconds);
  }
  field->SetText(text);
}

struct FightDescMessy {
  Ref<ui::Text> field;
  std::string text;
};

// One counter serves all fields, so a text of 3 characters is finished at the third step while one
// of 10 goes on. The routine ends when no job is left.
Routine RevealMany(std::vector<FightDescMessy> jobs) {
  for (int shown = 1; !jobs.empty(); ++shown) {
    std::erase_if(jobs, [shown](const FightDescMessy& job) {
      // The routine belongs to the UI and not to a field, so a field may be gone by now; its job
      // is dropped.
      if (!job.field) return true;
      const std::string plain = PlainText(*job.field, job.text);
      // At the step that reaches the full length the original text is set at once, so an empty
      // text or one of a single character never shows random characters.
      const bool over = shown >= CountCharacters(plain);
      if (over) {
        job.field->SetText(job.text);
      } else {
        ShowPlain(*job.field, std::string(FirstCharacters(plain, shown)) + WindowTexts::GetAddMessy(1));
      }
      return over;
    });
    co_await Wait::Seconds(kRevealStepSeconds);
  }
}

// By the clock rather than a character a frame, so that a long text takes no longer than it should.
Routine Typewrite(Ref<ui::Text> field, std::string text, float seconds) {
  co_await Wait::RealSeconds(kTypewriterDelay);
  const int length = CountCharacters(text);
  for (float elapsed = 0; elapsed < seconds; elapsed += Time().Delta(TimeBase::Real)) {
    // With 10 characters over 2 seconds, 6 are shown after 1 second. The leading 1 makes the first
    // character appear right away, and a duration of zero never gets here, so nothing is divided
    // by it.
    field->SetText(FirstCharacters(text, 1 + ToInt(elapsed / seconds * length)));
    co_await Wait::NextFrame();
  }
  field->SetText(text);
}

// "0,90,0" is read as "0 90 0"; a text that doesn't parse gives zero on all axes.
Vec3 ParseTriple(std::string_view text) { return TryParse<Vec3>(Replace(text, ",", " ")).value_or(Vec3::Zero); }

}  // namespace

std::string WindowTexts::GetLanguageStr(std::string_view id) {
  if (id.empty()) return {};
  const LanguageEntity* const row = ConfigManager::Instance().GetLanguageEntity(id);
  if (!row) {
    DebugUtil::LogError("翻译 id 未找到：{0}", id);
    return std::string(id);
  }
  return Language::Of(GameManager::Instance().CurLanguage()).TextOf(*row);
}

std::string WindowTexts::GetTextValue(std::string_view markup) { return ui::StripMarkup(markup); }

void WindowTexts::UPController(ui::Panel& panel, std::string_view text) {
  ui::Label& message = Ui().Packages().Create("Common", "FloatingMessage").As<ui::Label>();
  message.SetTitle(text);
  panel.AddChild(message);

  const auto place = [&message, height = panel.Size().y](const TweenStep& step) {
    message.SetY(height * Lerp(kMessageStart, kMessageEnd, step.eased));
    // The fade follows the plain share of the time, not the eased one: at 0.96 alpha is 0.04 /
    // 0.08, a half. Before 0.92 the quotient is above 1 and is clamped.
    message.SetAlpha(Clamp01((1 - step.share) / (1 - kMessageFade)));
  };
  // Sets the starting place before the tween's first step, so that the message isn't seen
  // elsewhere until then.
  place({});
  Tweens()
      .Run(message, kMessageSeconds, {}, [](float) {})
      .SetClock(TimeBase::Real)
      .OnStep(place)
      .OnComplete([&message] { message.Dispose(); });
}

void WindowTexts::ChangeTextFont(ui::Text& field, FontType font) {
  if (GameManager::Instance().Language() == NameOf(SystemLanguage::English)) ChangeTextRichFont(field, font);
}

void WindowTexts::ChangeTextRichFont(ui::Text& field, FontType font) {
  ui::TextLook look = field.Look();
  look.face = font == FontType::Font1 ? ui::Typeface::Title : ui::Typeface::Text;
  field.SetLook(look);
}

void WindowTexts::SetTextMessyTest(ui::Text& field, const std::string& text) {
  if (field) TextMessyCoroutine = Schedule().Start(field, RevealOne(&field, text));
}

// What the fields hold at the call is taken as the final text, so they have to be filled
// beforehand.
void WindowTexts::SetFightDescMessy(std::span<const Ref<ui::Text>> fields) {
  std::vector<FightDescMessy> jobs;
  for (const Ref<ui::Text>& field : fields) {
    if (field) jobs.push_back({field, field->GetText()});
  }
  // A group that is still running would keep writing into the same fields.
  StopFightDescMessy();
  FightShowCoroutine = Schedule().Start(Ui(), RevealMany(std::move(jobs)));
}

std::string WindowTexts::GetAddMessy(int count) {
  std::string messy;
  for (int i = 0; i < count; ++i) {
    messy += kMessyCharacters[Random().Range(0, static_cast<int>(kMessyCharacters.size()))];
  }
  return messy;
}

void WindowTexts::ShowDotext(const std::string& text, float seconds, ui::Text& field) {
  // The typewriter cuts the raw text by characters, which would split tags, so it is kept to
  // fields without markup.
  if (field.Look().markup || !field) return field.SetText(text);
  Schedule().Start(field, Typewrite(&field, text, seconds));
}

std::string WindowTexts::GetPanelBGPhotoPath(PhotoPath folder, std::string_view name) {
  return Format("{0}/{1}", folder, name);
}

std::string WindowTexts::GetNewShopImageUrl(std::string_view name) {
  return Contains(name, "ui://") ? std::string(name) : GetPanelBGPhotoPath(PhotoPath::NewShopImage, name);
}

void WindowTexts::CreateUIEffectByEffectId(std::string_view id, ui::Graph& graph) {
  const EffectUIEntity* const row = ConfigManager::Instance().GetUIEntityById(id);
  if (!row) return DebugUtil::LogError("ui特效Id:{0}不存在", id);
  // Cloned before the old effect is touched: if the row, the graph or the clone is missing, the
  // graph keeps what it holds.
  SceneObject* const effect = graph ? CloneTemplate(row->prefab, &graph.Host()) : nullptr;
  if (!effect) return;
  effect->SetLocalPose(Vec3::Zero, Quat::Euler(ParseTriple(row->rotate)));
  effect->SetLocalScale(ParseTriple(row->scale));
  if (SceneObject* const old = graph.Held()) Destroy(*old);
  graph.Hold(*effect);
}

// A component of 640 x 360 gives 50 on both axes, and one of 1280 x 720 gives 100.
Vec2 WindowTexts::GetEffectSize(ui::Object& component) { return component.Size() * kEffectScale / kEffectCanvas; }

Vec2 WindowTexts::GetOBJUIpos(ui::Object& object, ui::Object& panel) { return GetUIpos(object.ToRoot({0, 0}), panel); }

// Root point (500, 300) with the panel at (100, 50) gives (400, 250). Only the panel's own
// position is taken off; its scale plays no part.
Vec2 WindowTexts::GetUIpos(Vec2 rootPosition, ui::Object& panel) { return rootPosition - panel.Position(); }

void WindowTexts::SetNewChapterTip() {
  Prefs().SetInt(ConstsHelper::TIP_UNLOCKCHAPTER_KEY, 1);
  Prefs().Flush();
}

void WindowTexts::GetNewChapterTip() {
  if (Prefs().GetInt(ConstsHelper::TIP_UNLOCKCHAPTER_KEY) != 1) return;
  GuidManager::Instance().ShowGameTipWindow("tip012");
  // Cleared once shown, so each call of SetNewChapterTip leads to one tip at most.
  Prefs().SetInt(ConstsHelper::TIP_UNLOCKCHAPTER_KEY, 0);
  Prefs().Flush();
}
