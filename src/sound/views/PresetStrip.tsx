/*
 * Shows the presets whose sounds are all at hand as a horizontal strip of cards that reads from
 * right to left. PresetStrip reverses the list and scrolls to a computed start, then gives each
 * card its state from the mixer and the recitation policy. A press goes back to the mixer, whose
 * new state marks the active or loading card.
 */
import { useLayoutEffect, useRef } from "react";
import { Pressable, ScrollView, StyleSheet, View } from "react-native";
import { ActivityIndicator, Icon, useTheme } from "react-native-paper";
import { useSingleTap } from "@/core/kit/useSingleTap";
import { AppText } from "@/core/look/AppText";
import { radius, space, typeRoles } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { AmbientSound } from "@/sound/library/ambientSounds";
import { type SoundPreset, soundPresets } from "@/sound/library/soundPresets";
import type { AmbientMixer } from "@/sound/mixer/ambientMixer";
import { canMixWithRecitation } from "@/sound/session/recitationPolicy";
import { GAP, getPresetStripStartOffset } from "./sheetLayout";
import { useRecitationPolicy } from "./useRecitationPolicy";

/**
 * The strip's width and the card's width come from outside, because the start offset is calculated
 * from them before anything is measured.
 */
interface Props {
  mixer: AmbientMixer;
  sounds: readonly AmbientSound[];
  cardWidth: number;
  width: number;
}

/** The ready mixes that can be made of `sounds`; the first one stands at the right. */
export function PresetStrip({ mixer, sounds, cardWidth, width }: Props) {
  // A preset is left out as soon as one of its sounds is missing. Of presets A, B and C, with a
  // sound of B missing, C and A remain, and A stands last, at the right end. The reversal makes a
  // new array, so the shared soundPresets keeps its order.
  const fromLeft = soundPresets
    .filter(({ soundIds }) => soundIds.every((id) => sounds.some((sound) => sound.id === id)))
    .toReversed();
  const activePresetId = useSignal(mixer.state, (state) => state.activePresetId);
  // An array, since several presets may be loading at once; each card looks up its own id in it.
  const loadingPresetIds = useSignal(mixer.state, (state) => state.loadingPresetIds);
  const policy = useRecitationPolicy();
  const strip = useRef<ScrollView>(null);
  // The offset follows from the number of cards, their width, the gap and the visible width. The
  // effect below depends on this number and not on the object, which is new in each render;
  // otherwise any change in the mixer would scroll the strip back under the user's finger.
  const start = { x: getPresetStripStartOffset(fromLeft.length, cardWidth, GAP, width), y: 0 };
  // A browser does not know the list's first offset.
  useLayoutEffect(() => strip.current?.scrollTo({ x: start.x, animated: false }), [start.x]);
  // A preset counts as mixable only if the policy admits each of its sounds, so a single refused
  // one makes the card faint.
  return (
    <ScrollView
      ref={strip}
      horizontal
      contentOffset={start}
      contentContainerStyle={styles.strip}
      showsHorizontalScrollIndicator={false}
    >
      {fromLeft.map((preset) => (
        <PresetCard
          key={preset.id}
          preset={preset}
          isActive={preset.id === activePresetId}
          isMixable={preset.soundIds.every((id) => canMixWithRecitation(id, policy))}
          isLoading={loadingPresetIds.includes(preset.id)}
          width={cardWidth}
          onPress={() => void mixer.pressPreset(preset.id)}
        />
      ))}
    </ScrollView>
  );
}

interface CardProps {
  preset: SoundPreset;
  isActive: boolean;
  isMixable: boolean;
  isLoading: boolean;
  width: number;
  onPress: () => void;
}

/**
 * A loading card is disabled, while one that cannot be mixed is merely faint: its press still
 * reaches the mixer, which can then answer it.
 */
function PresetCard({ preset, isActive, isMixable, isLoading, width, onPress }: CardProps) {
  const { colors } = useTheme();
  // A second press would take away the notice that leads back to the mix before.
  const once = useSingleTap();
  const { quranIncompatible, downloading } = appStrings.ambientAudio;
  // The recitation's objection wins over a running download when both hold. With neither, null is
  // filtered out of the label, which is then the preset's own text without a trailing space.
  const status = !isMixable ? quranIncompatible : isLoading ? downloading : null;
  const ink = isActive ? colors.onPrimaryContainer : colors.onSurface;
  // The suffix 08 is an opacity in hex, 8 of 255 or about 3 percent. Both variants set a border
  // colour, so the card's size does not change when it becomes active.
  const card = isActive
    ? { backgroundColor: colors.primaryContainer, borderColor: colors.primary }
    : { backgroundColor: `${colors.primary}08`, borderColor: colors.outlineVariant };
  return (
    <Pressable
      role="button"
      aria-label={[preset.accessibilityLabel, status].filter(Boolean).join(" ")}
      aria-selected={isActive}
      aria-pressed={isActive}
      aria-busy={isLoading}
      disabled={isLoading}
      onPress={once(onPress)}
      style={({ pressed }) => [
        styles.card,
        card,
        { width },
        !isMixable && styles.faint,
        pressed && styles.pressed,
      ]}
    >
      <View style={[styles.circle, !isActive && { backgroundColor: `${colors.primary}14` }]}>
        {isLoading ? <ActivityIndicator size={16} /> : <Icon source={preset.icon} size={18} color={ink} />}
      </View>
      <AppText numberOfLines={1} variant="labelLarge" style={[styles.title, { color: ink }]}>
        {preset.title}
      </AppText>
      <AppText
        numberOfLines={2}
        variant="bodySmall"
        style={{ color: isActive ? ink : colors.onSurfaceVariant }}
      >
        {preset.description}
      </AppText>
    </Pressable>
  );
}

/**
 * The content grows to the strip's width and packs its cards at the end, so a few cards that do
 * not fill it still stand at the right. GAP must be the same value that the start offset is
 * computed with.
 */
const styles = StyleSheet.create({
  strip: { flexGrow: 1, gap: GAP, justifyContent: "flex-end" },
  card: { borderRadius: radius.row, borderWidth: 1, gap: 2, padding: space.sm },
  faint: { opacity: 0.4 },
  pressed: { opacity: 0.7 },
  circle: {
    alignItems: "center",
    alignSelf: "flex-end",
    borderRadius: 15,
    height: 30,
    justifyContent: "center",
    marginBottom: space.xxs,
    width: 30,
  },
  title: typeRoles.heading,
});
