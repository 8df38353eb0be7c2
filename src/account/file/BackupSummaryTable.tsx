import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { formatBackupDate } from "@/account/backup/formatBackupDate";
import type { BackupSummary } from "@/account/backup/getBackupSummary";
import { AppText } from "@/core/kit/AppText";
import { FigureStrip } from "@/core/kit/FigureStrip";
import { radius, space } from "@/core/kit/theme";
import { appStrings } from "@/core/texts/appStrings";

const { importCounts: names, importCreatedAt } = appStrings.preferences.backup;

export function BackupSummaryTable({ summary }: { summary: BackupSummary }) {
  const { colors } = useTheme();
  const figure = (label: string, count: number) => ({ label, value: String(count) });
  return (
    <View style={[styles.table, { backgroundColor: `${colors.primary}12` }]}>
      <FigureStrip
        figures={[
          figure(names.sessions, summary.sessionCount),
          figure(names.plannedIntentions, summary.plannedIntentionCount),
          figure(names.habits, summary.habitCount),
        ]}
      />
      <FigureStrip
        figures={[
          figure(names.calmActivities, summary.calmActivityCount),
          figure(names.completedLessons, summary.completedLessonCount),
          figure(names.categories, summary.categoryCount),
        ]}
      />
      <AppText style={[styles.date, { color: colors.onSurfaceVariant }]} variant="bodySmall">
        {importCreatedAt(formatBackupDate(summary.createdAt))}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  table: { borderRadius: radius.row, gap: space.sm, paddingVertical: space.sm },
  date: { textAlign: "center" },
});
