/*
 * Writes small content files into a temporary folder, opens it and checks what becomes of them:
 * shared assets, templates, scenes and messages about mistakes. The classes at the top are sample
 * content; their Describe methods name the fields and methods that files may use, and SetUp
 * registers them in a fresh Context. Content reads what is asked for by name, Instantiate makes
 * live objects of templates, and the components write to `heard` what happens to them. Check goes
 * through the whole folder and returns its problems as lines.
 */
#include "engine/content/Content.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/TemporaryFolder.h"
#include "engine/content/BoundCall.h"
#include "engine/content/ContentTypes.h"
#include "engine/content/Instantiate.h"
#include "engine/describe/Json.h"
#include "engine/describe/TypeRegistry.h"
#include "engine/object/ObjectTypes.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

enum class Kind
{
    Plain,
    Golden
};

struct IEffect
{
    virtual ~IEffect() = default;
    virtual void Shine() = 0;
};
// A file picks this class for an IEffect field by its "$type", since the field's own type says
// only which interface is wanted.
struct Glow : IEffect
{
    float Strength = 1;
    void Shine() override {}
    static void Describe(TypeDescription<Glow>& type) { type.Field("Strength", &Glow::Strength); }
};

class Coin : public Asset
{
public:
    int Worth = 1;
    Kind Look = Kind::Plain;
    std::unique_ptr<IEffect> Effect;
    Ref<Coin> Next;
    Ref<SceneObject> Shown;
    static void Describe(TypeDescription<Coin>& type)
    {
        type.Field("Worth", &Coin::Worth);
        type.Field("Look", &Coin::Look);
        type.Field("Effect", &Coin::Effect);
        type.Field("Next", &Coin::Next);
        type.Field("Shown", &Coin::Shown);
    }
};

// Describes no fields: a loader makes it from a file of its own.
class Picture : public Asset
{
public:
    std::string File;
};

// Neither a Component nor an Object, so that references and searches by interface can be tried.
class IPressed
{
public:
    virtual ~IPressed() = default;
    virtual void Press() = 0;
};

// The log of what the components did, in order. SetUp empties it, and tests clear it before the
// part they look at.
std::vector<std::string> heard;

/// Stands in files as the calls in it.
struct Clicks
{
    std::vector<BoundCall> Calls;
};

} // namespace

// Makes a Clicks field read and write as its list of calls. The specialization has to stand
// outside the unnamed namespace and before Button describes its OnClick field.
template <>
struct engine::StoredAs<Clicks>
{
    using Type = std::vector<BoundCall>;
    static Type Get(const Clicks& clicks) { return clicks.Calls; }
    // Replaces the whole list: a file that gives OnClick drops the calls of the template it builds
    // on.
    static void Set(Clicks& clicks, const Type& calls) { clicks.Calls = calls; }
};

namespace
{

class Button : public Component, public IPressed
{
public:
    std::string Text = "?";
    Ref<Button> Friend;
    Ref<Coin> Price;
    Ref<Picture> Icon;
    std::vector<Ref<SceneObject>> Opens;
    Clicks OnClick;
    void Press() override { CallAll(OnClick.Calls); }
    void Say(const std::string& text) { heard.push_back(Name() + " says " + text); }
    // Its argument is a name in the file, such as "Gold", and arrives here as the coin itself.
    void Pay(Coin* coin) { heard.push_back("pays " + std::to_string(coin->Worth)); }

    static void Describe(TypeDescription<Button>& type)
    {
        type.Field("Text", &Button::Text);
        type.Field("Friend", &Button::Friend);
        type.Field("Price", &Button::Price);
        type.Field("Icon", &Button::Icon);
        type.Field("Opens", &Button::Opens);
        type.Field("OnClick", &Button::OnClick);
        type.Method("Say", &Button::Say);
        type.Method("Pay", &Button::Pay);
    }

private:
    // Names the friend to show that references are already filled in when this is called.
    void OnCreated() override { heard.push_back(Name() + " created, friend " + (Friend ? Friend->Name() : "none")); }
};

class Panel : public Component
{
public:
    // Refers to a component through its interface; a path to an object finds the Button there.
    Ref<IPressed> First;
    static void Describe(TypeDescription<Panel>& type) { type.Field("First", &Panel::First); }
};

class ContentFiles : public testing::Test
{
protected:
    void SetUp() override
    {
        // Comes first, so that the classes below are registered in the new Context. ProblemsOf and
        // some tests call SetUp again for a clean start; the files in the folder stay.
        Context::Reset();
        heard.clear();
        TypeRegistry& types = TypeRegistry::Get();
        RegisterObjectTypes(types);
        RegisterContentTypes(types);
        types.Add<Coin>("Coin");
        types.Add<Glow>("Glow");
        types.Add<Picture>("Picture");
        types.Add<Button>("Button");
        types.Add<Panel>("Panel");
        types.AddEnum<Kind>("Kind", {{"Plain", Kind::Plain}, {"Golden", Kind::Golden}});
        std::filesystem::create_directories(_folder / "menu");
    }
    void TearDown() override { Context::Reset(); }

