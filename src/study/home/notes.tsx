/*
 * Draws the home's notes: on the pace, on what follows an exam, on moving loose decks into a
 * subject, and the intro for a user who has nothing yet. The first three return null when they do
 * not apply, so a caller can render them without a check; `EmptyIntro` shows whenever it is
 * rendered. Their buttons open a dialog through `home.open`, write through `home.subjects`, or go
 * to another page.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import type { SubjectPace } from "@/cards/progress/subjectPace";
import { subjectName } from "@/cards/subjects/studyPlaces";
import { FREE_SCOPE } from "@/cards/subjects/subjectIds";
import { examPhase } from "@/cards/subjects/subjects";
import type { AfterExamChoice } from "@/cards/subjects/subjectsRecord";
import { forgetExamScope } from "@/cards/subjects/tabState";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { ANALYTICS_EVENTS } from "@/core/analytics/analyticsEvents";
import { trackEvent } from "@/core/analytics/trackEvent";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { openPage } from "@/core/kit/pageNavigation";
import { space, typeRoles } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { keepLastWordsTogether } from "@/core/texts/joining";
import { pageHref } from "@/study/kit/cardsNavigation";
import { layout } from "@/study/kit/layout";
import { failure } from "@/study/kit/NoticeBar";
import { Panel } from "@/study/kit/Panel";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { useRowColors } from "@/study/rows/useRowColors";
import { HeroLine } from "./CommandCard";
import { type Home, movableDecks, openLibrary } from "./homeDialog";

const texts = cardSubjectsStrings;

/** Under the hero, when the plan or the day asks for more time than the user gives. */
export function PaceNote({ pace }: { pace: SubjectPace | null }) {
  // Has to stay above the early returns, since React needs the same hooks on each render.
  const { tier } = useRowColors();
  // A busy day gets a plain line without a button; only the "plan" status gets the panel with an
  // action. A null pace, or another status, shows nothing.
  if (pace?.status === "busy")
    return (
      <View style={styles.line}>
        <HeroLine>{texts.busyNote}</HeroLine>
      </View>
    );
  if (pace?.status !== "plan") return null;
  // Called only by the button, which is rendered only when `focusDeckId` is set, so the address
  // has a deck to open.
  const openPlan = () => {
    trackEvent(ANALYTICS_EVENTS.paceGapTap);
    openPage(pageHref("/cards-deck", { id: pace.focusDeckId, study: "1" }));
  };
  return (
    <Panel style={[layout.below, { backgroundColor: tier.warm, borderColor: tier.warmBorder }]}>
      <StudyText style={{ color: tier.warmInk }}>{keepLastWordsTogether(texts.planNote)}</StudyText>
      {pace.focusDeckId ? (
        <StudyButton
          compact
          look="tonal"
          label={texts.planAction}
          colors={{ surface: tier.warmAction, ink: tier.warmActionInk }}
          style={{ borderColor: tier.warmActionBorder, borderWidth: 1 }}
          onPress={openPlan}
        />
      ) : null}
    </Panel>
  );
}

interface NoteProps {
  /**
   * Without a title the text itself takes the title's size and the plain tone.
   */
  title?: string;
  text: string;
  /** The first one stands out. */
  actions: readonly { label: string; icon?: string; onPress: () => void }[];
  style?: StyleProp<ViewStyle>;
}

/**
 * The order of `actions` matters, as place 0 gets the tonal look and the rest look like text.
 * Labels also serve as React keys, so two actions of one card must not share a label.
 */
function NoteCard({ title, text, actions, style }: NoteProps) {
  return (
    <Panel style={style}>
      <StudyText role="heading" variant="titleMedium">
        {title}
      </StudyText>
      <StudyText tone={title ? "muted" : "plain"} variant={title ? undefined : "titleMedium"}>
        {text}
      </StudyText>
      <View style={layout.wrap}>
        {actions.map((action, place) => (
          <StudyButton key={action.label} {...action} compact look={place === 0 ? "tonal" : "text"} />
        ))}
      </View>
    </Panel>
  );
}

