/*
 * Lays out catalog entries as a list of rows that can be pulled to refresh, with a message when
 * the refresh fails. The entries are grouped into rows first, so one list item is a row of cards
 * and not a single card. The caller supplies the cards, the header, the empty state and the
 * refresh state; nothing is loaded or kept here.
 */
import type { ReactElement, ReactNode } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { TabFade } from "@/core/kit/TabFade";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { getCollectionColumns, groupCollectionRows } from "@/core/look/responsiveLayout";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { RefreshControl } from "@/platform/view/RefreshControl";
import { BLOCK_GAP, layout } from "./layout";
import type { CatalogRefresh } from "./useCatalogRefresh";

const LEAST_CARD_WIDTH = 320;
const TWO_COLUMNS_WIDTH = 1040;

interface Props<Entry> {
  entries: readonly Entry[];
  renderEntry: (entry: Entry) => ReactNode;
  /**
   * Goes above each row but the first: three rows with a gap of 16 have 32 between them in all.
   */
  rowGap: number;
  header: ReactElement;
  empty: ReactElement | null;
  refresh: CatalogRefresh;
  /** How long a failed refresh is told, in ms. */
  failureMs?: number;
}

/** The body of both tabs: cards in one or two columns, refreshed by a pull. */
export function CatalogList<Entry extends { id: string }>(props: Props<Entry>) {
  const { entries, renderEntry, rowGap, header, empty, refresh, failureMs } = props;
  const { colors } = useTheme();
  const { width, fontScale, contentMaxWidth } = useResponsiveLayout();
  // Used twice: it keeps the last row clear at the bottom of the list and lifts the failure
  // message by the same amount.
  const inset = useTabContentInset();
  // Also decides the filler: a row with fewer cards than columns gets an empty view, so that a
  // lone last card keeps the width of one column.
  const columns = getCollectionColumns(width, fontScale, LEAST_CARD_WIDTH);
  const maxWidth = columns === 2 ? TWO_COLUMNS_WIDTH : contentMaxWidth;
  return (
    <SafeAreaFrame edges={["top", "left", "right"]} style={layout.fill}>
      <FlatList
        ListEmptyComponent={empty}
        ListHeaderComponent={header}
        contentContainerStyle={[
          layout.column,
          styles.content,
          { maxWidth, paddingBottom: inset + BLOCK_GAP },
        ]}
        data={groupCollectionRows(entries, columns)}
        keyExtractor={(row) => row[0]!.id}
        refreshControl={
          <RefreshControl
            backgroundColor={colors.surface}
            color={colors.primary}
            onRefresh={refresh.start}
            refreshing={refresh.isRunning}
          />
        }
        renderItem={({ item: row, index }) => (
          <View style={[styles.row, index > 0 && { marginTop: rowGap }]}>
            {row.map((entry) => (
              <View key={entry.id} style={layout.fill}>
                {renderEntry(entry)}
              </View>
            ))}
            {row.length < columns ? <View style={layout.fill} /> : null}
          </View>
        )}
        showsVerticalScrollIndicator={false}
      />
      <TabFade />
      <AppSnackbar
        duration={failureMs}
        onDismiss={refresh.dismissFailure}
        tone="error"
        visible={refresh.hasFailed}
        wrapperStyle={{ bottom: inset }}
      >
        {appStrings.guidedContent.refreshFailed}
      </AppSnackbar>
    </SafeAreaFrame>
  );
}

/**
 * `row-reverse` puts the first card of a row at the right in a left-to-right layout, and the
 * filler of a short row at the left.
 */
const styles = StyleSheet.create({
  content: { paddingHorizontal: space.gutter },
  row: { flexDirection: "row-reverse", gap: BLOCK_GAP },
});
