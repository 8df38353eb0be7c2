/*
 * Takes the user through one self-test. The address gives the test's id and mode, the summary is
 * looked up for that id, and a runner made from both drives the page. Its status decides which
 * page is drawn, from loading or failure through the intro and the running test to the result; the
 * buttons call the runner, and the status that follows redraws the page. The report dialog, the
 * notice and the switch between result and answers are the screen's own state, beside the
 * runner's.
 */
import { useIsFocused, useNavigation } from "expo-router";
import { useEffect, useState } from "react";
import { IconButton } from "react-native-paper";
import { ownEntry } from "@/cards/content/ownEntry";
import { preloadMistakes } from "@/cards/mistakes/mistakesRecord";
import type { PackCatalog } from "@/cards/packs/packCatalog";
import { usePackCatalog } from "@/cards/packs/usePackCatalog";
import type { SelfTestSummary } from "@/cards/selftests/selfTestFormat";
import { createSelfTestRun, type SelfTestMode, type SelfTestRunStatus } from "@/cards/selftests/selfTestRun";
import { isQuickTestId } from "@/cards/selftests/selfTestsRecord";
import { heldSelfTests, preloadSelfTests } from "@/cards/selftests/selfTestsStore";
import { placeQuickTests } from "@/cards/selftests/selfTestStatus";
import { FREE_PLACE } from "@/cards/subjects/studyPlaces";
import { FREE_SCOPE, isPlaceId } from "@/cards/subjects/subjectIds";
import { findSubject } from "@/cards/subjects/subjects";
import { useSubjects } from "@/cards/useSubjects";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { withTick } from "@/core/kit/withTick";
import { asOneOf } from "@/core/parse";
import { useSignal } from "@/core/state/signal";
import { useAppActive } from "@/core/state/useAppActive";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { useCalmRevealPresented } from "@/core/waiting/CalmReveal";
import { CalmWait } from "@/core/waiting/CalmWait";
import { selfTestHubHref, useCardsBack, useTextParams } from "@/study/kit/cardsNavigation";
import { CardsPending, useCardsStatus } from "@/study/kit/CardsPending";
import { layout } from "@/study/kit/layout";
import { FOOTER_INSET, NoticeBar, success, useNotice } from "@/study/kit/NoticeBar";
import { StudyButton } from "@/study/kit/StudyButton";
import { PageMessage, StudyPage } from "@/study/kit/StudyPage";
import { QuestionExplainProvider } from "./AnswerHelp";
import { RunningTest } from "./RunningTest";
import { SelfTestIntro } from "./SelfTestIntro";
import { SelfTestReportDialog } from "./SelfTestReportDialog";
import { SelfTestResults } from "./SelfTestResults";
import { SelfTestReview } from "./SelfTestReview";
import { useSelfTestList } from "./useSelfTests";

const texts = selfTestStrings.run;

interface Props {
  chosenUnits: readonly string[];
}

export function SelfTestRunScreen(props: Props) {
  // Without shown in the address the mode counts; once useShownInAddress has written shown, that
  // wins, and any value but mistakes or review means a full run. The key is built from mode and
  // leaves shown out, or writing it would remount the screen and lose the run.
  const { test = "", mode, shown = mode, subject } = useTextParams();
  return (
    <FindingTest
      {...props}
      key={`${test}/${mode}`}
      testId={test}
      mode={asOneOf(shown, ["mistakes", "review"] as const) ?? "full"}
      subjectId={subject}
    />
  );
}

interface TestProps extends Props {
  testId: string;
  mode: SelfTestMode;
  subjectId: string | undefined;
}

/** A test that is missing from the remembered list waits for the catalog before it is given up. */
function FindingTest(props: TestProps) {
  const { testId } = props;
  const areCardsReady = useCardsStatus() === "ready";
  const { catalog, status } = usePackCatalog();
  const { all, known } = useSelfTestList(null, catalog);
  // Undefined means still looked for, null that there is no summary. A quick test has none, so it
  // starts at null and does not wait for the list.
  const [summary, setSummary] = useState<SelfTestSummary | null | undefined>(
    isQuickTestId(testId) ? null : undefined,
  );
  const listed = all.find(({ id }) => id === testId);
  // Set while rendering, and once, as the condition needs undefined. A listed test is taken even
  // while the catalog loads; an unlisted one becomes null when the loading has ended. Later
  // changes to the list leave the summary as it is.
  if (summary === undefined && known && (listed || status !== "loading")) setSummary(listed ?? null);
  const isReady = useCalmRevealPresented(areCardsReady);

  if (summary === undefined || !isReady)
    return (
      <StudyPage title={selfTestStrings.title} backLabel={texts.exit}>
        <CardsPending />
      </StudyPage>
    );
  // The summary is settled by now, so the wrapper does not come or go later, which would remount
  // the body and drop its runner.
  const body = <SelfTestRunBody {...props} summary={summary} catalog={catalog} />;
  return summary ? <QuestionExplainProvider title={summary.title}>{body}</QuestionExplainProvider> : body;
}

/** A reload shows the result or the retry that was on the screen, and not again what the page was opened for. */
function useShownInAddress(status: SelfTestRunStatus): void {
  const navigation = useNavigation<{ setParams(params: object): void }>();
  // The result is written as review, a status with a run as that run's mode. Any other status
  // gives null and leaves the address alone.
  const shown = status.kind === "done" ? "review" : "run" in status ? status.run.mode : null;
  useEffect(() => {
    if (shown) navigation.setParams({ shown });
  }, [navigation, shown]);
}

