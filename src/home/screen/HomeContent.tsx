/*
 * Lays out the home screen and decides which layer gets a tap. The scene lies at the back, the
 * scrolling page with timer, intention and controls over it, and the toolbar, tap surfaces, islet,
 * lake, hint and companion follow on top. The shared quiet state fades the page's parts and says
 * which of these layers are mounted. Taps on the free scene meet in handleSurfacePress, which
 * toggles the controls, and the measured places of the readout and toolbar go through
 * useFocusScene to the lake and the companion.
 */
import { useEffect, useRef } from "react";
import { Animated, Keyboard, Pressable, type ScrollView, StyleSheet, View } from "react-native";
import { LakeCoverLayer } from "@/core/background/LakeCoverLayer";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { cancelPendingHapticFeedback } from "@/core/kit/hapticFeedback";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { lazyPart } from "@/core/launch/lazyPart";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { IsletGardenTouch } from "@/garden/meadow/IsletGardenTouch";
import { KeepClear, noteObstaclesMoved } from "@/home/lake/KeepClear";
import { LakeSlot } from "@/home/lake/lakeSlots";
import { useHomeCardEdge } from "@/home/offers/homeCard";
import { passTapToProtection } from "@/home/protection/protectionSlot";
import { useHome } from "@/home/session/useHome";
import { focusControlIn } from "@/platform/view/modalFocus";
import { hiddenInPlace } from "@/platform/view/viewStyles";
import { isCommitmentOfferDue } from "@/protection/control/isCommitmentOfferDue";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { roomNotice } from "@/rooms/share/roomNotice";
import { hasSeenFocusModeIntro, markFocusModeIntroSeen } from "@/timer/session/focusHints";
import { FocusIntroHint } from "./FocusIntroHint";
import { FocusToolbar } from "./FocusToolbar";
import { HomeBanner } from "./HomeBanner";
import { HomeControls } from "./HomeControls";
import { HomeHeader } from "./HomeHeader";
import { IntentionStage } from "./IntentionStage";
import { QuietScene } from "./QuietScene";
import { SaveNotice } from "./SaveNotice";
import { StorageRecoveryBanner } from "./StorageRecoveryBanner";
import { TimerStage } from "./TimerStage";
import { useFocusScene } from "./useFocusScene";
import { useOneTimeHint } from "./useOneTimeHint";
import { useStageLayout } from "./useStageLayout";

const FocusCompanion = lazyPart(() => import("@/home/companion/FocusCompanion"), "FocusCompanion");

/** Further down than a tab's content, close to the tabs: a small phone then shows the islet's stones. */
const TOOLBAR_DROP = 12;

/**
 * Made once outside the component, so that the hook gets the same object at each render.
 */
const introHint = { hasSeen: hasSeenFocusModeIntro, markSeen: markFocusModeIntroSeen };

/**
 * One tree for rest and for focus: the dial and all round it keep their places, and only move and
 * fade, so that a start answers at once and nothing flickers.
 */