    void Write(const std::string& file, const std::string& text) { WriteFileSafely(_folder / file, text); }
    void Open() { Content::Get().Open(_folder); }
    // Gives the problems of a folder that holds this one file. The file is removed afterwards, so
    // that it does not turn up in the next case.
    std::vector<std::string> ProblemsOf(const std::string& file, const std::string& text)
    {
        SetUp();
        Write(file, text);
        const LogCapture quiet;
        Open();
        auto problems = Content::Get().Check();
        std::filesystem::remove(_folder / file);
        // Cuts off the temporary folder's name, which no expected text could know. In a line
        // without a slash, find gives npos, npos + 1 is 0, and nothing is cut.
        for (std::string& line : problems)
            line.erase(0, line.find('/') + 1);
        return problems;
    }

    // Must stand before _folder, which refers to its path.
    TemporaryFolder _temporary;
    const std::filesystem::path& _folder = _temporary.Path();
};

// The coins name each other, so Copper's "Next" is needed before Gold is made. Fields left out
// keep the defaults of the class: Copper is worth 1 and Plain.
constexpr const char* Coins = R"({
    "Copper": { "$type": "Coin", "Next": "Gold" },
    "Gold": { "$type": "Coin", "Worth": 5, "Look": "Golden", "Effect": { "$type": "Glow", "Strength": 2 }, "Next": "Copper" }
})";
// Paths start from the object itself with ".", or from the template's top with "/". So the
// button's friend is its Label, and the Label's friend is the button.
constexpr const char* ButtonTemplate = R"({
    "Button": {
        "Text": "OK", "Friend": "./Label", "Price": "Copper",
        "OnClick": [{ "Target": ".", "Method": "Say", "Argument": "hi" }]
    },
    "Children": [ { "Name": "Label", "Layer": 5, "Button": { "Friend": "/MenuButton" } } ]
})";
// Uses one template twice. Left keeps its values and gets a name and a position. Right is
// inactive, changes two fields, puts a child of its own in front and reaches into the template's
// Label through "Changes". "../Left" leads to the neighbour.
constexpr const char* PanelTemplate = R"({
    "Panel": { "First": "./Left" },
    "Children": [
        { "Template": "MenuButton", "Name": "Left", "Transform": { "Position": [1, 2, 3] } },
        { "Template": "MenuButton", "Name": "Right", "Active": false,
          "Button": { "Text": "Cancel", "Friend": "../Left" },
          "Children": [ { "Name": "Shade", "Place": 0 } ],
          "Changes": { "Label": { "Button": { "Text": "small", "Enabled": false } } } }
    ]
})";

