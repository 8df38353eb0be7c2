/*
 * Works out one spot for the figure on each render and hangs everything else on it. The page's
 * measures and the wished peek go through `usePeekPlace`, whose answer `companionSpot` turns into
 * boxes for picture, head and touches; the notice then looks for a place that leaves the page's
 * content free. Taps and drags go out through callbacks, and speech, transcript and failure come
 * back as props. While a drag holds him at a side, notice, bubble and controls are all left out.
 */
import { type ReactNode, type RefObject, useEffect, useEffectEvent, useRef, useState } from "react";
import { Pressable, StyleSheet, View, type ViewStyle } from "react-native";
import { GestureDetector } from "react-native-gesture-handler";
import { useTheme } from "react-native-paper";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { Box } from "@/companion/portrait/peekLayout";
import { SpeakingIndicator } from "@/companion/portrait/SpeakingIndicator";
import { CompanionSpeechBubble } from "@/companion/speech/CompanionSpeechBubble";
import { SpeechStatusBubble } from "@/companion/speech/SpeechStatusBubble";
import { SpeechTail } from "@/companion/speech/SpeechTail";
import type { Transcript } from "@/companion/speech/transcript";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { useOverlayPerch } from "@/core/dialogs/overlayAccessory";
import { useKeyboardInset } from "@/core/keyboard/useKeyboardGeometry";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { companionSpeechColors } from "@/core/look/colorSets";
import { wylaFocusStrings } from "@/core/texts/wylaFocusStrings";
import { leftToRight } from "@/platform/view/viewStyles";
import { useWindowSize } from "@/platform/view/window";
import { type CompanionPlacement, companionSpot, HEADER_ROOM, type Peek } from "./companionSpot";
import { FigurePicture } from "./FigurePicture";
import { freePlace, type NoticePlace, noticePlaces, placeBesideHead } from "./noticePlace";
import { StatusPresence } from "./StatusPresence";
import { useEntrance } from "./useEntrance";
import { usePeekPlace } from "./usePeekPlace";

const MARGIN = 12;
/** How far controls may stand from the figure at either side. */
const CONTROL_REACH = 64;
/** By then the page round a new notice has been looked at, and one without a free place is gone. */
const PLACING_MS = 300;

/** The figure's box in the window, for what is drawn round it. */
export interface FigureRoom extends Box {
  /**
   * Also the distance from the control layer's left edge to the figure's. `x`, `y` and `head` are
   * in window pixels, so a control must convert them: with the figure at x 20 and a reach of 64
   * the layer begins at -44, and a head at 30 lies at 74 within it.
   */
  reach: number;
  head: Box;
}

interface Props {
  active: boolean;
  exitMs?: number;
  placement: CompanionPlacement;
  peek?: Peek;
  /** Where the user has dragged the figure to. */
  onMove?(peek: Peek): void;
  /** Any view on the page that the figure and its notices give way to. */
  pageView?: RefObject<View | null>;
  footer: number;
  acknowledged?: number;
  labels: { name: string; hint?: string };
  speaking: boolean;
  pending: boolean;
  lowVolume: boolean;
  isInviting: boolean;
  notice: string | null;
  onNoticeShown?(): void;
  transcript: Transcript | null;
  failure: string | null;
  /** Draws controls round the figure, in a layer that begins `reach` to its left and ends as far to its right. */
  renderControls?(figure: FigureRoom): ReactNode;
  onTap(): void;
  onTranscriptDone(): void;
  onFailureDismiss(): void;
}

const placed = ({ x, y, width, height }: Box) =>
  ({ position: "absolute", left: x, top: y, width, height }) as const;

/** A notice may be lower or narrower than its place, and must not leave the figure then. */
function holdingOn({ box, end, tail }: NoticePlace, page: { width: number; height: number }): ViewStyle {
  // The box is pinned by the edges nearest the figure, and spare room falls on the far side. On a
  // page 400 wide and 800 high, a box at x 100, y 300, 200 wide and 60 high, with its end at the
  // right and its tail at the bottom, gets `right` 100 and `bottom` 440, so a shorter notice still
  // ends at y 360.
  return {
    width: box.width,
    ...(end === "left"
      ? { left: box.x, alignItems: "flex-start" }
      : { right: page.width - box.x - box.width, alignItems: "flex-end" }),
    ...(tail.side === "bottom" ? { bottom: page.height - box.y - box.height } : { top: box.y }),
  };
}

