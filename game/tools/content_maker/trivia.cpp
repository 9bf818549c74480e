// Turns content/levels/trivia.json into the section "trivia" of the configuration, and its texts.
#include <map>

#include "game/tools/content_maker/draft.h"

namespace Zelkin::ContentMaker {

namespace {

using std::int64_t;

// Names the section that holds the rounds; Event refers to it by the same name, so the two must
// stay equal.
constexpr const char* kBucketTable = "bucket_levels_en";
constexpr const char* kSolvedColor = "#18704C";
// Extra ids of question 7 start at 72 and those of question 8 at 82, so they stay apart for texts
// of up to eleven words in brackets.
constexpr int64_t kIdsPerQuestion = 10;  // step 2 of question 7 is the extra question 72
// In units of the canvas
constexpr int64_t kMarkerRadius = 62, kIconSide = 92, kBigIconSide = 560;

// Serves both as the list of known kinds and as the keys each may have. A new kind needs an entry
// here, and a branch in AddQuestion if it has more than a question and an answer.
const std::map<std::string, std::vector<std::string>> kKeysByKind = {
    {"NORMAL", {"difficulty", "ask", "answer"}},
    {"IDENTIFY_PICTURE", {"difficulty", "ask", "answer", "picture"}},
    {"FILL_THE_GAPS", {"difficulty", "ask", "text"}},
    {"FIND_WORD_COMMON", {"difficulty", "ask", "answer", "words"}},
    {"FIX_MISSPELLED_WORD", {"difficulty", "ask", "answer", "text"}}};

/// A text with words in brackets: "A [stitch] in [time]".
struct Bracketed {
  // Splits at each '[' and then at the first ']' of a piece. "A [stitch] in [time]" gives the
  // words "stitch" and "time", and between them "A ", " in " and an empty end. Between thus has
  // one entry more than Words, which Before and With rely on.
  explicit Bracketed(const Json& question) {
    const std::string& text = Need<std::string>(question, "text");
    const std::vector<std::string_view> pieces = Engine::Split(text, '[');
    Between.emplace_back(pieces[0]);
    for (std::size_t piece = 1; piece < pieces.size(); ++piece) {
      const std::size_t end = pieces[piece].find(']');
      // Stopping at a missing ']' or an empty "[]" leaves Between shorter than the pieces, and the
      // check after the loop turns that into a failure.
      if (end == std::string_view::npos || end == 0) break;
      Words.emplace_back(pieces[piece].substr(0, end));
      Between.emplace_back(pieces[piece].substr(end + 1));
    }
    if (Words.empty() || Between.size() != pieces.size()) {
      Fail(question, "the text needs a word in brackets");
    }
  }

  /// The text up to a word, with the words before it filled in.
  std::string Before(std::size_t word) const {
    std::string text = Between[0];
    for (std::size_t index = 0; index < word; ++index) text += Words[index] + Between[index + 1];
    return text;
  }

  /// The whole text with something in one word's place; the words after it are gaps.
  std::string With(std::size_t word, const std::string& shown) const {
    // For "A [stitch] in [time]", With(0, "X") is "A X in ____" and With(1, "X") is "A stitch in
    // X".
    std::string text = Before(word) + shown + Between[word + 1];
    for (std::size_t index = word + 1; index < Words.size(); ++index) text += Gap(index) + Between[index + 1];
    return text;
  }

  // As long as the word itself, so that the range in "gap_index" covers the underscores exactly.
  std::string Gap(std::size_t word) const { return std::string(Words[word].size(), '_'); }

