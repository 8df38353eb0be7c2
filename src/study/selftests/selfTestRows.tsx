/*
 * Shows where a subject's tests stand and sends a press either to one test or to the subject's
 * page of tests. A single hook joins the stored record, the list of tests, the current hint and
 * the count of studied cards, and the components decide from its result what to show, or whether
 * to show nothing. The first offer is local state on top of that: it is marked as spent in the
 * record once it is shown, yet stays on screen until it is taken, closed, unmounted or no longer
 * ready. The strip holds no state of its own and draws the texts and handlers that it is given.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, IconButton, TouchableRipple, useTheme } from "react-native-paper";
import type { PackCatalog } from "@/cards/packs/packCatalog";
import type { StudyDay } from "@/cards/progress/studyDay";
import { QUICK_TEST_MIN_STUDIED } from "@/cards/selftests/selfTestFormat";
import {
  dismissHint,
  FIRST_TEST_HINT,
  firstTestOffer,
  type SelfTestHint,
} from "@/cards/selftests/selfTestHint";
import { changeSelfTests } from "@/cards/selftests/selfTestsStore";
import { pausedRun, resultsLine, studiedCards, subjectQuickTests } from "@/cards/selftests/selfTestStatus";
import type { Subject, SubjectsView } from "@/cards/subjects/subjects";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { openPage } from "@/core/kit/pageNavigation";
import { withTick } from "@/core/kit/withTick";
import { space, typeRoles } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { keepNumbersWithUnits } from "@/core/texts/joining";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { selfTestHubHref, selfTestRunHref } from "@/study/kit/cardsNavigation";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { spokenRow } from "@/study/rows/rowBadge";
import { RowTexts } from "@/study/rows/RowTexts";
import { StripIcon, StripSurface } from "@/study/rows/StripSurface";
import { useSubjectHint } from "./useSelfTests";

const { row: texts, first: firstTexts } = selfTestStrings;
const ICON = "clipboard-check-outline";

interface Props {
  subject: Subject;
  view: SubjectsView;
  catalog: PackCatalog | null;
  day: StudyDay;
}

/**
 * Shared by the strip, the offer, the button and the countdown, so that they agree on when a
 * subject is ready. `studied` is 0 whenever the subject has tests or the companion is unavailable,
 * so a 0 does not mean that no card was studied.
 */
function useSubjectTests({ subject, view, catalog, day }: Props) {
  const tested = useSubjectHint(subject, view, catalog, day.snapshot, day.now);
  // They count only towards a quick test, which takes the companion.
  const studied =
    tested.tests.length === 0 && isCompanionAvailable() ? studiedCards(day.snapshot, subject).length : 0;
  // Any one of the three is enough: a hint, a test that exists, or enough studied cards for a
  // quick test.
  const isReady = tested.hint !== null || tested.tests.length > 0 || studied >= QUICK_TEST_MIN_STUDIED;
  const made = subjectQuickTests(tested.record, subject.id);
  return { ...tested, studied, made, isReady };
}

/**
 * Marks a hint as dismissed in the stored record. A failed write is swallowed here, so callers get
 * no error and need not wait.
 */
function dismiss(subjectId: string, hintId: string): void {
  changeSelfTests((record) => dismissHint(record, subjectId, hintId)).catch(() => undefined);
}

/**
 * An id leads to the run of that test; null or undefined leads to the subject's page of tests,
 * which is how an offer of a quick test, having no test yet, finds its way.
 */
function openTest(subjectId: string, testId: string | null | undefined): void {
  openPage(testId ? selfTestRunHref(testId, subjectId) : selfTestHubHref(subjectId));
}

/**
 * A kind other than "chapter" and "timed" falls through to the weekly line, so a new kind needs
 * its own case here.
 */
function hintLine({ kind, name }: SelfTestHint): string {
  if (kind === "chapter") return texts.hintChapter(name);
  return kind === "timed" ? texts.hintTimed : texts.hintWeek;
}

