/*
 * Shows the friends catalog as a list and lets the user open links, retry a failed load and take
 * over a newer catalog. The data live in the store behind useFriends, which loads when the screen
 * gains focus and ends the visit when it loses it. The screen itself holds only a failed link, a
 * running retry and a guard against a second opening. The empty state and the footer read the same
 * store fields: one says why nothing is there, the other offers what can be done.
 */
import { useIsFocused } from "expo-router";
import { useRef, useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppBackground } from "@/core/background/AppBackground";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { navigateBack } from "@/core/kit/pageNavigation";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { pageHeader, ScreenHeader } from "@/core/kit/ScreenHeader";
import { withTick } from "@/core/kit/withTick";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { CalmLoadingState } from "@/core/waiting/CalmLoadingState";
import { settingsColumn } from "@/settings/frame/settingsColumn";
import { FriendRow } from "./FriendRow";
import type { FriendLink } from "./friendsCatalog";
import { openFriendLink } from "./friendsClient";
import { useFriends } from "./useFriends";

const texts = appStrings.friends;

export function FriendsScreen() {
  const { colors } = useTheme();
  // Each return to the screen starts a new visit. The catalog of the last one stays on show until
  // a stored or fresh one replaces it.
  const friends = useFriends(useIsFocused());
  const { catalog, pending, loading, hasError } = friends;
  // An absent catalog gives an empty array, which brings up the empty state. The length also tells
  // which row is the last and closes the card.
  const listed = catalog?.friends ?? [];
  const list = useRef<FlatList>(null);
  // A ref and not state, because a second press can come before the next render and must already
  // find it set.
  const isOpening = useRef(false);
  const [hasLinkFailed, setLinkFailed] = useState(false);
  // A new load forgets the failure, but the button that began it stays until it has ended.
  const [isRetrying, setRetrying] = useState(false);
  const offersRetry = hasError || isRetrying;

  async function open(link: FriendLink) {
    if (isOpening.current) return;
    isOpening.current = true;
    selectionFeedback();
    setLinkFailed(false);
    // The catch turns a rejection into the snackbar, so the next line is reached either way and
    // later presses are not locked out.
    await openFriendLink(link).catch(() => setLinkFailed(true));
    isOpening.current = false;
  }

  async function retry() {
    setRetrying(true);
    // The store turns a failed request into hasError instead of rejecting, so the flag is lowered
    // after a failure too, and the button then stays because of hasError.
    await friends.retry();
    setRetrying(false);
  }

  function showUpdate() {
    selectionFeedback();
    friends.applyUpdate();
    // The new catalog can differ in length and order, so the old scroll position means nothing in
    // it.
    list.current?.scrollToOffset({ offset: 0, animated: false });
  }

  // The offline words appear only beside a catalog that is on show; without one the empty state
  // speaks instead. The retry button is offered in both cases.
  const footer = (
    <View style={styles.footer}>
      {offersRetry && catalog ? (
        <AppText
          aria-live="polite"
          style={[styles.centred, { color: colors.onSurfaceVariant }]}
          variant="bodySmall"
        >
          {texts.offline}
        </AppText>
      ) : null}
      {pending ? (
        <AppButton mode="contained-tonal" onPress={showUpdate}>
          {texts.showUpdate}
        </AppButton>
      ) : null}
      {offersRetry ? (
        <AppButton disabled={loading} loading={loading} onPress={withTick(retry)}>
          {texts.retry}
        </AppButton>
      ) : null}
    </View>
  );

  return (
    <AppBackground backdrop="canvas">
      <SafeAreaFrame style={styles.fill}>
        <ScreenHeader
          backLabel={appStrings.preferences.settingsNavigation.back}
          onBack={() => navigateBack("/settings")}
          style={[settingsColumn, styles.header]}
          subtitle={texts.introduction}
          title={texts.title}
        />
        <FlatList
          contentContainerStyle={[settingsColumn, styles.content]}
          data={listed}
          initialNumToRender={12}
          keyExtractor={({ id }) => String(id)}
          ListEmptyComponent={<NoFriends {...friends} />}
          ListFooterComponent={footer}
          ref={list}
          renderItem={({ item, index }) => (
            <FriendRow first={index === 0} friend={item} last={index === listed.length - 1} onOpen={open} />
          )}
          showsVerticalScrollIndicator={false}
        />
      </SafeAreaFrame>
      <AppSnackbar onDismiss={() => setLinkFailed(false)} tone="error" visible={hasLinkFailed}>
        {texts.linkFailed}
      </AppSnackbar>
    </AppBackground>
  );
}

function NoFriends({ catalog, loading, hasError }: ReturnType<typeof useFriends>) {
  const { colors } = useTheme();
  // Loading counts only while there is no catalog, so a refresh of an empty or switched-off list
  // keeps its words and doesn't fall back to the loader.
  if (loading && !catalog) {
    return (
      <View style={styles.empty}>
        <CalmLoadingState
          color={colors.primary}
          message={texts.loading}
          textColor={colors.onSurfaceVariant}
        />
      </View>
    );
  }
  // A failed refresh over an empty catalog is not reported here, since the footer already does so.
  // Where the catalog is switched off, those words take the place of the ones for an empty list.
  const hasFailed = hasError && !catalog;
  const reason = hasFailed ? texts.loadFailed : texts.empty;
  return (
    <View style={styles.empty}>
      <View style={[styles.mark, { backgroundColor: colors.primaryContainer }]}>
        <Icon
          color={colors.primary}
          size={32}
          source={hasFailed ? "cloud-off-outline" : "account-heart-outline"}
        />
      </View>
      <AppText style={[styles.centred, { color: colors.onSurfaceVariant }]} variant="bodyLarge">
        {catalog?.enabled === false ? texts.disabled : reason}
      </AppText>
    </View>
  );
}

/**
 * The mark is a circle because its radius of 36 is half of its 72.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: { ...pageHeader, marginTop: space.xxs },
  content: { paddingBottom: space.xxxl, paddingTop: space.md },
  empty: { alignItems: "center", gap: space.md, paddingTop: space.xxxl * 2 },
  mark: { alignItems: "center", borderRadius: 36, height: 72, justifyContent: "center", width: 72 },
  centred: { textAlign: "center" },
  footer: { alignItems: "center", gap: space.xs, marginTop: space.md },
});