  std::vector<std::string> Words, Between;
};

/// How many characters the player sees: neither tags nor line breaks.
int64_t ShownLength(std::string_view text) {
  int64_t length = 0;
  for (std::size_t at = 0; at < text.size();) {
    // A '<' with no '>' after it is no tag and counts as a character.
    const std::size_t end = text[at] == '<' ? text.find('>', at) : text.npos;
    if (end != text.npos) {
      at = end + 1;
    } else {
      // NextLetter moves the position on by a whole letter, so a letter of several bytes counts
      // once. "<b>Hi</b>" has the length 2.
      length += Engine::NextLetter(text, at) != U'\n';
    }
  }
  return length;
}

std::string Solved(const std::string& word) {
  return Engine::Format("<color={0}>{1}</color>", kSolvedColor, word);
}

Json::Members Placement(int64_t side) {
  const int64_t zero = 0;
  return {{"rect", Json::List{zero, zero, side, side}}, {"rotation", Json::List{zero, zero, zero}}};
}

/// Across the bar from one share of its length to another.
Json::Members OnBar(Json::List anchor, int64_t margin) {
  // The rectangle itself has no size; the anchor and the margin give it one. When both anchor
  // points are the same, a margin of 62 spans a square of 124 around that point.
  Json::Members placement = Placement(0);
  placement.emplace_back("anchor", std::move(anchor));
  placement.emplace_back("offset", Json::List{-margin, -margin, margin, margin});
  placement.emplace_back("pivot", Json::List{0.5, 0.5});
  return placement;
}

Json::Members Icon(const std::string& picture, int64_t side) {
  Json::Members icon = Placement(side);
  icon.emplace_back("texture", picture);
  return icon;
}

// Builds the section in one pass: Section walks the questions, which fills the two question lists,
// and then adds the rounds, the milestones and the event. It is meant for a single call, since a
// second one would append the questions again. The source is held by reference and must outlive
// the maker.
class TriviaMaker {
 public:
  explicit TriviaMaker(const Json& source) : _source(source) {}

  Json::Members Section() {
    AllowKeys(_source, {"title", "description", "help_title", "help", "letters", "seconds", "continue_coins",
                        "continue_icon", "wheel", "milestones", "rounds", "questions"});
    for (const auto& kind : Need<Json::Members>(_source, "questions")) {
      const auto known = kKeysByKind.find(kind.first);
      if (known == kKeysByKind.end()) Fail(kind.second, "there is no kind of question " + kind.first);
      for (const Json& question : Need<Json::List>(*_source.Find("questions"), kind.first)) {
        AllowKeys(question, known->second);
        AddQuestion(kind.first, question);
      }
    }
    // The question lists are complete only after the loop above, so they are put in last. "config"
    // is a list with the event as its one entry.
    return {{"trivia", _questions},
            {"trivia_extra_question", _extraQuestions},
            {kBucketTable, Buckets()},
            {"milestones", Milestones()},
            {"config", Json::List(1, Event())}};
  }

 private:
  Json Row(int64_t id, const std::string& kind, const Json& question, const std::string& answer,
           const std::string& shown, Json::Members extra) const {
    const int64_t difficulty = Need<int64_t>(question, "difficulty");
    const Json::List& seconds = Need<Json::List>(_source, "seconds");
    // Difficulty counts from 1 and picks the time by position: difficulty 1 takes the first entry
    // of "seconds".
    if (difficulty < 1 || difficulty > std::ssize(seconds)) {
      Fail(question, "\"seconds\" has no time for this difficulty");
    }
    // The answer is checked and stored in capitals, so its author may write it in either case. The
    // board is a single row with the same letters.
    NeedLetters(question, Engine::ToUpper(answer));
    const Json letters = Cells(Engine::ToUpper(answer));
    return Json::Members{{"level_id", id},
                         {"data", Json::Members{{"letters", letters}, {"board", Json::List(1, letters)}}},
                         {"question", shown},
                         {"trivia_difficulty", difficulty},
                         {"time", seconds[difficulty - 1]},
                         {"trivia_type", kind},
                         {"extra_data", std::move(extra)}};
  }

