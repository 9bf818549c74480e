/*
 * Lays out short texts and compares the resulting letters: their lines, cells, fonts and colours.
 * The fixture turns a layout back into one string, so that most expectations can be read at a
 * glance. Boxes are mostly derived from PreferredSize instead of fixed numbers, which keeps the
 * tests independent of the font's measures. Each Set replaces the layout before it, while changes
 * to Style last until the test ends.
 */
#include "engine/draw/text_layout.h"

#include "tests/support/engine_test.h"

namespace Engine {
namespace {

struct TextLayoutTest : Testing::EngineTest {
  std::string Shown() const {
    std::string rows;
    for (const TextLayout::Letter& letter : Layout.Letters()) {
      while (static_cast<int>(std::count(rows.begin(), rows.end(), '|')) < letter.Line) rows += '|';
      rows += letter.Picture ? '*' : letter.Code < 128 ? static_cast<char>(letter.Code) : '?';
    }
    return rows;
  }
  TextLayout Layout;
  TextStyle Style;
};

TEST_F(TextLayoutTest, WrapsBetweenWordsWhereTheBoxEnds) {
  const Vec2 free = TextLayout::PreferredSize("one two three", Style);
  Layout.Set("one two three", Style, free);
  EXPECT_EQ(Shown(), "one two three") << "fits exactly into what it asked for";
  EXPECT_TRUE(Layout.Fits());
  Layout.Set("one two three", Style, {free.X - 1, 0});
  EXPECT_EQ(Shown(), "one two |three");
  EXPECT_EQ(TextLayout::PreferredSize("one two three", Style, free.X - 1), Layout.Size());
  EXPECT_FLOAT_EQ(Layout.Size().Y, 2 * free.Y);
  Layout.Set("a\n\nb", Style, {500, 0});
  EXPECT_EQ(Shown(), "a||b");
  Layout.Set("a\tb\x1", Style, {500, 0});
  EXPECT_EQ(Shown(), "a b") << "no font has control characters";
  // Without a space to break at, the eight letters are split by what fits: 3, 3 and 2.
  Layout.Set("WWWWWWWW", Style, {TextLayout::PreferredSize("WWW", Style).X, 0});
  EXPECT_EQ(Shown(), "WWW|WWW|WW");
  EXPECT_FALSE(Layout.Fits());
}

TEST_F(TextLayoutTest, ReadsItsTagsAndShowsWhatIsNone) {
  auto coin = std::make_shared<Sprite>(std::make_shared<Picture>(20, 10));
  coin->Name = "coin";
  Style.Sprites = std::make_shared<Atlas>();
  Style.Sprites->Add(coin);
  Layout.Set(
      "a<b>b</b><color=#ff000080>c</color><size=200%>d</size><sprite name=\"coin\"><sprite=0 tint=1><sprite=7>ü 1<2 "
      "<x>",
      Style, {0, 0});
  // The question mark is the ü. The sprite numbered 7 leaves no letter, as the atlas holds a
  // single one, and <x> is no tag and stays as text.
  EXPECT_EQ(Shown(), "abcd**? 1<2 <x>");
  const auto& letters = Layout.Letters();
  EXPECT_NE(letters[0].Font, letters[1].Font);
  EXPECT_TRUE(letters[2].HasColor);
  EXPECT_EQ(letters[2].Color, (Color{1, 0, 0, 128 / 255.0f}));
  EXPECT_FLOAT_EQ(letters[3].Size, 2 * letters[0].Size);
  EXPECT_FLOAT_EQ(letters[4].Cell.Width, 2 * letters[4].Cell.Height);
  EXPECT_FALSE(letters[4].IsTinted);
  EXPECT_TRUE(letters[5].IsTinted);
  // The a is at 0 and <b> takes 1 to 3, so the b is at 4 in the text as it was written.
  EXPECT_EQ(letters[1].Index, 4u) << "tags count";
  Style.IsRich = false;
  Layout.Set("<b>b", Style, {0, 0});
  EXPECT_EQ(Shown(), "<b>b");
}

TEST_F(TextLayoutTest, TellsOfATagWithASlip) {
  for (const char* text : {"1 < 2 <3 </3", "<b>a<size=50%>b</b>c</size><br>"}) {
    Layout.Set(text, Style, {0, 0});
    EXPECT_FALSE(Layout.HasBadTag()) << text;
  }
  // <sprite=0> belongs here because this test gives the style no atlas.
  for (const char* text : {"<B>a</B>", "<size=big>a", "<b>a", "a</b>", "</b>a<b>", "a</color>", "<sprite=0>", "<b"}) {
    Layout.Set(text, Style, {0, 0});
    EXPECT_TRUE(Layout.HasBadTag()) << text;
  }
}

TEST_F(TextLayoutTest, EveryLetterHasItsPlaceInTheBox) {
  Style.Alignment = TextAlignment::Right;
  Style.Anchor = TextAnchor::Bottom;
  Layout.Set("AV", Style, {300, 200});
  const Rect a = Layout.Letters()[0].Cell, v = Layout.Letters()[1].Cell;
  EXPECT_NEAR(v.X + v.Width, 300, 0.01f);
  EXPECT_NEAR(v.Y, 0, 0.01f);
  EXPECT_LT(v.X, a.X + a.Width) << "A and V stand closer than their widths";
  const Rect ink = Layout.Letters()[0].Ink;
  EXPECT_GT(ink.Y, a.Y);
  EXPECT_LT(ink.Y + ink.Height, a.Y + a.Height);
}

TEST_F(TextLayoutTest, ShrinksWhereThereIsNoRoom) {
  const Vec2 wanted = TextLayout::PreferredSize("Daily puzzle", Style);
  Style.Wraps = false;
  Style.MinSize = 10;
  // With wrapping off, a smaller font is the one way into half the width, so about half the size
  // is expected.
  Layout.Set("Daily puzzle", Style, {wanted.X / 2, wanted.Y});
  EXPECT_TRUE(Layout.Fits());
  EXPECT_NEAR(Layout.FontSize(), Style.Size / 2, 1);
}

TEST_F(TextLayoutTest, AnyTextIsSafe) {
  // Covers a UTF-8 sequence cut short, bytes that UTF-8 never uses and a complete one of four
  // bytes. The calls just have to return without a problem being reported.
  for (const char* text : {"", "<", "<b", "<>", "</b></color></size>", "<size=-5%>x", "<size=nan>x", "<sprite>", "\xC3",
                           "\xFF\xFE", "\xF0\x9F\x98\x80", "\r\n"}) {
    for (const Vec2 box : {Vec2{0, 0}, Vec2{1, 1}}) Layout.Set(text, Style, box);
  }
  EXPECT_TRUE(TakeProblems().empty());
}

}  // namespace
}  // namespace Engine
