/*
 * Offers the palette as round swatches with the present colour marked, and reports a tap through
 * onChange. It keeps no selection itself: the mark follows the color prop, so the parent must pass
 * the new value back for it to move.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { appStrings } from "@/core/texts/appStrings";
import { USER_CATEGORY_COLOR_PALETTE } from "@/intentions/records/categories";

const texts = appStrings.intentions.tagPicker;
const SWATCH = 30;
const TOUCH = 44;

interface Props {
  color: string;
  onChange: (color: string) => void;
  disabled?: boolean;
  /** Also offers the present colour when the palette has none like it. */
  keepsOwnColor?: boolean;
}

export function TagColorChoice({ color, onChange, disabled = false, keepsOwnColor = false }: Props) {
  const { colors } = useTheme();
  // Compared as exact strings, so a palette colour written in another letter case counts as the
  // tag's own.
  const isOwn = !USER_CATEGORY_COLOR_PALETTE.includes(color);
  // The own colour goes first and, being absent from the palette, cannot repeat a key. It is no
  // longer offered once color is a palette one.
  const offered =
    isOwn && keepsOwnColor ? [color, ...USER_CATEGORY_COLOR_PALETTE] : USER_CATEGORY_COLOR_PALETTE;
  return (
    <View role="radiogroup" aria-label={appStrings.intentions.categoryRename.color} style={styles.colors}>
      {offered.map((option) => {
        const isChosen = option === color;
        // For the own colour indexOf gives -1, where there is no name, so the fallback labels it
        // as the current colour.
        const name = texts.colorNames[USER_CATEGORY_COLOR_PALETTE.indexOf(option)] ?? texts.currentColor;
        return (
          <Pressable
            key={option}
            role="radio"
            aria-label={name}
            aria-checked={isChosen}
            disabled={disabled}
            onPress={() => onChange(option)}
            style={[styles.touchArea, disabled && styles.disabled]}
          >
            <View style={[styles.ring, isChosen && { borderColor: colors.onSurface }]}>
              <View style={[styles.swatch, { backgroundColor: option }]}>
                {isChosen ? <Icon source="check" size={18} color="#14211B" /> : null}
              </View>
            </View>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * The ring measures 30 + 2 * 3 padding + 2 * 2 border = 40, within the touch width of 44. Its
 * border is transparent until chosen, so marking a swatch moves nothing.
 */
const styles = StyleSheet.create({
  colors: { flexDirection: "row-reverse", flexWrap: "wrap" },
  /** Five to a row. */
  touchArea: {
    alignItems: "center",
    height: TOUCH + 4,
    justifyContent: "center",
    minWidth: TOUCH,
    width: "20%",
  },
  disabled: { opacity: 0.5 },
  ring: { borderColor: "transparent", borderRadius: TOUCH / 2, borderWidth: 2, padding: 3 },
  swatch: {
    alignItems: "center",
    borderRadius: SWATCH / 2,
    height: SWATCH,
    justifyContent: "center",
    width: SWATCH,
  },
});
