import { useEffect, useRef, useState } from "react";
import { type ScrollView, StyleSheet, View } from "react-native";
import { useCards, useCardsStore } from "@/cards/CardsProvider";
import type { Horizon } from "@/cards/packs/examUnits";
import { usePackCatalog } from "@/cards/packs/usePackCatalog";
import { examOutlook, type ExamOutlook, savePace } from "@/cards/progress/examOutlook";
import { studySnapshot } from "@/cards/progress/studySnapshot";
import { MAX_NEW_PER_DAY, studySeconds } from "@/cards/scheduling/studyState";
import {
  finishDays,
  horizonMonth,
  PACE_WHEEL,
  paceMinutes,
  suggestedPace,
  trackPace,
} from "@/cards/subjects/pace";
import type { Subject } from "@/cards/subjects/subjects";
import { ANALYTICS_EVENTS } from "@/core/analytics/analyticsEvents";
import { trackEvent } from "@/core/analytics/trackEvent";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { PlanningDateField } from "@/core/kit/PlanningDateField";
import { SegmentedControl } from "@/core/kit/SegmentedControl";
import { withTick } from "@/core/kit/withTick";
import { space, typeRoles } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { DAY_MS } from "@/core/time/days";
import { useToday } from "@/core/time/useToday";
import { WheelValueField } from "@/core/wheels/WheelValueField";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";

const texts = cardsStrings.scopes.sheet;
const MODES = [
  { value: "date", label: texts.modeDate },
  { value: "pace", label: texts.modePace, weight: 1.4 },
] as const;

interface Props {
  visible: boolean;
  subject: Subject | null;
  /** Given when the sheet follows a first sitting. */
  firstPack?: string;
  horizon: Horizon | null;
  /** Without a day the subject's date is removed. */
  onSaveDate: (subject: Subject, day: string | null) => Promise<void>;
  onClose: (saved: boolean) => void;
}

function Sheet({ subject, ...rest }: Props) {
  return subject && <DateOrPace {...rest} subject={subject} />;
}

function DateOrPace({
  visible,
  subject,
  firstPack,
  horizon,
  onSaveDate,
  onClose,
}: Props & { subject: Subject }) {
  const store = useCardsStore();
  const snapshot = studySnapshot(useCards());
  const { catalog } = usePackCatalog();
  const today = useToday();
  const [now] = useState(Date.now);
  const comingDate = subject.examDate && subject.examDate >= today ? subject.examDate : null;
  const [day, setDay] = useState(comingDate);
  const [firstMode] = useState<"date" | "pace">(!comingDate && horizon === "unsure" ? "pace" : "date");
  const [mode, setMode] = useState(firstMode);
  /** Until the user turns the wheel, it follows the suggestion. */
  const [chosenPace, setPace] = useState<number | null>(null);
  const scroll = useRef<ScrollView>(null);
  const { busy, failed, run, clearFailure } = useAction();
  useEffect(() => trackEvent(ANALYTICS_EVENTS.examSheetView, { mode: firstMode }), [firstMode]);

  const outlook = examOutlook(snapshot, subject, catalog);
  const pace = chosenPace ?? suggestedPace(outlook.left);
  const validDay = mode === "date" && day !== null && day >= today ? day : null;
  const hasGuess = horizon !== null && horizon !== "unsure" && !subject.examDate;

  function switchTo(next: typeof mode) {
    clearFailure();
    setMode(next);
  }

  async function save() {
    if (validDay) await onSaveDate(subject, validDay);
    else {
      await savePace(store.cards.get, outlook.fresh, pace);
      // An exam ahead sets the pace by itself, whatever number was chosen.
      if (comingDate) await onSaveDate(subject, null);
    }
    trackEvent(ANALYTICS_EVENTS.examSheetSave, { mode });
    onClose(true);
  }

  /** A day that was picked counts, also without the button. */
  function dismiss() {
    if (validDay) run(() => save().catch(() => onClose(false)));
    else if (!busy) onClose(false);
  }

  const footer = (
    <View
      aria-live="polite"
      style={[layout.tight, validDay && styles.result]}
      onLayout={() => validDay && scroll.current?.scrollToEnd()}
    >
      {validDay ? <DayResult outlook={outlook} {...trackPace(snapshot, subject, validDay, now)} /> : null}
      <StudyText tone="error" variant="bodySmall">
        {failed && (mode === "pace" ? texts.paceFailed : texts.failed)}
      </StudyText>
    </View>
  );
  return (
    <GlassDialog
      closable
      stickyActions
      visible={visible}
      scrollRef={scroll}
      title={firstPack ? texts.title(firstPack) : texts.titleLater(subject.title)}
      description={firstPack ? texts.body : comingDate ? undefined : texts.bodyLater}
      stickyFooter={footer}
      onDismiss={dismiss}
      actions={[
        {
          label: mode === "date" ? texts.saveDate : texts.savePace,
          tone: "primary",
          disabled: busy || (mode === "date" && !validDay),
          loading: busy,
          onPress: withTick(() => run(save)),
        },
      ]}
    >
      <View style={layout.stack}>
        <SegmentedControl accessibilityLabel={texts.modes} options={MODES} value={mode} onChange={switchTo} />
        {mode === "date" ? (
          <>
            <StudyText tone="muted">
              {hasGuess ? texts.horizonLine(subject.title, horizon) : firstPack && texts.pickDay}
            </StudyText>
            <PlanningDateField
              compact
              value={day}
              onChange={setDay}
              minDay={today}
              initialMonth={horizonMonth(horizon, now)}
              allowUnscheduled={false}
              showShortcuts={false}
              disabled={busy}
            />
          </>
        ) : (
          <>
            <StudyText>{comingDate && texts.paceDropsDate}</StudyText>
            <WheelValueField
              label={cardSubjectsStrings.wheelLabel}
              suffix={cardSubjectsStrings.wheelSuffix}
              options={PACE_WHEEL}
              min={5}
              max={MAX_NEW_PER_DAY}
              value={pace}
              onChange={setPace}
              disabled={busy}
            />
            <PaceResult
              outlook={outlook}
              pace={pace}
              minutes={paceMinutes(pace, studySeconds(snapshot.study))}
              now={now}
            />
            <StudyButton compact look="text" label={texts.orDate} onPress={() => switchTo("date")} />
          </>
        )}
      </View>
    </GlassDialog>
  );
}

