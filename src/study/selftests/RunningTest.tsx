/*
 * Shows the current question of a run with its tools, footer and dialogs, and sends each move,
 * answer and flag to the runner. The run itself comes in as a prop, so what is picked, flagged or
 * current is derived from it on each render; local state covers just the open dialog, the
 * double-tap check and where passages were first seen. A limit on the run decides between two
 * manners: a timed run has a clock, a way back and flags, an untimed one reveals the answer after
 * a pick.
 */
import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, IconButton } from "react-native-paper";
import { clockLabel } from "@/cards/selftests/runEngine";
import type { SelfTestRunner } from "@/cards/selftests/selfTestRun";
import {
  findQuestion,
  passageOf,
  type SelfTestSheet,
  type SheetQuestion,
} from "@/cards/selftests/selfTestSheet";
import type { ById, SelfTestRun } from "@/cards/selftests/selfTestsRecord";
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { DoubleTapGuard, useDoubleTapGuard } from "@/core/kit/DoubleTapGuard";
import { ProgressLine } from "@/core/kit/ProgressLine";
import { withTick } from "@/core/kit/withTick";
import { fontFamilies, radius, space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyPage } from "@/study/kit/StudyPage";
import { StudyText } from "@/study/kit/StudyText";
import { useRowColors } from "@/study/rows/useRowColors";
import { useMarkColors } from "./AnswerHelp";
import { FinishDialog } from "./FinishDialog";
import { QuestionMenu } from "./QuestionMenu";
import { QuestionPage } from "./QuestionPage";
import { RunOverview } from "./RunOverview";

const texts = selfTestStrings.run;
/**
 * The comparison in the clock is strict: at exactly 60,000 ms the usual colours still hold, and at
 * 59,999 they change.
 */
const LAST_MINUTE_MS = 60_000;

interface Props {
  title: string;
  sheet: SelfTestSheet;
  run: SelfTestRun;
  runner: SelfTestRunner;
  onBack: () => void;
  /**
   * Without this callback the question menu is not drawn at all.
   */
  onReport?: (questionId: string) => void;
}

/** The questions, one at a time. Its dialogs go with it when the time runs out under them. */
export function RunningTest({ title, sheet, run, runner, onBack, onReport }: Props) {
  // One value for both dialogs means that they can't be visible together, and that the overview's
  // finish action swaps one for the other in a single update.
  const [dialog, setDialog] = useState<"overview" | "finish" | null>(null);
  // "Next" and "skip" share a place: a second tap would skip a question unseen.
  const [isSecondTap] = useState(createDoubleTapCheck);
  // The first question comes up under the finger that started the run, and a drill's pick is final.
  const isArriving = useDoubleTapGuard(true);
  const { index, order } = run;
  // Every id in the run's order has to exist in the sheet. The assertion checks nothing at run
  // time, and the lines below read the question's id straight away.
  const question = findQuestion(sheet, order[index])!;
  const passageFolded = usePassageFold(question, sheet, run);
  // A question without an answer becomes null here, and the checks below compare with null, so an
  // option numbered 0 would still count as picked.
  const picked = run.answers[question.id] ?? null;
  const isTimed = run.limitMs !== null;
  // Without a limit, a pick reveals the answer at once, and the page then gets no pick handler, so
  // the choice stands. In a timed run nothing is revealed and the pick can still be changed.
  const isRevealed = !isTimed && picked !== null;
  const isLast = index === order.length - 1;
  const isFlagged = run.flags.includes(question.id);
  const showOverview = () => setDialog("overview");

  // The tap check comes first, so a refused tap neither moves on nor opens the dialog. The last
  // question leads to the finish dialog instead of past the end: of 10 questions, index 8 goes to
  // 9, and index 9 asks about finishing.
  function goOn() {
    if (isSecondTap()) return;
    if (isLast) setDialog("finish");
    else runner.go(index + 1);
  }

  // How strongly the button stands out before a pick. Skipping in an untimed run stays plain text;
  // in a timed run moving on is tonal, and finishing on the last question is filled. After a pick
  // it is filled in both.
  const unansweredLook = isTimed ? (isLast ? "filled" : "tonal") : "text";
  const footer = (
    <View style={layout.row}>
      {isTimed ? (
        <StudyButton
          look="text"
          label={texts.previous}
          disabled={index === 0}
          onPress={() => runner.go(index - 1)}
          style={layout.fill}
        />
      ) : null}
      <StudyButton
        look={picked === null ? unansweredLook : "filled"}
        label={isLast ? texts.finish : picked === null ? texts.skip : texts.next}
        onPress={goOn}
        style={layout.fill}
      />
    </View>
  );
  // Both variants open the same overview, so a timed run loses nothing by showing the clock in
  // place of the list button.
  const trailing = isTimed ? (
    <Clock runner={runner} onPress={showOverview} />
  ) : (
    <IconButton
      icon="format-list-numbered"
      accessibilityLabel={texts.overview}
      onPress={withTick(showOverview)}
      style={layout.bare}
    />
  );

  // The question page is keyed by the question's id, so moving on mounts a new one and no local
  // state is carried from one question to the next. The order of the options comes from the run,
  // which keeps it the same when the user returns to a question.
  return (
    <StudyPage
      longTitle
      size="inline"
      title={title}
      subtitle={index === 0 ? texts.saved : undefined}
      backLabel={texts.exit}
      onBack={onBack}
      trailing={trailing}
      footer={footer}
    >
      <View style={[layout.row, styles.tools]}>
        <StudyButton
          compact
          look="quiet"
          icon="chevron-down"
          label={texts.progress(index + 1, order.length)}
          accessibilityHint={texts.progressHint}
          onPress={showOverview}
        />
        <View style={layout.fill} />
        {isTimed ? (
          <StudyButton
            compact
            look={isFlagged ? "text" : "quiet"}
            icon={isFlagged ? "flag" : "flag-outline"}
            label={isFlagged ? texts.unflag : texts.flag}
            accessibilityLabel={isFlagged ? texts.unflagLabel : texts.flag}
            onPress={runner.flag}
            style={layout.shrink}
          />
        ) : null}
        {onReport ? <QuestionMenu onReport={() => onReport(question.id)} /> : null}
      </View>
      <View style={styles.progress}>
        <ProgressLine done={index + 1} total={order.length} />
      </View>
      <QuestionPage
        key={question.id}
        question={question}
        passage={passageOf(sheet, question)}
        passageLabel={passageLabel(question, sheet, run)}
        passageFolded={passageFolded}
        order={run.options[question.id]!}
        picked={picked}
        reveal={isRevealed}
        onPick={isRevealed ? undefined : runner.answer}
      />
      <FreshGlassDialog
        closable
        stickyActions
        visible={dialog === "overview"}
        title={texts.overview}
        onDismiss={() => setDialog(null)}
        actions={[{ label: texts.finish, tone: "primary", onPress: () => setDialog("finish") }]}
      >
        <RunOverview
          run={run}
          onPick={(position) => {
            // The dialog is closed as part of the same tap, so the picked question isn't left
            // underneath the overview.
            setDialog(null);
            runner.go(position);
          }}
        />
      </FreshGlassDialog>
      <FinishDialog
        visible={dialog === "finish"}
        run={run}
        runner={runner}
        onDismiss={() => setDialog(null)}
      />
      {isArriving ? <DoubleTapGuard /> : null}
    </StudyPage>
  );
}

