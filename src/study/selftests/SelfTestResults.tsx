import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { useCards } from "@/cards/CardsProvider";
import { type MistakeItem, savedMistakes } from "@/cards/mistakes/mistakeCard";
import {
  attemptPercent,
  defaultMistakeSelection,
  percent,
  resultBand,
  verdictOf,
} from "@/cards/selftests/runOutcome";
import type { SelfTestReport } from "@/cards/selftests/selfTestRun";
import { findQuestion, passageOf, pickedNote, type SheetQuestion } from "@/cards/selftests/selfTestSheet";
import type { StudyPlace } from "@/cards/subjects/studyPlaces";
import { FREE_SCOPE } from "@/cards/subjects/subjectIds";
import { chooseExamScope } from "@/cards/subjects/tabState";
import { DoubleTapGuard, useDoubleTapGuard } from "@/core/kit/DoubleTapGuard";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { openPage } from "@/core/kit/pageNavigation";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { fontFamilies, space } from "@/core/look/theme";
import { keepLastWordsTogether } from "@/core/texts/joining";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { pageHref, useOpenCardsHome } from "@/study/kit/cardsNavigation";
import { layout } from "@/study/kit/layout";
import { Panel, Rule } from "@/study/kit/Panel";
import { ProgressLine } from "@/core/kit/ProgressLine";
import { type ButtonLook, StudyButton } from "@/study/kit/StudyButton";
import { PageScroll } from "@/study/kit/StudyPage";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { withTick } from "@/study/kit/withTick";
import { useMistakeSaver } from "@/study/mistakes/useMistakeSaver";
import { useMistakesRecord } from "@/study/mistakes/useMistakesRecord";
import { CountBadge } from "@/study/rows/CountBadge";
import { StripSurface } from "@/study/rows/StripSurface";
import { MarkedQuestion } from "./MarkedQuestion";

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
  const { colors } = useTheme();
  const saver = useMistakeSaver();
  const savedCards = savedMistakes(
    useMistakesRecord(),
    useCards(({ cards }) => cards),
  );
  const openCardsHome = useOpenCardsHome();
  const saving = useAction();
  const [selection, setSelection] = useState(() => defaultMistakeSelection(outcome));
  const [saved, setSaved] = useState<{ added: number; keys: readonly string[] } | null>(null);
  const [showsAll, setShowsAll] = useState(false);
  // The results come up under the finger that handed the test in.
  const isSettled = !useDoubleTapGuard(true);

  const missed = order.flatMap((id) =>
    verdictOf(outcome, id) === "right" ? [] : (findQuestion(sheet, id) ?? []),
  );
  const unsaved = missed.filter(({ key }) => !savedCards.has(key));
  const canChoose = saver.ready && !saved && unsaved.length > 0;
  const chosen = canChoose ? unsaved.filter(({ id }) => selection.includes(id)) : [];
  const skippedIn = (questions: readonly SheetQuestion[]) =>
    questions.filter(({ id }) => outcome.skipped.includes(id)).length;
  const toReview = saved?.keys.flatMap((key) => savedCards.get(key) ?? []) ?? [];
  const toggle = (id: string) =>
    setSelection(selection.includes(id) ? selection.filter((other) => other !== id) : [...selection, id]);

  async function save() {
    const { added } = await saver.save(
      place.id,
      place.title,
      chosen.map((question) => mistakeItemOf(report, question)),
    );
    successFeedback();
    setSaved({ added, keys: chosen.map(({ key }) => key) });
  }

  function reviewSaved() {
    const deck = toReview[0]?.deckId;
    const cards = toReview.filter(({ deckId }) => deckId === deck).map(({ id }) => id);
    openPage(pageHref("/cards-review", { deck, cards: cards.join(",") }));
  }

  function leave() {
    if (!saved) return onDone();
    chooseExamScope(place.id);
    openCardsHome();
  }

  const retry = (look: ButtonLook) =>
    missed.length > 0 && (
      <StudyButton
        look={look}
        label={texts.retryMistakes}
        onPress={() => onRetryMistakes(missed.map(({ id }) => id))}
      />
    );
  const savedLine =
    saved &&
    (saved.added > 0
      ? texts.saved(saved.added, place.id === FREE_SCOPE ? null : place.title)
      : texts.savedNone);
  const shown = showsAll ? missed : missed.slice(0, MISSED_PREVIEW_COUNT);
  return (
    <>
      <PageScroll>
        <Panel>
          <Score report={report} />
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
          <StripSurface style={styles.strip}>
            <IconNote icon="check-circle-outline" text={texts.noMistakes} />
          </StripSurface>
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
          const isSaved = savedCards.has(question.key);
          const isChoosable = canChoose && !isSaved;
          const isChecked = chosen.includes(question);
          const head = (
            <Pressable
              role="checkbox"
              aria-label={texts.select(question.text)}
              aria-checked={isChecked}
              disabled={!isChoosable}
              hitSlop={space.sm}
              onPress={withTick(() => toggle(question.id))}
              style={layout.row}
            >
              {isChoosable ? (
                <Icon
                  source={isChecked ? "checkbox-marked" : "checkbox-blank-outline"}
                  size={24}
                  color={isChecked ? colors.primary : colors.outline}
                />
              ) : null}
              <StudyText tone="muted" variant="labelLarge" style={layout.fill}>
                {texts.questionLabel(order.indexOf(question.id) + 1)}
              </StudyText>
              {isSaved ? <Icon source="check-circle" size={16} color={colors.primary} /> : null}
              <StudyText tone="primary" variant="labelMedium">
                {isSaved && texts.inMistakes}
              </StudyText>
            </Pressable>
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
            onPress={() => setShowsAll(true)}
          />
        ) : null}
        <StudyButton look="text" label={texts.reviewAll(outcome.total)} onPress={onReview} />
      </PageScroll>
      {isSettled ? null : <DoubleTapGuard />}
    </>
  );
}

function Score({ report: { outcome, previous, sameDay, timeUp } }: { report: SelfTestReport }) {
  const { score, total, skipped } = outcome;
  const figure = texts.percent(percent(score, total));
  const words = texts.scoreWords(score, total);
  const band = resultBand(outcome);
  return (
    <View aria-live="polite" style={layout.stack}>
      {timeUp ? <IconNote icon="timer-off-outline" text={selfTestStrings.run.timeUp} /> : null}
      <View accessible role="heading" aria-label={`${figure} ${words}`} style={[layout.wrap, styles.score]}>
        <StudyText tone="primary" style={styles.figure}>
          {figure}
        </StudyText>
        <StudyText variant="titleMedium">{words}</StudyText>
      </View>
      <ProgressLine done={score} total={total} />
      <StudyText>
        {keepLastWordsTogether(
          band === "partial" ? texts.partial(total - skipped.length, total) : texts.band[band],
        )}
      </StudyText>
      <StudyText tone="muted">{previous && texts.firstLast(attemptPercent(previous.first))}</StudyText>
      <StudyText tone="muted" variant="bodySmall">
        {sameDay && keepLastWordsTogether(texts.sameDay)}
      </StudyText>
    </View>
  );
}

function IconNote({ icon, text }: { icon: string; text: string }) {
  return (
    <View style={layout.row}>
      <Icon source={icon} size={20} color={useTheme().colors.primary} />
      <StudyText live style={layout.fill}>
        {text}
      </StudyText>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { padding: space.md },
  label: { gap: 0 },
  score: { alignItems: "baseline", gap: space.sm },
  figure: { fontFamily: fontFamilies.extraBold, fontSize: 44, lineHeight: 56, writingDirection: "ltr" },
});