/** The way to a subject's tests, and the offer of the first one while it is new. */
export function SelfTestRow({ isPresented, ...props }: Props & { isPresented: boolean }) {
  // The hook runs before either return, and the strip calls the tests hook itself, so both read
  // the same record.
  const [first, endOffer] = useFirstTestOffer(props, isPresented);
  if (!first) return <TestsStrip {...props} />;
  function take() {
    // The offer ends before the page opens, so that the plain strip is there when the user comes
    // back.
    endOffer();
    openTest(props.subject.id, first?.test?.id);
  }
  // An offer with a test stands below the strip as a text and a button of its own. An offer
  // without one is for a quick test and replaces the strip.
  if (first.test)
    return (
      <>
        <TestsStrip {...props} />
        <FirstTest title={first.test.title} onPress={take} />
      </>
    );
  // Beside the strip it would lead to the same page.
  return (
    <Strip
      title={selfTestStrings.title}
      line={firstTexts.quickLine}
      action={firstTexts.action}
      onPress={take}
      onDismiss={endOffer}
    />
  );
}

/** A suggestion, a paused run, or just where the tests stand. */
function TestsStrip(props: Props) {
  // The order of the cases is their priority: a hint hides a paused run, and a paused run hides
  // the results.
  const { id } = props.subject;
  const { hint, tests, made, record, isReady } = useSubjectTests(props);
  const hasTests = tests.length > 0;
  const paused = pausedRun(record, id, tests);
  // Quick tests may have outlived the cards that they were made of.
  if (!isReady && made.length === 0) return null;
  // Only ready-made tests change the title; quick tests that were made for the subject do not
  // count here.
  const title = hasTests ? selfTestStrings.titleWithTests : selfTestStrings.title;
  // A paused run or a quiet strip has no hint and therefore no test id, so it opens the page of
  // tests.
  const open = () => openTest(id, hint?.testId);
  if (hint)
    return (
      <Strip
        title={title}
        line={hintLine(hint)}
        action={texts.hintAction(hint.kind, hasTests)}
        onPress={open}
        onDismiss={() => dismiss(id, hint.id)}
      />
    );
  if (paused)
    return (
      <Strip
        title={texts.resumeTitle}
        line={texts.resumeLine(paused.question, paused.total, paused.minutes)}
        action={texts.resume}
        onPress={open}
      />
    );
  // The fallback for a subject without results. With tests, the wording depends on whether the
  // companion is available; without tests, it speaks of the quick test.
  const offer = hasTests ? (isCompanionAvailable() ? texts : cardsStrings.withoutWyla).tests : texts.quick;
  // When the subject is not ready, `tests` is empty and `made` is not, since the early return
  // above took the other case. The results then come from the quick tests that are left.
  return <Strip title={title} line={resultsLine(record, isReady ? tests : made) ?? offer} onPress={open} />;
}

/** One of the subject's tests, to begin with. */
function FirstTest({ title, onPress }: { title: string; onPress: () => void }) {
  return (
    <View style={[layout.below, layout.centred]}>
      <StudyText centred tone="muted">
        {firstTexts.line(title)}
      </StudyText>
      <StudyButton compact look="text" label={firstTexts.action} onPress={onPress} />
    </View>
  );
}

/** For a day that has no more cards to offer. */
export function TestNow(props: Props) {
  // Uses the same readiness as the strip but ignores quick tests made earlier, so the button can
  // be absent where the strip still shows.
  const { hint, isReady } = useSubjectTests(props);
  if (!isReady) return null;
  return (
    <StudyButton
      look="tonal"
      label={cardSubjectsStrings.testNow}
      onPress={() => openTest(props.subject.id, hint?.testId)}
    />
  );
}

interface StripProps {
  title: string;
  line: string;
  /** Without one the strip is quiet. */
  action?: string;
  onPress: () => void;
  onDismiss?: () => void;
}

