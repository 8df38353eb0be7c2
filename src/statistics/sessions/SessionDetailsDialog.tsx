/*
 * Shows the facts of one session in a modal, with the ways onward below them. The dialog keeps no
 * state: it formats the row it is given and reports presses through its callbacks, so the parent
 * decides what closes and what opens next. Facts go through DetailCell, which pairs a label with a
 * value, while the actions are settings rows in a group of their own.
 */
import { StyleSheet, View } from "react-native";
import { EditorChoiceGroup } from "@/core/kit/EditorOptionRow";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { UNCLASSIFIED_CATEGORY_ID } from "@/intentions/records/categories";
import type { StatisticsSessionRow } from "@/intentions/records/statistics";
import { MutedText } from "@/statistics/kit/MutedText";
import { statisticsDate, statisticsTime } from "@/statistics/kit/statisticsLabels";
import { StatisticsModal } from "@/statistics/kit/StatisticsModal";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";

interface Props {
  row: StatisticsSessionRow;
  /**
   * Called only for a row with a path; without one the entry that leads there isn't rendered.
   */
  onPath: (pathId: string) => void;
  onTag: () => void;
  onClose: () => void;
}

export function SessionDetailsDialog({ row, onPath, onTag, onClose }: Props) {
  // Held in a constant so that the check for a path still narrows the type inside the press
  // handler, which runs later.
  const { pathId } = row;
  return (
    <StatisticsModal onClose={onClose} title={texts.sessionDetails}>
      <AppText accessibilityRole="header" variant="titleMedium">
        {row.text || texts.freeFocus}
      </AppText>
      <EditorChoiceGroup>
        <DetailCell label={texts.durationLabel} value={texts.duration(row.seconds)} />
        <DetailCell
          label={texts.startedAtLabel}
          value={`${statisticsDate(row.day)} · ${statisticsTime(row.startedAt)}`}
        />
        <DetailCell label={texts.categoryLabel} value={row.categoryName} />
        <DetailCell label={texts.statusLabel} value={texts.statuses[row.status]!} />
        <DetailCell label={texts.roundsLabel} value={texts.roundCount(row.rounds)} />
      </EditorChoiceGroup>
      <EditorChoiceGroup>
        {pathId ? (
          <SettingsRow icon="map-marker-path" onPress={() => onPath(pathId)} title={texts.intentionDetails} />
        ) : null}
        <SettingsRow
          icon="tag-edit-outline"
          onPress={onTag}
          title={row.categoryId === UNCLASSIFIED_CATEGORY_ID ? texts.addTags : texts.changeTag}
        />
      </EditorChoiceGroup>
    </StatisticsModal>
  );
}

/**
 * The pair is one accessible element with a joint label, so a screen reader says both in one go
 * instead of stopping at each text.
 */
function DetailCell({ label, value }: { label: string; value: string }) {
  return (
    <View
      accessible
      aria-label={`${label}: ${value}`}
      role="group"
      style={[statisticsStyles.line, styles.cell]}
    >
      <MutedText style={styles.label} variant="bodyMedium">
        {label}
      </MutedText>
      <AppText style={styles.value} variant="labelLarge">
        {value}
      </AppText>
    </View>
  );
}

/**
 * The label keeps its width and takes the spare room; a long value is the one that shrinks.
 */
const styles = StyleSheet.create({
  cell: { minHeight: 44, paddingHorizontal: space.md, paddingVertical: space.xs },
  label: { flexGrow: 1, flexShrink: 0 },
  value: { flexShrink: 1, textAlign: "left" },
});
