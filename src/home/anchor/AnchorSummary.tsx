/*
 * Shows a saved anchor in one sentence, chosen by its day and its reminder, with a note below when
 * the reminder was refused. The header and the card style are exported because the form uses them
 * too, which keeps both states of the card alike.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { tomorrowAnchorStrings as texts } from "@/core/texts/tomorrowAnchorStrings";
import { useToday } from "@/core/time/useToday";
import type { TomorrowAnchor } from "./tomorrowAnchor";

interface Props {
  anchor: TomorrowAnchor;
  /**
   * Set by the card when a reminder was asked for but the intention was planned without it.
   */
  isReminderRefused: boolean;
}

/** What was written for tomorrow. */
export function AnchorSummary({ anchor: { day, title, minutes }, isReminderRefused }: Props) {
  const { colors } = useTheme();
  // True once midnight has passed since the writing: an anchor for 1 April, read on 1 April. This
  // is tested before the minutes, so the wording for today leaves the reminder's time out.
  const isToday = day === useToday();
  return (
    <View aria-live="polite" style={anchorCardStyle}>
      <AnchorHeader />
      <AppText variant="bodyMedium" style={{ color: colors.onSurface }}>
        {isToday
          ? texts.savedToday(title)
          : minutes === null
            ? texts.savedPlanned(title)
            : texts.savedWithReminder(title, minutes)}
      </AppText>
      {isReminderRefused ? (
        <AppText variant="bodySmall" style={{ color: colors.onSurfaceVariant }}>
          {texts.reminderUnavailable}
        </AppText>
      ) : null}
    </View>
  );
}

/**
 * Takes no props, so that the form can show it before an anchor exists.
 */
export function AnchorHeader() {
  const { colors } = useTheme();
  return (
    <View style={styles.header}>
      <Icon source="weather-sunset-up" size={20} color={colors.primary} />
      <AppText accessibilityRole="header" variant="titleSmall" style={styles.title}>
        {texts.title}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 10, padding: 14 },
  header: { alignItems: "center", flexDirection: "row-reverse", gap: 8 },
  title: { flex: 1, fontFamily: fontFamilies.bold },
});

export const anchorCardStyle = styles.card;