TEST_F(ContentFiles, AssetsAreSharedAndMayPointAtEachOther)
{
    Write("coins.assets.json", Coins);
    Write("menu/Gold.png", "");
    Open();
    Content& content = Content::Get();
    // Files ending in .png become Pictures named after the file without its ending. The loader may
    // come after Open, since assets are made when they are asked for.
    content.AddLoader<Picture>(".png",
                               [](const std::filesystem::path& file)
                               {
                                   auto picture = std::make_unique<Picture>();
                                   picture->File = file.filename();
                                   return picture;
                               });

    Coin* copper = content.Find<Coin>("Copper");
    ASSERT_TRUE(copper);
    Coin* gold = copper->Next.Get();
    EXPECT_EQ(gold, content.Find<Coin>("Gold"));
    EXPECT_EQ(gold->Name(), "Gold");
    EXPECT_EQ(gold->Next, copper);
    EXPECT_EQ(dynamic_cast<Glow&>(*gold->Effect).Strength, 2);
    // Names count within a class: "Gold" is a coin and a picture at once, while "Copper" is no
    // picture.
    EXPECT_EQ(content.Find<Picture>("Gold")->File, "Gold.png");
    EXPECT_EQ(content.Find<Picture>("Copper"), nullptr);
    EXPECT_EQ(content.All<Coin>(), (std::vector<Coin*>{copper, gold}));

    const std::unique_ptr<Coin> copy = content.Copy(*gold);
    copy->Worth = 6;
    EXPECT_EQ(gold->Worth, 5);
    // The copy gets an effect of its own instead of sharing or taking the original's.
    EXPECT_NE(copy->Effect, gold->Effect);

    Ref<Coin> saved;
    // A reference to an asset is saved as its name and looked up again when read.
    EXPECT_EQ(ToJson(Ref<Coin>(gold)), "\"Gold\"");
    FromJson(ToJson(Ref<Coin>(gold)), saved);
    EXPECT_EQ(saved, gold);
    // An unknown name empties the reference, even though it held Gold before.
    FromJson("\"Silver\"", saved);
    EXPECT_FALSE(saved);
}

TEST_F(ContentFiles, TemplatesUseOthersAndChangeThem)
{
    Write("coins.assets.json", Coins);
    Write("menu/MenuButton.template.json", ButtonTemplate);
    Write("menu/Panel.template.json", PanelTemplate);
    Open();
    SceneObject* original = Content::Get().FindTemplate("Panel");
    ASSERT_TRUE(original);
    // Reading a template wakes nothing in it: OnCreated waits for an instance.
    EXPECT_EQ(heard.size(), 0u);

    SceneObject& panel = Instantiate(*original);
    // Parents come before their children. Right and its Label say nothing, because Right is
    // inactive.
    EXPECT_EQ(heard, (std::vector<std::string>{"Left created, friend Label", "Label created, friend Left"}));
    Button* left = panel.FindChild("Left")->GetComponent<Button>();
    Button* right = panel.FindChild("Right")->GetComponent<Button>();
    // The path led to an object inside the template; in the instance it leads to that object's
    // counterpart, Left's own Button.
    EXPECT_EQ(panel.GetComponent<Panel>()->First, left);
    EXPECT_EQ(left->Text, "OK");
    EXPECT_EQ(left->Price, Content::Get().Find<Coin>("Copper"));
    EXPECT_EQ(left->GetTransform().LocalPosition(), glm::vec3(1, 2, 3));
    EXPECT_EQ(right->Text, "Cancel");
    EXPECT_EQ(right->Friend, left);
    // "Place": 0 puts Shade before the Label that came with the template.
    EXPECT_EQ(right->GetSceneObject().Children().front()->Name(), "Shade");
    const Button* label = panel.FindChild("Right/Label")->GetComponent<Button>();
    EXPECT_EQ(label->Text, "small");
    EXPECT_FALSE(label->Enabled());
    // "/MenuButton" means the top of the template it was written in, so each Label has the button
    // it belongs to, even under another name.
    EXPECT_EQ(label->Friend, right);
    EXPECT_EQ(label->GetSceneObject().Layer(), 5);
    panel.SetLayer(7);
    EXPECT_EQ(right->GetSceneObject().Layer(), 7) << "What has no layer of its own lies on that of its new parent";

    heard.clear();
    left->Press();
    EXPECT_EQ(heard, std::vector<std::string>{"Left says hi"});

    // A live object is copied with its present values, and its copy is independent.
    left->Text = "Now";
    heard.clear();
    // Inactive, the copy does not hear OnCreated. Its reference to a part of the original, the
    // Label, leads to the same part of the copy.
    Button& copy = Instantiate(*left, &panel, {.Position = glm::vec3(7, 0, 0), .Inactive = true});
    EXPECT_TRUE(heard.empty());
    EXPECT_EQ(copy.Text, "Now");
    EXPECT_EQ(copy.Friend, copy.GetSceneObject().FindChild("Label")->GetComponent<Button>());
    EXPECT_EQ(copy.GetTransform().Position(), glm::vec3(7, 0, 0));
}

