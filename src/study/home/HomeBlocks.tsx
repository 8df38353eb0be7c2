/*
 * Stacks the cards and rows of the home page for the chosen scope. Two exclusive states are
 * derived from home, a newcomer with just the sample and a user between exams, and they decide
 * which introduction appears and where the tip stands. With a subject chosen, its tests, mistakes,
 * decks and packs follow; without one, the list of subjects does. Actions go out through
 * home.open, page navigation or subjects.restoreSubject, whose outcome is told in a notice. The
 * one piece of state held here is whether the finished subjects are unfolded.
 */
import { router, useIsFocused } from "expo-router";
import { type ComponentProps, useState } from "react";
import { StyleSheet, View } from "react-native";
import { dayShare } from "@/cards/progress/studyDay";
import { subjectQuickTests } from "@/cards/selftests/selfTestStatus";
import { subjectName } from "@/cards/subjects/studyPlaces";
import { ALL_SCOPE, FREE_SCOPE } from "@/cards/subjects/subjectIds";
import { hasScopeChoice, type Subject, type SubjectsView } from "@/cards/subjects/subjects";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { openPage } from "@/core/kit/pageNavigation";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { space } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { mixedTitle } from "@/core/texts/direction";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { selfTestHubHref } from "@/study/kit/cardsNavigation";
import { layout } from "@/study/kit/layout";
import { failure, success } from "@/study/kit/NoticeBar";
import { RowsGroup } from "@/study/kit/RowsGroup";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { MistakesRow, photographMistakeParams } from "@/study/mistakes/mistakesRows";
import { UtilityRow } from "@/study/rows/UtilityRow";
import { SelfTestRow, useCardsUntilQuickTest } from "@/study/selftests/selfTestRows";
import { useSelfTests } from "@/study/selftests/useSelfTests";
import { GuideTip } from "./GuideTip";
import { addSubjectDialog, type Home, hasOnlySample, hasOwnDecks, isBetweenExams } from "./homeDialog";
import { DeckRows, OtherPacks, SubjectRows } from "./homeRows";
import { AfterExamNote, EmptyIntro, LinkHint } from "./notes";
import { ScopeHero } from "./ScopeHero";

const texts = cardSubjectsStrings;

interface Props {
  home: Home;
  /** The companion's cards that wait for the user's approval. */
  drafts: number;
}

/** What the chosen scope holds, from the top. Each block is there only when it has something to show. */
export function HomeBlocks({ home, drafts }: Props) {
  const {
    day,
    subjects: { view },
    scope,
    subject,
    catalog,
  } = home;
  const isBetween = isBetweenExams(home);
  // Being between exams takes precedence, so EmptyIntro and BetweenExams cannot appear together
  // even when both conditions hold.
  const isNewHere = hasOnlySample(home) && !isBetween;
  // Null without a subject, which also keeps SubjectTests and its focus hook from being mounted.
  const tested = subject && { subject, view, catalog, day };
  // It shows on one visit only: under the sample's card a newcomer with a small phone would miss it.
  const tip = <GuideTip onOpen={() => home.open({ kind: "guide" })} />;
  // FinishedSubjects has two possible places, and isBetween keeps them apart: BetweenExams shows
  // it unfolded, while the foot of the list shows it folded, and there just for the scope of all
  // or when there is no choice of scope. In the same way isNewHere puts the tip either above or
  // below ScopeHero, so that it is not drawn twice.
  return (
    <>
      {isNewHere ? <EmptyIntro home={home} /> : null}
      {isBetween ? <BetweenExams home={home} /> : null}
      <AfterExamNote home={home} />
      {isNewHere ? tip : null}
      <ScopeHero home={home} />
      {isNewHere ? null : tip}
      {drafts > 0 && isCompanionAvailable() ? (
        <UtilityRow
          icon="star-four-points-outline"
          title={cardsStrings.drafts.title}
          value={cardsStrings.home.draftsWaiting(drafts)}
          onPress={() => openPage("/cards-drafts")}
        />
      ) : null}
      {tested ? <SubjectTests {...tested} /> : null}
      {subject ? <MistakesRow subject={subject} day={day} /> : null}
      {subject ? <DeckRows home={home} subject={subject} /> : <SubjectRows home={home} />}
      {subject ? <OtherPacks home={home} subject={subject} /> : null}
      {subject && (subject.kind !== "free" || hasOwnDecks(home)) ? (
        <SubjectWaitingRows home={home} subject={subject} />
      ) : null}
      <LeftQuickTests view={view} />
      <LinkHint home={home} />
      {!isBetween && (scope === ALL_SCOPE || !hasScopeChoice(view)) ? <FinishedSubjects home={home} /> : null}
    </>
  );
}

/** Asks by itself whether the tab is in front, or each change of tabs would draw all blocks again. */
function SubjectTests(props: Omit<ComponentProps<typeof SelfTestRow>, "isPresented">) {
  return <SelfTestRow {...props} isPresented={useIsFocused()} />;
}