/** Draws the figure and all that is said beside it, over the whole window; only he and his bubble take touches. */
export function FloatingCompanion(props: Props) {
  const { active, placement, speaking, transcript, failure } = props;
  const { width, height, fontScale } = useWindowSize();
  const insets = useSafeAreaInsets();
  const keyboard = useKeyboardInset();
  const dialog = useOverlayPerch();
  const still = useReduceMotion(true);
  const { surface, border } = companionSpeechColors(useTheme().dark);
  // The largest, not the sum, as all three are counted from the window's lower edge: a footer of
  // 80, an inset of 34 and a keyboard of 300 give 300.
  const footer = Math.max(props.footer, insets.bottom, keyboard);
  // The volume warning displaces a notice for as long as it lasts.
  const words = props.lowVolume ? wylaFocusStrings.lowVolume : props.notice;
  // An open transcript counts as talking even when nothing is heard.
  const isTalking = speaking || transcript !== null;
  const page = { width, height, fontScale, insets, footer };
  const layer = useRef<View>(null);
  // On a dialog the page's views are not looked at and no move is reported, so the peek kept by
  // the owner stays as it was on the page.
  const place = usePeekPlace({
    page,
    wish: props.peek,
    pageView: active && !dialog ? props.pageView : undefined,
    layer,
    hasNotice: words !== null,
    isRooted: isTalking,
    still,
    onMove: dialog ? undefined : props.onMove,
  });
  const spot = companionSpot(page, placement, place.peek, dialog);
  const { side, picture, head } = spot;
  // One pixel of tolerance absorbs rounding: feet at 300.6 still stand on a dialog whose top is at
  // 300.
  const isOnDialog = dialog !== null && picture.y + picture.height <= dialog.y + 1;

  const entrance = useEntrance(active, dialog === null && placement !== "help", props.exitMs);
  const [isPressed, setPressed] = useState(false);
  // Passed uncalled, so React creates the check once and keeps it; a new one on each render would
  // know nothing of the tap before.
  const [isSecondHalf] = useState(createDoubleTapCheck);
  // Without words the one candidate lies beside the head, and the fallback below takes it even if
  // it isn't free, so the speaking indicator has a place. The volume warning falls back to its
  // first candidate in the same way.
  const notices = words ? noticePlaces(words, spot, page) : [placeBesideHead("", spot, page)];
  // A tip that would cover something is left out; the dot still invites.
  const noticePlace =
    freePlace(notices, place.content) ?? (props.lowVolume || !words ? notices[0] : undefined);
  // With the tail above or below, the notice fills the width of its box; beside the head it may be
  // narrower.
  const isStacked = noticePlace?.tail.side === "top" || noticePlace?.tail.side === "bottom";
  const status =
    words && noticePlace ? (
      <View style={isStacked ? styles.column : styles.status}>
        <SpeechStatusBubble icon={props.lowVolume ? "volume-low" : undefined} text={words} />
        <SpeechTail {...noticePlace.tail} fill={surface} stroke={border} />
      </View>
    ) : speaking ? (
      <SpeakingIndicator />
    ) : null;

  // A transcript takes precedence over any status, and a drag hides it because its place belongs
  // to the resting spot.
  const isStatusShown = active && status !== null && !transcript && !place.heldSide;
  const shownWords = isStatusShown ? words : null;
  // As an effect event this calls the latest callback without being a dependency, so a parent that
  // passes a new function on each render doesn't restart the timer. Words that change or vanish
  // within `PLACING_MS` clear it unreported.
  const tellShown = useEffectEvent(() => props.onNoticeShown?.());
  useEffect(() => {
    if (!shownWords) return;
    const timer = setTimeout(tellShown, PLACING_MS);
    return () => clearTimeout(timer);
  }, [shownWords]);

  // The second half of a double tap is dropped, since `onTap` may work as a switch: in
  // ReadinessCompanion one tap starts the voice and the next stops it.
  function tap() {
    if (isSecondHalf()) return;
    lightImpactFeedback();
    props.onTap();
  }

  // The spot may have several touch zones, but only the first is announced as a button; the rest
  // are hidden from screen readers and the tab order, or he would be met more than once. Each zone
  // sits in a view with `collapsable` off, as the gesture detector needs a native view to attach
  // to. During a drag the picture gets its own spot, built for the held side and without the
  // dialog.
  return (
    <View ref={layer} style={[styles.layer, { width, height }]}>
      <FigurePicture
        acknowledged={props.acknowledged}
        active={active}
        entrance={entrance}
        // Breathing would lift his hand off the edge, or his feet off the dialog.
        isCalm={side !== null || dialog !== null}
        isInviting={props.isInviting}
        isPressed={isPressed}
        isTalking={isTalking}
        movingTop={place.peek && side ? place.top : null}
        speaking={speaking}
        spot={
          place.peek && place.heldSide
            ? companionSpot(page, placement, { ...place.peek, side: place.heldSide })
            : spot
        }
        still={still}
      />
      {(active ? spot.touches : []).map((zone, index) => (
        <GestureDetector gesture={place.createPan()} key={index} touchAction="none">
          <View collapsable={false} style={placed(zone)}>
            <Pressable
              onPress={tap}
              onPressIn={() => setPressed(true)}
              onPressOut={() => setPressed(false)}
              style={styles.zone}
              {...(index === 0
                ? {
                    role: "button",
                    "aria-label": props.labels.name,
                    accessibilityHint: props.labels.hint,
                    "aria-busy": props.pending,
                  }
                : { accessible: false, "aria-hidden": true, tabIndex: -1 })}
            />
          </View>
        </GestureDetector>
      ))}
      {active && props.renderControls && !place.heldSide ? (
        <View
          style={[
            placed({ ...picture, x: picture.x - CONTROL_REACH, width: picture.width + 2 * CONTROL_REACH }),
            styles.controls,
          ]}
        >
          {props.renderControls({ ...picture, reach: CONTROL_REACH, head })}
        </View>
      ) : null}
      <StatusPresence
        status={
          isStatusShown && noticePlace ? { style: holdingOn(noticePlace, page), content: status } : null
        }
        still={still}
      />
      {active && transcript && !place.heldSide ? (
        <CompanionSpeechBubble
          area={{
            left: insets.left + MARGIN,
            right: width - insets.right - MARGIN,
            top: insets.top + (dialog ? MARGIN : HEADER_ROOM),
            // Standing on a dialog, he leaves its title and its close button free.
            bottom: isOnDialog ? dialog.y : height - footer,
          }}
          key={transcript.key}
          onDone={props.onTranscriptDone}
          speaker={{
            bodyLeft: head.x,
            bodyWidth: head.width + 2,
            head: head.y,
            feet: picture.y + picture.height,
          }}
          transcript={transcript}
        />
      ) : null}
      {failure ? (
        <AppSnackbar
          duration={5000}
          onDismiss={props.onFailureDismiss}
          tone="error"
          visible
          wrapperStyle={{ bottom: footer - insets.bottom }}
        >
          {failure}
        </AppSnackbar>
      ) : null}
    </View>
  );
}

/**
 * The layer covers the window, so `box-none` is what lets touches beside him reach the page.
 * `overflow` cuts him off at the window's edge as he slides in from outside.
 */
const styles = StyleSheet.create({
  layer: {
    ...leftToRight,
    left: 0,
    overflow: "hidden",
    pointerEvents: "box-none",
    position: "absolute",
    top: 0,
  },
  controls: { pointerEvents: "box-none" },
  zone: { borderRadius: 12, flex: 1 },
  status: { maxWidth: "100%" },
  column: { width: "100%" },
});