TEST_F(ContentFiles, ThingsMayLeadBackToThemselves)
{
    // The window holds a button that opens the window; the coin shows it too.
    Write("Window.template.json", R"({ "Children": [ { "Template": "Opener" } ] })");
    // Needs the Window, which needs the Opener, and the coin it names needs the Window again.
    // References may close such a circle, since they can be filled in once the objects exist; a
    // template made of itself is refused further down.
    Write("Opener.template.json", R"({ "Button": { "Opens": [ "Window" ], "Price": "Coin" } })");
    Write("coins.assets.json", R"({ "Coin": { "$type": "Coin", "Shown": "Window" } })");
    // Starts from both ends, since the template asked for first is the one still being made when
    // the circle closes.
    for (const char* first : {"Opener", "Window"})
    {
        SetUp();
        Open();
        Content::Get().FindTemplate(first);
        SceneObject* window = Content::Get().FindTemplate("Window");
        const Button* inside = window->FindChild("Opener")->GetComponent<Button>();
        EXPECT_EQ(inside->Opens, std::vector<Ref<SceneObject>>{window});
        EXPECT_EQ(inside->Price->Shown, window);
        EXPECT_EQ(Content::Get().FindTemplate("Opener")->GetComponent<Button>()->Opens[0], window);
    }
}

TEST_F(ContentFiles, ScenesLoadWithReferencesAndCalls)
{
    Write("coins.assets.json", Coins);
    Write("menu/MenuButton.template.json", ButtonTemplate);
    // "/Other" starts from the scene here, and the button's own friend and calls take the place of
    // those in its template. ":Button" after a path names the component that is meant. A list
    // under "Button" gives one object several of them.
    Write("Start.scene.json", R"({ "Objects": [
        { "Name": "Menu", "Children": [
            { "Template": "MenuButton", "Button": { "Friend": "/Other", "OnClick": [
                { "Target": "/Other", "Method": "Say", "Argument": "hello" },
                { "Target": "/Other:Button", "Method": "Pay", "Argument": "Gold" } ] } } ] },
        { "Name": "Other", "Button": [ { "Text": "one" }, { "Text": "two" } ] } ] })");
    Open();
    const auto load = Scenes::Get().Load("Start");
    // Loading is not done by Load itself; the scene is there after a frame.
    FrameLoop::Get().Run(0.1);
    ASSERT_TRUE(load->Done() && !load->Failed());
    EXPECT_EQ(load->LoadedScene()->RootObjects()[1]->GetComponents<Button>()[1]->Text, "two");
    EXPECT_EQ(heard[0], "MenuButton created, friend Other");
    heard.clear();
    // Finds the button by its interface, first in the order of the scene. Its "hi" from the
    // template is gone, and "Gold" pays 5.
    load->LoadedScene()->Find<IPressed>()->Press();
    EXPECT_EQ(heard, (std::vector<std::string>{"Other says hello", "pays 5"}));
    EXPECT_EQ(Content::Get().Check(), std::vector<std::string>{});

    const Ref<Scene> first = load->LoadedScene();
    // Both are asked for before the next frame, which then has to end the old scene and bring the
    // new one, leaving a single "Start".
    Scenes::Get().Unload("Start");
    const auto again = Scenes::Get().Load("Start");
    FrameLoop::Get().Run(0.1);
    EXPECT_FALSE(first);
    EXPECT_EQ(Scenes::Get().Loaded(), std::vector{again->LoadedScene()});
}

