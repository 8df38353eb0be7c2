/*
 * Lays out what is shown when a focus cycle is done. The props are completed with defaults and go
 * through `planFocusCelebration`, whose plan feeds the header, while the summary and the review
 * get their values beside it. The scrolling part shows either these or the parked thoughts; the
 * save error, the countdown and the buttons belong to both views. Nothing is saved here: answers
 * leave through the callbacks, and `saving` comes back as a prop that disables the buttons.
 */
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { AppButton } from "@/core/kit/AppButton";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { useBottomFade } from "@/core/kit/useBottomFade";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, touchTarget } from "@/core/look/theme";
import { useHasLargeText } from "@/core/look/useHasLargeText";
import { appStrings } from "@/core/texts/appStrings";
import { growthStrings } from "@/core/texts/growthStrings";
import { formatTime } from "@/core/time/formatTime";
import type { FlowerLook } from "@/garden/model/flowerSpecies";
import { useWindowSize } from "@/platform/view/window";
import type { GrowthOutcome } from "@/timer/session/growthOutcome";
import { CelebrationHeader } from "./CelebrationHeader";
import { CelebrationReview } from "./CelebrationReview";
import { CelebrationSummary } from "./CelebrationSummary";
import { planFocusCelebration } from "./planFocusCelebration";
import { Rise } from "./Rise";

export interface FocusCycleCelebrationProps {
  visible: boolean;
  /** Tells one cycle from the next. */
  completedAt?: number;
  /** Rounds of the cycle. */
  rounds?: number;
  /** Flowers earned in the cycle, as many as its rounds unless told; 0 leaves them out. */
  flowers?: number;
  flowerLook?: FlowerLook;
  /** One of the two lengths is needed. */
  focusSeconds?: number;
  focusMinutes?: number;
  /** Today's focus with this cycle. */
  todayFocusSeconds?: number | null;
  todayGoalSeconds?: number | null;
  /** The cycle began on an earlier day. */
  isOvernight?: boolean;
  intention: string;
  /** Given afterwards, where there was no intention. */
  retrospectiveTitle?: string;
  /** Asks how the intention went. */
  canReview?: boolean;
  outcome?: GrowthOutcome;
  /** An answer that is being saved. */
  pendingOutcome?: GrowthOutcome;
  continuationSaved?: boolean;
  saving?: boolean;
  saveError?: boolean;
  hasLongBreak?: boolean;
  longBreakRemainingSeconds?: number;
  /**
   * Left out, it follows `hasLongBreak`. Even when true, the button goes away once there is an
   * outcome or a pending one.
   */
  canExtend?: boolean;
  /** Parked thoughts that wait for a review. */
  thoughtCount?: number;
  thoughtsContent?: ReactNode;
  /**
   * A change from false to true opens the thoughts. Falling back to false does not close them.
   */
  thoughtsRequested?: boolean;
  footer?: ReactNode;
  /**
   * The footer then holds the main action, and the continue button steps back to a tonal look.
   */
  footerLeads?: boolean;
  reduceMotionEnabled: boolean;
  onContinueBreak: () => void;
  onDismiss: () => void;
  onExtendFocus: () => void;
  onSkipBreak: () => void;
  onStartNewCycle?: () => void;
  onOutcome: (outcome: GrowthOutcome) => void;
  onKeepIntention?: () => void;
  /** A title is being written; closing should keep it. */
  onWriteTitle: (title: string) => void;
  onSaveTitle: (title: string) => void;
}

const texts = appStrings.vererazu.cycleCelebration;
const reviewTexts = appStrings.mentalExercises.mindDump.review;

/** In a lower window the answers would lie below the fold. */
const ROOMY_HEIGHT = 800;
/** And here what is left of the long break. */
const ROOMY_BREAK_HEIGHT = 920;

/**
 * Whether it shows is settled by whoever mounts this component, so the state below lasts for one
 * mounting.
 */
type Props = Omit<FocusCycleCelebrationProps, "visible">;