/** The exam's day is over, and the user has not said what comes next. */
export function AfterExamNote({ home: { day, subjects, subject, open, tell } }: { home: Home }) {
  // A subject without an exam date has nothing to be over. The check also narrows `examDate` to a
  // real value for the handlers below.
  if (!subject?.examDate || examPhase(subject, subjects.record, day.now) !== "undecided") return null;
  const { id, examDate } = subject;

  // Builds a press handler that stores the choice first and runs `then` only once that has
  // succeeded. A rejection from either step, also from the async `finish`, ends in the same
  // failure notice. "continue" passes no `then`, and the chain simply goes on.
  const choose = (choice: AfterExamChoice, then?: () => unknown) => () =>
    void subjects
      .setAfterExam(id, examDate, choice)
      .then(then)
      .catch(() => tell(failure(texts.failed)));

  // The order matters: if archiving fails, the scope is not forgotten and no dialog opens, and the
  // error reaches the `catch` in `choose`. The choice "done" is stored by then.
  const finish = async () => {
    await subjects.archiveSubject(id);
    forgetExamScope();
    // `subject` is the one captured at render, so its kind can still be read after the archiving.
    open({ kind: "nextExam", afterLibrary: subject.kind === "library" });
  };

  return (
    <NoteCard
      style={styles.first}
      text={texts.afterTitle(subjectName(subject))}
      actions={[
        {
          label: texts.retake,
          icon: "calendar-refresh-outline",
          onPress: choose("retake", () => open({ kind: "date", subject })),
        },
        { label: texts.doneExam, icon: "check", onPress: choose("done", finish) },
        { label: texts.continueNoDate, icon: "infinity", onPress: choose("continue") },
      ]}
    />
  );
}

export function LinkHint({ home }: { home: Home }) {
  const { record, view, markLinkHint } = home.subjects;
  // The hint needs a subject to move into and a deck that can be moved, and it stays away once it
  // has been marked.
  if (record.linkHint || view.subjects.length === 0 || movableDecks(home).length === 0) return null;
  // There the hero offers the same.
  if (home.subject?.kind === "custom" && home.subject.deckIds.length === 0) return null;
  return (
    <NoteCard
      style={styles.section}
      title={texts.linkHint}
      text={texts.linkHintBody}
      actions={[
        {
          label: texts.linkAction,
          icon: "folder-move-outline",
          onPress: () => home.open({ kind: "move", into: null }),
        },
        {
          label: texts.later,
          onPress: () => {
            endDoubleTap();
            // The tap itself hides nothing: the card goes when `record.linkHint` becomes set. A
            // failed write is dropped without a notice.
            markLinkHint().catch(() => undefined);
          },
        },
      ]}
    />
  );
}

/** For someone without a subject, and without a deck of their own. */
export function EmptyIntro({ home: { catalog, hasLibrary, open } }: { home: Home }) {
  // The dialog needs sections to choose from. When the catalog is null or has none, the library
  // page opens instead.
  const startReady = () =>
    catalog && catalog.sections.length > 0 ? open({ kind: "whichExam" }) : openLibrary();
  // With a library, the ready-made packs are the main button and creating is the tonal second.
  // Without one, creating is the only button and is therefore filled.
  return (
    <View style={[layout.stack, styles.intro]}>
      <StudyText variant="titleMedium" style={styles.introText}>
        {texts.emptyIntro}
      </StudyText>
      {hasLibrary ? <StudyButton icon="bookshelf" label={texts.emptyLibrary} onPress={startReady} /> : null}
      <StudyButton
        look={hasLibrary ? "tonal" : "filled"}
        icon="pencil-outline"
        label={(isCompanionAvailable() ? texts : cardsStrings.withoutWyla).emptyCreate}
        onPress={() => open({ kind: "create", place: FREE_SCOPE })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  first: { marginVertical: space.xs },
  section: { marginTop: space.section },
  line: { marginTop: space.stack, paddingHorizontal: space.md },
  intro: { marginBottom: space.md },
  introText: { ...typeRoles.label, fontSize: 17, lineHeight: 28 },
});
