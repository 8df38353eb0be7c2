/*
 * Turns one deck page and the card store into the study part of that page. The figures come from
 * one memoised call and are reduced to a button label, a few ranked flags and some lines of text,
 * which the markup then only reads. The main button is the first that applies of studying,
 * downloading and going beyond today. Reviews and chapters are opened as pages from here, while
 * dialogs, downloads and new cards are asked for through the callbacks, so that the owner keeps
 * that state.
 */
import { useMemo, useState } from "react";
import { ownsChapters } from "@/cards/content/chapters";
import type { Deck } from "@/cards/content/types";
import { packStudyActionLabel, packStudyNote } from "@/cards/packs/packStudyScope";
import type { ReviewOptions } from "@/cards/progress/reviewScope";
import { examPaceLine, studyStatusLine, studyTodayLine, withinQueue } from "@/cards/progress/studyLines";
import { offersExamPlan } from "@/cards/scheduling/dailyTarget";
import type { Cards } from "@/cards/store/cards";
import { FigureStrip } from "@/core/kit/FigureStrip";
import { openPage } from "@/core/kit/pageNavigation";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { gregorianMonths } from "@/core/texts/calendar";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { mixedTitle } from "@/core/texts/direction";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { dayAtNoon } from "@/core/time/days";
import { pageHref } from "@/study/kit/cardsNavigation";
import { Panel } from "@/study/kit/Panel";
import { RowsGroup } from "@/study/kit/RowsGroup";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { type DeckDialog, deckFigures, type DeckPage } from "./deckPage";
import { ExamPlanStrip } from "./ExamPlanStrip";
import { reviewHref } from "./reviewHref";

const { deck: texts, study, mastery } = cardsStrings;

interface Props {
  page: DeckPage;
  cards: Cards;
  now: number;
  isMistakes: boolean;
  /**
   * Counts only while it equals the deck's own exam date; see chosenDate.
   */
  planDate: string | null;
  siblings: readonly Deck[];
  /**
   * Here busy belongs to a download started from this page and isSyncing to the pack sync that the
   * screen watches. Either one shows the download as running.
   */
  download: { open: () => void; busy: boolean; isSyncing: boolean };
  onAddCard: () => void;
  onDialog: (dialog: DeckDialog) => void;
}

