/*
 * Loads the sessions of a range and filter, previews the first few and shares all of them as CSV.
 * One switch decides about the intention texts for both the preview and the export. Pressing share
 * goes through run to share, which builds the chunks and passes them on with onClose as the
 * onPresent callback. While sharing runs, the modal is held and the switch is disabled, so the
 * choice on screen stays the one being exported.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { ActivityIndicator } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { EditorChoiceGroup } from "@/core/kit/EditorOptionRow";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { SettingsDivider, SettingsFootnote, SettingsRow } from "@/core/kit/SettingsRow";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { common } from "@/core/texts/app/common";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { useIntentions } from "@/intentions/IntentionsProvider";
import type { StatisticsSessionRow } from "@/intentions/records/statistics";
import type { StatisticsFilter, StatisticsRange } from "@/intentions/records/statisticsPeriod";
import { MutedText } from "@/statistics/kit/MutedText";
import { statisticsDate, statisticsRangeLabel, statisticsTime } from "@/statistics/kit/statisticsLabels";
import { StatisticsModal } from "@/statistics/kit/StatisticsModal";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import { usePages } from "@/statistics/kit/usePages";
import { ShareFooter } from "./ShareFooter";
import { shareStatisticsCsv } from "./shareStatistics";
import { buildStatisticsCsvChunks } from "./statisticsCsv";
import { useShare } from "./useShare";

/**
 * Limits the preview only; the export takes every loaded row.
 */
const PREVIEW_ROWS = 3;

export interface CsvRequest {
  range: StatisticsRange;
  filter: StatisticsFilter;
  /** Names the filter. */
  label: string;
}

export function CsvExportDialog({ range, filter, label, onClose }: CsvRequest & { onClose: () => void }) {
  const getExport = useIntentions((intentions) => intentions.getStatisticsExport);
  // The key is the JSON text of the request, so a new object with the same range and filter gives
  // the same key. The export arrives as a single page with a null cursor, so there is nothing
  // further to page through.
  const reading = usePages(JSON.stringify({ range, filter }), async () => ({
    items: await getExport(range, filter),
    cursor: null,
  }));
  const rows = reading.items;
  const preview = rows.slice(0, PREVIEW_ROWS);
  // Texts stay out until the user turns them on; each opening of the dialog starts that way again.
  const [includesText, setIncludesText] = useState(false);
  // This hasFailed is about sharing, reading.hasFailed about loading. The footer is told of
  // either, but only a failed load replaces the preview with a retry button, as rows already
  // loaded can be shared again.
  const { run, isSharing, hasFailed } = useShare();

  // Chunks are built at the press, not while drawing, so they follow the switch as it stands then
  // and a mere preview costs no CSV work.
  function share() {
    const chunks = buildStatisticsCsvChunks(rows, includesText, texts.exportHeaders, texts.statuses);
    return shareStatisticsCsv(chunks, { onPresent: onClose });
  }

  // The order of the cases below matters: rows are also empty while loading and may be after a
  // failure, so the message for no sessions comes only after both are ruled out. The footer counts
  // as ready only with at least one row. With ten sessions the section label receives 3 and 10.
  return (
    <StatisticsModal
      footer={
        <ShareFooter
          hasFailed={hasFailed || reading.hasFailed}
          isReady={rows.length > 0}
          isSharing={isSharing}
          onShare={() => void run(share)}
        />
      }
      isHeld={isSharing}
      onClose={onClose}
      title={texts.exportPreview}
    >
      <View>
        <EditorChoiceGroup>
          <View>
            <SettingsRow
              description={texts.filterLabel(label)}
              icon="calendar-range"
              title={statisticsRangeLabel(range)}
            />
            <SettingsDivider underIcon />
            <SettingsRow
              accessory="switch"
              checked={includesText}
              disabled={isSharing}
              icon="text-short"
              onPress={() => setIncludesText(!includesText)}
              title={texts.includeIntentions}
            />
          </View>
        </EditorChoiceGroup>
        <SettingsFootnote>{texts.privacyHint}</SettingsFootnote>
      </View>
      {reading.isLoading ? (
        <View style={styles.waiting}>
          <ActivityIndicator accessibilityLabel={texts.exportLoading} />
          <MutedText>{texts.exportLoading}</MutedText>
        </View>
      ) : reading.hasFailed ? (
        <AppButton onPress={() => void reading.load()}>{common.retry}</AppButton>
      ) : rows.length === 0 ? (
        <MutedText style={statisticsStyles.centred}>{texts.emptySessions}</MutedText>
      ) : (
        <>
          <SectionLabel>{texts.previewSessions(preview.length, rows.length)}</SectionLabel>
          <EditorChoiceGroup>
            {preview.map((row) => (
              <PreviewRow includesText={includesText} key={row.id} row={row} />
            ))}
          </EditorChoiceGroup>
        </>
      )}
    </StatisticsModal>
  );
}

/**
 * With texts included, a session that has an empty one is titled as free focus; otherwise the
 * category name is the title. The lower line names the category in both cases, so it is not lost
 * when the text takes the title.
 */
function PreviewRow({ row, includesText }: { row: StatisticsSessionRow; includesText: boolean }) {
  return (
    <View accessible style={styles.row}>
      <View style={statisticsStyles.line}>
        <AppText numberOfLines={1} style={statisticsStyles.flex} variant="labelLarge">
          {includesText ? row.text || texts.freeFocus : row.categoryName}
        </AppText>
        <AppText variant="bodySmall">{texts.duration(row.seconds)}</AppText>
      </View>
      <MutedText>
        {[statisticsDate(row.day), statisticsTime(row.startedAt), row.categoryName].join(" · ")}
      </MutedText>
    </View>
  );
}

const styles = StyleSheet.create({
  waiting: { alignItems: "center", gap: space.xs, padding: space.lg },
  row: { gap: 2, paddingHorizontal: space.md, paddingVertical: space.sm },
});
