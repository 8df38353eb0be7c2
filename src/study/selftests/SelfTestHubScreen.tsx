/*
 * Lists the tests of one subject, chosen by a page parameter, and opens each of them in the mode
 * that the record of earlier runs calls for. The catalog feeds the subjects, the chosen subject
 * and the catalog give the ready tests, and the record supplies status lines and earlier quick
 * tests. The list waits for the cards, the subjects and the record together, and a placeholder
 * stands in until then.
 */
import { StyleSheet } from "react-native";
import { usePackCatalog } from "@/cards/packs/usePackCatalog";
import type { SelfTestMode } from "@/cards/selftests/selfTestRun";
import {
  openingMode,
  quickOpeningMode,
  quickTestHistoryLine,
  subjectQuickTests,
  testStatusLine,
} from "@/cards/selftests/selfTestStatus";
import { FREE_PLACE } from "@/cards/subjects/studyPlaces";
import { FREE_SCOPE, isPlaceId } from "@/cards/subjects/subjectIds";
import { findSubject } from "@/cards/subjects/subjects";
import { useCardsTab } from "@/cards/subjects/useTabState";
import { useSubjects } from "@/cards/useSubjects";
import { openPage } from "@/core/kit/pageNavigation";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { space } from "@/core/look/theme";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { startOfDay } from "@/core/time/days";
import { useToday } from "@/core/time/useToday";
import { useCalmRevealPresented } from "@/core/waiting/CalmReveal";
import { selfTestRunHref, useTextParams } from "@/study/kit/cardsNavigation";
import { CardsPending, useCardsStatus } from "@/study/kit/CardsPending";
import { RowsGroup } from "@/study/kit/RowsGroup";
import { PageScroll, StudyPage } from "@/study/kit/StudyPage";
import { QuickTestCard } from "./QuickTestCard";
import { useSelfTestList, useSelfTests } from "./useSelfTests";

const texts = selfTestStrings.hub;
/**
 * Only the first three of the list are shown, in the order in which it arrives.
 */
const RECENT_QUICK_TESTS = 3;

/** One subject's tests: the ready ones, a quick one, and the quick ones that were made before. */
export function SelfTestHubScreen({ chosenUnits }: { chosenUnits: readonly string[] }) {
  const params = useTextParams();
  const cardsStatus = useCardsStatus();
  const { catalog, status } = usePackCatalog();
  // So that the exam's packs are known later, without a connection.
  useCardsTab(catalog);
  const subjects = useSubjects(catalog, chosenUnits);
  const { ready, record } = useSelfTests(subjects.view);
  // Cut to the start of the day, so the history lines are worked out from the date and not from
  // the hour.
  const now = startOfDay(useToday());
  // A parameter that is missing or isn't a known kind of place falls back to the free scope, so
  // the page still opens.
  const placeId = isPlaceId(params.subject) ? params.subject : FREE_SCOPE;
  // There may be no subject for the place, which is why the subtitle reads it with care and the
  // free scope brings a title of its own.
  const subject = findSubject(subjects.view, placeId);
  const { tests } = useSelfTestList(subject, catalog);
  // The catalog's own status is not part of this condition. When it fails to load, the page still
  // appears, with a note under the ready tests.
  const isReady = useCalmRevealPresented(cardsStatus === "ready" && subjects.ready && ready);
  // Called while rendering, it returns the press handler, so the default mode is settled from the
  // record of that render and not at the tap. Quick tests pass their own mode, which is found by a
  // different rule.
  const open = (testId: string, mode: SelfTestMode = openingMode(record, testId)) =>
    withTick(() => openPage(selfTestRunHref(testId, placeId, mode)));

  // A test without minutes, or with 0, is described as a drill and gets the clipboard icon; one
  // with minutes shows its time limit and the timer. The status goes on a second line of the same
  // description.
  return (
    <StudyPage
      title={tests.length > 0 ? selfTestStrings.titleWithTests : selfTestStrings.title}
      subtitle={placeId === FREE_SCOPE ? FREE_PLACE.title : subject?.title}
    >
      {isReady ? (
        <PageScroll contentContainerStyle={styles.sections}>
          <RowsGroup
            flush
            label={texts.readyTests}
            footer={status === "error" ? texts.loadFailed : undefined}
          >
            {tests.map(({ id, title, questionCount, minutes }) => (
              <SettingsRow
                key={id}
                icon={minutes ? "timer-outline" : "clipboard-text-outline"}
                title={title}
                description={`${minutes ? texts.timed(questionCount, minutes) : texts.drill(questionCount)}\n${testStatusLine(record, id)}`}
                onPress={open(id)}
              />
            ))}
          </RowsGroup>
          <QuickTestCard placeId={placeId} subject={subject} record={record} />
          <RowsGroup flush label={texts.recentQuick}>
            {subjectQuickTests(record, placeId)
              .slice(0, RECENT_QUICK_TESTS)
              .map((quick) => (
                <SettingsRow
                  key={quick.id}
                  icon="lightning-bolt-outline"
                  title={texts.quickTitle(quick.questions.length)}
                  description={quickTestHistoryLine(record, quick, now)}
                  onPress={open(quick.id, quickOpeningMode(record, quick.id))}
                />
              ))}
          </RowsGroup>
        </PageScroll>
      ) : (
        <CardsPending />
      )}
    </StudyPage>
  );
}

const styles = StyleSheet.create({ sections: { gap: space.section } });