/** One showing of the celebration. */
export function CelebrationContent(props: Props) {
  const { saving = false, saveError = false, hasLongBreak = true, reduceMotionEnabled } = props;
  // `flowers` falls back to the rounds taken out just before it: 4 rounds and no `flowers` give 4,
  // while an explicit 0 stays 0 and brings the smaller plant in the header.
  const { rounds = 0, flowers = rounds, thoughtsRequested = false, thoughtCount = 0 } = props;
  // Seconds win over minutes, even when they are 0. With 25 minutes alone this is 1500, and with
  // neither it is 0.
  const focusSeconds = props.focusSeconds ?? (props.focusMinutes ?? 0) * 60;
  const { colors } = useTheme();
  const { height, fontScale } = useWindowSize();
  // The limit grows with the font scale, because larger text needs more height. A window 900 high
  // at scale 1 is compact with a long break (below 920) and roomy without one (above 800); at
  // scale 1.5 the limits are 1380 and 1200.
  const isCompact = height < (hasLongBreak ? ROOMY_BREAK_HEIGHT : ROOMY_HEIGHT) * fontScale;
  const hasLargeText = useHasLargeText();
  // Its `listProps` go to the scroll view and its `isVisible` colours the hairline under it, so
  // both must come from this one call.
  const more = useBottomFade();
  // The two computed values stand after the spread, so that they replace the raw props, which may
  // be undefined.
  const plan = planFocusCelebration({ ...props, flowers, focusSeconds });

  const [showsThoughts, setShowsThoughts] = useState(thoughtsRequested);
  const [wasRequested, setWasRequested] = useState(thoughtsRequested);
  // Compares with the last request during rendering, so that the view switches without first
  // painting the old one. `wasRequested` must be updated in the same step, or the condition would
  // hold again at the next pass. After the user has gone back, an unchanged true does not reopen
  // the thoughts; the request has to fall and rise again.
  if (thoughtsRequested !== wasRequested) {
    setWasRequested(thoughtsRequested);
    if (thoughtsRequested) setShowsThoughts(true);
  }
  // The way in and the way back both pass here, so `endDoubleTap` is called before either swap of
  // the content.
  function showThoughts(next: boolean) {
    endDoubleTap();
    setShowsThoughts(next);
  }

  // Built once and placed in one of two spots below: under the scroll view, or as its last part
  // when the text is large. There the content already has a side padding of 24, so `scrolled`
  // takes the buttons' own away. With a long break the choices are continuing, extending and
  // skipping; without one, a new cycle takes the place of skipping, provided there is a handler
  // for it.
  const buttons = (
    <Rise
      turn={2}
      reduceMotion={reduceMotionEnabled}
      style={[styles.buttons, hasLargeText && styles.scrolled]}
    >
      <AppButton
        mode={props.footerLeads ? "contained-tonal" : "contained"}
        disabled={saving}
        onPress={props.onContinueBreak}
        contentStyle={styles.button}
      >
        {hasLongBreak ? texts.continueBreak : texts.continueWithoutBreak}
      </AppButton>
      <View style={isCompact ? styles.sideBySide : styles.stacked}>
        {(props.canExtend ?? hasLongBreak) && !props.outcome && !props.pendingOutcome ? (
          <AppButton disabled={saving} onPress={props.onExtendFocus} contentStyle={styles.button}>
            {texts.extendFocus}
          </AppButton>
        ) : null}
        {!hasLongBreak && props.onStartNewCycle ? (
          <AppButton disabled={saving} onPress={props.onStartNewCycle} contentStyle={styles.button}>
            {texts.startNewCycle}
          </AppButton>
        ) : null}
        {hasLongBreak ? (
          <AppButton
            disabled={saving}
            onPress={props.onSkipBreak}
            textColor={saving ? undefined : colors.onSurfaceVariant}
            contentStyle={styles.button}
          >
            {texts.skipBreak}
          </AppButton>
        ) : null}
      </View>
    </Rise>
  );
  // The scroll view may shrink while the buttons below it keep their height, so they stay in reach
  // however long the content is. The hairline between them is rendered even when it has no colour;
  // otherwise the layout would shift by its height whenever more content appears below. The `Rise`
  // parts take ascending turns, from 0 in the header to 2 for the review, the countdown and the
  // buttons.
  return (
    <>
      <KeyboardAwareScrollView
        {...more.listProps}
        bounces={false}
        persistentScrollbar
        contentContainerStyle={[styles.content, isCompact && styles.compactContent]}
        style={styles.scroll}
      >
        {showsThoughts ? (
          <>
            <AppButton
              contentStyle={styles.iconFirst}
              disabled={saving}
              icon="arrow-right"
              onPress={() => showThoughts(false)}
            >
              {reviewTexts.back}
            </AppButton>
            {props.thoughtsContent}
          </>
        ) : (
          <>
            <CelebrationHeader
              plan={plan}
              isCompact={isCompact}
              flowers={flowers}
              flowerLook={props.flowerLook}
              focusSeconds={focusSeconds}
              todayGoalSeconds={props.todayGoalSeconds}
              outcome={props.outcome}
              reduceMotion={reduceMotionEnabled}
            />
            <Rise turn={1} reduceMotion={reduceMotionEnabled}>
              <CelebrationSummary
                flowers={flowers}
                focusSeconds={focusSeconds}
                disabled={saving}
                reduceMotion={reduceMotionEnabled}
              />
            </Rise>
            <Rise turn={2} reduceMotion={reduceMotionEnabled} style={styles.part}>
              <CelebrationReview {...props} isCompact={isCompact} saving={saving} />
              {props.footer}
              {thoughtCount > 0 ? (
                <AppButton
                  contentStyle={styles.iconFirst}
                  disabled={saving}
                  icon="tray-arrow-down"
                  onPress={() => showThoughts(true)}
                >
                  {reviewTexts.newIdeas(thoughtCount)}
                </AppButton>
              ) : null}
            </Rise>
          </>
        )}
        {saveError ? (
          <AppText role="alert" variant="bodySmall" style={[styles.centred, { color: colors.error }]}>
            {growthStrings.summarySaveError}
          </AppText>
        ) : null}
        {hasLongBreak ? (
          <Rise turn={2} reduceMotion={reduceMotionEnabled}>
            <BreakCountdown isCompact={isCompact} seconds={props.longBreakRemainingSeconds ?? 0} />
          </Rise>
        ) : null}
        {/* Fixed below it they would cover the question that comes before them. */}
        {hasLargeText ? buttons : null}
      </KeyboardAwareScrollView>
      <View style={[styles.fold, more.isVisible && { backgroundColor: colors.outline }]} />
      {hasLargeText ? null : buttons}
    </>
  );
}

