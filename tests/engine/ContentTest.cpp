/*
 * Builds objects from XML templates and scenes and checks what reaches their fields, how copies
 * relate to their originals and how mistakes are reported. Classes declare their fields with
 * DESCRIBE, and the fixture registers the components and stores two templates, of which Street
 * builds on Man. A template's values are laid down first and those of its user over them; a clone
 * gets copies of its own, with references that lead into the clone. The last tests cover how long
 * assets, managers and scene objects live.
 */
#include <gmock/gmock.h>

#include "engine/base/Curve.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/TSingleton.h"
#include "engine/scene/Template.h"
#include "tests/support/TestEngine.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// The last name follows Afraid = 5 and so has the value 6, which a test below relies on.
NAMED_ENUM(Mood, Calm, Afraid = 5, 愤怒);

struct IVictim {
  virtual ~IVictim() = default;
  virtual void Hit() = 0;
};

struct Deed : Record {
  float delay = 0;
  DESCRIBE(Deed, (), delay)
};

// A list of Deed may hold a Stare, so a copy has to keep the real kind, or target would be lost.
struct Stare : Deed {
  Ref<SceneObject> target;
  DESCRIBE(Stare, (Deed), target)
};

struct Stop {
  Vec3 place;
  std::vector<Stop> detours;
  DESCRIBE(Stop, (), place, detours)
};

struct Person : Component, IVictim {
  int health = 100;
  int hits = 0;  // not described
  Mood mood = Mood::Calm;
  Color coat;
  Curve nerve;
  LayerMask sees;
  std::vector<std::string> lines;
  OrderedMap<Mood, float> pace;
  std::vector<Stop> route;
  std::vector<std::shared_ptr<Deed>> deeds;
  std::vector<Ref<IVictim>> enemies;
  Ref<Person> reinforcement;

  void Hit() override { ++hits; }
  void Wound(int damage) { health -= damage; }

  DESCRIBE(Person, (Component), health, mood, coat, nerve, sees, lines, pace, route, deeds, enemies, reinforcement,
           Wound)
};

struct Banker : TSingleton<Banker> {
  int rate = 0;
  int rateAtCreation = 0;
  // The hook asks Instance() instead of reading its own field, so the banker must already be the
  // known instance, with its rate filled in, when the hook runs.
  void OnCreate() override { rateAtCreation = Instance().rate; }
  DESCRIBE(Banker, (Component), rate)
};

class Content : public testing::Test, public TestEngine {
 protected:
  Content() {
    Classes().Add<Person, Stare, Banker>();
    Files().Put("templates/Test/Man.xml", R"(
      <object tag="Tag_Npc" layer="Layer_Npc" position="1 2 3">
        <Person health="80" mood="Afraid"/>
        <object name="body"><object name="head"/></object>
      </object>)");
    // "/Boss" starts at the root, "../Guard" at the object that holds the component, and
    // "@Test/Man" means the template itself, not an object of the copy. Template names match
    // without regard to case, as "test/man" shows. The <Person> under Guard changes the one that
    // Man brings instead of adding a second.
    Files().Put("templates/Test/Street.xml", R"(
      <object name="Street">
        <object name="Guard" template="test/man">
          <node name="head" tag="Tag_NpcHead"/>
          <Person mood="愤怒" coat="#FF000080" nerve="0:1 2:3" sees="all -Layer_Sky" pace="Calm:1 Afraid:4.5"
                  enemies="/Boss ../Guard" reinforcement="@Test/Man">
            <lines><item>Who goes there?</item></lines>
            <route><Stop place="1 0 0"><detours><Stop place="2 0 0"/></detours></Stop></route>
            <deeds><Deed delay="1"/><Stare delay="2" target="/Boss/body/head"/></deeds>
          </Person>
        </object>
        <object name="Boss" template="Test/Man"/>
      </object>)");
  }
};

