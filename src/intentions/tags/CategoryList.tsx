/*
 * Shows the category pages that the user scrolls through, in an area whose height depends on the
 * room the keyboard leaves. The state of `pages` selects one of three views: an error that loads
 * again when pressed, a message while there are no categories, or the list. Near its end the list
 * asks for the next page through `onLoad`, and the new rows arrive through the same signal.
 */
import type { ReactElement } from "react";
import { FlatList, Pressable, StyleSheet, View } from "react-native";
import { ActivityIndicator, useTheme } from "react-native-paper";
import { clamp } from "@/core/clamp";
import { AppText } from "@/core/look/AppText";
import { space, typeRoles } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { IntentionCategoryCursor } from "@/intentions/records/categories";
import type { CategoryPages, ListedCategory } from "./categoryPages";
import { useKeyboardAwareDialog } from "./useKeyboardAwareDialog";

const texts = appStrings.intentions.timeline;
/** What stands above and below the list in its dialog. */
const FRAME_HEIGHT = 270;

interface Props {
  pages: CategoryPages;
  /** The page after the cursor, or the first one. */
  onLoad: (cursor?: IntentionCategoryCursor) => void;
  renderRow: (category: ListedCategory) => ReactElement;
}

/** Keeps its height, so that the dialog does not jump while the user searches. */
export function CategoryList({ pages, onLoad, renderRow }: Props) {
  const { colors } = useTheme();
  const { categories, cursor, failed, isLoading } = useSignal(pages.state);
  const { availableHeight } = useKeyboardAwareDialog();
  // With 600 available the list gets 330. With 350 only 80 would remain, so it gets 140; with 800
  // it stops at 420.
  const height = clamp(availableHeight - FRAME_HEIGHT, 140, 420);
  const mutedInk = { color: colors.onSurfaceVariant };

  // Only a failed first page replaces the list. After a later failure the rows already loaded
  // stay. `onLoad` is wrapped so that the press event is not passed on as a cursor.
  if (failed === "first") {
    return (
      <Pressable role="button" onPress={() => onLoad()} style={[styles.message, { height }]}>
        <AppText aria-live="polite" style={[typeRoles.secondary, { color: colors.error }]}>
          {texts.loadFailed}
        </AppText>
      </Pressable>
    );
  }
  // An empty list means "no results" only once loading has ended.
  if (categories.length === 0) {
    return (
      <View style={[styles.message, { height }]}>
        {isLoading ? <ActivityIndicator size={20} /> : null}
        <AppText aria-live="polite" style={[typeRoles.secondary, mutedInk]}>
          {isLoading ? texts.searching : texts.noResults}
        </AppText>
      </View>
    );
  }
  // "handled" lets a row take a tap while the keyboard is open, instead of the tap only closing
  // it. The threshold counts in visible lengths: at a height of 400, loading starts 180 before the
  // end.
  return (
    <FlatList
      data={categories}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => renderRow(item)}
      ItemSeparatorComponent={Separator}
      keyboardShouldPersistTaps="handled"
      onEndReached={() => {
        // Without a cursor there is no further page. The list can report its end repeatedly, so a
        // running load is not doubled, and a failed one is not repeated by mere scrolling.
        if (cursor && !isLoading && !failed) onLoad(cursor);
      }}
      onEndReachedThreshold={0.45}
      style={{ flexGrow: 0, height }}
    />
  );
}

/**
 * Declared outside the list so that it stays the same component between renders and is not mounted
 * anew.
 */
function Separator() {
  const { colors } = useTheme();
  return <View style={[styles.separator, { backgroundColor: colors.outlineVariant }]} />;
}

/**
 * The height is missing here because it is worked out at each render and added beside these
 * styles.
 */
const styles = StyleSheet.create({
  message: {
    alignItems: "center",
    // Like the list, it gives way to the buttons while the keyboard is open.
    flexShrink: 1,
    gap: space.sm,
    justifyContent: "center",
    paddingHorizontal: space.xl,
  },
  separator: { height: StyleSheet.hairlineWidth, marginHorizontal: space.xl },
});
