/*
 * Draws one mood as a picture card with its texts, its media status and, where files are stored, a
 * button to remove them. The media state and the pending flag go through `moodStatus`, whose
 * result feeds the corner note, the progress bar and the spoken label alike. The card decides
 * nothing itself: choosing and removing are passed up to the owner. Its only state is whether it
 * is being pressed, which drives a slight shrinking.
 */
import { Image } from "expo-image";
import { LinearGradient } from "expo-linear-gradient";
import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, IconButton } from "react-native-paper";
import Animated, { Easing, useAnimatedStyle, withTiming } from "react-native-reanimated";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, motion, radius, space } from "@/core/look/theme";
import { useHasLargeText } from "@/core/look/useHasLargeText";
import { appStrings } from "@/core/texts/appStrings";
import { nightRoomColors as night } from "@/readiness/look/exerciseColors";
import { moodStatus } from "./moodStatus";
import { overPicture, QUICK_MOOD_CARDS, shade } from "./quickLook";
import type { QuickMood } from "./quickMoodPlans";
import type { QuickMoodMedia } from "./useQuickMoodMedia";

const texts = appStrings.mentalExercises.quick;
const EASE_OUT = Easing.out(Easing.quad);

interface Props {
  mood: QuickMood;
  media: QuickMoodMedia;
  last: boolean;
  /**
   * Also hides the remove button, so the files of a mood that waits to start cannot be removed
   * from its card.
   */
  pending: boolean;
  onPress(): void;
  onRemove(): void;
}

export function MoodCard({ mood, media, last, pending, onPress, onRemove }: Props) {
  const { title, hint } = texts.moods[mood];
  const { picture, icon } = QUICK_MOOD_CARDS[mood];
  // Can be empty, and then the corner note and the progress bar are left out. The label drops
  // empty parts too: a card without a status that was not the last choice is read as "title.
  // hint".
  const status = moodStatus(media, pending);
  const [isPressed, setPressed] = useState(false);
  // `undefined` lifts the limit, so large text wraps instead of being cut. The card can grow with
  // it, as its 120 is only a minimum height.
  const hintLines = useHasLargeText() ? undefined : 1;
  // A card 350 wide is drawn 343 wide while pressed. A transform leaves the layout alone, so the
  // cards around it do not move.
  const press = useAnimatedStyle(() => ({
    transform: [{ scale: withTiming(isPressed ? 0.98 : 1, { duration: motion.quick, easing: EASE_OUT }) }],
  }));
  // The remove button stands beside the `Pressable` and not inside it, so its tap does not also
  // choose the mood; it still shrinks with the card, as both are in the animated view. It needs
  // media that is ready, a size that is neither missing nor 0, and no pending start. The gradient
  // is clear over the left 22% and darkens towards the right, where the texts stand.
  return (
    <Animated.View style={press}>
      <Pressable
        aria-busy={status?.isBusy ?? false}
        aria-label={[last && texts.lastChoice, title, hint, status?.spoken].filter(Boolean).join(". ")}
        onPress={onPress}
        onPressIn={() => setPressed(true)}
        onPressOut={() => setPressed(false)}
        role="button"
        style={[styles.card, last && styles.last, pending && styles.pending]}
      >
        {/* Wider than the card, so that the picture's light stands beside the text. */}
        <Image
          contentFit="cover"
          contentPosition={{ top: "46%", left: "50%" }}
          source={picture}
          style={styles.picture}
        />
        <LinearGradient
          colors={[shade(0), shade(0.5), shade(0.8)]}
          end={{ x: 1, y: 0 }}
          locations={[0.22, 0.48, 1]}
          start={{ x: 0, y: 0 }}
          style={StyleSheet.absoluteFill}
        />
        {status?.isBusy ? <Progress share={media.progress} /> : null}
        <View style={styles.badge}>
          <Icon color={night.mist} size={22} source={icon} />
        </View>
        <View style={styles.texts}>
          {last ? <Note icon="history" iconSize={14} text={texts.lastChoice} /> : null}
          <AppText numberOfLines={1} style={styles.title} variant="titleLarge">
            {title}
          </AppText>
          <AppText numberOfLines={hintLines} style={styles.hint} variant="bodyMedium">
            {hint}
          </AppText>
        </View>
        {status ? (
          <View style={styles.corner}>
            <Note icon={status.icon} iconSize={16} text={status.short} />
          </View>
        ) : null}
      </Pressable>
      {media.ready && media.storedBytes && !pending ? (
        <View style={styles.remove}>
          <IconButton
            accessibilityLabel={texts.remove.label(title)}
            containerColor={shade(0.55)}
            icon="trash-can-outline"
            iconColor={night.mist}
            onPress={onRemove}
            size={18}
          />
        </View>
      ) : null}
    </Animated.View>
  );
}

