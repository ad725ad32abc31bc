#include "engine/base/Log.h"
#include "engine/base/Utf8.h"
#include "engine/text/Languages.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/text/DistanceField.h"
#include "engine/ui/text/GlyphAtlas.h"
#include "support/Stage.h"

namespace engine
{
namespace
{

TEST(MarkupTest, ReadsMarksAndLeavesTheRest)
{
    struct
    {
        const char* Text;
        const char* Shown;
        const char* Styles;
    } const cases[] = {
        {"a<b>b<i>c</b>d</i>e", "abcde", ".|b|bi|i|."},
        {"<color=#FF0000>x<color=#00FF00>y</color>z</color>", "xyz", "FF0000|00FF00|FF0000"},
        {"<size=50%>a</size><size=12>b</size>", "ab", "x0.5|=12"},
        {"1 < 2 <unknown> </b> <color=red>", "1 < 2 <unknown> </b> <color=red>", nullptr},
        {"250 <sprite name=\"coin\" color=#102030>!", "250 \uFFFC!", nullptr},
        {"<sprite name=coin", "<sprite name=coin", nullptr},
        {"\xFFok", "\uFFFDok", nullptr},
    };
    for (const auto& [text, shown, styles] : cases)
    {
        const MarkedText marked = ReadMarkup(text, true);
        EXPECT_EQ(ToUtf8(marked.Characters), shown);
        std::string found;
        for (const std::uint16_t index : marked.StyleOf)
        {
            const TextStyle& style = marked.Styles[index];
            std::string one = (style.Bold ? "b" : "") + std::string(style.Italic ? "i" : "");
            if (style.Tint)
                one += style.Tint->ToHex();
            if (style.Size != 1)
                one += fmt::format("{}{}", style.SizeIsAbsolute ? '=' : 'x', style.Size);
            found += (found.empty() ? "" : "|") + (one.empty() ? "." : one);
        }
        if (styles)
        {
            EXPECT_EQ(found, styles);
        }
    }
    const MarkedText coin = ReadMarkup(cases[4].Text, true);
    ASSERT_EQ(coin.Sprites.size(), 1u);
    EXPECT_EQ(coin.Sprites[0].Name, "coin");
    EXPECT_EQ(coin.Sprites[0].Tint->ToHex(), "102030");
}

TEST(DistanceFieldTest, KeepsACircleRound)
{
    constexpr int Size = 32, Fine = 16;
    const glm::vec2 middle(15.7f, 16.2f);
    std::vector<int> hits(Size * Size);
    for (int y = 0; y < Size * Fine; ++y)
        for (int x = 0; x < Size * Fine; ++x)
            hits[y / Fine * Size + x / Fine] +=
                glm::distance((glm::vec2(x, y) + 0.5f) / static_cast<float>(Fine) - 0.5f, middle) < 10;
    std::vector<std::uint8_t> cover;
    for (const int count : hits)
        cover.push_back(static_cast<std::uint8_t>(count * 255 / (Fine * Fine)));
    const std::vector<std::uint8_t> field = MakeDistanceField(cover.data(), Size, Size, Size);
    const int wide = Size + 2 * FieldSpread;
    for (int i = 0; i < wide * wide; ++i)
    {
        const float wanted =
            glm::distance(glm::vec2(i % wide, i / wide) - static_cast<float>(FieldSpread), middle) - 10;
        // Read as the shader reads it.
        const float value = static_cast<float>(field[i]) / 255 - 0.5f, way = std::abs(value);
        const float distance = -std::copysign(way < 0.25f ? way * 8 : 2 + (way - 0.25f) * 40, value);
        if (wanted > -2 && wanted < FieldSpread)
        {
            EXPECT_NEAR(distance, wanted, wanted < 2 ? 0.15f : 0.4f) << i % wide << ", " << i / wide;
        }
    }
}

class TextTest : public Stage
{
protected:
    void SetUp() override
    {
        Stage::SetUp();
        Letters.Files = {"ui/fonts/Nunito-ExtraBold.ttf", "ui/fonts/Fredoka-Bold-Hebrew.ttf",
                         "ui/fonts/MPLUSRounded1c-ExtraBold-Japanese.ttf", "ui/fonts/NotoSansSC-ExtraBold-Chinese.ttf"};
        Shown = &Make("Text", Root, {0, 0, 200, 100}).AddComponent<Label>();
        Shown->SetFont(&Letters);
    }