function SelfTestRunBody({
  testId,
  summary,
  mode,
  subjectId,
  catalog,
  chosenUnits,
}: TestProps & { summary: SelfTestSummary | null; catalog: PackCatalog | null }) {
  const back = useCardsBack();
  const { view } = useSubjects(catalog, chosenUnits);
  const quickPlace = useSignal(
    heldSelfTests,
    (record) => record && ownEntry(placeQuickTests(record, view).quick, testId)?.subjectId,
  );
  // Made once, from the first render's values. The mode can change later, when shown is written to
  // the address, and must not start the run anew; another test gets its own runner through the key
  // in SelfTestRunScreen.
  const [runner] = useState(() => createSelfTestRun(testId, summary, mode));
  const status = useSignal(runner.status);
  const [notice, setNotice] = useNotice();
  // The page is the status kind at the moment the report was opened, so that a change of page can
  // be noticed below.
  const [reported, setReported] = useState<{ questionId: string; page: string } | null>(null);
  const [showsAnswers, setShowsAnswers] = useState(false);
  useEffect(preloadSelfTests, []);
  // Or the results would first offer to save what is saved already.
  useEffect(preloadMistakes, []);
  // What start returns is handed to React as the effect's cleanup.
  useEffect(() => runner.start(), [runner]);
  useShownInAddress(status);

  // The time can run out just as a report is begun: its dialog goes, and must not return in a retake.
  if (reported && reported.page !== status.kind) setReported(null);
  const isReporting = reported !== null;
  // Built as an array so that both hooks run on every render. Joined with &&, the second would be
  // skipped whenever the first is false, which breaks the order of hooks.
  const isSeen = [useIsFocused(), useAppActive(), !isReporting].every(Boolean);
  // A run without a limit needs no clock. In a timed one, leaving the screen or the app, or
  // opening the report dialog, turns this false, and the effect below is cleaned up with what
  // runClock returned.
  const ticks = isSeen && status.kind === "running" && status.run.limitMs !== null;
  useEffect(() => (ticks ? runner.runClock() : undefined), [ticks, runner]);

  // With anything but a place's id, the link to its deck of mistakes would be dropped at the next read.
  const placeId = quickPlace ?? (isPlaceId(subjectId) ? subjectId : FREE_SCOPE);
  const place =
    placeId === FREE_SCOPE ? FREE_PLACE : { id: placeId, title: findSubject(view, placeId)?.title ?? "" };
  const sheet = "sheet" in status ? status.sheet : null;
  // Without a summary the title is made from the number of questions, which needs the sheet; until
  // that is there, the general title stands in.
  const title =
    summary?.title ??
    (sheet ? selfTestStrings.hub.quickTitle(sheet.questions.length) : selfTestStrings.title);
  const leave = () => back(selfTestHubHref(placeId));
  const frame = { title, longTitle: true, backLabel: texts.exit, onBack: leave };
  // Without a summary this is undefined, so the pages get no way to report a question of a quick
  // test.
  const onReport = summary
    ? (questionId: string) => setReported({ questionId, page: status.kind })
    : undefined;

  // The answers are closed first, or the retake would end on them and not on its result. Retrying
  // the mistakes needs no such step, as it starts from the result page.
  function retake() {
    setShowsAnswers(false);
    runner.restart("full");
  }

  // Called as a plain function and not used as a component: a component defined in here would be a
  // new type at each render, and its subtree would lose its state.
  function page() {
    switch (status.kind) {
      case "loading":
        return (
          <StudyPage {...frame}>
            <CalmWait style={[layout.fill, layout.centred]} />
          </StudyPage>
        );
      // Trying again is offered after a lost connection or a server's failure; with other reasons
      // the text stands alone.
      case "failed":
        return (
          <StudyPage {...frame}>
            <PageMessage text={texts.failed[status.reason]}>
              {status.reason === "connection" || status.reason === "server" ? (
                <StudyButton look="tonal" label={texts.retry} onPress={runner.retry} />
              ) : null}
            </PageMessage>
          </StudyPage>
        );
      case "intro":
        return <SelfTestIntro frame={frame} run={status.run} onStart={runner.begin} />;
      case "running":
        return (
          <RunningTest
            title={title}
            sheet={status.sheet}
            run={status.run}
            runner={runner}
            onBack={leave}
            onReport={onReport}
          />
        );
      // A finished status carries the report itself, so the result and the answers are two views
      // of the same object, switched by showsAnswers.
      case "done": {
        const trailing = (
          <IconButton
            icon="restart"
            accessibilityLabel={selfTestStrings.results.retryAll}
            onPress={withTick(retake)}
            style={layout.bare}
          />
        );
        return showsAnswers ? (
          <StudyPage
            {...frame}
            trailing={trailing}
            backLabel={texts.backToResult}
            onBack={() => setShowsAnswers(false)}
          >
            <SelfTestReview report={status} onReport={onReport} />
          </StudyPage>
        ) : (
          <StudyPage {...frame} trailing={trailing}>
            <SelfTestResults
              report={status}
              place={place}
              onRetryMistakes={(ids) => runner.restart("mistakes", ids)}
              onReview={() => setShowsAnswers(true)}
              onDone={leave}
              onReport={onReport}
            />
          </StudyPage>
        );
      }
    }
  }

  // Does the same as the back button of the answers page: one step to the result, not out of the
  // test.
  useBackAction(showsAnswers, () => setShowsAnswers(false));
  return (
    <>
      {page()}
      <SelfTestReportDialog
        visible={isReporting}
        testId={testId}
        revision={sheet?.revision ?? ""}
        questionId={reported?.questionId ?? null}
        onDismiss={() => setReported(null)}
        onSent={() => {
          setReported(null);
          setNotice(success(texts.reportSent));
        }}
      />
      <NoticeBar
        notice={notice}
        inset={status.kind === "running" ? FOOTER_INSET : 0}
        onDismiss={() => setNotice(null)}
      />
    </>
  );
}