/**
 * Icon and text are each optional, so a status can show either one alone.
 */
function Note({ icon, iconSize, text }: { icon?: string; iconSize: number; text?: string }) {
  return (
    <View style={styles.note}>
      {icon ? <Icon color={night.mist} size={iconSize} source={icon} /> : null}
      {text ? (
        <AppText maxFontSizeMultiplier={1.2} style={styles.noteText} variant="labelMedium">
          {text}
        </AppText>
      ) : null}
    </View>
  );
}

/**
 * Scales a bar of full width instead of changing its width, which spares a layout at each step of
 * progress. Its origin is the right edge: a share of 0.25 fills the rightmost quarter, and the bar
 * grows to the left.
 */
function Progress({ share }: { share: number }) {
  const fill = useAnimatedStyle(() => ({
    transform: [{ scaleX: withTiming(share, { duration: 250, easing: EASE_OUT }) }],
  }));
  return (
    <View style={styles.track}>
      <Animated.View style={[styles.fill, fill]} />
    </View>
  );
}

/**
 * On a card 300 wide, `left: "-56%"` starts the picture 168 outside and makes it 468 wide;
 * `overflow: "hidden"` cuts off the rest. The `remove` strip spans the card's full height to
 * centre its button, and `box-none` lets taps that miss the button through to the card.
 */
const styles = StyleSheet.create({
  card: {
    alignItems: "center",
    backgroundColor: night.top,
    borderColor: night.border,
    borderRadius: radius.card,
    borderWidth: StyleSheet.hairlineWidth,
    flexDirection: "row-reverse",
    gap: space.sm,
    minHeight: 120,
    overflow: "hidden",
  },
  last: { borderColor: "rgba(230,222,200,0.5)", borderWidth: 1 },
  pending: { borderColor: night.mist, borderWidth: 1.5 },
  picture: { bottom: 0, left: "-56%", position: "absolute", right: 0, top: 0 },
  badge: {
    alignItems: "center",
    backgroundColor: "rgba(230,222,200,0.14)",
    borderRadius: 22,
    height: 44,
    justifyContent: "center",
    marginRight: space.md,
    width: 44,
  },
  texts: { flex: 1 },
  title: { color: night.text, fontFamily: fontFamilies.bold },
  hint: { ...overPicture, color: night.text },
  note: { alignItems: "center", flexDirection: "row-reverse", gap: space.xxs },
  noteText: { color: night.mist },
  corner: {
    backgroundColor: shade(0.6),
    borderRadius: radius.pill,
    left: space.xs,
    paddingHorizontal: space.xs,
    paddingVertical: 2,
    position: "absolute",
    top: space.xs,
  },
  remove: {
    bottom: 0,
    justifyContent: "center",
    left: space.xxs,
    pointerEvents: "box-none",
    position: "absolute",
    top: 0,
  },
  track: {
    backgroundColor: "rgba(230,222,200,0.18)",
    bottom: 0,
    height: 3,
    left: 0,
    pointerEvents: "none",
    position: "absolute",
    right: 0,
  },
  fill: { backgroundColor: night.mist, flex: 1, transformOrigin: "right" },
});
