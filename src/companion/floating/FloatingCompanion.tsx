import { useState } from "react";
import { Animated, Pressable, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { CompanionPortrait } from "@/companion/portrait/CompanionPortrait";
import { between, useEased } from "@/companion/portrait/motions";
import type { Box } from "@/companion/portrait/peekLayout";
import { SpeakingIndicator } from "@/companion/portrait/SpeakingIndicator";
import { peekingArtwork, standingArtwork } from "@/companion/portrait/stillArtworks";
import { CompanionSpeechBubble } from "@/companion/speech/CompanionSpeechBubble";
import { SpeechStatusBubble } from "@/companion/speech/SpeechStatusBubble";
import { SPEECH_TAIL_LENGTH, SpeechTail } from "@/companion/speech/SpeechTail";
import type { Transcript } from "@/companion/speech/transcript";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { useOverlayPerch } from "@/core/dialogs/OverlayAccessoryHost";
import { useKeyboardInset } from "@/core/keyboard/useKeyboardGeometry";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { companionSpeechColors } from "@/core/look/colorSets";
import { motion } from "@/core/look/theme";
import { wylaFocusStrings } from "@/core/texts/wylaFocusStrings";
import { leftToRight } from "@/platform/view/viewStyles";
import { useWindowSize } from "@/platform/view/window";
import { type CompanionPlacement, companionSpot, type Peek } from "./companionSpot";
import { StatusPresence } from "./StatusPresence";
import { useEntrance } from "./useEntrance";

const MARGIN = 12;
const STATUS_WIDTH = 280;
/** From the status bubble's top to its tail. */
const STATUS_TAIL = 17;
/** The page's lower left corner, where there are the fewest words: a narrow column just over the tab bar. */
const CORNER = { width: 139, inset: 3, gap: 8, tail: 14 };

interface Props {
  active: boolean;
  exitMs?: number;
  placement: CompanionPlacement;
  peek?: Peek;
  footer: number;
  acknowledged?: number;
  labels: { name: string; hint?: string };
  speaking: boolean;
  pending: boolean;
  lowVolume: boolean;
  isInviting: boolean;
  notice: string | null;
  transcript: Transcript | null;
  failure: string | null;
  onTap(): void;
  onTranscriptDone(): void;
  onFailureDismiss(): void;
}

const placed = ({ x, y, width, height }: Box) =>
  ({ position: "absolute", left: x, top: y, width, height }) as const;

/** Draws the figure and all that is said beside it, over the whole window; only he and his bubble take touches. */
export function FloatingCompanion(props: Props) {
  const { active, placement, speaking, transcript, failure } = props;
  const { width, height, fontScale } = useWindowSize();
  const insets = useSafeAreaInsets();
  const keyboard = useKeyboardInset();
  const dialog = useOverlayPerch();
  const still = useReduceMotion(true);
  const { surface, border } = companionSpeechColors(useTheme().dark);
  const footer = Math.max(props.footer, insets.bottom, keyboard);
  const spot = companionSpot({ width, height, fontScale, insets, footer }, placement, props.peek, dialog);
  const { side, picture, head } = spot;
  const isOnDialog = dialog !== null && picture.y + picture.height <= dialog.y + 1;

  const entrance = useEntrance(active, dialog === null && placement !== "help", props.exitMs);
  const [isPressed, setPressed] = useState(false);
  const [isSecondHalf] = useState(createDoubleTapCheck);
  const [hasPicture, setHasPicture] = useState(false);
  const isTalking = speaking || transcript !== null;
  const leaning = useEased(Number(isPressed || (side !== null && isTalking)), still ? 0 : motion.quick);
  const inward = side === "right" ? -1 : 1;
  // Peeking, he comes from behind the edge and never lets go of it.
  const pose = side
    ? {
        transformOrigin: [side === "left" ? 0 : picture.width, picture.height, 0],
        transform: [
          { translateX: between(entrance, still ? 0 : -inward * picture.width, 0) },
          { translateX: between(leaning, 0, -inward * 0.045 * picture.height) },
          { scale: between(leaning, 1, 1.1) },
          { rotate: between(leaning, "0deg", `${inward * 2.5}deg`) },
        ],
      }
    : {
        transformOrigin: [picture.width / 2, picture.height, 0],
        transform: [{ scale: between(entrance, still ? 1 : 0.86, 1) }, { scale: between(leaning, 1, 0.96) }],
      };

  const onLeft = head.x > width / 2;
  const gap = SPEECH_TAIL_LENGTH + 4;
  const besideHead = {
    top: Math.max(insets.top, head.y + head.height / 2 - STATUS_TAIL),
    width: Math.min(
      STATUS_WIDTH * Math.max(1, fontScale),
      (onLeft ? head.x : width - head.x - head.width) - gap - MARGIN,
    ),
    ...(onLeft
      ? ({ right: width - head.x + gap, alignItems: "flex-end" } as const)
      : ({ left: head.x + head.width + gap, alignItems: "flex-start" } as const)),
  };
  const words = props.lowVolume ? wylaFocusStrings.lowVolume : props.notice;
  const isInCorner = words !== null && placement === "help" && side === "left";
  const statusPlace = isInCorner
    ? {
        alignItems: "flex-start" as const,
        bottom: footer - CORNER.gap,
        left: insets.left + CORNER.inset,
        width: CORNER.width * Math.max(1, fontScale),
      }
    : besideHead;
  const tail = isInCorner
    ? ({ along: CORNER.tail, side: "top" } as const)
    : ({ along: STATUS_TAIL, side: onLeft ? "right" : "left" } as const);
  const status = words ? (
    <View style={styles.status}>
      <SpeechStatusBubble icon={props.lowVolume ? "volume-low" : undefined} text={words} />
      <SpeechTail {...tail} fill={surface} stroke={border} />
    </View>
  ) : speaking ? (
    <SpeakingIndicator />
  ) : null;

  function tap() {
    if (isSecondHalf()) return;
    lightImpactFeedback();
    props.onTap();
  }

  return (
    <View style={[styles.layer, { width, height }]}>
      <Animated.View style={[styles.untouched, placed(picture), { opacity: entrance }, pose]}>
        <View style={side === "right" && styles.mirrored}>
          <CompanionPortrait
            acknowledged={props.acknowledged}
            active={active}
            artwork={side ? peekingArtwork : standingArtwork}
            // Breathing would lift his hand off the edge, or his feet off the dialog.
            calm={side !== null || dialog !== null}
            onPresentationReady={setHasPicture}
            size={picture.width}
            speaking={speaking}
          />
          {props.isInviting && hasPicture && !isTalking ? (
            <View
              style={[
                styles.dot,
                { left: 0.8 * head.width - 4, top: head.y - picture.y + 0.06 * head.height },
              ]}
              testID="companion-invitation"
            />
          ) : null}
        </View>
      </Animated.View>
      {(active ? spot.touches : []).map((zone, index) => (
        <Pressable
          key={index}
          onPress={tap}
          onPressIn={() => setPressed(true)}
          onPressOut={() => setPressed(false)}
          style={[styles.zone, placed(zone)]}
          {...(index === 0
            ? {
                role: "button",
                "aria-label": props.labels.name,
                accessibilityHint: props.labels.hint,
                "aria-busy": props.pending,
              }
            : { accessible: false, "aria-hidden": true, tabIndex: -1 })}
        />
      ))}
      <StatusPresence
        status={active && status && !transcript ? { style: statusPlace, content: status } : null}
        still={still}
      />
      {active && transcript ? (
        <CompanionSpeechBubble
          area={{
            left: insets.left + MARGIN,
            right: width - insets.right - MARGIN,
            top: insets.top + MARGIN,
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

const styles = StyleSheet.create({
  layer: {
    ...leftToRight,
    left: 0,
    overflow: "hidden",
    pointerEvents: "box-none",
    position: "absolute",
    top: 0,
  },
  untouched: { pointerEvents: "none" },
  mirrored: { transform: [{ scaleX: -1 }] },
  zone: { borderRadius: 12 },
  status: { maxWidth: "100%" },
  dot: {
    backgroundColor: "#E9B949",
    borderColor: "#FFFFFF",
    borderRadius: 4,
    borderWidth: 1,
    height: 8,
    position: "absolute",
    width: 8,
  },
});