export function HomeContent({ onOpenSheet }: { onOpenSheet: () => void }) {
  const { quiet, timer, companion, draft, starting, finale, potScene, records, summaries, reduceMotion } =
    useHome();
  // Boolean as the selector turns the finale's timer into a plain flag; only whether there is one
  // matters here.
  const isFinale = useSignal(finale.timer, Boolean);
  const layout = useStageLayout();
  const bottomInset = useTabContentInset();
  const cardEdge = useHomeCardEdge();
  const readout = useRef<View>(null);
  // Its wrapper is mounted only while quiet is on, so at rest this ref is null.
  const toolbar = useRef<View>(null);
  const roundButton = useRef<View>(null);
  const scene = useFocusScene(readout, toolbar, layout.quiet.belowShift);
  const { showControls, hideControls } = appStrings.vererazu.home.focusMode;
  const [showsIntro, hideIntro] = useOneTimeHint(introHint);
  // It stands where the notice does.
  const hasFallback = useSignal(starting.state, (state) => state.fallback !== null);
  const hasBloomNotice = useSignal(potScene.isBloomNoticeUp);
  const isOfferDue = useFocusProtection(isCommitmentOfferDue);
  const hasLakeNotice = useSignal(roomNotice, (notice) => notice !== null);
  // The hook has to stand before the phase test. The other way round, && would skip it outside a
  // short break, and React needs the same hooks in the same order at each render.
  const hasThoughts =
    useSignal(records.thoughtKeys, (keys) => keys.length > 0) && timer.phase === "shortBreak";
  const hasClosed = useSignal(summaries.state, ({ closed }) => closed !== null);
  // One of these is enough to hold back the intro hint. Another notice for the same place has to
  // be added here, or the two would overlap.
  const hasNotice = hasLakeNotice || hasFallback || hasBloomNotice || isOfferDue || hasThoughts || hasClosed;
  // While the field has the focus, the page can scroll even in quiet mode, and the islet's touch
  // layer is taken away.
  const isEditing = useSignal(draft.state, (state) => state.isFieldFocused);
  const page = useRef<ScrollView>(null);
  // A low window may have been scrolled, and the calm view cannot be.
  useEffect(() => {
    // Runs when quiet comes on and not when it ends, so the page stays at the top afterwards. With
    // reduced motion it jumps there.
    if (quiet.isOn) page.current?.scrollTo({ y: 0, animated: !reduceMotion });
  }, [quiet.isOn, reduceMotion]);

  // The common path of taps on the free scene: both surfaces, taps the islet garden passes on, and
  // the companion's idle press. It toggles instead of setting a value, so one handler serves for
  // showing and for hiding.
  function handleSurfacePress() {
    endDoubleTap();
    cancelPendingHapticFeedback();
    Keyboard.dismiss();
    quiet.toggleControls();
    // These are the quiet flags under which the hint is drawn, so the tap that follows its advice
    // also retires it.
    if (quiet.isShown && !quiet.showsControls) hideIntro();
  }

  // Used by the surface that lies over everything while the controls are hidden. The islet and the
  // companion call handleSurfacePress directly and move no focus.
  function revealControls() {
    // The toggle has to come first: it makes the round button usable again. The focus then waits
    // for the next frame, and the ref is read only there, so that it points to what is mounted by
    // then.
    handleSurfacePress();
    // What was pressed is gone by then, and a keyboard goes on from here.
    requestAnimationFrame(() => focusControlIn(roundButton.current));
  }

  // The order of these siblings is their stacking: a later one lies over an earlier one unless a
  // zIndex says otherwise. While the controls show, the toolbar has zIndex 1 and its buttons stay
  // above the islet's touch layer; once they hide it drops back, and the full surface after it
  // gets the tap. The two surfaces are never mounted together, as one needs showsControls and the
  // other its opposite. During the finale the last layer, with zIndex 2, takes each tap and ends
  // it.
  return (
    <>
      <QuietScene hasCompanion={layout.hasCompanion} />
      <SafeAreaFrame edges={["top", "left", "right"]} style={styles.fill}>
        <KeyboardAwareScrollView
          bounces={false}
          contentContainerStyle={[styles.content, { paddingBottom: Math.max(bottomInset, cardEdge) }]}
          onScroll={noteObstaclesMoved}
          ref={page}
          scrollEnabled={!quiet.isOn || layout.isTabletLayout || isEditing}
          showsVerticalScrollIndicator={false}
        >
          {/* As high as at rest: the keyboard makes the page scroll, and squeezes nothing. */}
          <View style={{ flexGrow: 1, minHeight: layout.room }}>
            <Animated.View
              aria-hidden={quiet.isOn}
              importantForAccessibility={quiet.isOn ? "no-hide-descendants" : "auto"}
              style={[
                styles.top,
                quiet.isOn && hiddenInPlace,
                { opacity: quiet.content, pointerEvents: quiet.isOn ? "none" : "auto" },
              ]}
            >
              <HomeHeader />
              <StorageRecoveryBanner />
              <SaveNotice />
            </Animated.View>
            <View ref={readout} style={styles.stage}>
              <KeepClear style={styles.stage}>
                <TimerStage layout={layout} />
              </KeepClear>
            </View>
            {/* Over the timer, so that a tap on the time counts, too. */}
            {quiet.isOn && quiet.showsControls ? (
              <Surface label={hideControls} onPress={handleSurfacePress} />
            ) : null}
            <IntentionStage layout={layout} />
            <HomeControls layout={layout} onOpenSheet={onOpenSheet} />
            <HomeBanner />
          </View>
        </KeyboardAwareScrollView>
      </SafeAreaFrame>
      {quiet.isOn ? (
        <View
          ref={toolbar}
          style={[
            styles.toolbar,
            { bottom: bottomInset - TOOLBAR_DROP },
            quiet.showsControls && styles.overIslet,
          ]}
        >
          <FocusToolbar
            hasCompanion={layout.hasCompanion}
            onOpenSheet={onOpenSheet}
            roundButton={roundButton}
          />
        </View>
      ) : null}
      {/* Over everything: hidden controls must not take the tap that brings them back. */}
      {quiet.showsControls ? null : <Surface label={showControls} onPress={revealControls} />}
      {quiet.isOn && !layout.hasCompanion && !isEditing ? (
        <LakeCoverLayer>
          {(transform) => (
            <IsletGardenTouch
              onPass={handleSurfacePress}
              opens={timer.phase !== "focus"}
              transform={transform}
            />
          )}
        </LakeCoverLayer>
      ) : null}
      {/* Over the page and the islet, for its taps; it keeps off their controls by itself. */}
      <LakeSlot hasCompanion={layout.hasCompanion} scene={scene} />
      {showsIntro && !hasNotice && !isFinale && quiet.isShown && !quiet.showsControls ? (
        <FocusIntroHint isOverDarkScene={layout.hasCompanion} />
      ) : null}
      <FocusCompanion
        handle={companion}
        isOnIslet={!layout.hasCompanion}
        onIdlePress={handleSurfacePress}
        scene={scene}
      />
      {isFinale ? <Pressable aria-hidden onPress={finale.end} style={styles.overAll} /> : null}
    </>
  );
}

/**
 * Protection has the first claim on a tap: only if passTapToProtection returns a falsy value does
 * onPress run. The surface fills its parent, so the one within the page covers the page's content,
 * and the one outside it the whole screen area.
 */
function Surface({ label, onPress }: { label: string; onPress: () => void }) {
  return (
    <Pressable
      aria-label={label}
      onPress={(event) => passTapToProtection(event) || onPress()}
      role="button"
      style={StyleSheet.absoluteFill}
    />
  );
}

/**
 * With box-none a wrapper lets touches through while its children still take theirs, so the space
 * around the dial and the toolbar's buttons does not block the layers beneath.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { flexGrow: 1 },
  // The header's hint hangs down over the timer.
  top: { zIndex: 1 },
  stage: { pointerEvents: "box-none" },
  toolbar: { alignSelf: "center", pointerEvents: "box-none", position: "absolute" },
  overIslet: { zIndex: 1 },
  /** The buttons below it belong to the round that has ended. */
  overAll: { inset: 0, position: "absolute", zIndex: 2 },
});
