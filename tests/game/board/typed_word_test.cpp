/*
 * Replays strings of keys against TypedWord on a clock of its own and checks that a player may
 * type either the whole word or just its missing letters. A row of the table gives the answer, the
 * cells shown at first, the keys and the number of refused words. The loop plays the board's part:
 * it ends the red time of a wrong word, passes the key on, and refuses a word that is full but
 * wrong.
 */
#include "game/board/keyboard/typed_word.h"

#include <gtest/gtest.h>

#include "engine/object/text.h"

namespace Zelkin::Keyboard {
namespace {

TEST(TypedWordTest, TheWholeWordCountsAsWellAsItsMissingLetters) {
  const struct {
    // '<' is Backspace, '?' a hint, '+' the last missing letter flying in, a digit a tap on that cell. After '.', a
    // reaction, and '~', a long pause, the next letter has to show; ',' and ' ' are just as long, but it may be one that
    // the board shows already.
    const char *Answer, *Given, *Keys;
    // For example, "XY~PA~AP" on "N__KIN" gives NXYKIN and NPAKIN, two refusals, before NAPKIN.
    int Failures;
  } cases[] = {
      // The whole word, or its missing letters
      {"AIRPORT", "__RPOR_", "AIRPORT", 0},
      {"LLAMA", "L_AM_", "LLAMA", 0},
      {"LLAMA", "L_AM_", "LA", 0},
      // Wrong words, whose rest is often still typed
      {"NAPKIN", "_AP_IN", "NAPLIN~NAPKIN", 1},
      {"NAPKIN", "_AP_IN", "NL.NK", 1},
      {"CATCH", "_A_CH", "CJ~CT", 1},
      {"OOPS", "_OPS", "H~O", 1},
      {"AWAKE", "_W_KE", "AX~AA", 1},
      {"ROOT", "R_OT", "RIO~O", 1},
      {"ROOT", "RO_T", "ROUT~O", 1},
      {"ONION", "_NIO_", "UNION~ON", 1},
      {"ESSAY", "E_SAY", "EASAY~SSAY", 1},
      {"NAPKIN", "N__KIN", "XY~PA~AP", 2},
      {"ESCAPE", "_SCAPE", "PSCAPE~PSCAPE~E", 2},
      {"WALL", "___L", "WAALL.WALL", 1},
      {"CRUSH", "_R___", "CLOWN~CRUSH", 1},
      {"CRUSH", "_R___", "CLOWN.CUSH", 1},
      // Pauses, after which the player may begin anew
      {"NAPKIN", "NA__IN", "NA  NAPKIN", 0},
      {"LLAMA", "L_A_A", "L~LAMA", 0},
      {"LEMON", "LEMO_", "LME,O,,LEMON", 1},
      {"NAPKIN", "NAP_IN", "NA NAPKIN", 0},
      {"LLAMA", "L___A", "L  L ~LAM", 0},
      {"ALLERGY", "AL_ER__", "AL ~LERGY", 0},
      {"ONION", "ON_O_", "I O N", 0},
      // Taps and Backspace
      {"NAPKIN", "_AP_IN", "NAPL<KIN", 1},
      {"NAPKIN", "N___IN", "NAX<PKIN", 0},
      {"AWAKE", "AW___", "2AKE", 0},
      {"AWAKE", "_____", "4EAWAK", 0},
      {"AWAKE", "_____", "QW0Z<AAKE", 0},
      {"LLAMA", "L_AM_", "LXAMX~X<LA", 1},
      {"LLAMA", "L_AM_", "X1<LA", 0},
      {"LLAMA", "L_AM_", "4X<AL", 0},
      {"MEASURE", "_E_____", "MW<EASURE", 0},
      {"NAPKIN", "NA__IN", "3X<<NAPKIN", 0},
      {"LLAMA", "LLAM_", "4L~A", 1},
      {"PAPYRUS", "P_____S", "AX<.PYRU", 0},
      // Hints
      {"NEPHEW", "N__H_W", "NE?HEW", 0},
      {"NEPHEW", "N__H_W", "NE?PHEW", 0},
      {"ALLERGY", "A______", "A?.LERGY", 0},
      {"AWAKE", "_____", "?AWAKE", 0},
      {"LETTER", "__T__R", "L?TE", 0},
      {"LLAMA", "_____", "?.LAMA", 0},
      {"PAPYRUS", "P______", "?.PYRUS", 0},
      // Letters that fly in
      {"OOPS", "_OP_", "O+", 0},
      {"OOPS", "_OP_", "X0+O", 0},
  };
  for (const auto& [text, shown, keys, failures] : cases) {
    SCOPED_TRACE(std::string(shown) + " " + keys);
    const std::u16string answer = Engine::ToUtf16(text);
    std::u16string given = Engine::ToUtf16(shown);
    TypedWord word(answer, given);
    double now = 10, redUntil = 0;
    int refused = 0;
    bool isAnew = false;
    for (const char key : std::string(keys)) {
      now += key == '~' || key == ' ' ? 1.1 : 0.18;
      if (word.IsWrong() && now >= redUntil) word.EndWrong();
      if (key == ',' || key == ' ') continue;
      if (key == '~') {
        EXPECT_EQ(word.Cells(), given) << "nothing of the wrong word is left";
      }
      if (key == '.' || key == '~' || std::isdigit(key)) {
        // Refuse has to end IsFull at once, even while the word is still red; otherwise the next
        // letter would end the replay below as if the word were found.
        EXPECT_FALSE(word.IsFull()) << "the wrong word won";
        if (std::isdigit(key)) word.Tap(key - '0');
        isAnew = true;
        continue;
      }
      if (word.IsFull()) break;  // found
      if (key == '?') {
        given[word.Cursor()] = answer[word.Cursor()];
        word.TakeHint();
      } else if (key == '+') {
        // With "_OP_" the last gap is cell 3, which gets the S. A '+' needs a gap left in given,
        // since rfind returns no valid index otherwise.
        const std::size_t cell = given.rfind(TypedWord::kEmpty);
        given[cell] = answer[cell];
        word.Give(given);
      } else if (key == '<') {
        word.TakeBack();
      } else {
        // While a refused word is red, the cells still hold it, so a new letter is compared with
        // the given cells, from which the typing starts again.
        const std::u16string before = word.IsWrong() ? given : word.Cells();
        word.Type(static_cast<char16_t>(key), now);
        if (std::exchange(isAnew, false)) {
          EXPECT_NE(word.Cells(), before) << "the letter does not show";
        }
      }
      if (!word.IsFull() || word.Cells() == answer) continue;
      word.Refuse();
      // The red time is 0.1 s a letter, at most 0.7 s for these words, so the 1.1 s of '~'
      // outlasts it, while keys 0.18 s apart can still fall into it.
      redUntil = now + 0.1 * static_cast<double>(answer.size());
      ++refused;
    }
    EXPECT_TRUE(word.IsFull());
    EXPECT_EQ(refused, failures);
  }
}

TEST(TypedWordTest, AWordThatATapSelectsCanBeTypedFromItsStart) {
  TypedWord selected(u"NAPKIN", u"NA__IN", 3), tapped(u"NAPKIN", u"NA__IN");
  tapped.Tap(3);
  for (TypedWord* word : {&selected, &tapped}) {
    EXPECT_EQ(word->Cursor(), 3);
    // Both cursors stand on cell 3, but only the tap ties the letter to that cell and gives
    // "NA_NIN". In the word selected by the constructor, N counts as the first letter, which is
    // shown already, so the cells stay as they were.
    word->Type(u'N', 10);
  }
  EXPECT_EQ(selected.Cells(), u"NA__IN");
  EXPECT_EQ(tapped.Cells(), u"NA_NIN");
}

}  // namespace
}  // namespace Zelkin::Keyboard