TEST_F(ContentFiles, WhatIsWrongIsToldInOneLine)
{
    // A problem starts with file and line, followed by the path to the object, then the component
    // and its field; an index such as [0] picks from a list. The first case has line breaks to
    // show that the line is counted: "Buton" stands on the third.
    const struct
    {
        const char* File;
        const char* Text;
        const char* Problem;
    } cases[] = {
        {"A.scene.json", "{ \"Objects\": [\n{ \"Name\": \"A\",\n \"Buton\": {} } ] }",
         "A.scene.json:3: /A.Buton: there is no component class \"Buton\""},
        {"A.scene.json", R"({ "Objects": [ { "Name": "A", "Button": { "Txt": "" } } ] })",
         "A.scene.json:1: /A.Button.Txt: Button has no such field"},
        {"A.scene.json",
         R"({ "Objects": [ { "Name": "A", "Children": [ { "Name": "B", "Button": { "Text": 5 } } ] } ] })",
         "A.scene.json:1: /A/B.Button.Text: 5 is no text"},
        {"A.scene.json", R"({ "Objects": [ { "Name": "A", "Button": { "Friend": "/B" } } ] })",
         "A.scene.json:1: /A.Button.Friend: \"/B\" leads nowhere: there is no object \"B\""},
        {"A.scene.json", R"({ "Objects": [ { "Name": "A", "Panel": { "First": "." } } ] })",
         "A.scene.json:1: /A.Panel.First: \".\" has no "},
        {"A.scene.json", R"({ "Objects": [ { "Name": "A", "Button": { "Price": "Silver" } } ] })",
         "A.scene.json:1: /A.Button.Price: there is no Coin called \"Silver\""},
        {"A.scene.json",
         R"({ "Objects": [ { "Name": "A", "Button": { "OnClick": [ { "Target": ".", "Method": "Fly" } ] } } ] })",
         "A.scene.json:1: /A.Button.OnClick[0]: the target has no method \"Fly\""},
        {"A.scene.json", R"({ "Objects": [ { "Template": "Gone" } ] })",
         "A.scene.json:1: Template: there is no template called \"Gone\""},
        {"A.scene.json", R"({ "Objects": [ { "Name": "A" } ])", "A.scene.json:1: this is no JSON"},
        {"A.scene.json", R"({ "Objects": [ { "Name": "A", "Name": "B" } ] })",
         "A.scene.json:1: \"Name\" is given twice"},
        {"A.template.json", R"({ "Children": [ { "Template": "A" } ] })",
         "A.template.json: the template is made of itself: A -> A"},
        {"a.assets.json", R"({ "X": { "$type": "Coin", "Look": "Silver" } })",
         "a.assets.json:1: X.Look: \"Silver\" is no Kind, which has Plain, Golden"},
        {"a.assets.json", R"({ "X": { "$type": "Coin", "Look": 1 } })",
         "a.assets.json:1: X.Look: 1 is no Kind, which has Plain, Golden"},
        {"A.scene.json", R"({ "Objects": [ { "Name": "A", "Button": [ {}, { "Text": 5 } ] } ] })",
         "A.scene.json:1: /A.Button[1].Text: 5 is no text"},
        {"A.scene.json", R"({ "Objects": [ { "Name": "A", "Component": {} } ] })",
         "A.scene.json:1: /A.Component: Component is only a base of other classes"},
        {"a.assets.json", R"({ "X": { "$type": "Button" } })",
         "a.assets.json:1: X: there is no class of assets \"Button\""},
        {"a.assets.json", R"({ "X": { "$type": "Coin", "Effect": { "Strength": 1 } } })",
         "a.assets.json:1: X.Effect: a \"$type\" is needed"},
    };
    for (const auto& each : cases)
    {
        const auto problems = ProblemsOf(each.File, each.Text);
        // One mistake must not draw others after it, so a second line is as wrong as none.
        ASSERT_EQ(problems.size(), 1u) << each.Text;
        // Compares the beginning only, since some messages go on with details, such as the name of
        // the interface that "." lacks.
        EXPECT_TRUE(problems[0].starts_with(each.Problem)) << problems[0] << "\n" << each.Problem;
    }
}

TEST_F(ContentFiles, WhatIsWrongInSeveralFilesIsToldOnce)
{
    const LogCapture quiet;
    Write("a.assets.json", R"({ "X": { "$type": "Coin" } })");
    // The first file keeps the name, and the message goes to the second.
    Write("b.assets.json", R"({ "X": { "$type": "Coin" } })");
    Write("A.template.json", R"({ "Children": [ { "Template": "B" } ] })");
    // A and B are both part of the circle, but it is told once, from A, where it was met first.
    Write("B.template.json", R"({ "Children": [ { "Template": "A" } ] })");
    // Read late, since it asks for what is being made.
    Write("C.template.json", R"({ "Children": [ { "Template": "D" } ] })");
    // C is a template, but its Button sits in its child D and not on C itself, so the name leads
    // to no Button. D is read for C and for itself, yet the problem is told once.
    Write("D.template.json", R"({ "Button": { "Friend": "C" } })");
    Open();
    // The lines start with the name of the opened folder, which differs from run to run.
    const std::string folder = _folder.filename();
    EXPECT_EQ(Content::Get().Check(),
              (std::vector{folder + "/b.assets.json:1: X: there is another Coin of this name",
                           folder + "/A.template.json: the template is made of itself: A -> B -> A",
                           folder + "/D.template.json:1: /D.Button.Friend: there is no Button called \"C\""}));
}

} // namespace
