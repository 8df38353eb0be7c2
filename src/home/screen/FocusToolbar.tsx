/*
 * Draws the row of session controls over the quiet scene: the sheet's handle as a disc, and beside
 * it a bar with five slots. Sound, the round button and the end of the session have fixed slots;
 * the other two are filled by hooks that read the timer and return null when they have nothing to
 * offer. The shared quiet state fades the row and decides whether it can be used, and the window's
 * width decides how it is laid out.
 */
import type { Ref } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { IconButton, ThemeProvider, useTheme } from "react-native-paper";
import { SmartWylaFocusButton } from "@/chat/entry/SmartWylaFocusButton";
import { capsuleSurfaceColors } from "@/core/look/colorSets";
import { companionAtmospherePalette, companionAtmosphereTheme } from "@/core/look/companionAtmospherePalette";
import { appStrings } from "@/core/texts/appStrings";
import { canExtendFocus } from "@/home/session/canExtendFocus";
import { useChatTakesSlot } from "@/home/session/useChatTakesSlot";
import { useHome } from "@/home/session/useHome";
import { hiddenInPlace } from "@/platform/view/viewStyles";
import { useWindowSize } from "@/platform/view/window";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";
import { ControlSheetHandle } from "./ControlSheetHandle";
import { RoundButton } from "./RoundButton";

const BUTTON_SIZE = 48;
/** Slim, so that the islet's front stones stay in sight on a small phone. */
const PADDING = 3;
const GAP = 8;
/**
 * 48 + 2 × 3 = 54, and two hairlines. The disc beside the bar takes the same height, so changing
 * the button size or the padding changes both.
 */
export const FOCUS_TOOLBAR_HEIGHT = BUTTON_SIZE + 2 * (PADDING + StyleSheet.hairlineWidth);
/**
 * 5 × 48 + 4 × 8 + 2 × 3 = 278. All five slots count, also when one is empty.
 */
const BAR_WIDTH = 5 * BUTTON_SIZE + 4 * GAP + 2 * PADDING;
/**
 * The disc and the gap next to it, a little over 62.
 */
const SIDE_WIDTH = FOCUS_TOOLBAR_HEIGHT + GAP;

interface ToolbarButton {
  icon: string;
  label: string;
  hint?: string;
  onPress: () => void;
}

interface Props {
  hasCompanion: boolean;
  onOpenSheet: () => void;
  roundButton: Ref<View>;
}

