/*
 * Offers a quick test on a subject, or shows the progress towards the number of studied cards it
 * needs. The card creates one gate and one maker and hands both to the start view, so the dialog
 * shown there belongs to the gate that the maker consults. The maker's state holds the chosen
 * length, whether it is working and the last issue, and the view follows it. On mount it also
 * tries to recover a test for the place, which can bring up the start view even below the needed
 * count.
 */
import { router } from "expo-router";
import { useEffect, useState } from "react";
import { View } from "react-native";
import { useCardsStore } from "@/cards/CardsProvider";
import { QUICK_TEST_LENGTHS, QUICK_TEST_MIN_STUDIED } from "@/cards/selftests/selfTestFormat";
import type { SelfTestsRecord } from "@/cards/selftests/selfTestsRecord";
import { pausedRun, studiedCards } from "@/cards/selftests/selfTestStatus";
import type { Subject } from "@/cards/subjects/subjects";
import { chooseExamScope } from "@/cards/subjects/tabState";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { usePricedLabel } from "@/companion/usage/usePricedLabel";
import { useWylaGate, type WylaGate } from "@/companion/usage/useWylaGate";
import { openPage } from "@/core/kit/pageNavigation";
import { ProgressLine } from "@/core/kit/ProgressLine";
import { SegmentedControl } from "@/core/kit/SegmentedControl";
import { useSignal } from "@/core/state/signal";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { selfTestRunHref, useOpenCardsHome } from "@/study/kit/cardsNavigation";
import { layout } from "@/study/kit/layout";
import { Panel } from "@/study/kit/Panel";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { useLatest } from "@/study/kit/useLatest";
import { usePresented } from "@/study/kit/usePresented";
import { useShownCards } from "@/study/kit/useShownCards";
import { StripIcon } from "@/study/rows/StripSurface";
import { createQuickTestMaker } from "./quickTestMaker";

const texts = selfTestStrings.hub;
/**
 * The number stays the value that reaches the maker; only the label is text.
 */
const LENGTHS = QUICK_TEST_LENGTHS.map((value): { value: number; label: string } => ({
  value,
  label: String(value),
}));

interface Props {
  placeId: string;
  /** None for a place that holds nothing. */
  subject: Subject | null;
  record: SelfTestsRecord;
}

/** Offers a quick test, or tells how many cards must be studied before one. */
export function QuickTestCard({ placeId, subject, record }: Props) {
  const cards = useShownCards();
  const openCardsHome = useOpenCardsHome();
  // Without a subject the count is 0 and the start view is out of reach, whatever the maker's
  // state.
  const studied = subject ? studiedCards(cards, subject).length : 0;
  const needed = QUICK_TEST_MIN_STUDIED;
  const gate = useWylaGate();
  const maker = useQuickTestMaker(placeId, gate);
  // Keeps the start view on screen while a test is being made or after a connection issue, so that
  // the progress or the retry button doesn't vanish when too few cards are studied.
  const isAwaited = useSignal(maker.state, ({ working, issue }) => working || issue === "connection");

  // The scope is set before the page opens, so that the cards home finds this place already
  // chosen.
  function study() {
    chooseExamScope(placeId);
    openCardsHome();
  }

  // With a subject, the progress branch is reached only below the needed count, so the number of
  // cards still missing is at least 1.
  return (
    <Panel>
      <View style={layout.row}>
        <StripIcon plain icon="lightning-bolt-outline" />
        <StudyText role="heading" variant="titleMedium" style={layout.fill}>
          {texts.quick}
        </StudyText>
      </View>
      <StudyText tone="muted">{texts.quickCaption}</StudyText>
      {subject && (studied >= needed || isAwaited) ? (
        <QuickTestStart subject={subject} record={record} gate={gate} maker={maker} />
      ) : (
        <>
          <StudyText variant="labelLarge">{texts.studiedOf(studied, needed)}</StudyText>
          <ProgressLine done={studied} total={needed} label={texts.studiedOf(studied, needed)} />
          {/* Without the companion, more cards would not bring the test. */}
          <StudyText tone="muted">
            {isCompanionAvailable() ? texts.needMore(needed - studied) : texts.issues.unavailable}
          </StudyText>
          <StudyButton
            look={isCompanionAvailable() ? "filled" : "tonal"}
            label={subject?.title ? texts.studySubject(subject.title) : texts.studyFree}
            onPress={study}
          />
        </>
      )}
    </Panel>
  );
}

/** Its lost test is fetched although too few studied cards may be left for another. */
function useQuickTestMaker(placeId: string, gate: WylaGate) {
  const { cards } = useCardsStore();
  // The maker outlives many renders, so it gets a getter instead of the gate of one render, whose
  // state would go stale.
  const getGate = useLatest(gate);
  const isPresented = usePresented();
  // A test that arrives after the user has gone on waits for them in the list.
  const open = (testId: string) => isPresented() && router.push(selfTestRunHref(testId, placeId));
  // Created once per mount: a new maker on each render would lose the length, the work under way
  // and the issue.
  const [maker] = useState(() => createQuickTestMaker(cards.get, getGate, open));
  // Runs again if the place changes. The void drops the returned promise, because an effect may
  // return nothing but a cleanup function.
  useEffect(() => void maker.recover(placeId), [maker, placeId]);
  return maker;
}

interface StartProps {
  subject: Subject;
  record: SelfTestsRecord;
  gate: WylaGate;
  maker: ReturnType<typeof createQuickTestMaker>;
}

function QuickTestStart({ subject, record, gate, maker }: StartProps) {
  // The same state that QuickTestCard reads for its choice of view, so both follow one maker.
  const { length, working, issue } = useSignal(maker.state);
  // The gate's check comes on top of the maker's own work; either one shows the working label.
  const isBusy = working || gate.checking !== null;
  // A paused run doesn't prevent a new one: resuming becomes the filled button, and the fresh
  // start steps back to a text button.
  const paused = pausedRun(record, subject.id, []);
  const fresh = paused ? texts.newQuick : texts.start;
  // After a connection issue the button says retry. After usageOut, or with no issue, it says
  // start, or new test if a run is paused. The second argument picks the price text for cards.
  const idleLabel = usePricedLabel(
    issue && issue !== "usageOut" ? texts.retry : fresh,
    ({ points }) => points.cardsText,
  );
  // The daily cap removes the start button altogether and leaves its message in plain tone, yet a
  // paused run can still be resumed.
  return (
    <>
      <StudyText variant="labelLarge">{texts.length}</StudyText>
      <SegmentedControl
        accessibilityLabel={texts.length}
        options={LENGTHS}
        value={length}
        onChange={maker.chooseLength}
      />
      <StudyText live tone={issue === "dailyCap" ? "plain" : "muted"}>
        {issue && texts.issues[issue]}
      </StudyText>
      {paused ? (
        <StudyButton
          label={texts.resumeQuick(paused.question, paused.total)}
          onPress={() => openPage(selfTestRunHref(paused.run.testId, subject.id))}
        />
      ) : null}
      {issue === "dailyCap" ? null : (
        <StudyButton
          look={paused ? "text" : "filled"}
          label={isBusy ? texts.working : idleLabel}
          busy={isBusy}
          onPress={() => void maker.start(subject)}
        />
      )}
      {gate.dialog}
    </>
  );
}
