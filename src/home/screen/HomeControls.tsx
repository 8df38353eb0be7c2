/*
 * Shows the controls of the home screen: none while quiet is on, a session toolbar while a cycle
 * is in progress, and otherwise a column with the plan, the offers, today's flowers and the handle
 * of the control sheet. The parts read the shared session from useHome and follow single signals
 * of it by themselves. The layout passed in decides which rows exist and where the offers and
 * flowers stand. When the flowers share a row with the handle, they report through onTelling and
 * the handle gives way to them.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import { CapsuleButton } from "@/core/kit/CapsuleButton";
import { AppText } from "@/core/look/AppText";
import { capsuleSurfaceColors, capsuleTextMetrics, sceneTextHalo } from "@/core/look/colorSets";
import { fontFamilies } from "@/core/look/theme";
import { useIconAlignedTextOffset } from "@/core/look/useIconAlignedTextOffset";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { getVererazuModeName } from "@/core/preferences/timerSettings";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { bloomSpeech } from "@/garden/model/bloomSpeech";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import { BLOOM_REVEAL_MS } from "@/garden/model/useWaitingReveal";
import { GrowthBadge } from "@/garden/views/GrowthBadge";
import { KeepClear } from "@/home/lake/KeepClear";
import { useIsRowCut, WholeRow } from "@/home/offers/homeCard";
import { ReadinessOffer } from "@/home/readiness/ReadinessOffer";
import { useHome } from "@/home/session/useHome";
import { SessionControls } from "@/home/timer/SessionControls";
import { SessionPlanSummary } from "@/home/timer/SessionPlanSummary";
import { notifications } from "@/platform/notifications";
import { getTimerAlertStatusLine } from "@/timer/alerts/alertRepair";
import { useTimerAlertRepair } from "@/timer/alerts/useTimerAlertRepair";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import { getSessionActions } from "@/timer/session/sessionActions";
import { ControlSheetHandle } from "./ControlSheetHandle";
import { FocusPlanButton } from "./FocusPlanButton";
import { useSessionActionPresentation } from "./useSessionActionPresentation";
import type { StageLayout } from "./useStageLayout";

const texts = appStrings.vererazu;

interface Props {
  layout: StageLayout;
  onOpenSheet: () => void;
}

/** Below the intention: the plan before a start, or the session's toolbar where the screen is not quiet. */
export function HomeControls(props: Props) {
  // Quiet is asked first, so a cycle in progress shows no toolbar here while quiet is on.
  const { timer, quiet } = useHome();
  if (quiet.isOn) return null;
  return timer.isCycleInProgress ? (
    <KeepClear>
      <SessionBar onOpenSheet={props.onOpenSheet} />
    </KeepClear>
  ) : (
    <RestingControls {...props} />
  );
}

/**
 * The column before a start. Its order is plan, offers, flowers, handle, with the offers moved to
 * the end when the layout is overfull and the flowers drawn beside the handle when they have no
 * row of their own.
 */
function RestingControls({ layout, onOpenSheet }: Props) {
  // The gap serves twice, between the rows and above the first one. isCramped pulls the handle up,
  // but not when isOverfull is set as well.
  const { isCramped, isOverfull, rowGap: gap } = layout;
  // The garden opens from the flowers, and would close if the window's turning moved them to another row.
  const isUncovered = useIsTopOverlayScope(null);
  // The row is held in state so that it can lag behind the layout. While something lies over the
  // screen the old place stays, and the first render after that takes over the new one. Setting
  // state during render is fine here because the condition is false again on the repeated render;
  // without that comparison it would loop.
  const [hasGardenRow, setGardenRow] = useState(layout.hasGardenRow);
  if (isUncovered && hasGardenRow !== layout.hasGardenRow) setGardenRow(layout.hasGardenRow);
  // Only the flowers beside the handle get the setter. Those in their own row never reset it, so a
  // true value may be left over from before the move, and the handle therefore tests hasGardenRow
  // too.
  const [isTelling, setTelling] = useState(false);
  // One row where they fit: a small phone has no room for a second.
  const offers = (
    <WholeRow key="offers" style={styles.offers}>
      <KeepClear style={styles.hugging}>
        <ReadinessOffer />
      </KeepClear>
      <Hint />
    </WholeRow>
  );
  // The offers are one keyed element that can stand at two places of the same child list. When
  // isOverfull changes, React finds the row by its key and moves it, so what the offers hold in
  // state survives. Without the key they would be mounted anew.
  return (
    <View style={[styles.column, { gap, paddingTop: gap }]}>
      <WholeRow style={styles.row}>
        <Plan />
      </WholeRow>
      {isOverfull ? null : offers}
      {hasGardenRow ? (
        <WholeRow style={styles.row}>
          <KeepClear style={styles.flowers}>
            <TodayFlowers />
          </KeepClear>
        </WholeRow>
      ) : null}
      <WholeRow style={[styles.handle, isCramped && !isOverfull && styles.tucked]}>
        <KeepClear isFloor style={styles.floor}>
          {hasGardenRow ? null : <TodayFlowers onTelling={setTelling} />}
          {/* It makes room for the news of a flower, which soon pass. */}
          {isTelling && !hasGardenRow ? null : <ControlSheetHandle onOpen={onOpenSheet} />}
        </KeepClear>
      </WholeRow>
      {/* There one has to scroll, and the offers are also found elsewhere. */}
      {isOverfull ? offers : null}
    </View>
  );
}

