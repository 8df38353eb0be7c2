import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/kit/AppText";
import { headerIconButtonColors } from "@/core/kit/colorSets";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { openPage } from "@/core/kit/pageNavigation";
import { fontFamilies } from "@/core/kit/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusAtmosphere } from "./FocusAtmosphereProvider";

const texts = appStrings.focusAtmospheres;

interface Props {
  /** Called before the page opens. */
  onOpen?: () => void;
  /** Stands under the button. */
  label?: string;
}

/** A round glass button that leads to the atmospheres. */
export function FocusAtmosphereButton({ onOpen, label }: Props) {
  const { colors, dark } = useTheme();
  const { effectiveAtmosphereId } = useFocusAtmosphere();
  const glass = headerIconButtonColors[dark ? "dark" : "light"];

  function openAtmospheres() {
    selectionFeedback();
    onOpen?.();
    openPage("/focus-atmospheres");
  }

  return (
    <Pressable
      role="button"
      aria-label={texts.open}
      aria-valuetext={texts.currentChoice(texts.options[effectiveAtmosphereId].title)}
      onPress={openAtmospheres}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.square}>
        <View style={[styles.glass, { backgroundColor: glass.surface, borderColor: glass.border }]}>
          <Icon source="image-filter-hdr" size={24} color={colors.primary} />
        </View>
      </View>
      {label ? (
        <AppText
          aria-hidden
          importantForAccessibility="no"
          style={[styles.label, { color: colors.onSurfaceVariant }]}
        >
          {label}
        </AppText>
      ) : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { alignItems: "center", maxWidth: 76 },
  pressed: { opacity: 0.65 },
  square: { height: 52, pointerEvents: "none", width: 52 },
  glass: {
    alignItems: "center",
    borderRadius: 28,
    borderWidth: 1,
    height: 52,
    justifyContent: "center",
    overflow: "hidden",
    width: 52,
  },
  label: { fontFamily: fontFamilies.medium, fontSize: 12, lineHeight: 18, textAlign: "center" },
});