  void AddQuestion(const std::string& kind, const Json& question) {
    // The id is the place among the main questions across the kinds, and extra questions do not
    // use one up. Inserting a question therefore shifts the ids of those read after it.
    const int64_t id = std::ssize(_questions) + 1;
    const std::string& ask = Need<std::string>(question, "ask");
    // Handled before "answer" is read, because this kind takes its answers from the brackets in
    // its text and has no such key.
    if (kind == "FILL_THE_GAPS") return AddGapSteps(id, question, ask);

    const std::string& answer = Need<std::string>(question, "answer");
    std::string shown = ask;
    Json::Members extra;
    if (kind == "IDENTIFY_PICTURE") {
      extra.emplace_back("picture_bundle", Need<std::string>(question, "picture"));
    } else if (kind == "FIND_WORD_COMMON") {
      extra.emplace_back("relate_words", Need<Json::List>(question, "words"));
    } else if (kind == "FIX_MISSPELLED_WORD") {
      const Bracketed text(question);
      const std::string& wrong = text.Words[0];
      std::string right = Engine::ToLower(answer);
      // If the misspelled word has a capital, the solution takes its first letter as the answer
      // has it: for "[Recieve]" and the answer "Receive" the final text shows "Receive", while
      // "[recieve]" gives "receive".
      if (wrong != Engine::ToLower(wrong)) right[0] = answer[0];
      // The player sees the misspelled word in place; the final text has the coloured right word
      // there. The text's other words in brackets, if it has some, are shown as gaps.
      shown = text.With(0, wrong);
      extra.emplace_back("question_title", ask);
      extra.emplace_back("final_text", text.With(0, Solved(right)));
    }
    _questions.push_back(Row(id, kind, question, answer, shown, std::move(extra)));
  }

  /// The first gap is the question; each further one is an extra question.
  void AddGapSteps(int64_t id, const Json& question, const std::string& ask) {
    const Bracketed text(question);
    // Step counts from 0 here, so step 1 of question 7 gets 7 * 10 + 1 + 1 = 72. Step 0 does not
    // use this and keeps the id of the question.
    const auto idOf = [id](std::size_t step) { return id * kIdsPerQuestion + static_cast<int64_t>(step) + 1; };
    Json::List later;
    // Collected before the rows are made, since the row of the first step carries the ids of the
    // steps after it.
    for (std::size_t step = 1; step < text.Words.size(); ++step) later.emplace_back(idOf(step));

    for (std::size_t step = 0; step < text.Words.size(); ++step) {
      const std::string& word = text.Words[step];
      // Where the gap starts among the characters shown, with earlier words filled in. In "A
      // [stitch] in [time]" the second step has "A stitch in " before it, so its gap runs from 12
      // to 15, both ends included.
      const int64_t gap = ShownLength(text.Before(step));
      Json::Members extra{{"question_title", ask},
                          {"final_text", text.With(step, Solved(word))},
                          {"gap_index", Json::List{gap, gap + std::ssize(word) - 1}}};
      if (step == 0) extra.emplace_back("trivia_extra_question", later);
      // Earlier words are filled in, while this word and the later ones are gaps: first "A ______
      // in ____", then "A stitch in ____".
      const std::string shown = text.With(step, text.Gap(step));
      (step == 0 ? _questions : _extraQuestions)
          .push_back(Row(step == 0 ? id : idOf(step), "FILL_THE_GAPS", question, word, shown, std::move(extra)));
    }
  }

  // Turns the pairs of a round into two lists of equal length, where the same position describes
  // the same question. A first round of [["NORMAL", 1], ["FILL_THE_GAPS", 2]] becomes "round_1"
  // with the difficulties 1 and 2 and the two kinds in that order.
  Json::List Buckets() const {
    Json::List buckets;
    for (const Json& round : Need<Json::List>(_source, "rounds")) {
      const auto need = [&](bool holds) {
        if (!holds) Fail(round, "a round lists [kind, difficulty]");
      };
      const auto* questions = round.Get<Json::List>();
      need(questions && !questions->empty());
      Json::List types, difficulties;
      for (const Json& question : *questions) {
        const auto* pair = question.Get<Json::List>();
        // Checked before the pair is used, as it is null when the entry is not a list.
        need(pair && pair->size() == 2);
        types.push_back(pair->front());
        difficulties.push_back(pair->back());
      }
      buckets.emplace_back(Json::Members{{"id", Engine::Format("round_{0}", buckets.size() + 1)},
                                         {"level_difficulties", difficulties},
                                         {"trivia_types", types}});
    }
    return buckets;
  }