/**
 * The toolbar of a cycle in progress. getSessionActions derives the actions from the timer's
 * phase, status and flags, and SessionControls draws them. The tools button opens the same sheet
 * as the handle does at rest.
 */
function SessionBar({ onOpenSheet }: { onOpenSheet: () => void }) {
  const { timer, isOpenTimer, isAwaitingRound } = useHome();
  // A minimized focus display is passed on twice: as a flag that shapes the actions, and as the
  // callback that brings the display back.
  const { isFocusSessionMinimized, restoreFocusSession } = useVererazuFocusDisplay();
  const presentation = useSessionActionPresentation();
  const { controlSheet, focusMode } = texts.home;
  return (
    <SessionControls
      actions={getSessionActions({
        hasMinimizedSession: isFocusSessionMinimized,
        isAwaitingNextRound: isAwaitingRound,
        isOpenTimer,
        isReady: timer.isReady,
        isReopenedFocusRound: timer.reopenedFocusRound,
        phase: timer.phase,
        status: timer.status,
      })}
      presentation={presentation}
      restore={{
        accessibilityLabel: focusMode.restoreMode,
        ready: timer.isReady,
        onPress: restoreFocusSession,
      }}
      tools={{
        accessibilityLabel: controlSheet.openAccessibility,
        accessibilityHint: controlSheet.openHint,
        disabled: !timer.isReady,
        onPress: onOpenSheet,
      }}
    />
  );
}

/** Today's flowers, on the lake. */
function TodayFlowers({ onTelling }: { onTelling?: (isTelling: boolean) => void }) {
  // The news of a flower travels from finale.untold through bloomSpeech to the badge, and the
  // effect below clears it once it has been in view long enough.
  const { isFocused, summaries, finale } = useHome();
  const isUncovered = useIsTopOverlayScope(null);
  // On a small phone the notice of an answered summary lies over it.
  const hasNotice = useSignal(summaries.state, ({ closed }) => closed !== null);
  const isCut = useIsRowCut();
  // All four conditions must hold for the news to count as visible. Losing one of them takes the
  // news off the badge and stops the countdown, so a flower isn't marked as told while the user
  // couldn't read it.
  const inView = isFocused && isUncovered && !hasNotice && !isCut;
  const untold = useSignal(finale.untold);
  // With nothing untold the selector gives null and never calls bloomSpeech. Otherwise it asks for
  // a speech about this one flower and takes the first entry, if there is any.
  const news = useGrowthStore(({ state }) => untold && bloomSpeech(state.plants, [untold])?.[0]);
  // Leaving the view or a change of the flower cancels the countdown, and coming back starts it
  // from the beginning. Half the time seen twice is therefore not enough.
  useEffect(() => {
    if (!inView || untold === null) return;
    // Clearing the signal ends the news for everyone who reads it, not only for this badge.
    const timer = setTimeout(() => finale.untold.set(null), BLOOM_REVEAL_MS);
    return () => clearTimeout(timer);
  }, [finale, inView, untold]);
  // The badge gets undefined whenever there is nothing to tell: out of view the expression is
  // false, without a flower it is null, and both fall through to undefined.
  return (
    <GrowthBadge
      foregroundColor={capsuleSurfaceColors[useTheme().dark ? "dark" : "light"].sceneInk}
      inView={inView}
      news={(inView && news) || undefined}
      onTelling={onTelling}
    />
  );
}

/**
 * The plan in words, or a button when the draft carries a focus plan. The short form also serves
 * as the button's summary and as the fallback of the full one.
 */
