import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { formatBackupDate } from "@/account/backup/formatBackupDate";
import type { BackupSummary } from "@/account/backup/getBackupSummary";
import { AppText } from "@/core/look/AppText";
import { radius, space, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

const { importCounts: names, importCreatedAt } = appStrings.preferences.backup;

export function BackupSummaryTable({ summary }: { summary: BackupSummary }) {
  const { colors } = useTheme();
  const counts = [
    [names.sessions, summary.sessionCount],
    [names.calmActivities, summary.calmActivityCount],
    [names.categories, summary.categoryCount],
    [names.plannedIntentions, summary.plannedIntentionCount],
    [names.habits, summary.habitCount],
    [names.completedLessons, summary.completedLessonCount],
  ] as const;
  return (
    <View style={[styles.table, { backgroundColor: `${colors.primary}12` }]}>
      <AppText style={[styles.date, { color: colors.onSurfaceVariant }]} variant="bodySmall">
        {importCreatedAt(formatBackupDate(summary.createdAt))}
      </AppText>
      {counts.map(([name, count]) => (
        <View accessible aria-label={`${name}: ${count}`} key={name} role="group" style={styles.row}>
          <AppText variant="bodyMedium">{name}</AppText>
          <AppText style={[typeRoles.heading, { color: colors.primary }]} variant="bodyLarge">
            {String(count)}
          </AppText>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  table: { borderRadius: radius.row, gap: 2, paddingHorizontal: space.md, paddingVertical: space.sm },
  date: { marginBottom: space.xxs, textAlign: "center" },
  row: { alignItems: "center", flexDirection: "row-reverse", justifyContent: "space-between" },
});
