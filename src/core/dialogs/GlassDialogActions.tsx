/*
 * Splits a dialog's actions by tone and draws them in a column, the choice list first and the
 * buttons below it. The buttons keep the order in which they were passed. Labels serve as React
 * keys, so two equal ones would clash.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { fontFamilies } from "@/core/look/theme";
import { GlassDialogChoiceList, type GlassDialogAction } from "./GlassDialogChoiceList";

/** Several choices stand together in a list; every other action is a button. */
export function GlassDialogActions({ actions }: { actions: readonly GlassDialogAction[] }) {
  const choices = actions.filter((action) => action.tone === "choice");
  // A single choice isn't worth a list: it stays among the buttons, outlined, in its own place.
  // With two choices and one neutral action, the list gets two rows and one button follows.
  const hasList = choices.length >= 2;
  const buttons = hasList ? actions.filter((action) => action.tone !== "choice") : actions;
  return (
    <View style={styles.actions}>
      {hasList ? <GlassDialogChoiceList choices={choices} /> : null}
      {buttons.map((action) => (
        <ActionButton key={action.label} {...action} />
      ))}
    </View>
  );
}

function ActionButton({ label, tone = "neutral", ...rest }: GlassDialogAction) {
  const { colors } = useTheme();
  // The two digits added to a colour are its opacity in hex (D9 is 217 of 255, about 85%), so the
  // theme's colour must be written as #RRGGBB.
  const look = {
    primary: { mode: "contained", buttonColor: colors.primary, textColor: colors.onPrimary },
    choice: { mode: "outlined", textColor: colors.primary },
    danger: { mode: "text", textColor: `${colors.error}D9` },
    neutral: { mode: "text", textColor: colors.onSurfaceVariant },
  } as const;
  return (
    <AppButton
      {...rest}
      {...look[tone]}
      // A disabled button takes the toolkit's muted colours.
      {...(rest.disabled && { buttonColor: undefined, textColor: undefined })}
      style={[styles.button, tone === "choice" && { borderColor: `${colors.primary}55` }]}
      contentStyle={styles.buttonContent}
      labelStyle={styles.buttonLabel}
    >
      {label}
    </AppButton>
  );
}

const styles = StyleSheet.create({
  actions: { gap: 6, paddingHorizontal: 24, paddingTop: 4, paddingBottom: 20 },
  button: { maxWidth: "100%" },
  buttonContent: { flexDirection: "row-reverse", minHeight: 48 },
  buttonLabel: { fontFamily: fontFamilies.medium, fontSize: 14, writingDirection: "rtl" },
});
