/*
 * Turns the provider's readiness and persistence status into one line with an icon. It is a polite
 * live region, so a change of the text is announced without interrupting.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusAtmosphere } from "./FocusAtmosphereProvider";

const texts = appStrings.focusAtmospheres;

/** Whether the scene in force is also the one that is kept. */
export function AtmosphereStatus() {
  const { colors } = useTheme();
  const { isReady, persistenceStatus } = useFocusAtmosphere();
  const hasFailed = persistenceStatus === "error";
  // The order decides: loading hides whatever the persistence status says, then a failure, then
  // saving. Any other status reads as selected.
  const text = !isReady
    ? texts.loading
    : hasFailed
      ? texts.persistenceError
      : persistenceStatus === "saving"
        ? texts.saving
        : texts.selected;
  // The icon knows two cases only, so the check also stands beside the loading and saving texts.
  return (
    <View aria-live="polite" style={styles.status}>
      <Icon
        source={hasFailed ? "alert-circle-outline" : "check"}
        size={18}
        color={hasFailed ? colors.onSurfaceVariant : colors.primary}
      />
      <AppText variant="labelLarge" style={{ color: colors.onSurfaceVariant }}>
        {text}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  status: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: 8,
    justifyContent: "center",
    minHeight: touchTarget,
  },
});