function Plan() {
  const { timer, isOpenTimer, draft } = useHome();
  const focusPlan = useSignal(draft.state, (state) => state.focusPlan);
  const { longBreakMinutes, roundsBeforeLongBreak, shortBreakMinutes } = timer.runtimeSettings;
  const name = getVererazuModeName(timer.runtimeSettings);
  // An open timer is described by its mode name and long break, since it has no chosen focus
  // length or round count to show here.
  const short = isOpenTimer
    ? texts.home.openSessionPlan(name, longBreakMinutes)
    : texts.compactSessionPlan(timer.selectedFocusMinutes, roundsBeforeLongBreak);
  if (focusPlan) {
    return (
      <KeepClear style={styles.hugging}>
        <FocusPlanButton plan={focusPlan} summary={short} />
      </KeepClear>
    );
  }
  // The short break is mentioned only if there is one between rounds. With 4 rounds and 5 minutes
  // the text is the short form, a dot and breakBetween(4, 5); with 1 round it is the short form
  // alone.
  const full = isOpenTimer
    ? short
    : roundsBeforeLongBreak > 1
      ? `${short} · ${texts.cycle.breakBetween(roundsBeforeLongBreak, shortBreakMinutes)}`
      : short;
  // Until the timer is ready the plan is transparent but still takes up its space, so the rows
  // below don't jump when it appears.
  return (
    <KeepClear style={[styles.plan, !timer.isReady && styles.hidden]} text={full}>
      <SessionPlanSummary
        fallback={short}
        spoken={
          isOpenTimer
            ? undefined
            : texts.sessionPlanAccessibility(
                name,
                timer.selectedFocusMinutes,
                roundsBeforeLongBreak,
                shortBreakMinutes,
              )
        }
        summary={full}
      />
    </KeepClear>
  );
}

/** The state of the timer's alerts, or that the next cycle may begin. */
function Hint() {
  // An alert line has precedence: the news of a ready cycle shows only where line is null. With
  // neither, the container stays empty.
  const { timer, starting, summaries } = useHome();
  const mode = useTheme().dark ? "dark" : "light";
  const isNewCycleReady = useSignal(summaries.state, (state) => state.isNewCycleReady);
  const alertMode = useAppPreferences((preferences) => preferences.timerAlertMode);
  const configured = useAppPreferences((preferences) => preferences.timerAlertsConfigured);
  const { reason: repairReason } = useTimerAlertRepair();
  // Where there are none, they are not off, and there is nothing to set up.
  const line = notifications.supported
    ? getTimerAlertStatusLine({ alertMode, configured, repairReason })
    : null;
  const color = capsuleSurfaceColors[mode].sceneInk;
  const textOffset = useIconAlignedTextOffset();
  const { status } = texts.alertSetup;
  return (
    <KeepClear style={styles.hint}>
      {line ? (
        <CapsuleButton
          accessibilityHint={status.hint}
          accessibilityLabel={status[line]}
          disabled={!timer.isReady}
          onPress={starting.openAlertStatus}
          tone="plain"
        >
          <Icon color={color} size={16} source={line === "alarmVolume" ? "volume-off" : "bell-off-outline"} />
          <AppText style={[styles.text, sceneTextHalo[mode], { color, top: textOffset }]}>
            {status[line]}
          </AppText>
        </CapsuleButton>
      ) : isNewCycleReady ? (
        <AppText
          accessibilityLiveRegion="polite"
          style={[styles.text, styles.news, sceneTextHalo[mode], { color }]}
        >
          {texts.home.newCycleReady}
        </AppText>
      ) : null}
    </KeepClear>
  );
}

/**
 * In the column, which grows, the automatic top margin pushes the handle to the bottom. The tucked
 * style comes later in the style array and replaces that margin with -10, so on a cramped screen
 * the handle follows directly on the row above.
 */
const styles = StyleSheet.create({
  column: { alignItems: "center", flexGrow: 1, width: "100%" },
  plan: { alignItems: "center", flexDirection: "row", paddingHorizontal: 32, width: "100%" },
  row: { alignItems: "center", width: "100%" },
  handle: { marginTop: "auto", maxWidth: "100%" },
  floor: { alignItems: "center", flexDirection: "row-reverse", maxWidth: "100%" },
  hugging: { maxWidth: "100%" },
  /** Into the empty edge of the row above it. */
  tucked: { marginTop: -10 },
  flowers: { maxWidth: "92%" },
  hidden: { opacity: 0 },
  offers: { flexDirection: "row-reverse", flexWrap: "wrap", justifyContent: "center", width: "100%" },
  hint: { justifyContent: "center", maxWidth: "100%" },
  news: { paddingHorizontal: 12 },
  text: { ...capsuleTextMetrics, fontFamily: fontFamilies.medium, textAlign: "center" },
});