/**
 * Finds where the questions that share this one's passage stand in the run, counted from 0;
 * questions of the sheet that the run left out don't count. For a question without a passage there
 * are no members, and first and last come out as Infinity and -Infinity.
 */
function passageGroup(question: SheetQuestion, sheet: SelfTestSheet, run: SelfTestRun) {
  const members = sheet.questions.filter(
    ({ id, passage }) => passage && passage === question.passage && run.order.includes(id),
  );
  // The members are in the sheet's order, which need not be the run's, so the smallest and largest
  // places are taken and not those of the first and last member.
  const places = members.map(({ id }) => run.order.indexOf(id));
  return {
    first: Math.min(...places),
    last: Math.max(...places),
    hasFigures: members.some(({ image }) => image),
  };
}

/**
 * Places 2 to 4 are named as questions 3 to 5. A passage with a single question in the run gets no
 * range, and neither does a question without a passage, because -Infinity is not greater than
 * Infinity.
 */
function passageLabel(question: SheetQuestion, sheet: SelfTestSheet, run: SelfTestRun): string | undefined {
  const { first, last, hasFigures } = passageGroup(question, sheet, run);
  return last > first ? texts.passageFor(first + 1, last + 1, hasFigures) : undefined;
}

/** A passage is open at its first question, and at the one where it was first seen; at the others it was read. */
function usePassageFold(question: SheetQuestion, sheet: SelfTestSheet, run: SelfTestRun): boolean {
  // Maps a passage to the id of the question where it was first seen. It lives as long as the
  // running test is mounted, so a run that is opened again starts with an empty map.
  const [seenAt, setSeenAt] = useState<ById<string>>({});
  const { passage, id } = question;
  if (!passage) return false;
  // State is set during render on purpose: React renders again at once, before the children are
  // drawn. The condition ends the loop, since the passage then has an entry, and it also keeps a
  // later question from replacing the first one.
  if (!seenAt[passage]) setSeenAt({ ...seenAt, [passage]: id });
  // Say a passage belongs to places 2 to 4 and was first met at 3: it is open at 3 and at 2, and
  // folded at 4. The fallback to the current id covers the render in which the entry has just been
  // requested.
  return (seenAt[passage] ?? id) !== id && passageGroup(question, sheet, run).first !== run.index;
}

/** The one thing that a tick draws. */
function Clock({ runner, onPress }: { runner: SelfTestRunner; onPress: () => void }) {
  const { tier } = useRowColors();
  const { wrong } = useMarkColors();
  // A missing value counts as 0, so the clock then also takes the last-minute colours.
  const left = useSignal(runner.remaining) ?? 0;
  const { surface, ink } = left < LAST_MINUTE_MS ? wrong : { surface: tier.iconWell, ink: tier.badgeInk };
  return (
    <Pressable
      role="button"
      aria-label={texts.timeLeft(clockLabel(left))}
      hitSlop={6}
      onPress={withTick(onPress)}
      style={[layout.row, styles.clock, { backgroundColor: surface }]}
    >
      <Icon source="timer-outline" size={18} color={ink} />
      <StudyText style={[styles.time, { color: ink }]}>{clockLabel(left)}</StudyText>
    </Pressable>
  );
}

/**
 * Digits of equal width and a minimum width keep the clock from shifting as the seconds change,
 * and the fixed direction keeps its order in right-to-left text.
 */
const styles = StyleSheet.create({
  tools: { gap: 0, paddingHorizontal: space.xs },
  progress: { paddingBottom: space.xs, paddingHorizontal: space.gutter },
  clock: {
    alignSelf: "center",
    borderRadius: radius.pill,
    gap: 6,
    marginLeft: space.sm,
    minHeight: 36,
    paddingHorizontal: space.sm,
  },
  time: {
    fontFamily: fontFamilies.timer,
    fontSize: 20,
    fontVariant: ["tabular-nums"],
    lineHeight: 26,
    minWidth: 42,
    writingDirection: "ltr",
  },
});
