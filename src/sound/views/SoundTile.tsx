/*
 * Draws one sound as a round icon with its title and a small badge for the state of its file. The
 * spoken label and the badge are both derived from availability, but by separate functions:
 * getStatus gives words and Badge a symbol. The mix state colours the circle, and a recitation
 * that excludes the sound fades the tile.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { ActivityIndicator, Icon, useTheme } from "react-native-paper";
import { useSingleTap } from "@/core/kit/useSingleTap";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { AmbientSound } from "@/sound/library/ambientSounds";
import type { SoundAvailability } from "@/sound/library/soundLibrary";

const texts = appStrings.ambientAudio;

interface Props {
  sound: AmbientSound;
  availability: SoundAvailability;
  isActive: boolean;
  /** False while a recitation leaves no room for it. */
  isMixable: boolean;
  /** Of a running download, null while its size is not known. */
  progress?: number | null;
  width: number;
  onPress: () => void;
}

export function SoundTile({ sound, availability, isActive, isMixable, progress, width, onPress }: Props) {
  const { colors } = useTheme();
  const once = useSingleTap();
  // A running download blocks presses and marks the tile busy. A tile that cannot be mixed stays
  // pressable.
  const isDownloading = availability === "downloading";
  // The recitation's objection replaces the file's status, so only one reason is read out after
  // the title.
  const status = isMixable ? getStatus(availability, progress) : texts.quranIncompatible;
  // The border of an idle circle is transparent and not absent, which keeps the icon in place when
  // the sound becomes active. The suffix 0D is 13 of 255, about 5 percent opacity.
  const circle = isActive
    ? { backgroundColor: colors.primaryContainer, borderColor: colors.primary }
    : { backgroundColor: `${colors.primary}0D`, borderColor: "transparent" };
  return (
    <Pressable
      role="button"
      aria-label={status ? `${sound.title}. ${status}` : sound.title}
      accessibilityHint={texts.soundHints[sound.id]}
      aria-selected={isActive}
      aria-pressed={isActive}
      aria-busy={isDownloading}
      disabled={isDownloading}
      onPress={once(onPress)}
      style={({ pressed }) => [styles.tile, { width }, !isMixable && styles.faint, pressed && styles.pressed]}
    >
      <View style={styles.box}>
        <View style={[styles.circle, circle]}>
          <Icon
            source={sound.icon}
            size={22}
            color={isActive ? colors.onPrimaryContainer : colors.onSurfaceVariant}
          />
        </View>
      </View>
      <AppText
        numberOfLines={2}
        variant="labelMedium"
        style={[styles.title, { color: isActive ? colors.primary : colors.onSurface }]}
      >
        {sound.title}
      </AppText>
      <Badge availability={availability} />
    </Pressable>
  );
}

/**
 * Gives the words read after the title, or null for a bundled sound, which needs none. Progress is
 * a fraction: 0.426 becomes 43. The loose comparison catches null and undefined but not 0, so a
 * download that has just begun is announced with 0. The remaining states use their own name as the
 * key of their text.
 */
function getStatus(availability: SoundAvailability, progress: number | null | undefined): string | null {
  switch (availability) {
    case "bundled":
      return null;
    case "downloadable":
      return texts.downloadRequired;
    case "downloading":
      return progress == null ? texts.downloading : texts.downloadProgress(Math.round(progress * 100));
    default:
      return texts[availability];
  }
}

/**
 * A sound that is ready to play has no badge, whether it was bundled or downloaded. A spinner
 * marks a running download and an arrow one that can be fetched; whatever is left gets the
 * crossed-out cloud.
 */
function Badge({ availability }: { availability: SoundAvailability }) {
  const { colors } = useTheme();
  if (availability === "bundled" || availability === "downloaded") return null;
  return (
    <View style={[styles.badge, { backgroundColor: colors.surface, borderColor: colors.outlineVariant }]}>
      {availability === "downloading" ? (
        <ActivityIndicator size={12} />
      ) : (
        <Icon
          source={availability === "downloadable" ? "download" : "cloud-off-outline"}
          size={12}
          color={colors.onSurfaceVariant}
        />
      )}
    </View>
  );
}

/**
 * The badge is placed from the tile's centre, so it keeps to the circle at any tile width. It
 * begins 6 to the right of the centre and ends at 26, while the circle reaches 22, so it overlaps
 * the upper right edge and juts out by 4. Having no pointer events, it lets a press through to the
 * tile.
 */
const styles = StyleSheet.create({
  tile: { alignItems: "center", minHeight: 76 },
  faint: { opacity: 0.4 },
  pressed: { opacity: 0.7 },
  box: { alignItems: "center", height: 48, justifyContent: "center", width: 48 },
  circle: {
    alignItems: "center",
    borderRadius: 22,
    borderWidth: 1,
    height: 44,
    justifyContent: "center",
    width: 44,
  },
  title: { fontFamily: fontFamilies.medium, lineHeight: 18, marginTop: space.xxs, textAlign: "center" },
  badge: {
    alignItems: "center",
    borderRadius: 10,
    borderWidth: StyleSheet.hairlineWidth,
    height: 20,
    justifyContent: "center",
    left: "50%",
    marginLeft: 6,
    pointerEvents: "none",
    position: "absolute",
    top: 2,
    width: 20,
  },
});