function DayResult({
  outlook: { toCome, left, coverage },
  days,
  pace,
}: {
  outlook: ExamOutlook;
  days: number;
  pace: number | null;
}) {
  const figure = pace !== null && toCome > 0 ? Math.ceil(left / days) : pace;
  const words = cardSubjectsStrings.sheetPaceWords(figure ?? 0);
  return (
    <>
      {figure ? (
        <View
          accessible
          aria-label={cardSubjectsStrings.metric(figure, words)}
          style={[layout.wrap, styles.figureLine]}
        >
          <StudyText tone="primary" style={styles.figure}>
            {String(figure)}
          </StudyText>
          <StudyText style={styles.words}>{words}</StudyText>
        </View>
      ) : (
        <StudyText variant="titleMedium">
          {days === 0 ? texts.resultToday : texts.resultLearned(days)}
        </StudyText>
      )}
      <StudyText tone="muted" variant="bodySmall">
        {days > 0 && coverage && cardSubjectsStrings.coverageShort(coverage.added, coverage.total)}
      </StudyText>
    </>
  );
}

function PaceResult({
  outlook: { left, coverage },
  pace,
  minutes,
  now,
}: {
  outlook: ExamOutlook;
  pace: number;
  minutes: number;
  now: number;
}) {
  const days = finishDays(left, pace);
  const end = new Date(now + days * DAY_MS);
  const year = end.getFullYear() === new Date(now).getFullYear() ? null : end.getFullYear();
  return (
    <View aria-live="polite" style={layout.tight}>
      <StudyText variant="titleMedium">{cardSubjectsStrings.paceDay(minutes)}</StudyText>
      <StudyText>{cardSubjectsStrings.finishAll(days, end.getMonth(), year)}</StudyText>
      <StudyText tone="muted" variant="bodySmall">
        {cardSubjectsStrings.paceSpeedNote}
      </StudyText>
      <StudyText tone="muted" variant="bodySmall">
        {coverage && cardSubjectsStrings.coverage(coverage.added, coverage.total)}
      </StudyText>
    </View>
  );
}

/** Gives a subject the day of its exam, or else a number of new cards a day. */
export const ExamDateSheet = freshDialog(Sheet);

const styles = StyleSheet.create({
  result: { marginBottom: space.xs },
  figureLine: { alignItems: "baseline" },
  figure: { ...typeRoles.heading, fontSize: 30, fontVariant: ["tabular-nums"], lineHeight: 38 },
  words: { fontSize: 15 },
});