/**
 * `action` decides the look and `onDismiss` the layout. With an action the surface is tinted and
 * the chevron takes the primary colour; without one both are plain. With `onDismiss` the link
 * moves below the texts and a close button appears beside the pressable area, not inside it, so
 * closing does not also open the page.
 */
function Strip({ title, line, action, onPress, onDismiss }: StripProps) {
  const { colors } = useTheme();
  // Built once and placed in one of two spots: at the end of the row, or under it when the strip
  // can be closed. Without an action only the chevron is seen.
  const link = (
    <View style={[layout.row, styles.link]}>
      <StudyText tone="primary" variant="labelLarge" style={typeRoles.heading}>
        {action}
      </StudyText>
      <Icon source="chevron-left" size={20} color={action ? colors.primary : colors.outline} />
    </View>
  );
  return (
    <StripSurface tone={action ? "tint" : "plain"} style={layout.below}>
      <TouchableRipple
        role="button"
        aria-label={spokenRow([title, line, onDismiss && action])}
        rippleColor={`${colors.primary}14`}
        onPress={withTick(onPress)}
      >
        <View style={styles.strip}>
          <View style={[layout.row, styles.texts, onDismiss && styles.besideClose]}>
            <StripIcon icon={ICON} plain={!action} />
            <RowTexts title={title} line={keepNumbersWithUnits(line)} />
            {onDismiss ? null : link}
          </View>
          {onDismiss ? link : null}
        </View>
      </TouchableRipple>
      {onDismiss ? (
        <IconButton
          icon="close"
          size={16}
          hitSlop={4}
          accessibilityLabel={texts.dismiss}
          onPress={withTick(() => {
            endDoubleTap();
            onDismiss();
          })}
          style={styles.close}
        />
      ) : null}
    </StripSurface>
  );
}

/** How far a subject is from its first quick test; null before the first card, and once it is there. */
export function useCardsUntilQuickTest(props: Props): string | null {
  // A subject with tests, or a device without the companion, reports 0 studied cards and so gets
  // no countdown either.
  const { studied, made } = useSubjectTests(props);
  return made.length === 0 && studied > 0 && studied < QUICK_TEST_MIN_STUDIED
    ? texts.needCards(studied, QUICK_TEST_MIN_STUDIED)
    : null;
}

/** Made once for each subject: it is spent as soon as it is seen, and stays until it is taken or the view goes. */
function useFirstTestOffer(props: Props, isPresented: boolean) {
  // Returns the offer to show and a function that closes it. Closing is local and lasts for this
  // mount; what holds the offer back on later visits is the dismissal in the record.
  const { subject } = props;
  const { ready, tests, record, studied, isReady } = useSubjectTests(props);
  const [offer, setOffer] = useState<ReturnType<typeof firstTestOffer>>(null);
  const [isClosed, setClosed] = useState(false);
  // Waits until the record is loaded, because until then it reads as empty and a spent offer would
  // look new. Once `offer` is set, this yields null, which also ends the state update during
  // render below.
  const due = isPresented && ready && !offer ? firstTestOffer({ subject, tests, record, studied }) : null;
  if (due) setOffer(due);
  // The write follows after the render that shows the offer. The record then counts it as
  // dismissed, but the copy in state keeps it on screen.
  useEffect(() => {
    if (offer) dismiss(subject.id, FIRST_TEST_HINT);
  }, [offer, subject.id]);
  // A deletion may have left too few cards for the test.
  return [isClosed || !isReady ? null : offer, () => setClosed(true)] as const;
}

/**
 * The close button lies over the strip's top left corner, outside the flow, and `besideClose` pads
 * the texts on that side to make room for it.
 */
const styles = StyleSheet.create({
  strip: { justifyContent: "center", minHeight: 56, paddingHorizontal: space.md, paddingVertical: space.sm },
  texts: { gap: space.sm },
  besideClose: { paddingLeft: space.xl },
  link: { gap: 0, justifyContent: "flex-end" },
  close: { height: 40, left: 0, margin: 0, position: "absolute", top: 0, width: 40 },
});
