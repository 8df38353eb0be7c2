/*
 * Shows what a paged list is doing at its end: a spinner while it loads, an error with a retry
 * button after a failure, or a button for more.
 */
import { StyleSheet, View } from "react-native";
import { ActivityIndicator } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { space } from "@/core/look/theme";
import { common } from "@/core/texts/app/common";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { AlertText } from "./MutedText";
import { statisticsStyles } from "./statisticsStyles";
import type { PagesState } from "./usePages";

/** The end of a list that is read in pages. More comes only by its button. */
export function PagesFooter({ pages }: { pages: PagesState<unknown, unknown> & { load: () => void } }) {
  const { isLoading, hasFailed, cursor, load } = pages;
  // Without a cursor there is no further page, so the footer disappears unless a load is running
  // or has failed.
  if (!isLoading && !hasFailed && !cursor) return null;
  return (
    <View style={styles.footer}>
      {hasFailed ? <AlertText style={statisticsStyles.centred}>{texts.loadError}</AlertText> : null}
      {isLoading ? (
        <ActivityIndicator accessibilityLabel={texts.loading} />
      ) : (
        <AppButton mode={hasFailed ? "text" : "outlined"} onPress={() => load()}>
          {hasFailed ? common.retry : texts.loadMore}
        </AppButton>
      )}
    </View>
  );
}

/**
 * The least height keeps the list from jumping much when the spinner and the button replace each
 * other.
 */
const styles = StyleSheet.create({
  footer: { alignItems: "center", gap: space.xs, justifyContent: "center", minHeight: 72, padding: space.md },
});
