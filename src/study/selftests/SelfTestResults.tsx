/*
 * Shows the score of a finished run, the questions that were missed, and what can be done with
 * them: save them as cards, review the saved cards, try them again or look through the whole test.
 * The missed questions come from the report, the saved ones from the mistakes record and the
 * cards, and the difference can be ticked for saving. A successful save ends the choosing and
 * changes which buttons are offered and where "done" leads. Until the arrival guard settles, a
 * layer against double taps is also rendered.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useCards } from "@/cards/CardsProvider";
import { type MistakeItem, savedMistakes } from "@/cards/mistakes/mistakeCard";
import { defaultMistakeSelection, verdictOf } from "@/cards/selftests/runOutcome";
import type { SelfTestReport } from "@/cards/selftests/selfTestRun";
import { findQuestion, passageOf, pickedNote, type SheetQuestion } from "@/cards/selftests/selfTestSheet";
import type { StudyPlace } from "@/cards/subjects/studyPlaces";
import { FREE_SCOPE } from "@/cards/subjects/subjectIds";
import { chooseExamScope } from "@/cards/subjects/tabState";
import { DoubleTapGuard, useDoubleTapGuard } from "@/core/kit/DoubleTapGuard";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { openPage } from "@/core/kit/pageNavigation";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { space } from "@/core/look/theme";
import { keepLastWordsTogether } from "@/core/texts/joining";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { pageHref, useOpenCardsHome } from "@/study/kit/cardsNavigation";
import { layout } from "@/study/kit/layout";
import { Panel, Rule } from "@/study/kit/Panel";
import { type ButtonLook, StudyButton } from "@/study/kit/StudyButton";
import { PageScroll } from "@/study/kit/StudyPage";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { useMistakeSaver } from "@/study/mistakes/useMistakeSaver";
import { useMistakesRecord } from "@/study/mistakes/useMistakesRecord";
import { CountBadge } from "@/study/rows/CountBadge";
import { StripSurface } from "@/study/rows/StripSurface";
import { MarkedQuestion } from "./MarkedQuestion";
import { MissedHead } from "./MissedHead";
import { IconNote, ResultScore } from "./ResultScore";

const texts = selfTestStrings.results;
const MISSED_PREVIEW_COUNT = 3;

interface Props {
  report: SelfTestReport;
  /** Whose deck of mistakes takes the saved questions. */
  place: StudyPlace;
  onRetryMistakes: (questionIds: readonly string[]) => void;
  onReview: () => void;
  onDone: () => void;
  onReport?: (questionId: string) => void;
}

/**
 * Gathers what a mistake card needs from the question and its sheet. The chosen answer is null
 * both for a skipped question and for a report that has no answers at all.
 */
function mistakeItemOf({ sheet, answers }: SelfTestReport, question: SheetQuestion): MistakeItem {
  const { key, text, options, correct, explain, image } = question;
  const chosen = answers?.[question.id] ?? null;
  return {
    key,
    question: text,
    options,
    correct,
    chosen,
    explain,
    image,
    passage: passageOf(sheet, question),
    note: pickedNote(question, chosen),
  };
}

