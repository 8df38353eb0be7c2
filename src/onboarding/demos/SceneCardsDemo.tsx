/*
 * Puts the whole card demo together. One demo object, made on the first render, holds the stage
 * and the shared values; this component reads the stage, mounts the pieces that belong to it and
 * hands them the same demo and layout. Presses and drops go from the pieces to the demo, which
 * moves the stage on and calls the owner back. The pieces overlap in one box of fixed size, so
 * that one can give way to the next without moving the rest.
 */
import { useLayoutEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { Entrance } from "@/onboarding/look/Entrance";
import { Fade } from "@/onboarding/look/Fade";
import { onboardingSceneColors as colors, sceneTextGlow } from "@/onboarding/look/sceneColors";
import { ramp } from "@/onboarding/scenes/sceneMotion";
import { Announcement } from "@/platform/view/Announcement";
import { type CardDemoCallbacks, type CardDemoState, createCardDemo } from "./cardDemo";
import { type CardDemoLayout, cardDemoLayout, type CardDemoPreset } from "./cardDemoModel";
import { DemoCard } from "./DemoCard";
import { DemoFile } from "./DemoFile";
import { DropZone } from "./DropZone";
import { GradeButtons } from "./GradeButtons";
import { ScheduleRail } from "./ScheduleRail";

const texts = appStrings.onboarding.cards;
/**
 * Shown when no preset is given; the trial's source serves as the card's label.
 */
const TRIAL_CARD = { ...texts.trial, label: texts.trial.source };

interface Props extends CardDemoCallbacks {
  /** With one the scene starts at that card, without a file. */
  preset?: CardDemoPreset | null;
  /**
   * Null or undefined falls back to the standard text, but an empty string is shown as it is. The
   * same goes for dragHint.
   */
  sourcesNote?: string | null;
  dragHint?: string | null;
}

/** A file is read and becomes a card, which is turned, graded and flies to its day. Nothing is stored. */
export function SceneCardsDemo({ preset, sourcesNote, dragHint, ...callbacks }: Props) {
  const { width, contentMaxWidth, fontScale } = useResponsiveLayout();
  // Wide screens are capped: a width of 900 with a contentMaxWidth of 600 is laid out as 600.
  const layout = cardDemoLayout(Math.min(width, contentMaxWidth), space.gutter, fontScale);
  const reduced = useReduceMotion();
  const owner = { ...callbacks, layout, reduced };
  // The initialiser runs once, so the demo survives renders. Whether it starts with a card is
  // settled then; a preset that comes later changes the card's words but not the starting stage.
  const [demo] = useState(() => createCardDemo(Boolean(preset), owner));
  // Without a dependency list it runs after each render and gives the demo the latest callbacks,
  // layout and motion setting. It stands before the open effect because effects run in order, so
  // the demo is up to date when it opens.
  useLayoutEffect(() => demo.update(owner));
  // What open returns becomes the effect's cleanup.
  useLayoutEffect(() => demo.open(), [demo]);

  const state = useSignal(demo.state);
  const { stage, answered, grade } = state;
  const { flight } = demo.values;
  const leavesWithCard = useAnimatedStyle(() => ({ opacity: ramp(flight.get(), 0.3, 0) }));
  const isWaiting = stage === "waiting";
  const hasFile = isWaiting || stage === "sending";
  // The zone outlasts the file and is still there at ready, when the card is mounted too, so the
  // two can fade into each other.
  const hasZone = hasFile || stage === "reading" || stage === "ready";
  const scene = { demo, layout, reduced };

  // Children that come later lie on top, which is why the file is last: it has to pass over the
  // zone. The grading row stays mounted during the flight, faded by leavesWithCard, and goes when
  // the card has landed.
  return (
    <View style={styles.column}>
      <View style={{ height: layout.height, width: layout.width }}>
        {hasZone ? <DropZone {...scene} sources={sourcesNote ?? texts.drop.sources} stage={stage} /> : null}
        <Hint
          icon="arrow-up"
          layout={layout}
          text={dragHint ?? appStrings.onboarding.exam.dragHint}
          visible={isWaiting}
        />
        <Hint icon="gesture-tap" layout={layout} text={texts.flip} visible={stage === "card" && !answered} />
        {grade ? (
          <ScheduleRail demo={demo} grade={grade} hasLanded={stage === "landed"} layout={layout} />
        ) : null}
        {hasFile || stage === "reading" ? null : (
          <DemoCard {...scene} card={preset ?? TRIAL_CARD} state={state} />
        )}
        {answered && stage !== "landed" ? (
          <Animated.View style={[styles.grading, { top: layout.controlTop }, leavesWithCard]}>
            <Entrance duration={280} style={{ height: layout.askHeight }}>
              <AppText maxFontSizeMultiplier={1.5} numberOfLines={1} style={styles.hintText}>
                {texts.ask}
              </AppText>
            </Entrance>
            <GradeButtons layout={layout} onGrade={demo.choose} />
          </Animated.View>
        ) : null}
        {hasFile ? <DemoFile {...scene} isWaiting={isWaiting} /> : null}
      </View>
      {hasZone ? (
        // It keeps its room until the card comes, so that nothing moves under a file in flight.
        <AppText aria-hidden={!isWaiting} style={[styles.honest, !isWaiting && styles.unseen]}>
          {isCompanionAvailable() ? texts.honest : texts.honestUnavailable}
        </AppText>
      ) : null}
      <Announcement text={announcementOf(state)} />
    </View>
  );
}

/**
 * Gives null for stages that have nothing to say, such as waiting and card. A landed card without
 * a grade is silent as well.
 */
function announcementOf({ stage, grade }: CardDemoState): string | null {
  if (stage === "reading") return texts.readingLabel;
  if (stage === "ready") return `${texts.ready}. ${texts.made}`;
  return stage === "landed" && grade ? texts.returns[grade] : null;
}

interface HintProps {
  layout: CardDemoLayout;
  visible: boolean;
  text: string;
  icon: string;
}

/** The line under the card. */
function Hint({ layout, visible, text, icon }: HintProps) {
  // The same top and height as the question above the grade buttons, so that line takes the hint's
  // place without a shift. Both hints share this spot too; their conditions belong to different
  // stages and do not hold together.
  const place = { height: layout.askHeight, top: layout.controlTop };
  return (
    <Fade inMs={280} outMs={120} style={[styles.hint, place]} visible={visible}>
      <Icon color={colors.gold} size={16} source={icon} />
      <AppText maxFontSizeMultiplier={1.5} numberOfLines={1} style={styles.hintText}>
        {text}
      </AppText>
    </Fade>
  );
}

/**
 * unseen hides by opacity, which keeps the text's height in the column.
 */
const styles = StyleSheet.create({
  column: { alignItems: "center" },
  hint: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: 6,
    justifyContent: "center",
    left: 0,
    position: "absolute",
    right: 0,
  },
  hintText: {
    ...sceneTextGlow(),
    color: colors.inkSoft,
    flexShrink: 1,
    fontFamily: fontFamilies.medium,
    fontSize: 14,
    lineHeight: 20,
    textAlign: "center",
  },
  grading: { gap: space.xs, left: 0, position: "absolute", right: 0 },
  unseen: { opacity: 0 },
  honest: {
    ...sceneTextGlow(),
    color: colors.inkQuiet,
    fontSize: 13,
    lineHeight: 20,
    marginTop: space.xs,
    textAlign: "center",
  },
});