  // Places each milestone on a bar by its share of the way from the first goal to the last. Goals
  // of 10, 30 and 50 give the shares 0, 0.5 and 1. The shares grow along the bar only if the goals
  // are listed in rising order.
  Json::List Milestones() const {
    const Json::List& drafts = Need<Json::List>(_source, "milestones");
    Json::List milestones;
    // The bar begins at the first goal and ends at the last.
    const auto first = static_cast<double>(Need<int64_t>(drafts.front(), "goal"));
    // At least 1, so that a single milestone, or goals that are all equal, does not divide by
    // zero.
    const double length = std::max(1.0, static_cast<double>(Need<int64_t>(drafts.back(), "goal")) - first);
    double from = 0;
    for (const Json& draft : drafts) {
      AllowKeys(draft, {"goal", "reward", "icon", "big_icon"});
      const int64_t goal = Need<int64_t>(draft, "goal");
      // The stretch of a milestone runs from the share before it to its own. The exchange below
      // hands out the old start and keeps this share as the next one, so the first stretch has no
      // length.
      const double to = (static_cast<double>(goal) - first) / length;
      Json::Members milestone{{"id", std::ssize(milestones) + 1},
                              {"goal", goal},
                              {"reward", Need<Json::Members>(draft, "reward")},
                              {"spinning_wheel_id", Need<int64_t>(_source, "wheel")},
                              {"background_ui", OnBar({std::exchange(from, to), 0.0, to, 1.0}, 0)},
                              {"completed_ui", OnBar({to, 0.5, to, 0.5}, kMarkerRadius)},
                              {"icon", Icon(Need<std::string>(draft, "icon"), kIconSide)}};
      if (draft.Find("big_icon")) {
        milestone.emplace_back("icon_big", Icon(Need<std::string>(draft, "big_icon"), kBigIconSide));
      }
      milestones.emplace_back(std::move(milestone));
    }
    return milestones;
  }

  // Describes the event as a whole. The help panels are spread over three lists, in which the same
  // position belongs to the same panel.
  Json Event() const {
    Json::List titles, texts, pictures, milestones;
    for (const Json& panel : Need<Json::List>(_source, "help")) {
      AllowKeys(panel, {"title", "text", "picture"});
      titles.emplace_back(Need<std::string>(panel, "title"));
      texts.emplace_back(Need<std::string>(panel, "text"));
      pictures.emplace_back(Need<std::string>(panel, "picture"));
    }
    // Gives the ids 1, 2, 3 and so on, which match those that Milestones assigns by position.
    while (milestones.size() < Need<Json::List>(_source, "milestones").size()) {
      milestones.emplace_back(std::ssize(milestones) + 1);
    }
    const Json english =
        Json::Members{{"bucket", std::string(kBucketTable)}, {"letters", Need<int64_t>(_source, "letters")}};
    return Json::Members{{"tid_event_title", Need<std::string>(_source, "title")},
                         {"main_screen_desc", Need<std::string>(_source, "description")},
                         {"levels_info", Json::Members{{"en", english}}},
                         {"cost_continue", Json::Members{{"gold", Need<int64_t>(_source, "continue_coins")}}},
                         {"currency_icon", Need<std::string>(_source, "continue_icon")},
                         {"milestones", milestones},
                         {"tutorial_title_tid", Need<std::string>(_source, "help_title")},
                         {"tutorial_titles_tid", titles},
                         {"tutorial_desc_tid", texts},
                         {"tutorial_images", pictures}};
  }

  const Json& _source;
  Json::List _questions, _extraQuestions;
};

}  // namespace

void AddTrivia(Content& content) {
  const Path file = "levels/trivia.json";
  // Reading and building stay in one expression so that JSON returned as a temporary lives until
  // Section is done; the maker holds just a reference to it.
  InFile(file, [&] { content.AddToConfig({"trivia"}, TriviaMaker(content.ReadJson(file)).Section()); });
}

}  // namespace Zelkin::ContentMaker
