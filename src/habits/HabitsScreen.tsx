/*
 * Draws the habits tab: a header, a segmented list of live habits, and at most one dialog above
 * them. Habit data and the load state come from the provider, are grouped again on each render and
 * go down to the rows. Taps come back as a new `target`, the one piece of state that opens,
 * switches and closes the dialog. Recording straight from a card goes through
 * useHabitCardRecording, whose working flag, rewards and notice feed the rows and the snackbar.
 * Until the data is ready, a waiting view or a failure view with one way to recover stands in for
 * the list.
 */
import { router, useIsFocused, useLocalSearchParams } from "expo-router";
import { useEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { ImageBannerSlot } from "@/campaigns/banners/ImageBannerSlot";
import { WylaHelp } from "@/companion/help/WylaHelp";
import { AppBackground } from "@/core/background/AppBackground";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { SegmentedControl } from "@/core/kit/SegmentedControl";
import { TabFade } from "@/core/kit/TabFade";
import { HeaderTool, TabHeader } from "@/core/kit/TabHeader";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { CalmWait } from "@/core/waiting/CalmWait";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import type { HabitsDialogTarget } from "./dialog/dialogState";
import { HabitsDialog } from "./dialog/HabitsDialog";
import { useHabitsAtOnce } from "./HabitsProvider";
import { HabitButton } from "./parts/HabitButton";
import { HabitText } from "./parts/HabitText";
import { StepGuard } from "./parts/StepGuard";
import { useNoticeablyBusy } from "./parts/useNoticeablyBusy";
import { isLiveHabit } from "./records/habit";
import { habitReviewOffer } from "./rules/habitReview";
import { prepareHabitTexts } from "./store/serializeHabits";
import { EmptySegment } from "./tab/EmptySegment";
import { groupHabits, type HabitSegment } from "./tab/groupHabits";
import { HabitCreateAction } from "./tab/HabitCreateAction";
import { HabitRows, ROW_GAP } from "./tab/HabitRows";
import { HabitsWelcome } from "./tab/HabitsWelcome";
import { ReminderNotice } from "./tab/ReminderNotice";
import { ReviewRow } from "./tab/ReviewRow";
import { DayComplete, TodayCommitment } from "./tab/TodayStanding";
import { useHabitCardRecording } from "./tab/useHabitCardRecording";

const texts = appStrings.habits;

/**
 * The same words serve as segment values, as keys of the texts and as keys into `groups`, so a
 * further segment needs an entry in each of them.
 */
const SEGMENTS = (["today", "all", "completed"] as const).map((value) => ({ value, label: texts[value] }));
/**
 * Counts live habits, not those due today: two habits show no commitment line, three do.
 */
const COMMITMENT_FROM_HABITS = 3;
/**
 * Five seconds. The snackbar also needs a focused tab and no open dialog.
 */
const NOTICE_MS = 5000;

export function HabitsScreen() {
  const { data, today, ready, loadFailed, isDamaged, busy, reminderState, ...habitsStore } =
    useHabitsAtOnce();
  const { retryLoad, repair, refreshReminders } = habitsStore;
  const { isVererazuFocusRunning, isFocusChromeHidden, hasSessionSummary } = useVererazuFocusDisplay();
  const { collectionMaxWidth } = useResponsiveLayout();
  const bottomPadding = useTabContentInset() + 18;
  // A tab can stay mounted after it is left, so focus decides whether the dialog and the notice
  // are visible.
  const isFocused = useIsFocused();
  const [segment, setSegment] = useState<HabitSegment>("today");
  // Null means no dialog. The dialog's key is the JSON of this value, so a target with other
  // contents mounts a fresh dialog that keeps nothing of the previous one's state.
  const [target, setTarget] = useState<HabitsDialogTarget | null>(null);
  const {
    rewards,
    notice,
    working,
    recordSuccess,
    encourageAfterMiss,
    undoSuccess,
    clearNotice,
    tell,
    setScreenActive,
  } = useHabitCardRecording((id) => setTarget({ kind: "details", id, action: "complete" }));
  // Store writes and card recordings are joined into one flag, so that the header tools, the rows
  // and the review row are disabled together.
  const disabled = useNoticeablyBusy(busy || working);
  // A failed load counts as ready too, because the failure view is then what this screen has to
  // show.
  useAppLaunchScreenReady(ready || loadFailed);
  // The arrow returns the call's result, and React runs a function returned here as the cleanup
  // before the next data and on unmount. Adding braces without a return would drop that cleanup.
  useEffect(() => prepareHabitTexts(data), [data]);
  useEffect(() => setScreenActive(isFocused), [isFocused, setScreenActive]);

  // A tapped reminder asks for today's habits, whatever was open; only what is being written stays.
  const isReminded = useLocalSearchParams().review !== undefined && isFocused;
  // A ref rather than state: the reminder effect only needs the latest value when it runs, and a
  // change must not redraw the screen.
  const isWriting = useRef(false);
  // Created once, so the dialog gets the same function on each render.
  const [noteWriting] = useState(() => (next: boolean) => void (isWriting.current = next));
  useEffect(() => {
    if (!isReminded) return;
    // The parameter is cleared before the writing check, so the request is used up even when an
    // unfinished text keeps the dialog open. Left in place, it would hold `isReminded` true, and a
    // second tap on a reminder would not run this effect again.
    router.setParams({ review: undefined });
    if (isWriting.current) return;
    setSegment("today");
    setTarget(null);
  }, [isReminded]);

  // Built once, so the rows receive the same functions on each render. They hold what the first
  // render supplied, so recordSuccess, undoSuccess and clearNotice must keep working when called
  // from a later one.
  const [handlers] = useState(() => {
    // Spreading an undefined `at` adds nothing, so a plain open yields just the kind and id, while
    // a tapped day adds `day` to them.
    function open(id: string, at?: { day: string } | { action: "obstacle" }) {
      // An open dialog only hides the snackbar. Without this, an old notice would reappear once
      // the dialog closes.
      clearNotice();
      setTarget({ kind: "details", id, ...at });
    }
    return {
      onOpen: ({ id }: { id: string }) => open(id),
      onOpenDay: ({ id }: { id: string }, day: string) => open(id, { day }),
      onObstacle: ({ id }: { id: string }) => open(id, { action: "obstacle" }),
      onSuccess: recordSuccess,
      onUndo: undoSuccess,
    };
  });

  // Everything below counts live habits only, so data that holds nothing but other habits shows
  // the welcome again.
  const habits = data.habits.filter(isLiveHabit);
  const groups = groupHabits(habits, today);
  const review = habitReviewOffer(habits, today);
  const hasHabits = habits.length > 0;
  // Help waits for a settled, empty screen. It reads the store's own `busy`, not `disabled`, so
  // card recordings play no part here.
  const needsHelp =
    ready && !hasHabits && !busy && !target && !isVererazuFocusRunning && !isFocusChromeHidden;

  // Once all is done the line belongs to the today segment alone; the commitment line shows on
  // each segment. With four live habits, three of them in today's group and one done, it gets done
  // 1 and due 3.
  const standing = groups.isAllDone
    ? segment === "today" && <DayComplete />
    : habits.length >= COMMITMENT_FROM_HABITS && (
        <TodayCommitment done={groups.done} due={groups.today.length} />
      );
  // The bell in the header needs the state "ready", so the bell and this notice never show
  // together.
  const reminderNotice = (reminderState === "denied" || reminderState === "error") && (
    <ReminderNotice
      state={reminderState}
      onOpen={() => setTarget({ kind: "reminder" })}
      onRetry={refreshReminders}
    />
  );

  // `ready` is tested before `loadFailed`, so loaded habits stay on screen whatever the other flag
  // says. Within a failure, damaged data is offered a repair, since the button has room for one
  // action and reading again is kept for the other failures.
  return (
    <AppBackground>
      <SafeAreaFrame edges={["top", "left", "right"]} style={styles.fill}>
        <WylaHelp topic="habits_setup_guide" active={needsHelp} />
        <View style={[styles.top, { maxWidth: collectionMaxWidth }]}>
          <TabHeader title={texts.title}>
            {hasHabits && reminderState === "ready" ? (
              <HeaderTool
                icon="bell-outline"
                label={texts.reminderAction}
                disabled={disabled}
                onPress={() => setTarget({ kind: "reminder" })}
                tone="neutral"
              />
            ) : null}
            {hasHabits ? (
              <HabitCreateAction disabled={disabled} onCreate={() => setTarget({ kind: "create" })} />
            ) : null}
          </TabHeader>
          {hasHabits ? <SegmentedControl options={SEGMENTS} value={segment} onChange={setSegment} /> : null}
        </View>
        {ready ? (
          <HabitRows
            // Each list begins at its top.
            key={segment}
            {...handlers}
            habits={groups[segment]}
            today={today}
            busy={disabled}
            rewards={rewards}
            bottomPadding={bottomPadding}
            header={
              <View style={(standing || reminderNotice) && styles.notices}>
                {standing}
                {reminderNotice}
              </View>
            }
            footer={
              <View style={styles.footer}>
                {review ? (
                  <ReviewRow {...review} disabled={disabled} onPress={() => setTarget({ kind: "review" })} />
                ) : null}
                <ImageBannerSlot
                  placement="habits"
                  present={!hasSessionSummary && !isFocusChromeHidden}
                  allowed={!target}
                />
              </View>
            }
            empty={
              hasHabits ? (
                <EmptySegment
                  isToday={segment === "today"}
                  onViewAll={() => {
                    // The switch puts the full list where this button was, so endDoubleTap has to
                    // come before it.
                    endDoubleTap();
                    setSegment("all");
                  }}
                />
              ) : (
                <HabitsWelcome
                  active={isFocused}
                  disabled={disabled}
                  onCreate={(preset) => setTarget({ kind: "create", preset })}
                />
              )
            }
          />
        ) : loadFailed ? (
          <View style={[styles.failure, { paddingBottom: bottomPadding }]}>
            <HabitText variant="bodyLarge" role="alert" centred>
              {isDamaged ? texts.damaged : texts.loadFailed}
            </HabitText>
            <HabitButton tone="tonal" onPress={isDamaged ? repair : retryLoad}>
              {isDamaged ? texts.repair : texts.retry}
            </HabitButton>
          </View>
        ) : (
          <CalmWait />
        )}
      </SafeAreaFrame>
      <TabFade />
      {target ? (
        <HabitsDialog
          key={JSON.stringify(target)}
          target={target}
          visible={isFocused}
          onWritingChange={noteWriting}
          onTodayMissed={encourageAfterMiss}
          onLateFailure={tell}
          onDismiss={() => setTarget(null)}
        />
      ) : null}
      {/* The line of a completed day may move the cards. */}
      <StepGuard step={groups.isAllDone ? "done" : "list"} />
      <AppSnackbar
        tone="error"
        visible={notice !== "" && !target && isFocused}
        duration={NOTICE_MS}
        onDismiss={clearNotice}
        wrapperStyle={{ bottom: bottomPadding }}
      >
        {notice}
      </AppSnackbar>
    </AppBackground>
  );
}

/**
 * `notices` is applied only when a line or notice exists, so an empty header adds no gap above the
 * first row.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  top: {
    alignSelf: "center",
    gap: space.xxs,
    paddingBottom: space.sm,
    paddingHorizontal: space.gutter,
    width: "100%",
  },
  notices: { gap: space.stack, paddingBottom: ROW_GAP },
  footer: { gap: space.stack },
  failure: {
    alignItems: "center",
    flex: 1,
    gap: space.md,
    justifyContent: "center",
    paddingHorizontal: space.xl,
  },
});
