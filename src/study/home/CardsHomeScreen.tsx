/*
 * Gathers the study cards, subjects, catalog and tab state into one `home` value and draws the
 * cards tab from it. The header, content and dialogs read that value and report back through its
 * `open` and `tell`, which set the dialog and the notice held here. Content waits until the
 * records are loaded and the catalog is revealed, while an error before that shows the pending
 * view instead.
 */
import { router } from "expo-router";
import { useEffect, useMemo, useState } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { studyDay } from "@/cards/progress/studyDay";
import { studySnapshot } from "@/cards/progress/studySnapshot";
import type { ExamHorizon } from "@/cards/subjects/examHorizon";
import { resolveSubjectScope, scopeSubject } from "@/cards/subjects/subjects";
import { useSubjectsRecord } from "@/cards/subjects/useSubjectsRecord";
import { useCardsTab, useTabState } from "@/cards/subjects/useTabState";
import { useSubjects } from "@/cards/useSubjects";
import { AppBackground } from "@/core/background/AppBackground";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { TabFade } from "@/core/kit/TabFade";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { CalmReveal, useCalmRevealPresented } from "@/core/waiting/CalmReveal";
import { useTextParams } from "@/study/kit/cardsNavigation";
import { CardsPending, useCardsStatus } from "@/study/kit/CardsPending";
import { layout } from "@/study/kit/layout";
import { type Notice, NoticeBar, success, useNotice } from "@/study/kit/NoticeBar";
import { useHeldStudyView } from "@/study/kit/useShownCards";
import { AuthoringDialogs } from "./AuthoringDialogs";
import { CardsHelp, HomeContent } from "./HomeContent";
import type { Home, HomeDialog } from "./homeDialog";
import { HomeHeader } from "./HomeHeader";
import { SubjectDialogs } from "./SubjectDialogs";
import { useHomeCatalog } from "./useHomeCatalog";

const texts = cardSubjectsStrings;

interface Props {
  chosenExams: readonly string[];
  /**
   * Goes into the building of the subjects, whereas the chosen exams are only handed on to the
   * content.
   */
  chosenUnits: readonly string[];
  horizon: ExamHorizon | null;
}

/** The cards tab: what to study today in the chosen scope, and where the cards come from. */
export function CardsHomeScreen({ chosenExams, chosenUnits, horizon }: Props) {
  const status = useCardsStatus();
  const { cards, now } = useHeldStudyView();
  const hasSubjects = useSubjectsRecord() !== null;
  const hasTabState = useTabState() !== null;
  // All three sources have to be there: cards without the subjects or the tab state could not be
  // put in a scope. The catalog hook is told of this and in turn decides when the page is
  // revealed.
  const isLoaded = useCalmRevealPresented(cards.status === "ready" && hasSubjects && hasTabState);
  const catalog = useHomeCatalog(isLoaded);
  // The tab state works on the live catalog, but the subjects and `home` are built from the held
  // one. Keep the two apart when passing a catalog on: the dialogs below take the live one as
  // their own prop.
  const tab = useCardsTab(catalog.live);
  const subjects = useSubjects(catalog.held, chosenUnits);
  const inset = useTabContentInset();
  const { contentMaxWidth } = useResponsiveLayout();
  // What was opened is not cleared when the page loses the front, only hidden, so the dialog
  // returns with the page.
  const [opened, setDialog] = useState<HomeDialog | null>(null);
  // Dialogs draw above every page, also above one that a notification opens.
  const dialog = catalog.isPresented ? opened : null;
  const [notice, setNotice] = useNotice();
  // Counts only before the first load. An error that comes once `isLoaded` is true leaves the
  // content standing.
  const hasFailed = status === "error" && !isLoaded;
  // A failure has to count as ready too, or the launch screen would go on waiting for a reveal
  // that the error holds up.
  useAppLaunchScreenReady(catalog.isRevealed || hasFailed);
  useArrivalNotices(catalog.isPresented, setNotice);

  // The one look at every card; a change of scope only adds up its shares.
  const day = useMemo(() => studyDay(studySnapshot(cards), now), [cards, now]);
  // The stored scope is checked against the present subjects first, so the code below must use
  // `scope` and not `tab.scope`. It is also the key of the scroll view: another scope mounts a new
  // one, which starts at the top.
  const scope = resolveSubjectScope(subjects.view, tab.scope);
  const subject = scopeSubject(subjects.view, scope);
  // Built anew on each render, so its identity says nothing about a change; compare its fields
  // where that matters.
  const home: Home = {
    day,
    subjects,
    scope,
    subject,
    catalog: catalog.held,
    hasLibrary: catalog.hasLibrary,
    horizon,
    open: setDialog,
    tell: setNotice,
  };

  return (
    <AppBackground>
      <SafeAreaFrame edges={["top", "left", "right"]} style={layout.fill}>
        {hasFailed ? (
          <CardsPending />
        ) : (
          <CalmReveal ready={catalog.isRevealed} style={[styles.column, { maxWidth: contentMaxWidth }]}>
            <HomeHeader home={home} />
            <ScrollView
              key={scope}
              showsVerticalScrollIndicator={false}
              contentContainerStyle={[styles.content, { paddingBottom: inset + space.xl }]}
            >
              {catalog.isRevealed ? (
                <HomeContent
                  home={home}
                  chosenExams={chosenExams}
                  drafts={cards.drafts.length}
                  isLoading={catalog.isLoading}
                />
              ) : null}
            </ScrollView>
          </CalmReveal>
        )}
      </SafeAreaFrame>
      <TabFade />
      <CardsHelp isPresented={catalog.isPresented} />
      <SubjectDialogs home={home} dialog={dialog} catalog={catalog.live} onChanged={catalog.refresh} />
      <AuthoringDialogs
        home={home}
        dialog={dialog}
        catalog={catalog.live}
        isPresented={catalog.isPresented}
        onChanged={catalog.refresh}
      />
      <NoticeBar notice={notice} inset={inset - space.md} onDismiss={() => setNotice(null)} />
    </AppBackground>
  );
}

/** What the page that the user came from has to say: a pack was added, a reminder found nothing due. */
function useArrivalNotices(isPresented: boolean, tell: (notice: Notice) => void): void {
  // Both come from the address. `added` is also the text put into the notice, while `reminder`
  // only has to be non-empty.
  const { added, reminder } = useTextParams();
  useEffect(() => {
    // While another page is in front the parameters stay where they are, and the notice is given
    // once this one is presented.
    if (!isPresented || !(added || reminder)) return;
    // A single notice is shown: with both parameters present the added pack wins. Both are then
    // cleared, so the effect's next run finds nothing and the notice is not repeated on a later
    // return.
    tell(success(added ? texts.packAdded(added) : cardsStrings.home.reminderDone));
    router.setParams({ added: undefined, reminder: undefined });
  }, [isPresented, added, reminder, tell]);
}

/**
 * The column takes the full width up to the `maxWidth` given inline, and is centred on wider
 * screens.
 */
const styles = StyleSheet.create({
  column: { alignSelf: "center", width: "100%" },
  content: { paddingHorizontal: space.gutter, paddingTop: space.xxs },
});
