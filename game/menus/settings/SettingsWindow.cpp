/*
 * Ties the widgets of the settings to the managers that keep them. OnInit hands each setting to
 * one of three helpers, which puts the present value on the widget and then listens for changes,
 * writing them back as they come. The list of languages works apart from these: it opens over the
 * box, and a new pick goes to the subclass through ChooseLanguage.
 */
#include "game/menus/settings/SettingsWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"

namespace {

constexpr int kLowestQuality = static_cast<int>(PictureQualityType::Low);

// Shared by the button and the rows of the list, so that both name a language by the same text id.
std::string LanguageNameId(int index) { return Format("language_{0}", GameManager::LanguageAt(index)); }

}  // namespace

void SettingsWindow::OnInit() {
  BindSound();
  BindPicture();
  BindControls();
  GetChild("box/btn_close").SetClick([this] { Dismiss(); });
  GetChild("box/btn_language").SetClick([this] { ShowLanguages(true); });
  // A tap on the panel that holds the list closes it with nothing chosen.
  GetChild("com_languages").SetClick([this] { ShowLanguages(false); });
  GetChild<ui::List>("com_languages/list_language").SetRenderer(this, &SettingsWindow::RenderLanguage);
}

void SettingsWindow::OnLanguageChange() {
  GetChild<ui::Button>("box/btn_language").SetTitleId(LanguageNameId(GameManager::Instance().GetLanguageIndex()));
  GetChild<ui::List>("com_languages/list_language").SetCount(GameManager::LanguageCount());
}

void SettingsWindow::BindSound() {
  GameManager& settings = GameManager::Instance();
  AudioManager& audio = AudioManager::Instance();
  // The callbacks outlive this method. They may capture `audio` and `settings` by reference
  // because these refer to the managers themselves, not to locals.
  BindSwitch("box/btn_sound", audio.Sound(), [&audio](bool on) { audio.SetSound(on); });
  BindSwitch("box/btn_music", audio.Music(), [&audio](bool on) {
    audio.SetMusic(on);
    // The switch starts the music of the menus, which a mission must not get.
    if (GameController::Instance().missionCtrl) audio.PauseMusic();
  });
  BindSlider("box/slider_sound", settings.SoundValue(), [&settings](float volume) { settings.SetSoundValue(volume); });
  BindSlider("box/slider_music", settings.MusicValue(), [&settings, &audio](float volume) {
    // Stored before the event is raised, so that a listener who reads the volume gets the new one.
    settings.SetMusicValue(volume);
    audio.RaiseGlobalMusicVolumeChanged();
  });
}

void SettingsWindow::BindPicture() {
  GameManager& settings = GameManager::Instance();
  // Pages count from 0 and qualities from Low, so the offset is taken off here and put back in the
  // callback: the quality one above Low shows as page 1, and page 1 gives Low + 1 again.
  BindChoice("quality", static_cast<int>(settings.PictureQuality()) - kLowestQuality, [&settings](int page) {
    settings.SetPictureQuality(static_cast<PictureQualityType>(kLowestQuality + page));
    GameController::Instance().UpdatePicQuality();
  });
  // The flag converts to its page, false to 0 and true to 1, and the callback reads page 1 as on.
  // The inverted axis below works alike.
  BindChoice("blood", settings.BloodEffect(), [&settings](int page) { settings.SetBloodEffect(page == 1); });
}

void SettingsWindow::BindControls() {
  GameManager& settings = GameManager::Instance();
  BindSlider("box/slider_look", settings.SensitivityNormal(),
             [&settings](float value) { settings.SetSensitivityNormal(value); });
  BindSlider("box/slider_scope", settings.SensitivityScope(),
             [&settings](float value) { settings.SetSensitivityScope(value); });
  BindChoice("layout", settings.GameLayout(), [&settings](int page) { settings.SetGameLayout(page); });
  BindChoice("inverted", settings.YAxis(), [&settings](int page) { settings.SetYAxis(page == 1); });
}

void SettingsWindow::BindSwitch(std::string_view button, bool isOn, std::function<void(bool)> set) {
  ui::Button& toggle = GetChild<ui::Button>(button);
  // Set before the listener is attached, so that opening the window neither saves a value nor
  // clicks. The other two helpers keep the same order.
  toggle.SetSelected(isOn);
  toggle.On(ui::Trigger::Changed).Set([&toggle, set = std::move(set)] {
    set(toggle.Selected());
    // Comes after `set`, so the click of the sound switch is played under its new state.
    PlaySound(UISound::Click);
  });
}

void SettingsWindow::BindSlider(std::string_view slider, float value, std::function<void(float)> set) {
  ui::Slider& control = GetChild<ui::Slider>(slider);
  control.SetValue(value);
  control.On(ui::Trigger::Changed).Set([&control, set = std::move(set)] { set(control.Value()); });
  // The value is written on each change, but the sound waits for the release, or one drag would
  // sound again and again.
  control.On(ui::Trigger::Released).Set([] { PlaySound(UISound::Slider); });
}

void SettingsWindow::BindChoice(std::string_view controller, int page, std::function<void(int)> set) {
  ui::Controller& choice = GetController(controller);
  choice.SetPage(page);
  choice.changed.Add(this, [&choice, set = std::move(set)] {
    PlaySound(UISound::Click);
    set(choice.Page());
  });
}

void SettingsWindow::RenderLanguage(int index, ui::Panel& row) {
  // Taken when the row is drawn and kept by its click, so the rows have to be drawn anew after a
  // change of language.
  const bool isCurrent = index == GameManager::Instance().GetLanguageIndex();
  ui::Button& button = row.As<ui::Button>();
  button.SetTitleId(LanguageNameId(index));
  button.SetSelected(isCurrent);
  button.SetClick([this, index, isCurrent] {
    ShowLanguages(false);
    // The list closes in either case, but the present language isn't passed on, as ChooseLanguage
    // expects a different one.
    if (!isCurrent) ChooseLanguage(index);
  });
}

void SettingsWindow::ShowLanguages(bool open) {
  PlaySound(UISound::Click);
  GetChild("com_languages").SetVisible(open);
}