TEST_F(Content, EveryKindOfFieldIsReadOverItsTemplate) {
  const SceneObject& guard = *CloneTemplate("Test/Street")->Child("Guard");
  const Person& person = *guard.Find<Person>();

  EXPECT_EQ(guard.FindAll<Person>().size(), 1u);
  // Position and health come from Man, since Street sets neither. The head has its layer from
  // Man's root, as it names none itself.
  EXPECT_EQ(guard.LocalPosition(), (Vec3{1, 2, 3}));
  EXPECT_EQ(guard.Descendant("head")->tag, Tag_NpcHead);
  EXPECT_EQ(guard.Descendant("head")->layer, Layer_Npc);
  EXPECT_EQ(person.health, 80);
  EXPECT_EQ(static_cast<int>(person.mood), 6);
  // Alpha 80 in hex is 128 of 255, about 0.502. The curve goes from 1 at 0 to 3 at 2, which makes
  // 2 at 1.
  EXPECT_NEAR(person.coat.a, 0.5f, 0.01f);
  EXPECT_FLOAT_EQ(person.nerve.Evaluate(1), 2);
  EXPECT_EQ(person.sees, ~LayerMask::Of({Layer_Sky}));
  EXPECT_THAT(person.lines, ElementsAre("Who goes there?"));
  EXPECT_EQ(person.pace.ValueOr(Mood::Afraid, 0), 4.5f);
  EXPECT_EQ(person.route.at(0).detours.at(0).place.x, 2);
  EXPECT_EQ(&person.reinforcement->Object(), LoadTemplate("Test/Man"));
}

TEST_F(Content, AReplayStartsFromTheAuthoredValuesAndPointsIntoItself) {
  Person& first = *CloneTemplate("Test/Street")->FindBelow<Person>();
  // Changes to nested lists and deeds of the first clone must not reach the template, or the
  // second clone would start with them.
  first.deeds[1]->delay = 0;
  first.route[0].detours.clear();

  const SceneObject& street = *CloneTemplate("Test/Street");
  Person& second = *street.FindBelow<Person>();
  EXPECT_EQ(second.deeds[1]->delay, 2);
  EXPECT_EQ(second.route[0].detours.size(), 1u);
  EXPECT_EQ(dynamic_cast<Stare&>(*second.deeds[1]).target, street.Child("Boss/body/head"));
  // "../Guard" leads from Guard back to Guard, so the second enemy is the clone's own person, not
  // that of the first clone.
  EXPECT_THAT(second.enemies, ElementsAre(street.Child("Boss")->Find<Person>(), &second));
}

TEST_F(Content, TheCloneOfALiveObjectTakesDescribedFieldsOnly) {
  Person& person = *CloneTemplate("Test/Man")->Find<Person>();
  // Man gives 80 health and the wound takes 30, so the twin has 50: it copies the live value, not
  // the authored one.
  EXPECT_TRUE(person.Object().Send("Wound", "30"));
  person.Hit();
  person.Object().SetActive(false);

  const Person& twin = Clone(person);
  EXPECT_EQ(twin.health, 50);
  EXPECT_EQ(twin.hits, 0);
  EXPECT_EQ(twin.Object().name, "Man");
  EXPECT_FALSE(twin.Object().IsActive());
}

TEST_F(Content, MistakesAreReportedWithFileAndLine) {
  const std::pair<const char*, const char*> cases[] = {
      {"<Persona/>", "Persona is no registered component"},
      {"<Person helth='1'/>", "Person has no field 'helth'"},
      {"<Person health='1.5'/>", "Person.health: can't be '1.5'"},
      {"<Person health='1' health='2'/>", "'health' is set twice"},
      {"<Person health='1'><health>2</health></Person>", "'health' is set twice"},
      {"<Person><route><Stop/></route><Stop/></Person>", "'route' is set twice"},
      {"<Person>health='1'</Person>", "<Person> takes no text, but holds 'health='1''"},
      {"<object> active='false'</object>", "<object> takes no text"},
      {"</object><object>", "<object> stands after the end of the file's root"},
      {"<Person mood='Sad'/>", "Person.mood: can't be 'Sad'"},
      {"<Person enemies='. /Nobody'/>", "Person.enemies: nothing that fits is at"},
      {"<Person><route><Halt/></route></Person>", "<route> holds <Stop>, not <Halt>"},
      {"<Person><deeds><Banker/></deeds></Person>", "Banker is no registered kind of Deed"},
      {"<object layer='Layer_Cake'/>", "an object can't have layer=\"Layer_Cake\""},
      {"<object template='Test/Woman'/>", "there is no template 'Test/Woman'"},
      {"<node name='tail'/>", "'Bad' has no node 'tail'"},
      {"<Person></object>", "Start-end tags mismatch"},
  };
  for (int number = 0; const auto& [line, complaint] : cases) {
    log.Clear();
    const std::string path = Format("Bad{0}", ++number);
    Files().Put("templates/" + path + ".xml", Format("<object name='Bad'>\n{0}\n</object>", line));
    Resources().TryLoad<Template>(path);
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr(Format("content/templates/{0}.xml:2: {1}", path, complaint))));
  }
}

