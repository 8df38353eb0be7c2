/*
 * Draws a round header button that opens the atmospheres page and tells assistive technology which
 * scene is in force. The scene comes from the shared atmosphere state, so the button needs the
 * provider above it.
 */
import { Pressable, StyleSheet } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { HeaderDisc } from "@/core/kit/HeaderDisc";
import { openPage } from "@/core/kit/pageNavigation";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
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
  const { colors } = useTheme();
  // Serves the spoken value only; the icon looks the same for every scene.
  const { effectiveAtmosphereId } = useFocusAtmosphere();

  // onOpen runs before the navigation, so a caller can close its own menu or sheet first.
  function openAtmospheres() {
    selectionFeedback();
    onOpen?.();
    openPage("/focus-atmospheres");
  }

  // The visible label is hidden from assistive technology, because the button already has a spoken
  // name that doesn't depend on it.
  return (
    <Pressable
      role="button"
      aria-label={texts.open}
      aria-valuetext={texts.currentChoice(texts.options[effectiveAtmosphereId].title)}
      onPress={openAtmospheres}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <HeaderDisc>
        <Icon source="image-filter-hdr" size={24} color={colors.primary} />
      </HeaderDisc>
      {label ? (
        <AppText aria-hidden style={[styles.label, { color: colors.onSurfaceVariant }]}>
          {label}
        </AppText>
      ) : null}
    </Pressable>
  );
}

/**
 * The width limit makes a long label wrap under the disc instead of widening the button.
 */
const styles = StyleSheet.create({
  button: { alignItems: "center", maxWidth: 76 },
  label: { fontFamily: fontFamilies.medium, fontSize: 12, lineHeight: 18, textAlign: "center" },
  pressed: { opacity: 0.65 },
});