/**
 * Keeps no timer of its own: the time moves when the parent passes new seconds.
 */
function BreakCountdown({ isCompact, seconds }: { isCompact: boolean; seconds: number }) {
  const { colors } = useTheme();
  // Rounded up, so that 0.4 seconds still count as 1 and zero appears when the break is really
  // over.
  const remaining = formatTime(Math.ceil(seconds));
  return (
    <View style={[styles.countdown, isCompact && styles.countdownLine]}>
      <AppText variant="labelMedium" style={{ color: colors.onSurfaceVariant }}>
        {texts.breakStarted}
      </AppText>
      <AppText
        aria-label={texts.remainingBreak(remaining)}
        aria-live="polite"
        style={[styles.remaining, isCompact && styles.smallRemaining, { color: colors.primary }]}
      >
        {remaining}
      </AppText>
    </View>
  );
}

/**
 * The order in the style arrays matters: `compactContent` comes after `content` and lowers its gap
 * from 14 to 8 and its top padding from 12 to 4. The remaining time is written from left to right,
 * so that its digits keep their order in a right-to-left language too.
 */
const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { gap: 14, paddingHorizontal: 24, paddingTop: 12 },
  compactContent: { gap: 8, paddingTop: 4 },
  /** Tells that more lies below. */
  fold: { height: StyleSheet.hairlineWidth },
  stacked: { gap: 2 },
  sideBySide: { flexDirection: "row-reverse", flexWrap: "wrap", justifyContent: "space-evenly" },
  iconFirst: { flexDirection: "row-reverse" },
  part: { gap: 12 },
  centred: { textAlign: "center" },
  countdown: { alignItems: "center" },
  countdownLine: { flexDirection: "row-reverse", gap: 8, justifyContent: "center" },
  remaining: { fontFamily: fontFamilies.timer, fontSize: 30, lineHeight: 36, writingDirection: "ltr" },
  smallRemaining: { fontSize: 24, lineHeight: 28 },
  buttons: { gap: 2, paddingBottom: 14, paddingHorizontal: 24, paddingTop: 10 },
  scrolled: { paddingHorizontal: 0 },
  button: { minHeight: touchTarget },
});