TEST_F(Content, ATemplateThatContainsItselfIsAMistakeAndNoEndlessLoop) {
  Files().Put("templates/Loop.xml", "<object><object template='Loop'/></object>");
  EXPECT_NE(LoadTemplate("Loop"), nullptr);
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("needs itself"), testing::HasSubstr("Loop.xml:1")));
}

TEST_F(Content, AnAssetThatNobodyAsksForGoesWithTheThirdSceneAndTakesWhatItPointsAt) {
  Files().Put("scenes/Empty.xml", "<scene/>");
  const Ref street = LoadTemplate("Test/Street");
  const Ref pointedAt = street->FindBelow<Person>()->reinforcement;
  for (int scene = 0; scene < 5; ++scene) {
    Scenes().Load("Empty");
    EXPECT_EQ(LoadTemplate("Test/Street"), street.Get());
  }
  // From here on the test no longer asks for the template. It outlasts two more loads and goes
  // with the third, and the reinforcement, which was kept through the street's reference, goes at
  // the same time.
  for (const bool stays : {true, true, false}) {
    Scenes().Load("Empty");
    EXPECT_EQ(static_cast<bool>(street), stays);
    EXPECT_EQ(static_cast<bool>(pointedAt), stays);
  }
}

TEST_F(Content, AMissingTemplateIsLoggedOnce) {
  EXPECT_EQ(CloneTemplate("Nothing"), nullptr);
  // The failure is remembered, so the second call returns null without another error.
  EXPECT_EQ(CloneTemplate("Nothing"), nullptr);
  EXPECT_EQ(TakeErrors().size(), 1u);
}

TEST_F(Content, AManagerHasItsDataBeforeItsCreationHookWhereverItComesFrom) {
  Files().Put("managers/Banker.xml", "<Banker rate='7'/>");
  Files().Put("scenes/Bank.xml", "<scene><object name='Desk'><Banker/></object></scene>");
  Files().Put("scenes/Empty.xml", "<scene/>");
  EXPECT_FALSE(Banker::HasInstance());

  // The scene's Banker names no rate, so the 7 must have come from the manager's own file before
  // OnCreate ran.
  Scenes().Load("Bank");
  EXPECT_EQ(Banker::Instance().Object().name, "Desk");
  EXPECT_EQ(Banker::Instance().rateAtCreation, 7);

  // A manager placed in a scene goes with that scene, while one that Instance() made on demand
  // outlives the next load. HasInstance creates nothing.
  Scenes().Load("Empty");
  EXPECT_FALSE(Banker::HasInstance());
  const Ref<Banker> made = &Banker::Instance();
  EXPECT_TRUE(made->Object().name.ends_with("Banker__Singleton"));
  EXPECT_EQ(made->rateAtCreation, 7);

  Scenes().Load("Empty");
  EXPECT_TRUE(made);
}

TEST_F(Content, ScenesAreReplacedOrStandBesideEachOther) {
  Files().Put("scenes/Town.xml", "<scene><object name='Tower'/><object name='Keeper'/></scene>");
  Files().Put("scenes/Film.xml", "<scene><object name='Actor'/></scene>");
  Tracked listener;
  std::vector<std::string> loaded;
  Scenes().Loaded.Add(&listener, [&](const std::string& name, SceneMode) { loaded.push_back(name); });

  const auto town = Scenes().LoadAsync("Town");
  const auto film = Scenes().LoadAsync("Film", SceneMode::Beside);
  const auto missing = Scenes().LoadAsync("Nowhere");
  // LoadAsync does not finish at once: the scenes come with the next frame, in the order they were
  // asked for.
  EXPECT_FALSE(town->IsDone());
  Frames();
  EXPECT_TRUE(town->Succeeded() && film->Succeeded() && missing->IsDone() && !missing->Succeeded());
  EXPECT_THAT(loaded, ElementsAre("Town", "Film"));
  EXPECT_EQ(Scenes().ActiveName(), "Town");

  const Ref tower = Objects().FindObject("Tower");
  const Ref keeper = Objects().FindObject("Keeper");
  const Ref actor = Objects().FindObject("Actor");
  // A persistent object outlives the replacement of its scene: loading Film removes the tower but
  // leaves the keeper. Unloading Film before that takes the actor and spares the tower.
  Objects().MakePersistent(*keeper);
  Scenes().UnloadAsync("Film");
  Frames();
  EXPECT_TRUE(tower && !actor);

  Scenes().Load("Film");
  EXPECT_TRUE(keeper && !tower);
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("Nowhere")));
}

}  // namespace
