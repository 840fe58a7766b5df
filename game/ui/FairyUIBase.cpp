/*
 * Gives the windows their common steps for creation, show and hide, and short ways to texts,
 * sounds and other windows. FairyUIManager shows a window through RunShow, which calls the virtual
 * DoShowAnimation and sets the texts itself if the first show hasn't come through the base's. The
 * flag isOpen lasts from the base's show step to its hide step and decides whether touches are
 * blocked.
 */
#include "game/ui/FairyUIBase.h"

#include <array>

#include "engine/ui/objects/Loader.h"
#include "game/core/AudioManager.h"
#include "game/core/GameManager.h"
#include "game/core/Language.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/OnLanageChange.h"
#include "game/ui/FairyUIManager.h"

namespace {

// The second tap of a double tap must not press what the new window has under the finger.
constexpr float kBlockedSeconds = 0.5f;

constexpr size_t kDigitsPerGroup = 3;
constexpr size_t kMostPlainDigits = 6;
constexpr std::array<std::string_view, 8> kMagnitudes = {"K", "M", "B", "T", "Qa", "Qi", "Sx", "Sb"};

std::string WithThousandsSign(std::string digits) {
  const std::string_view sign = Language::Of(GameManager::Instance().CurLanguage()).thousandsSign;
  // One sign is enough, because callers pass at most six digits: "12345" becomes "12,345".
  if (digits.size() > kDigitsPerGroup) digits.insert(digits.size() - kDigitsPerGroup, sign);
  return digits;
}

}  // namespace

void FairyUIBase::OnCreate() {
  OnInit();
  OnAddEvent();
  EngineNotifications::OnLanageChange.Add(this, &FairyUIBase::OnLanguageChange);
}

void FairyUIBase::RunShow() {
  DoShowAnimation();
  // mainUI is tested because the show step may have destroyed the window.
  if (!std::exchange(hasTexts, true) && mainUI) OnLanguageChange();
}

void FairyUIBase::DoShowAnimation() {
  hasTexts = true;
  OnLanguageChange();
  // A repeated show of an open window ends here, so a player in the middle of using it isn't
  // blocked again.
  if (std::exchange(isOpen, true) || !mainUI) return;
  if (LoadingSceneManager::IsLoading()) return;  // which takes longer than a double tap

  ui::Loader& cover = ui::Make<ui::Loader>("blocker");
  cover.FillParent();
  mainUI->AddChild(cover);
  blocker = &cover;
  Schedule().After(cover, Wait::RealSeconds(kBlockedSeconds), [&cover] { cover.Dispose(); });
}

void FairyUIBase::DoHideAnimation() {
  isOpen = false;
  mainUI->SetVisible(false);
  actionItemBase = nullptr;
  // After a quick hide the cover must not be left over for the next show.
  if (blocker) blocker->Dispose();
}

void FairyUIBase::ShowTranstion(std::string_view name, TimeBase clock) const {
  ui::Transition& transition = GetTransition(name);
  transition.clock = clock;
  transition.Play();
}

std::string FairyUIBase::TranslateText(std::string_view id) { return FairyUIManager::GetLanguageStr(id); }

std::string FairyUIBase::NumConversion(std::string_view digits) {
  // The sign is taken off first, so that the lengths below count digits alone.
  if (digits.starts_with('-')) return "-" + NumConversion(digits.substr(1));
  if (digits.size() <= kMostPlainDigits) return WithThousandsSign(std::string(digits));

  // "1234567" has 7 digits: magnitude 0, a head of 4 digits, and the next digit 5 rounds 1234 up
  // to "1,235K". "123456789" has magnitude 1, a head of 3 digits, and the 4 after it leaves
  // "123M".
  const size_t magnitude = (digits.size() - kMostPlainDigits) / kDigitsPerGroup;
  // From 30 digits on there is no unit left, and the number is given in full.
  if (magnitude >= kMagnitudes.size()) return std::string(digits);
  const size_t headLength = digits.size() - kDigitsPerGroup * (magnitude + 1);
  const int head = ParseInt(digits.substr(0, headLength)) + (digits[headLength] >= '5' ? 1 : 0);
  return WithThousandsSign(std::to_string(head)).append(kMagnitudes[magnitude]);
}

void FairyUIBase::ShowTip(std::string_view text) const { FairyUIManager::UPController(*mainUI, text); }

void FairyUIBase::ShowPanel(PanelName::Id other, std::shared_ptr<ActionItemBase> record) {
  FairyUIManager::Instance().ShowPanelNew(other, std::move(record));
}

void FairyUIBase::HidePanel(PanelName::Id other) { FairyUIManager::Instance().HidePanelNew(other); }

void FairyUIBase::DestoryCurPanel() const { FairyUIManager::Instance().DestroyPanel(panel); }

void FairyUIBase::PlaySound(UISound sound) { AudioManager::Instance().PlaySound(sound); }

void FairyUIBase::Dismiss(UISound sound) const {
  PlaySound(sound);
  // The window is destroyed at the end of the transition, so it must not be needed before that by
  // whoever calls this.
  GetTransition("close").Play([this] { DestoryCurPanel(); });
}