/** The session's controls over the quiet scene; hidden, they take no touches. */
export function FocusToolbar({ hasCompanion, onOpenSheet, roundButton }: Props) {
  const { quiet, control } = useHome();
  const room = useWindowSize().width - 2 * GAP;
  // To stand in the middle, the bar needs the disc's width free on its other side too: 278 + 2 ×
  // 62, so the window must be a little over 418 wide. At 390 the row takes 374, and the bar fills
  // what the disc leaves.
  const isWide = room >= BAR_WIDTH + 2 * SIDE_WIDTH;
  const theme = useTheme();
  const { colors, dark } = theme;
  const before = useSideButton();
  const after = useExtensionButton();
  // The chat button and the extension share one slot, and the chat wins. The extension's hook runs
  // all the same, since hooks must be called at each render.
  const showsChat = useChatTakesSlot();
  const openPanel = useAmbientAudio((audio) => audio.openPanel);
  const activeCount = useAmbientAudio((audio) => audio.activeCount);
  const isMuted = useAmbientAudio((audio) => audio.isMuted);
  const { focusMode } = appStrings.vererazu.home;
  const capsule = capsuleSurfaceColors[dark ? "dark" : "light"];
  const palette = companionAtmospherePalette;
  // With the companion on the scene the colours come from one fixed palette, in the light theme as
  // in the dark one.
  const look = hasCompanion
    ? { surface: palette.glass, border: palette.border, ink: palette.onSurfaceVariant }
    : { surface: capsule.surface, border: capsule.border, ink: capsule.ink };
  // Touches and screen readers are shut out as soon as the controls should not show, without
  // waiting for the opacity to run down. The separate areControlsGone flag adds hiddenInPlace.
  const isHidden = !quiet.showsControls;

  // The icon is also the key, so a slot whose icon changes gets a new button instead of the old
  // one updated.
  const draw = ({ icon, label, hint, onPress }: ToolbarButton) => (
    <IconButton
      accessibilityHint={hint}
      accessibilityLabel={label}
      icon={icon}
      iconColor={look.ink}
      key={icon}
      onPress={onPress}
      size={24}
      style={styles.button}
    />
  );
  // An empty slot keeps its 48 by 48, so the round button stays in the middle of the bar.
  const drawSide = (button: ToolbarButton | null) => (button ? draw(button) : <View style={styles.button} />);
  return (
    <Animated.View
      aria-hidden={isHidden}
      importantForAccessibility={isHidden ? "no-hide-descendants" : "auto"}
      style={[
        styles.row,
        quiet.areControlsGone && hiddenInPlace,
        {
          opacity: quiet.controls,
          pointerEvents: isHidden ? "none" : "auto",
          // One row leaves the islet free. Where there is room, the bar stands in the middle.
          paddingRight: isWide ? SIDE_WIDTH : 0,
          width: isWide ? BAR_WIDTH + 2 * SIDE_WIDTH : room,
        },
      ]}
    >
      <ThemeProvider theme={hasCompanion ? companionAtmosphereTheme : theme}>
        <ControlSheetHandle discSize={FOCUS_TOOLBAR_HEIGHT} onOpen={onOpenSheet} />
      </ThemeProvider>
      <View style={[styles.bar, { backgroundColor: look.surface, borderColor: look.border }]}>
        {draw({
          icon: activeCount > 0 && isMuted ? "headphones-off" : "headphones",
          label: activeCount > 0 ? focusMode.manageSound : focusMode.chooseSound,
          onPress: openPanel,
        })}
        {drawSide(before)}
        <RoundButton colors={hasCompanion ? palette : colors} ref={roundButton} size={BUTTON_SIZE} />
        {showsChat ? <SmartWylaFocusButton color={look.ink} style={styles.button} /> : drawSide(after)}
        {draw({ icon: "stop-circle-outline", label: focusMode.endSession, onPress: control.requestEnd })}
      </View>
    </Animated.View>
  );
}

/** On to the next phase, as far as the timer allows it. */
function useSideButton(): ToolbarButton | null {
  const { timer, control, isOpenTimer } = useHome();
  const { home, phases } = appStrings.vererazu;
  const { phase, status, reopenedFocusRound } = timer;
  if (status === "idle") return null;
  // An open timer has its own pair of steps: from focus it asks for a break, and from any other
  // phase skip leads back to focus.
  if (isOpenTimer) {
    const { takeBreak, takeBreakHint, returnToFocus } = home.sessionActions;
    return phase === "focus"
      ? { icon: "coffee-outline", label: takeBreak, hint: takeBreakHint, onPress: control.askForBreak }
      : { icon: "skip-next", label: returnToFocus, onPress: control.skip };
  }
  // The way out of a reopened round is the finish button of useExtensionButton, in the other slot,
  // as far as canExtendFocus allows it.
  if (reopenedFocusRound) return null;
  const names = {
    focus: phases.focusSession,
    shortBreak: phases.shortBreakDefinite,
    longBreak: phases.longBreakDefinite,
  };
  // The label names the phase that is being left, not the one that follows.
  return { icon: "skip-next", label: home.skipPhase(names[phase]), onPress: control.skip };
}

function useExtensionButton(): ToolbarButton | null {
  const { timer, control } = useHome();
  const { finishExtension, extendFocusRound } = appStrings.vererazu.home;
  if (!canExtendFocus(timer)) return null;
  // The slot turns round here: in a reopened focus round it ends the extension, otherwise it asks
  // for one. canExtendFocus has to hold for both.
  if (timer.phase === "focus" && timer.reopenedFocusRound) {
    return { icon: "coffee-outline", label: finishExtension, onPress: control.finishExtension };
  }
  return { icon: "plus", label: extendFocusRound, onPress: control.askForExtension };
}

/**
 * The bar runs in reverse, so sound, which is drawn first, stands at the right end and the
 * session's end at the left.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row", gap: GAP },
  bar: {
    borderRadius: FOCUS_TOOLBAR_HEIGHT / 2,
    borderWidth: StyleSheet.hairlineWidth,
    flex: 1,
    flexDirection: "row-reverse",
    justifyContent: "space-between",
    padding: PADDING,
  },
  button: { height: BUTTON_SIZE, margin: 0, width: BUTTON_SIZE },
});