/** All that stands above a deck's cards: today's study, its figures, its plan and its chapters. */
export function DeckOverview({
  page,
  cards,
  now,
  isMistakes,
  planDate,
  siblings,
  download,
  onAddCard,
  onDialog,
}: Props) {
  const { deck, chapter, chapters } = page;
  // Each figure looks at every card: a dialog that opens must not have them worked out again.
  const { snapshot, preferences, summary, options, counts, packScope, chapterLines } = useMemo(
    () => deckFigures(page, cards, now),
    [page, cards, now],
  );
  const hasCards = page.cards.length > 0;
  // Once: the question must not come up under the finger of someone who is adding cards.
  const [isWorthAsking] = useState(() => offersExamPlan(snapshot, deck));
  // The first half is fixed at mount, the second is read live. Setting a date therefore withdraws
  // the question at once, and clearing it brings the question back if it was worth asking at
  // mount.
  const asksForExam = isWorthAsking && !deck.examDate;
  // The row and the question both lead to the exam dialog, so the row gives way while the question
  // stands. The mistakes deck gets neither.
  const hasExamRow = !isMistakes && !asksForExam;

  // Can be 0 while there is still a label, since studyLabel falls back to the cards in
  // options.more.
  const today = options.today.cardIds.length;
  const label = studyLabel(options, isMistakes, summary.days > 0);
  const downloadLabel = packStudyActionLabel(packScope, download.isSyncing);
  const isDownloading = download.busy || download.isSyncing;
  // The main actions are ranked: the label first, then a download, then going beyond today. Each
  // lower one requires the higher ones to be absent, which keeps two main buttons from showing
  // together.
  const downloadsFirst = !label && packScope?.kind === "download";
  // Without a label both today's list and the extra cards are empty, so cards that are still due
  // can only be reached by extending the day.
  const goesBeyond = !label && !downloadsFirst && options.today.remainingDue > 0;
  const hasMainAction = label !== null || downloadsFirst || goesBeyond;
  const unmastered = counts.new + counts.learning;
  // Speaks up only when today's list is a part of the whole: 20 cards today out of 30 unmastered
  // give a line, 30 out of 30 give none.
  const mistakesLine = today < unmastered ? selfTestStrings.mistakes.todayPart(unmastered, today) : "";
  const next = options.next && cardsStrings.counts.nextDue(options.next.daysAhead, options.next.count);
  const { waitingCount } = options.today;
  const backSoon = waitingCount > 0 && cardsStrings.review.backSoon(waitingCount);
  // Shown only when the page has cards but no main action. The filter drops the parts that do not
  // apply, so no stray spaces are left between the sentences.
  const restLine = [summary.total === 0 ? study.noSelectedCards : texts.nothingToday, backSoon, next]
    .filter(Boolean)
    .join(" ");
  // Adding a card is filled only when no main action stands above it, so that two buttons do not
  // compete. Pack decks and the mistakes deck use the text look whatever this says.
  const ownLook = hasMainAction ? "tonal" : "filled";
  const exam = examValue(deck, now);
  // A picked date stops counting as just chosen once the deck holds another one or none. The strip
  // then goes back to its first form and the pace line returns to the footer.
  const chosenDate = planDate === deck.examDate ? planDate : null;
  // The strip says it for a date that was just chosen.
  const paceLine = chosenDate ? "" : examPaceLine(snapshot, deck, summary, now);
  const statusLine = studyStatusLine(summary, preferences.minutes);
  // Beside a pace line, the plain "on track" status is left out. It stays when there is no pace
  // line, and every other status is kept in both cases.
  const examLine = [paceLine, paceLine && statusLine === study.onTrack ? "" : statusLine]
    .filter(Boolean)
    .join(" ");

  // With cards for today the review opens without parameters. If the label came from the extra
  // cards alone, the link must carry "more" to ask for them. A chapter's page leaves out the exam
  // strip, the option rows and the chapter list, which belong to the whole deck.
  return (
    <>
      {label ? (
        <StudyButton
          label={label}
          onPress={() => openPage(reviewHref(page, today > 0 ? {} : { more: "1" }))}
        />
      ) : null}
      <StudyText centred tone="muted">
        {today > 0 &&
          (isMistakes ? mistakesLine : studyTodayLine(withinQueue(summary, options.today, snapshot.study)))}
      </StudyText>
      {downloadsFirst ? (
        <StudyButton label={downloadLabel} busy={isDownloading} onPress={download.open} />
      ) : null}
      {goesBeyond ? (
        <StudyButton
          label={study.continueBeyond}
          onPress={() => openPage(reviewHref(page, { extend: "1" }))}
        />
      ) : null}
      <StudyText centred tone="muted">
        {!hasMainAction && hasCards && restLine}
      </StudyText>
      <StudyButton
        icon="plus"
        label={texts.addCard}
        look={deck.pack || isMistakes ? "text" : ownLook}
        onPress={onAddCard}
      />

      {hasCards && !isMistakes ? (
        <Panel>
          <FigureStrip
            figures={(["new", "learning", "mastered"] as const).map((level) => ({
              label: mastery[level],
              value: String(counts[level]),
            }))}
          />
        </Panel>
      ) : null}

      {chapter || isMistakes ? null : (
        <ExamPlanStrip
          deck={deck}
          snapshot={snapshot}
          now={now}
          chosen={chosenDate}
          siblings={siblings}
          asks={asksForExam}
          onAsk={() => onDialog({ kind: "exam", forPlan: true })}
        />
      )}
      {chapter ? null : (
        <RowsGroup flush footer={examLine || (hasExamRow && !deck.examDate ? texts.examFootnote : undefined)}>
          {hasExamRow && (
            <SettingsRow
              icon="calendar-star"
              title={texts.exam}
              value={exam}
              accessibilityLabel={`${texts.exam}: ${exam}`}
              onPress={withTick(() => onDialog({ kind: "exam", forPlan: false }))}
            />
          )}
          {(hasCards || deck.pack) && (
            <SettingsRow
              icon="tune-variant"
              title={study.customize}
              value={preferences.minutes ? study.minutes(preferences.minutes) : undefined}
              onPress={withTick(() => onDialog({ kind: "options" }))}
            />
          )}
          {packScope?.kind && !downloadsFirst && (
            <SettingsRow
              icon="cloud-download-outline"
              title={downloadLabel}
              description={packStudyNote(packScope, download.isSyncing) || undefined}
              loading={isDownloading}
              disabled={isDownloading}
              onPress={withTick(download.open)}
            />
          )}
        </RowsGroup>
      )}

      {chapter || chapters.length === 0 ? null : (
        <RowsGroup flush label={texts.chaptersLabel}>
          {chapters.map(({ id, title }) => (
            <SettingsRow
              key={id}
              icon="folder-outline"
              title={mixedTitle(title)}
              description={chapterLines.get(id)}
              onPress={withTick(() => openPage(pageHref("/cards-deck", { id: deck.id, chapter: id })))}
            />
          ))}
          {ownsChapters(deck) && (
            <SettingsRow
              icon="plus"
              title={texts.addChapter}
              onPress={withTick(() => onDialog({ kind: "newChapter" }))}
            />
          )}
        </RowsGroup>
      )}
    </>
  );
}

/** Null when there is nothing to study. */
function studyLabel({ today, more }: ReviewOptions, isMistakes: boolean, hasExam: boolean): string | null {
  // The extra cards count only when today has none: 0 today and 12 more give 12, while 5 today and
  // 12 more give 5.
  const count = today.cardIds.length || more.length;
  if (count === 0) return null;
  // Tested before the rest, so the mistakes deck keeps its own wording even when its count comes
  // from the extra cards.
  if (isMistakes) return selfTestStrings.mistakes.review(count);
  if (today.cardIds.length === 0) return cardsStrings.review.learnMore(count);
  if (hasExam) return study.start;
  // One due card is enough for the review wording: a list of 10 with a dueCount of 1 reads as a
  // review of 10. Only a list with nothing due is called learning.
  return today.dueCount > 0 ? texts.reviewToday(count) : texts.learnToday(count);
}

/**
 * Leaves out the year when it is the current one: an exam on 5 March this year shows the day and
 * month, and one on 5 March next year adds the year.
 */
function examValue({ examDate }: Deck, now: number): string {
  const day = examDate && dayAtNoon(examDate);
  // Covers a deck without a date as well as a date for which dayAtNoon gives nothing.
  if (!day) return texts.noExam;
  const year = day.getFullYear() === new Date(now).getFullYear() ? "" : ` ${day.getFullYear()}`;
  return `${day.getDate()} ${gregorianMonths[day.getMonth()]}${year}`;
}
