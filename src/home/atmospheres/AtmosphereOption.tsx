/*
 * Draws one scene as a pressable picture with a short title, either as a column among others or as
 * a row of its own. Two marks are independent: a check badge for the scene in force, and a filled,
 * outlined background for the one being previewed. The component keeps no state and reports a
 * press to its parent, which passes both marks back in.
 */
import { Image } from "expo-image";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { FocusAtmosphere } from "./focusAtmospheres";

const texts = appStrings.focusAtmospheres;

interface Props {
  atmosphere: FocusAtmosphere;
  /**
   * Adds the check badge on the picture and a word to the spoken label.
   */
  isInForce: boolean;
  /**
   * Colours the option and its title, and sets aria-selected; both flags may be true at once.
   */
  isPreviewed: boolean;
  /** In a row of its own, with the title beside the picture. */
  isStacked: boolean;
  /**
   * Goes both to the press handling and to aria-disabled.
   */
  disabled: boolean;
  onPress: () => void;
}

/** One scene to look at; a look changes nothing yet. */
export function AtmosphereOption({
  atmosphere,
  isInForce,
  isPreviewed,
  isStacked,
  disabled,
  onPress,
}: Props) {
  const { colors } = useTheme();
  // Looked up by id, so a new scene needs its texts under the same id. The short title is shown,
  // the long one is spoken.
  const { title, shortTitle, description } = texts.options[atmosphere.id];
  // The list has two places, with an empty string for a state that doesn't apply.
  const states = [isInForce ? texts.selected : "", isPreviewed ? texts.previewing : ""];
  // The border stays when the option isn't previewed, only transparent, so that choosing one
  // doesn't shift the layout by its width.
  return (
    <Pressable
      role="button"
      aria-label={texts.accessibility(title, description, states)}
      accessibilityHint={texts.previewHint}
      aria-disabled={disabled}
      aria-selected={isPreviewed}
      disabled={disabled}
      onPress={onPress}
      style={[
        styles.option,
        isStacked ? styles.stacked : styles.inRow,
        isPreviewed
          ? { backgroundColor: colors.primaryContainer, borderColor: colors.primary }
          : { borderColor: "transparent" },
      ]}
    >
      <View style={isStacked ? styles.square : styles.thumbnail}>
        <Image
          contentFit="cover"
          // The companions sit below the middle.
          contentPosition={{ left: "50%", top: "68%" }}
          source={atmosphere.poster}
          style={styles.picture}
          transition={0}
        />
        {isInForce ? (
          <View style={[styles.badge, { backgroundColor: colors.primary }]}>
            <Icon source="check" size={13} color={colors.onPrimary} />
          </View>
        ) : null}
      </View>
      <AppText
        variant="labelLarge"
        style={[
          styles.title,
          isStacked && styles.titleBeside,
          { color: isPreviewed ? colors.onPrimaryContainer : colors.onSurface },
        ]}
      >
        {shortTitle}
      </AppText>
    </Pressable>
  );
}

/**
 * A picture in a row takes its height from its width, so 90 wide gives 50 high; a stacked one is a
 * fixed 64 square. With row-reverse the picture stands on the right and the title fills the rest.
 */
const styles = StyleSheet.create({
  option: { borderRadius: radius.row, borderWidth: 1.5, gap: 4, padding: 5 },
  inRow: { flex: 1 },
  stacked: { alignItems: "center", flexDirection: "row-reverse", gap: 12 },
  thumbnail: { aspectRatio: 1.8, width: "100%" },
  square: { height: 64, width: 64 },
  picture: { borderRadius: radius.control, flex: 1 },
  badge: {
    alignItems: "center",
    borderRadius: radius.pill,
    height: 20,
    justifyContent: "center",
    left: 4,
    position: "absolute",
    top: 4,
    width: 20,
  },
  title: { fontFamily: fontFamilies.medium, textAlign: "center" },
  titleBeside: { flex: 1, textAlign: "right" },
});
