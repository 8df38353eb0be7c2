/*
 * Draws the contents of a backup as a dated table of names and counts, with a closing line that
 * names the parts the file lacks. Each row carries the part it belongs to, so a missing part loses
 * its rows instead of showing zeros that could be taken for real counts.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { formatBackupDate } from "@/account/backup/formatBackupDate";
import type { BackupSummary } from "@/account/backup/getBackupSummary";
import { AppText } from "@/core/look/AppText";
import { radius, space, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

/**
 * The names also serve as the keys of the rows, so no two of them may be equal.
 */
const { importCounts: names, importCreatedAt, importWithout, parts } = appStrings.preferences.backup;

export function BackupSummaryTable({ summary }: { summary: BackupSummary }) {
  const { colors } = useTheme();
  const { missing } = summary;
  // Each entry holds the part, the label and the count. The first six are listed even at zero,
  // unless their part is missing; cards and flowers need a count above zero. With 12 cards, no
  // flowers and habits missing, seven entries are made and six rows remain. Three entries belong
  // to intentions and disappear together.
  const counts = [
    ["intentions", names.sessions, summary.sessionCount],
    ["intentions", names.calmActivities, summary.calmActivityCount],
    ["intentions", names.categories, summary.categoryCount],
    ["planning", names.plannedIntentions, summary.plannedIntentionCount],
    ["habits", names.habits, summary.habitCount],
    ["learning", names.completedLessons, summary.completedLessonCount],
    // Older files know of neither.
    ...(summary.cardCount > 0 ? [["cards", names.cards, summary.cardCount] as const] : []),
    ...(summary.flowerCount > 0 ? [["garden", names.flowers, summary.flowerCount] as const] : []),
  ] as const;
  // The two digits after the colour are its opacity in hex: 12 is 18 of 255, about 7%. This needs
  // a theme colour written as #rrggbb.
  return (
    <View style={[styles.table, { backgroundColor: `${colors.primary}12` }]}>
      <AppText style={[styles.date, { color: colors.onSurfaceVariant }]} variant="bodySmall">
        {importCreatedAt(formatBackupDate(summary.createdAt))}
      </AppText>
      {counts
        .filter(([part]) => !missing.includes(part))
        .map(([, name, count]) => (
          <View accessible aria-label={`${name}: ${count}`} key={name} role="group" style={styles.row}>
            <AppText variant="bodyMedium">{name}</AppText>
            <AppText style={[typeRoles.heading, { color: colors.primary }]} variant="bodyLarge">
              {String(count)}
            </AppText>
          </View>
        ))}
      {missing.length > 0 ? (
        <AppText style={styles.date} variant="bodySmall">
          {importWithout(missing.map((part) => parts[part]))}
        </AppText>
      ) : null}
    </View>
  );
}

/**
 * `date` also styles the closing line about missing parts, so a change to it shows in both places.
 */
const styles = StyleSheet.create({
  table: { borderRadius: radius.row, gap: 2, paddingHorizontal: space.md, paddingVertical: space.sm },
  date: { marginBottom: space.xxs, textAlign: "center" },
  row: { alignItems: "center", flexDirection: "row-reverse", justifyContent: "space-between" },
});
