/*
 * Draws a pressable row that opens the automatic tagging section of the settings page, or nothing
 * at all. The preference and the backend origin decide together which of the two it is, so a
 * parent can place it without checking either. A press gives haptic feedback first and then opens
 * the page.
 */
import { Pressable, StyleSheet } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { openPage } from "@/core/kit/pageNavigation";
import { AppText } from "@/core/look/AppText";
import { space, touchTarget } from "@/core/look/theme";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { BACKEND_ORIGIN } from "@/core/settings";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";

/** Leads to the setting while it is off. Without a server it cannot be switched on. */
export function AutomaticTaggingLink() {
  const color = useTheme().colors.onSurfaceVariant;
  const isOn = useAppPreferences((preferences) => preferences.cloudIntentionAnalysisEnabled);
  // Both hooks above must run before this return. React expects the same hooks in the same order
  // on every render, and the preference can change while the component stays mounted.
  if (isOn || !BACKEND_ORIGIN) return null;
  return (
    <Pressable
      accessibilityHint={texts.automaticTaggingHint}
      aria-label={texts.automaticTaggingAction}
      onPress={() => {
        selectionFeedback();
        openPage({ pathname: "/settings-section", params: { section: "automatic-tagging" } });
      }}
      role="button"
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Icon color={color} size={18} source="auto-fix" />
      <AppText style={[styles.text, { color }]} variant="bodySmall">
        {texts.automaticTaggingAction}
      </AppText>
      <Icon color={color} size={16} source="chevron-left" />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm, minHeight: touchTarget },
  pressed: { opacity: 0.65 },
  text: { flex: 1, lineHeight: 20 },
});
