/*
 * Lays the companion's head, name and status over the thread, with the credit on the left and the
 * close button and menu on the right. A gradient in the colour of the background covers the lines
 * that scroll beneath and lets them fade out at its lower edge. The heights are worked out from
 * the constants and exported, so that other views can keep clear of the header.
 */
import { LinearGradient } from "expo-linear-gradient";
import type { ReactNode } from "react";
import { Pressable, StyleSheet, Text, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { chatTones } from "./chatTones";
import { fadeColors } from "./fadeColors";
import { WylaHead, type WylaHeadState } from "./WylaHead";

/**
 * The head, the gap and the name line make 60, and space.xs above them completes the header's
 * height. The styles use the same constants, so a change here moves the layout and the exported
 * height together.
 */
const HEAD = 40;
const NAME_GAP = 2;
const NAME_LINE = 18;
/**
 * Smaller than a touch target; hitSlop on the close button adds half the difference on each side,
 * 5 with a target of 48.
 */
const BUTTON = 38;

/** The solid band, and the fade below it through which the thread shows. */
export const WYLA_CHAT_HEADER_HEIGHT = space.xs + HEAD + NAME_GAP + NAME_LINE;
export const WYLA_CHAT_HEADER_FADE = space.lg;
/**
 * Shares of the whole overlay, the band and the fade together, so changing either height moves
 * these stops against the content. The gradient needs one colour for each stop, so fadeColors must
 * return four.
 */
const FADE_STOPS = [0, 17 / 22, 19 / 22, 1] as const;

const { header: texts, faces } = appStrings.smartWyla.chat;

interface Props {
  state: WylaHeadState;
  status?: string | null;
  /** Only then is the status shown and announced. */
  statusLive?: boolean;
  /**
   * Placed absolutely, so its width does not push the head and the name off centre.
   */
  credit?: ReactNode;
  /** It gets a round frame. */
  menu?: ReactNode;
  onClose: () => void;
  /** A talk that is only collapsed goes on. */
  closeKind?: "close" | "collapse";
  /**
   * If left out, it follows `closeKind`: "collapse" takes texts.collapse, and with neither given
   * it is texts.close.
   */
  closeLabel?: string;
  /** The colour of what lies under the header. */
  background: string;
}

/** Floats over the top of the thread, and takes touches only on its controls. */
export function WylaChatHeader({
  state,
  status,
  statusLive = false,
  credit,
  menu,
  onClose,
  closeKind = "close",
  closeLabel = texts[closeKind],
  background,
}: Props) {
  const theme = useTheme();
  const { colors } = theme;
  const tones = chatTones(theme);
  // Shared by the close button and the menu so that they look alike. Around the menu it is a plain
  // View: the menu must bring its own press handling, and its content is clipped to the circle.
  const frame = [styles.frame, { backgroundColor: tones.raised, borderColor: colors.outlineVariant }];
  return (
    <View style={styles.overlay}>
      <LinearGradient colors={fadeColors(background)} locations={FADE_STOPS} style={styles.fade} />
      <View style={styles.middle}>
        <View accessible aria-label={faces[state]} role="img">
          <WylaHead size={HEAD} state={state} />
        </View>
        <View style={styles.namePill}>
          <AppText
            aria-live={statusLive ? "polite" : undefined}
            maxFontSizeMultiplier={1.2}
            numberOfLines={1}
            role="heading"
            style={[styles.line, { color: colors.onSurfaceVariant }]}
          >
            <Text style={[styles.name, { color: colors.onSurface }]}>{texts.name}</Text>
            {statusLive && status ? texts.separator + status : null}
          </AppText>
        </View>
      </View>
      {credit ? <View style={styles.credit}>{credit}</View> : null}
      <View style={styles.buttons}>
        <Pressable
          aria-label={closeLabel}
          hitSlop={(touchTarget - BUTTON) / 2}
          onPress={() => onClose()}
          role="button"
          style={({ pressed }) => [frame, pressed && { backgroundColor: tones.pressed }]}
        >
          <Icon
            color={colors.onSurface}
            size={20}
            source={closeKind === "collapse" ? "chevron-down" : "close"}
          />
        </Pressable>
        {menu ? <View style={frame}>{menu}</View> : null}
      </View>
    </View>
  );
}

/**
 * The overlay covers the top of the thread, so it and the middle column are "box-none" and the
 * fade is "none"; otherwise they would catch the touches meant for the lines beneath. The name's
 * 62 per cent limit leaves room at the sides for the credit and the buttons, which are out of the
 * flow and would not push it aside.
 */
const styles = StyleSheet.create({
  overlay: {
    height: WYLA_CHAT_HEADER_HEIGHT + WYLA_CHAT_HEADER_FADE,
    left: 0,
    pointerEvents: "box-none",
    position: "absolute",
    right: 0,
    top: 0,
    zIndex: 1,
  },
  fade: { inset: 0, pointerEvents: "none", position: "absolute" },
  middle: { alignItems: "center", gap: NAME_GAP, paddingTop: space.xs, pointerEvents: "box-none" },
  namePill: { height: NAME_LINE, justifyContent: "center", maxWidth: "62%", paddingHorizontal: space.sm },
  line: { ...typeRoles.body, fontSize: 12, lineHeight: 16, textAlign: "center" },
  name: { ...typeRoles.label, letterSpacing: 0.2 },
  credit: { left: space.sm, position: "absolute", top: space.sm },
  buttons: { flexDirection: "row", gap: space.xs, position: "absolute", right: space.sm, top: 9 },
  frame: {
    alignItems: "center",
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
    height: BUTTON,
    justifyContent: "center",
    overflow: "hidden",
    width: BUTTON,
  },
});