    Font Letters;
    Label* Shown = nullptr;
};

TEST_F(TextTest, BreaksAndAlignsLines)
{
    Shown->SetText("Level 24 done with three turns to spare");
    Shown->SetHorizontal(HorizontalAlignment::Right);
    const TextLayout& layout = Shown->Layout();
    ASSERT_EQ(layout.Lines().size(), 2u);
    for (const TextLine& line : layout.Lines())
    {
        EXPECT_LE(line.Width, 200.01f);
        EXPECT_NEAR(line.Left + line.Width, 200, 0.01f);
        EXPECT_NE(layout.Text().Characters[line.End - 1], U' ');
    }
    EXPECT_EQ(Shown->PreferredSize(200).y, 2 * 18 * 1.25f);
    const float wide = Shown->PreferredSize().x;
    EXPECT_EQ(Shown->PreferredSize(wide).y, 18 * 1.25f) << "it fits into the width that it asks for";

    Shown->SetText("Donaudampfschifffahrtsgesellschaft\n\nx");
    EXPECT_EQ(Shown->Layout().Lines().size(), 4u) << "a word that is too long is torn, an empty line stays";

    Shown->SetAutoSize(true);
    Shown->SetMaximumSize(30);
    EXPECT_LT(Shown->ShownSize(), 18);
    EXPECT_EQ(Shown->Layout().Lines().size(), 3u);
    Shown->SetText("x");
    EXPECT_EQ(Shown->ShownSize(), 30);
}

TEST_F(TextTest, WritesFromRightToLeftAndFindsTheCaret)
{
    // Two Hebrew letters, a Latin word, one more Hebrew letter: the first letter stands at the right end.
    Shown->SetText("\u05D0\u05D1 ab \u05D2");
    Shown->SetHorizontal(HorizontalAlignment::Start);
    const TextLayout& layout = Shown->Layout();
    EXPECT_NEAR(layout.CaretAt(0), 200, 0.01f);
    EXPECT_GT(layout.CaretAt(0), layout.CaretAt(1));
    EXPECT_LT(layout.CaretAt(3), layout.CaretAt(4)) << "the Latin word runs the other way";
    EXPECT_LT(layout.CaretAt(6), layout.CaretAt(3));
    for (const std::size_t place : {0u, 1u, 4u})
        EXPECT_EQ(layout.CharacterAt(layout.CaretAt(place)), place);
}

TEST_F(TextTest, TakesOneHandForOneLanguage)
{
    const auto files = [&](const char* text)
    {
        std::set<const FontFace*> faces;
        for (const FontFace* face : Letters.FacesFor(ReadMarkup(text, false)))
            faces.insert(face);
        return faces;
    };
    FontFace* japanese = GlyphAtlas::Get().Face(Letters.Files[2]);
    FontFace* chinese = GlyphAtlas::Get().Face(Letters.Files[3]);
    EXPECT_EQ(files("\u4E16\u754C\u3078"), std::set<const FontFace*>{japanese});
    EXPECT_EQ(files("\u4E16\u754C\u5F00\u59CB"), std::set<const FontFace*>{chinese});
    Letters.FirstFor[Languages::Get().Current()] = Letters.Files[3];
    EXPECT_EQ(files("\u4E16\u754C"), std::set<const FontFace*>{chinese});
}

TEST_F(TextTest, GoesOnWithoutAFontOrASprite)
{
    LogCapture log;
    Font missing;
    missing.Files = {"ui/fonts/Nothing.ttf"};
    Shown->SetText("text");
    Shown->SetFont(&missing);
    EXPECT_TRUE(Shown->Layout().Glyphs().empty());
    Shown->SetText("again");
    EXPECT_TRUE(Shown->Layout().Glyphs().empty());
    EXPECT_EQ(log.Lines().size(), 1u);

    Shown->SetFont(&Letters);
    for (const char* text : {"1 <sprite name=nothing>", "2 <sprite name=nothing>"})
    {
        Shown->SetText(text);
        EXPECT_EQ(Shown->Layout().Glyphs().size(), 2u);
    }
    EXPECT_EQ(log.Lines().size(), 2u) << "a missing sprite is one line too";
}

TEST_F(TextTest, OnlyTheChangedCanvasIsMadeAnew)
{
    SceneObject& inner = Make("Inner", Root);
    auto& canvas = inner.AddComponent<Canvas>();
    auto& label = Make("Label", &inner).AddComponent<Label>();
    label.SetFont(&Letters);
    Make("Picture", Root).AddComponent<Image>();
    Canvas& outer = *Root->GetComponent<Canvas>();
    const auto builds = [&]
    {
        outer.Picture();
        canvas.Picture();
        return std::pair(outer.BuildCount(), canvas.BuildCount());
    };
    const auto [first, second] = builds();
    EXPECT_EQ(builds(), std::pair(first, second));
    label.SetText("new");
    EXPECT_EQ(builds(), std::pair(first, second + 1));
    AreaOf(inner).SetAnchoredPosition({5, 5});
    EXPECT_EQ(builds(), std::pair(first, second + 1)) << "a canvas moves as a whole";
    AreaOf(label.GetSceneObject()).SetAnchoredPosition({5, 5});
    Shown->SetText("new");
    EXPECT_EQ(builds(), std::pair(first + 1, second + 2));
}

} // namespace
} // namespace engine