/** The score, what to do about the mistakes, and the mistakes themselves. */
export function SelfTestResults({ report, place, onRetryMistakes, onReview, onDone, onReport }: Props) {
  const { sheet, outcome, order } = report;
  const saver = useMistakeSaver();
  // A lookup of saved cards by question key. It is worked out again from the record and the cards
  // on each render, so newly saved cards show up here without any extra step.
  const savedCards = savedMistakes(
    useMistakesRecord(),
    useCards(({ cards }) => cards),
  );
  const openCardsHome = useOpenCardsHome();
  const saving = useAction();
  // The function form works out the default selection once, on mount, so later renders don't undo
  // the user's ticks. It holds question ids, whereas the saved cards are found by key.
  const [selection, setSelection] = useState(() => defaultMistakeSelection(outcome));
  // Null until a save succeeds. The keys are those of all chosen questions, while the count covers
  // what was really added and can be 0.
  const [saved, setSaved] = useState<{ added: number; keys: readonly string[] } | null>(null);
  const [showsAll, setShowsAll] = useState(false);
  // The results come up under the finger that handed the test in.
  const isSettled = !useDoubleTapGuard(true);

  // Everything that wasn't answered right counts as missed, skipped questions included, in the
  // order of the run. An id that the sheet no longer has is dropped, so this list can be shorter
  // than the number of lost points.
  const missed = order.flatMap((id) =>
    verdictOf(outcome, id) === "right" ? [] : (findQuestion(sheet, id) ?? []),
  );
  const unsaved = missed.filter(({ key }) => !savedCards.has(key));
  // Choosing is possible once per visit: after a save this turns false, the chosen list empties,
  // and the ticks and the save button go away with it.
  const canChoose = saver.ready && !saved && unsaved.length > 0;
  // The selection is narrowed to what isn't saved yet. With 5 missed and selected questions, of
  // which 2 already have cards, 3 are chosen.
  const chosen = canChoose ? unsaved.filter(({ id }) => selection.includes(id)) : [];
  const skippedIn = (questions: readonly SheetQuestion[]) =>
    questions.filter(({ id }) => outcome.skipped.includes(id)).length;
  // Stays empty until the saved keys can be found among the cards, so the review button appears
  // only when there is something to open.
  const toReview = saved?.keys.flatMap((key) => savedCards.get(key) ?? []) ?? [];
  const toggle = (id: string) =>
    setSelection(selection.includes(id) ? selection.filter((other) => other !== id) : [...selection, id]);

  // If the save fails, the lines after it don't run: there is no success feedback, the saved state
  // stays null and the ticks remain, so the user can press the button again.
  async function save() {
    const { added } = await saver.save(
      place.id,
      place.title,
      chosen.map((question) => mistakeItemOf(report, question)),
    );
    successFeedback();
    setSaved({ added, keys: chosen.map(({ key }) => key) });
  }

  // A review opens one deck, so the first card decides which, and cards that lie in another deck
  // are left out. The button that leads here is drawn only when there is at least one card.
  function reviewSaved() {
    const deck = toReview[0]?.deckId;
    const cards = toReview.filter(({ deckId }) => deckId === deck).map(({ id }) => id);
    openPage(pageHref("/cards-review", { deck, cards: cards.join(",") }));
  }

  // Without a save this is a plain exit. After one, the place is chosen first and the cards home
  // opened second, so that the home can open at the place that took the questions.
  function leave() {
    if (!saved) return onDone();
    chooseExamScope(place.id);
    openCardsHome();
  }

  // Offers all missed questions, whatever is ticked or already saved, and yields false when there
  // are none. The look is a parameter because the button appears in two places with different
  // weight.
  const retry = (look: ButtonLook) =>
    missed.length > 0 && (
      <StudyButton
        look={look}
        label={texts.retryMistakes}
        onPress={() => onRetryMistakes(missed.map(({ id }) => id))}
      />
    );
  // If the save added nothing, a line of its own says so. For the free scope the title is passed
  // as null, and the wording then has no subject to name.
  const savedLine =
    saved &&
    (saved.added > 0
      ? texts.saved(saved.added, place.id === FREE_SCOPE ? null : place.title)
      : texts.savedNone);
  const shown = showsAll ? missed : missed.slice(0, MISSED_PREVIEW_COUNT);
  // The buttons change weight with the next sensible step. While there is something to save, retry
  // is tonal and "done" is text; with nothing chosen, retry is filled; with nothing missed, "done"
  // is. The line under the save button splits the choice: 5 chosen, 2 of them skipped, gives 3 and
  // 2, and its last argument tells whether some skipped questions were left unticked.
  return (
    <>
      <PageScroll>
        <Panel>
          <ResultScore report={report} />
          <Rule />
          <StudyText centred tone="error">
            {saving.failed && texts.saveFailed}
          </StudyText>
          {savedLine ? <IconNote icon="check-circle" text={keepLastWordsTogether(savedLine)} /> : null}
          {chosen.length > 0 ? (
            <StudyButton
              label={texts.saveMistakes(chosen.length)}
              busy={saving.busy}
              onPress={() => saving.run(save)}
            />
          ) : null}
          <StudyText centred tone="muted" variant="bodySmall">
            {chosen.length > 0 &&
              skippedIn(missed) > 0 &&
              keepLastWordsTogether(
                texts.saveScope(
                  chosen.length - skippedIn(chosen),
                  skippedIn(chosen),
                  skippedIn(unsaved) > skippedIn(chosen),
                ),
              )}
          </StudyText>
          {toReview.length > 0 ? (
            <StudyButton label={texts.reviewSaved} onPress={reviewSaved} />
          ) : (
            retry(chosen.length > 0 ? "tonal" : "filled")
          )}
          <StudyButton
            look={toReview.length > 0 ? "tonal" : missed.length > 0 ? "text" : "filled"}
            label={texts.done}
            onPress={leave}
          />
          {toReview.length > 0 && retry("quiet")}
        </Panel>

        {missed.length === 0 ? (
          // The missed questions may have left the test since.
          outcome.score === outcome.total && (
            <StripSurface style={styles.strip}>
              <IconNote icon="check-circle-outline" text={texts.noMistakes} />
            </StripSurface>
          )
        ) : (
          <View style={[layout.tight, layout.below]}>
            <View style={[layout.row, styles.label]}>
              <SectionLabel tone="strong">
                {skippedIn(missed) > 0
                  ? texts.missedSplit(missed.length - skippedIn(missed), skippedIn(missed))
                  : texts.mistakesLabel}
              </SectionLabel>
              {skippedIn(missed) > 0 ? null : <CountBadge badge={{ kind: "count", value: missed.length }} />}
            </View>
            {canChoose ? <SectionLabel>{texts.chooseLabel}</SectionLabel> : null}
          </View>
        )}
        {shown.map((question) => {
          // Looked up per question, because a saved question gets no toggle even while others can
          // still be chosen. Its number is its place in the whole run, not in this shorter list: a
          // question at index 6 shows 7.
          const isSaved = savedCards.has(question.key);
          const head = (
            <MissedHead
              question={question}
              number={order.indexOf(question.id) + 1}
              isSaved={isSaved}
              isChecked={chosen.includes(question)}
              onToggle={canChoose && !isSaved ? () => toggle(question.id) : undefined}
            />
          );
          return (
            <MarkedQuestion
              key={question.id}
              showsGap
              report={report}
              question={question}
              head={head}
              onReport={onReport}
            />
          );
        })}
        {missed.length > shown.length ? (
          <StudyButton
            look="text"
            label={texts.showAllMistakes(missed.length)}
            onPress={() => {
              endDoubleTap();
              setShowsAll(true);
            }}
          />
        ) : null}
        {order.length > 0 && (
          <StudyButton
            look="text"
            label={texts.reviewAll(outcome.total)}
            onPress={() => {
              endDoubleTap();
              onReview();
            }}
          />
        )}
      </PageScroll>
      {isSettled ? null : <DoubleTapGuard />}
    </>
  );
}

const styles = StyleSheet.create({
  strip: { padding: space.md },
  label: { gap: 0 },
});
