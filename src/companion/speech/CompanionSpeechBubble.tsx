/*
 * Shows what the companion says in a bubble beside, above or below him. It first renders the texts
 * invisibly to measure them, then fixes the placement, fades in, and turns the pages by the
 * transcript's timeline. With a screen reader the text is one whole that waits for its close
 * button. Every way of closing goes through the closing stage, whose fade-out ends in onDone.
 */
import { type PropsWithChildren, useEffect, useEffectEvent, useRef, useState } from "react";
import { AccessibilityInfo, Animated, Pressable, ScrollView, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { clamp } from "@/core/clamp";
import { useReduceMotionSetting } from "@/core/kit/useReduceMotion";
import { useSettledLayout } from "@/core/kit/useSettledLayout";
import { AppText } from "@/core/look/AppText";
import { companionSpeechColors } from "@/core/look/colorSets";
import { fontFamilies } from "@/core/look/theme";
import { useAppActive } from "@/core/state/useAppActive";
import { appStrings } from "@/core/texts/appStrings";
import { followScreenReader } from "@/platform/view/screenReader";
import { useWindowSize } from "@/platform/view/window";
import { bubbleLines, keepLastWordsTogether, speechLineWidth } from "./speechLines";
import {
  type Bounds,
  BUBBLE_GAP,
  bubbleSpot,
  type Speaker,
  type SpeechPlacement,
  speechPlacement,
} from "./speechPlacement";
import { SpeechTail } from "./SpeechTail";
import { RELAXED_READING_CHARS_PER_SECOND, type Transcript, transcriptTimeline } from "./transcript";
import { rising, useFade } from "./useFade";
import { usePageTurning } from "./usePageTurning";

const MAX_WIDTH = 320;
const MIN_SIDE = 150;
const LINE_HEIGHT = 24;
const PADDING = { across: 16, above: 12, below: 14 };
const BORDER = 1;
const CLOSE_ROOM = 20;
const ISLET_LINE = { width: 230, scale: 16 / 14 };
const texts = appStrings.mentalExercises.companion;

interface Props {
  transcript: Transcript;
  speaker: Speaker;
  /** What the bubble stays inside of, in its parent's coordinates. */
  area: Bounds;
  /** Once, when it has closed. */
  onDone(): void;
  /** Hears where its upper edge lies. */
  onPlaced?(top: number): void;
  /** Always on this side of him, with larger text in balanced lines. */
  islet?: "above" | "right";
  /** The words alone, over a scene that carries them. */
  plain?: boolean;
}

/** A line of the companion, page by page; for a screen reader whole, until it is closed. Key it by the transcript. */
export function CompanionSpeechBubble(props: Props) {
  const { transcript, speaker, area, onDone, islet, plain = false } = props;
  const edge = plain ? 0 : BORDER;
  const { surface, border, ink } = companionSpeechColors(useTheme().dark);
  const { fontScale } = useWindowSize();
  const screenReader = useScreenReaderOnceKnown();
  const reduceMotion = useReduceMotionSetting(false);
  const isInFront = useAppActive();
  // Also true while the answer is unknown, but nothing shows then, because the layout waits for
  // it.
  const isWhole = screenReader !== false;

  const { segments, ends } = transcriptTimeline(
    transcript.text,
    transcript.duration,
    RELAXED_READING_CHARS_PER_SECOND,
  );
  const whole = segments.join(" ");
  // Line breaks are balanced in the visible text only; the page's label for accessibility keeps
  // the plain segment.
  const pages = isWhole
    ? [whole]
    : segments.map((text) =>
        islet
          ? bubbleLines(text, ISLET_LINE.width, fontScale * ISLET_LINE.scale).text
          : keepLastWordsTogether(text),
      );
  // What the width loses to padding and border: 2 * (16 + 1) = 34, or 54 with room for the close
  // button.
  const inset = 2 * (PADDING.across + edge) + (isWhole ? CLOSE_ROOM : 0);
  const chrome = PADDING.above + PADDING.below + 2 * edge;
  // The leading 0 keeps an empty list of pages from giving minus infinity.
  const lineWidth = Math.max(0, ...pages.map((text) => speechLineWidth(text, fontScale)));

  // Once it shows it keeps its side, whatever happens to the room round it.
  const [frozen, setFrozen] = useState<{ placement: SpeechPlacement; bottom: number } | null>(null);
  const placement = frozen?.placement ?? place(props, { lineWidth, inset, chrome });
  const textWidth = placement.width - inset;
  // Anything that changes how the text wraps belongs here. The key is also part of the hidden
  // texts' keys, so they mount anew and report fresh sizes.
  const layoutKey = [textWidth, fontScale, screenReader].join();
  const slots = pages.map((_, index) => String(index));
  const { snapshot, onLayout } = useSettledLayout({
    layoutKey,
    requiredSlots: slots,
    inputsReady: screenReader !== null,
  });
  const [text, setText] = useState({ width: 0, height: 0 });
  // State is set during render, so each call needs its condition: without the comparisons this
  // would render forever.
  if (snapshot) {
    // The largest page sets the size for all, so the bubble doesn't jump as pages turn. Heights of
    // 48 and 72 give 72.
    const largest = (side: "width" | "height") =>
      Math.ceil(Math.max(0, ...slots.map((slot) => snapshot[slot]![side])));
    if (largest("width") !== text.width || largest("height") !== text.height)
      setText({ width: largest("width"), height: largest("height") });
    if (!frozen) setFrozen({ placement, bottom: area.bottom });
  }

  // Beside or above an islet the bubble shrinks to its words: a text 180 wide with an inset of 34
  // gives 216, unless the placement is narrower.
  const hugsText = islet !== undefined && !isWhole;
  const width = hugsText ? Math.min(placement.width, text.width + inset + 2) : placement.width;
  // The text gets at most 40% of the area's height, but no less than 48 if it needs it. In an area
  // 650 high the limit is 260: a text of 100 keeps its 100, one of 400 scrolls.
  const boxHeight = Math.min(Math.max(48, 0.4 * (area.bottom - area.top)), text.height);
  const height = chrome + boxHeight;
  // Worked out on each render, so the bubble still follows the speaker while the chosen side stays
  // fixed.
  const { left, top, side, along } = bubbleSpot(placement, speaker, { width, height }, area);
  const tellTop = useEffectEvent(() => props.onPlaced?.(top));
  useEffect(() => (frozen ? tellTop() : undefined), [frozen, top]);

  const [stage, setStage] = useState<"coming" | "shown" | "closing">("coming");
  // True for a bubble below him when the area's bottom has risen since it was placed and the
  // bubble no longer fits under his feet. It then closes, as it may not change sides. The half
  // unit absorbs rounding.
  const isSqueezed =
    frozen?.placement.stacked === "below" &&
    area.bottom < frozen.bottom - 0.5 &&
    speaker.feet + BUBBLE_GAP + height > area.bottom + 0.5;
  if (isSqueezed && stage !== "closing") setStage("closing");
  // A ref, so a second settling of the fade before the next render can't call onDone again.
  const isDone = useRef(false);
  // Waits for both the placement and the motion setting, so that it doesn't start with a movement
  // the user has turned off.
  const fade = useFade(frozen !== null && reduceMotion !== null && stage !== "closing", {
    inMs: 180,
    still: reduceMotion ?? true,
    onSettled(isShown) {
      // Looks at the newest stage, because a bubble already closing must not go back to shown.
      if (isShown) setStage((now) => (now === "coming" ? "shown" : now));
      if (stage !== "closing" || isDone.current) return;
      isDone.current = true;
      onDone();
    },
  });

  const [isHeld, setHeld] = useState(false);
  const isShown = stage === "shown";
  const close = () => setStage("closing");
  // Time runs only while the bubble is fully shown, not held, in front and paged; after the last
  // page it closes.
  const { page, next } = usePageTurning(ends, isShown && !isHeld && isInFront && !isWhole, close);
  // Waits until the bubble is shown, and announces the joined text once rather than page by page.
  useEffect(() => {
    if (screenReader && isShown) AccessibilityInfo.announceForAccessibility(whole);
  }, [isShown, screenReader, whole]);

  // Shared by the hidden and the visible texts; if they differed, the measured size would be
  // wrong.
  const lettering = [styles.text, islet && styles.isletText, { color: ink }];
  // The scroll view is keyed by page, so each page starts at its top and its fade begins anew.
  // Letting go after a long press only ends the hold, since Pressable then sends no press.
  return (
    <>
      <View
        aria-hidden
        importantForAccessibility="no-hide-descendants"
        style={[styles.measure, { width: textWidth }]}
      >
        {pages.map((content, index) => (
          <AppText
            key={`${layoutKey} ${index}`}
            onLayout={onLayout(String(index))}
            style={[lettering, hugsText && styles.ownWidth]}
            testID={`companion-measure-${index}`}
          >
            {content}
          </AppText>
        ))}
      </View>
      <Animated.View
        aria-hidden={!isShown}
        importantForAccessibility={isShown ? "auto" : "no-hide-descendants"}
        style={[
          styles.bubble,
          { left, top, width, height, pointerEvents: isShown ? "auto" : "none" },
          rising(fade, 6),
        ]}
        testID="companion-speech-bubble"
      >
        <View
          style={plain ? styles.plain : [styles.surface, { backgroundColor: surface, borderColor: border }]}
        >
          <ScrollView
            aria-live={isWhole ? "polite" : undefined}
            contentContainerStyle={styles.grow}
            key={page}
            scrollEnabled={text.height > boxHeight}
            showsVerticalScrollIndicator={false}
          >
            {isWhole ? (
              <View style={[styles.page, styles.besideClose]}>
                <AppText style={lettering}>{whole}</AppText>
              </View>
            ) : (
              <Pressable
                accessibilityHint={texts.transcriptHint}
                accessibilityState={{ selected: isHeld }}
                aria-label={segments[page]}
                delayLongPress={250}
                onLongPress={() => setHeld(true)}
                onPress={() => isShown && next()}
                onPressOut={() => setHeld(false)}
                role="button"
                style={styles.page}
              >
                <Turned still={page === 0 || reduceMotion !== false}>
                  <AppText style={lettering}>{pages[page]}</AppText>
                </Turned>
              </Pressable>
            )}
          </ScrollView>
        </View>
        {isWhole ? (
          <Pressable
            aria-label={texts.closeTranscript}
            hitSlop={10}
            onPress={close}
            role="button"
            style={styles.close}
          >
            <Icon color={ink} size={16} source="close" />
          </Pressable>
        ) : null}
        {plain ? null : <SpeechTail along={along} fill={surface} side={side} stroke={border} />}
      </Animated.View>
    </>
  );
}

/**
 * An islet fixes the side, and only the width is left to find; otherwise speechPlacement chooses
 * from the room around the speaker.
 */
function place(
  { speaker, area, islet }: Props,
  text: { lineWidth: number; inset: number; chrome: number },
): SpeechPlacement {
  if (islet === "right") {
    const room = area.right - (speaker.bodyLeft + speaker.bodyWidth + BUBBLE_GAP);
    // Kept within 150 and 320: a room of 400 gives 320, a room of 100 gives 150.
    return { beside: true, onLeft: false, stacked: "above", width: clamp(room, MIN_SIDE, MAX_WIDTH) };
  }
  if (islet === "above") {
    const width = Math.min(MAX_WIDTH, area.right - area.left);
    return { beside: false, onLeft: false, stacked: "above", width };
  }
  return speechPlacement({
    ...speaker,
    ...text,
    area,
    maxWidth: MAX_WIDTH,
    minSide: MIN_SIDE,
    gap: BUBBLE_GAP,
    lineHeight: LINE_HEIGHT,
  });
}

/**
 * Null until the device answers. If it can't, the answer becomes false, so the bubble appears with
 * turning pages.
 */
function useScreenReaderOnceKnown(): boolean | null {
  const [isOn, setOn] = useState<boolean | null>(null);
  useEffect(() => followScreenReader(setOn, () => setOn(false)), []);
  return isOn;
}

/**
 * Fades a new page in. The first page stands still because the bubble itself is fading in around
 * it, and so does every page unless motion is known to be allowed.
 */
function Turned({ still, children }: PropsWithChildren<{ still: boolean }>) {
  const fade = useFade(true, { inMs: 220, still });
  return <Animated.View style={still ? undefined : rising(fade, 4)}>{children}</Animated.View>;
}

/**
 * Paddings and border use the same constants as the inset and chrome above. Writing numbers here
 * instead would let the box and its measured text drift apart.
 */
const styles = StyleSheet.create({
  measure: { left: 0, opacity: 0, pointerEvents: "none", position: "absolute", top: 0 },
  ownWidth: { alignSelf: "flex-start" },
  bubble: { position: "absolute" },
  surface: {
    borderRadius: 20,
    borderWidth: BORDER,
    boxShadow: "0 6px 20px rgba(12,32,24,0.18)",
    flex: 1,
  },
  plain: { flex: 1 },
  grow: { flexGrow: 1 },
  page: {
    borderRadius: 20,
    flexGrow: 1,
    justifyContent: "center",
    paddingBottom: PADDING.below,
    paddingHorizontal: PADDING.across,
    paddingTop: PADDING.above,
  },
  besideClose: { paddingLeft: PADDING.across + CLOSE_ROOM },
  text: { fontFamily: fontFamilies.regular, fontSize: 15, lineHeight: LINE_HEIGHT },
  isletText: { fontSize: 16, lineHeight: 26 },
  close: { left: 8, padding: 6, position: "absolute", top: 8 },
});
