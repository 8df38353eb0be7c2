import { Animated, StyleSheet, View } from "react-native";
import { IconButton, ThemeProvider, useTheme } from "react-native-paper";
import { SmartWylaFocusButton } from "@/chat/entry/SmartWylaFocusButton";
import { isletStandY } from "@/core/background/islet";
import { capsuleSurfaceColors } from "@/core/look/colorSets";
import { companionAtmospherePalette } from "@/core/look/companionAtmospherePalette";
import { darkPaperTheme } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { canExtendFocus } from "@/home/session/canExtendFocus";
import { useChatTakesSlot } from "@/home/session/useChatTakesSlot";
import { useHome } from "@/home/session/useHome";
import { useWindowSize } from "@/platform/window";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";
import { ControlSheetHandle } from "./ControlSheetHandle";
import { RoundButton } from "./RoundButton";

const BUTTON_SIZE = 48;
const PADDING = 8;
/** The handle may come this near to Wyla's feet. */
const FEET_ROOM = 12;
/** The bar with the window's margins, and the handle's place beside it. */
const WIDTHS = { bar: 328, handle: 124 };
export const FOCUS_TOOLBAR_HEIGHT = BUTTON_SIZE + 2 * (PADDING + StyleSheet.hairlineWidth);

interface ToolbarButton {
  icon: string;
  label: string;
  hint?: string;
  onPress: () => void;
}

interface Props {
  hasCompanion: boolean;
  /** Its upper edge in the window, once that is measured. */
  top?: number;
  onOpenSheet: () => void;
}

/** The session's controls over the quiet scene; hidden, they take no touches. */
export function FocusToolbar({ hasCompanion, top = Infinity, onOpenSheet }: Props) {
  const { quiet, control, potScene } = useHome();
  const size = useWindowSize();
  const feet = isletStandY(size);
  // Where it fits beside the bar, the handle leaves the islet free.
  const flank = { width: WIDTHS.handle * Math.max(1, size.fontScale) };
  const isRow = size.width >= WIDTHS.bar + 2 * flank.width;
  const hasWyla = useSignal(potScene.picture, (picture) => picture !== null);
  // On a short phone the handle's place is his.
  const stepsAside = hasWyla && !hasCompanion && feet > top + FEET_ROOM;
  const theme = useTheme();
  const { colors, dark } = theme;
  const before = useSideButton();
  const after = useExtensionButton();
  const showsChat = useChatTakesSlot();
  const openPanel = useAmbientAudio((audio) => audio.openPanel);
  const activeCount = useAmbientAudio((audio) => audio.activeCount);
  const isMuted = useAmbientAudio((audio) => audio.isMuted);
  const { focusMode } = appStrings.vererazu.home;
  const capsule = capsuleSurfaceColors[dark ? "dark" : "light"];
  const palette = companionAtmospherePalette;
  const look = hasCompanion
    ? { surface: palette.glass, border: palette.border, ink: palette.onSurfaceVariant }
    : { surface: capsule.surface, border: capsule.border, ink: capsule.ink };
  const isHidden = !quiet.showsControls;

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
  const drawSide = (button: ToolbarButton | null) => (button ? draw(button) : <View style={styles.button} />);
  const fade = { opacity: quiet.controls, pointerEvents: isHidden ? "none" : "auto" } as const;
  return (
    <View
      aria-hidden={isHidden}
      importantForAccessibility={isHidden ? "no-hide-descendants" : "auto"}
      style={[styles.column, isRow && styles.row]}
    >
      <Animated.View style={[fade, isRow ? [styles.flank, flank] : stepsAside && styles.aside]}>
        <ThemeProvider theme={hasCompanion ? darkPaperTheme : theme}>
          <ControlSheetHandle isOverScene onOpen={onOpenSheet} />
        </ThemeProvider>
      </Animated.View>
      <Animated.View style={[styles.bar, fade, { backgroundColor: look.surface, borderColor: look.border }]}>
        {draw({
          icon: activeCount > 0 && isMuted ? "headphones-off" : "headphones",
          label: activeCount > 0 ? focusMode.manageSound : focusMode.chooseSound,
          onPress: openPanel,
        })}
        {drawSide(before)}
        <RoundButton colors={hasCompanion ? palette : colors} size={BUTTON_SIZE} />
        {showsChat ? <SmartWylaFocusButton color={look.ink} style={styles.button} /> : drawSide(after)}
        {draw({ icon: "stop-circle-outline", label: focusMode.endSession, onPress: control.requestEnd })}
      </Animated.View>
      {isRow ? <View style={[styles.counterweight, flank]} /> : null}
    </View>
  );
}

/** On to the next phase, as far as the timer allows it. */
function useSideButton(): ToolbarButton | null {
  const { timer, control, isOpenTimer } = useHome();
  const { home, phases } = appStrings.vererazu;
  const { phase, status, reopenedFocusRound } = timer;
  if (status === "idle") return null;
  if (isOpenTimer) {
    const { takeBreak, takeBreakHint, returnToFocus } = home.sessionActions;
    return phase === "focus"
      ? { icon: "coffee-outline", label: takeBreak, hint: takeBreakHint, onPress: control.askForBreak }
      : { icon: "skip-next", label: returnToFocus, onPress: control.skip };
  }
  if (reopenedFocusRound) return null;
  const names = {
    focus: phases.focusSession,
    shortBreak: phases.shortBreakDefinite,
    longBreak: phases.longBreakDefinite,
  };
  return { icon: "skip-next", label: home.skipPhase(names[phase]), onPress: control.skip };
}

function useExtensionButton(): ToolbarButton | null {
  const { timer, control } = useHome();
  const { finishExtension, extendFocusRound } = appStrings.vererazu.home;
  if (!canExtendFocus(timer)) return null;
  if (timer.phase === "focus" && timer.reopenedFocusRound) {
    return { icon: "coffee-outline", label: finishExtension, onPress: control.finishExtension };
  }
  return { icon: "plus", label: extendFocusRound, onPress: control.askForExtension };
}

const styles = StyleSheet.create({
  // Beside the handle, taps are the islet's.
  column: { alignItems: "center", gap: 8, pointerEvents: "box-none" },
  row: { flexDirection: "row" },
  flank: { alignItems: "flex-end" },
  counterweight: { pointerEvents: "none" },
  aside: { alignSelf: "flex-start" },
  bar: {
    alignItems: "center",
    alignSelf: "center",
    borderRadius: 33,
    borderWidth: StyleSheet.hairlineWidth,
    flexDirection: "row-reverse",
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: PADDING,
  },
  button: { height: BUTTON_SIZE, margin: 0, width: BUTTON_SIZE },
});