/** Those of a subject that has left the list, while free study has no deck and so no page of its own. */
function LeftQuickTests({ view }: { view: SubjectsView }) {
  // Read before the early return, because hooks have to run on each render even when the row stays
  // away.
  const { record } = useSelfTests(view);
  if (view.free || subjectQuickTests(record, FREE_SCOPE).length === 0) return null;
  return (
    <UtilityRow
      icon="clipboard-check-outline"
      title={selfTestStrings.hub.recentQuick}
      onPress={() => openPage(selfTestHubHref(FREE_SCOPE))}
    />
  );
}

/**
 * Rows for what the subject does not have yet: enough cards for a quick test, collected mistakes,
 * cards of its own. Each has its own condition, so from none to three can appear. HomeBlocks
 * leaves the group out for free study without own decks.
 */
function SubjectWaitingRows({
  home: { day, catalog, open, subjects },
  subject,
}: {
  home: Home;
  subject: Subject;
}) {
  // Without the companion the mistakes row is dropped, while the invitation to add cards stays
  // with other words.
  const withWyla = isCompanionAvailable();
  const needed = useCardsUntilQuickTest({ subject, view: subjects.view, catalog, day });
  // Tests total and not left, so that a mistakes deck does not seem empty once the day's cards are
  // done. The null check comes first, as without a deck id there is nothing to ask about.
  const hasMistakes = subject.mistakesDeckId !== null && dayShare(day, [subject.mistakesDeckId]).total > 0;
  // Without any card the hero says so itself.
  const invitesCards = subject.ownDeckIds.length === 0 && (subject.packIds.length > 0 || hasMistakes);
  // A subject with one pack, no deck of its own and no mistakes gets the invitation to add cards;
  // with neither packs nor mistakes it does not, whatever the other two rows do.
  return (
    <RowsGroup>
      {needed && (
        <SettingsRow
          iconRound
          icon="clipboard-check-outline"
          title={selfTestStrings.title}
          description={needed}
          onPress={withTick(() => openPage(selfTestHubHref(subject.id)))}
        />
      )}
      {withWyla && !hasMistakes && (
        <SettingsRow
          iconRound
          icon="alert-decagram-outline"
          title={texts.mistakes}
          description={selfTestStrings.mistakes.inviteLine}
          onPress={withTick(() => router.setParams(photographMistakeParams(subject.id)))}
        />
      )}
      {invitesCards && (
        <SettingsRow
          iconRound
          icon="plus"
          title={texts.inviteAction}
          description={(withWyla ? texts : cardsStrings.withoutWyla).invite}
          onPress={withTick(() => open({ kind: "create", place: subject.id }))}
        />
      )}
    </RowsGroup>
  );
}

/** On to the next exam, or back to one of those that are put away. */
function BetweenExams({ home }: { home: Home }) {
  // The archive starts unfolded here, since returning to a put-away exam is one of the two ways
  // on. With nothing archived, the heading and the button for adding a subject are what remains.
  return (
    <View style={[layout.stack, styles.between]}>
      <StudyText role="heading" variant="titleMedium">
        {texts.betweenExams}
      </StudyText>
      <StudyButton icon="plus" label={texts.addSubject} onPress={() => home.open(addSubjectDialog(home))} />
      <FinishedSubjects home={home} opened />
    </View>
  );
}

function FinishedSubjects({ home: { subjects, tell }, opened = false }: { home: Home; opened?: boolean }) {
  // The prop sets the first value alone: a later change of it has no effect, and once unfolded the
  // list stays so while the component is mounted.
  const [isOpen, setOpen] = useState(opened);
  const { archived } = subjects.view;
  // Stands after the state hook, so the component stays mounted and remembers being unfolded even
  // if the archive empties and fills again.
  if (archived.length === 0) return null;
  if (!isOpen)
    return (
      <UtilityRow
        icon="archive-outline"
        title={texts.finishedShow(archived.length)}
        onPress={() => {
          endDoubleTap();
          setOpen(true);
        }}
      />
    );

  // Success and failure each lead to one notice. The row is not removed by hand: it goes when the
  // view no longer lists the subject as archived, so the list does not run ahead of a restore that
  // may still fail.
  function restore(subject: Subject) {
    endDoubleTap();
    subjects.restoreSubject(subject.id).then(
      () => tell(success(texts.restored(subjectName(subject)))),
      () => tell(failure(texts.failed)),
    );
  }

  return (
    <RowsGroup label={texts.finishedLabel}>
      {archived.map((subject) => (
        <SettingsRow
          key={subject.id}
          icon="archive-outline"
          title={mixedTitle(subjectName(subject))}
          trailing={
            <StudyButton
              compact
              look="tonal"
              label={texts.restore}
              accessibilityLabel={`${texts.restore} ${subjectName(subject)}`}
              onPress={() => restore(subject)}
            />
          }
        />
      ))}
    </RowsGroup>
  );
}

const styles = StyleSheet.create({ between: { marginBottom: space.md } });
