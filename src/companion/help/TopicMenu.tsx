/*
 * Lays a dialog with one row per topic over the page, in a portal. It keeps no choice of its own:
 * a row reports its cue, while the backdrop, the close button and the back action all end in
 * `onClose`. The caller decides whether the menu is drawn at all.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useCanSound } from "@/companion/voice/canSound";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { DoubleTapGuard, useDoubleTapGuard } from "@/core/kit/DoubleTapGuard";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { AppText } from "@/core/look/AppText";
import { companionSpeechColors } from "@/core/look/colorSets";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { helpClip } from "./helpClip";
import type { WylaHelpCue } from "./helpCues";

const texts = appStrings.wylaHelp;

/**
 * `onChoose` doesn't close the menu from here. In `ActiveHelp` the explanation replaces what is
 * shown, and the menu goes with it.
 */
interface Props {
  cues: readonly WylaHelpCue[];
  isMuted: boolean;
  onChoose(cue: WylaHelpCue): void;
  onClose(): void;
}

/** For a place where he has more than one thing to explain. */
export function TopicMenu({ cues, isMuted, onChoose, onClose }: Props) {
  const { surface, border, ink } = companionSpeechColors(useTheme().dark);
  const insets = useSafeAreaInsets();
  // The larger of the two bottom insets is used, not their sum: with 34 and 80 the panel sits 80
  // plus `space.sm` above the edge.
  const place = {
    bottom: Math.max(insets.bottom, useTabContentInset()) + space.sm,
    left: insets.left + space.md,
    right: insets.right + space.md,
  };
  // While this is true the guard is drawn last and so lies above the backdrop and the rows. Placed
  // earlier it would be beneath them and catch no tap.
  const isGuarded = useDoubleTapGuard(true);
  useBackAction(true, onClose);
  return (
    <AppPortal>
      <Pressable
        aria-label={appStrings.common.close}
        onPress={onClose}
        role="button"
        style={StyleSheet.absoluteFill}
      />
      <View style={[styles.place, place]}>
        <View
          aria-modal
          role="dialog"
          style={[styles.panel, { backgroundColor: surface, borderColor: border }]}
        >
          <View style={styles.header}>
            <AppText role="heading" style={[styles.words, { color: ink }]} variant="titleMedium">
              {texts.chooseTopic}
            </AppText>
            <IconButton
              accessibilityLabel={appStrings.common.close}
              icon="close"
              iconColor={ink}
              onPress={onClose}
              size={18}
            />
          </View>
          {cues.map((cue, index) => (
            <TopicRow
              cue={cue}
              hasLine={index > 0}
              isMuted={isMuted}
              key={cue}
              onPress={() => onChoose(cue)}
            />
          ))}
        </View>
      </View>
      {isGuarded ? <DoubleTapGuard /> : null}
    </AppPortal>
  );
}

/**
 * The icon tells beforehand whether a tap will speak or show text.
 */
function TopicRow(props: { cue: WylaHelpCue; hasLine: boolean; isMuted: boolean; onPress(): void }) {
  const { dark, colors } = useTheme();
  const { border, ink } = companionSpeechColors(dark);
  // The hook must stay on the left of `&&`. After `!props.isMuted` it would be skipped while
  // muted, and React needs the same hooks in each render.
  const isSpoken = useCanSound(helpClip(props.cue)) && !props.isMuted;
  return (
    <Pressable
      onPress={props.onPress}
      role="button"
      style={({ pressed }) => [
        styles.row,
        props.hasLine && { borderTopColor: border, borderTopWidth: StyleSheet.hairlineWidth },
        pressed && { backgroundColor: `${colors.primary}14` },
      ]}
    >
      <Icon color={colors.primary} size={22} source={isSpoken ? "play-circle-outline" : "text-box-outline"} />
      <AppText style={[styles.words, { color: ink }]} variant="bodyLarge">
        {texts.topics[props.cue]}
      </AppText>
    </Pressable>
  );
}

/**
 * `box-none` lets a touch beside the panel through to the backdrop, which closes the menu. In a
 * left-to-right layout `row-reverse` puts the first child, the title or the icon, on the right.
 * `flex: 1` gives the words the width that is left.
 */
const styles = StyleSheet.create({
  place: { alignItems: "center", pointerEvents: "box-none", position: "absolute" },
  panel: {
    borderRadius: radius.card,
    borderWidth: 1,
    boxShadow: "0 8px 28px rgba(12,32,24,0.2)",
    maxWidth: 400,
    overflow: "hidden",
    width: "100%",
  },
  header: {
    alignItems: "center",
    flexDirection: "row-reverse",
    paddingRight: space.lg,
    paddingTop: space.xxs,
  },
  row: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: 52,
    paddingHorizontal: space.lg,
  },
  words: { flex: 1 },
});
