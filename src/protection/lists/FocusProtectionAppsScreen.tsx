/*
 * Lets the user search the installed apps and choose those of one protection list, named by the
 * route. The screen first settles whether there is a list to edit and whether the settings have
 * been read, and then mounts the picker. The picker loads the apps, turns them into rows and
 * narrows these by the search. Choices are saved by the rows themselves, so the button at the
 * bottom has nothing left to do but go back. Two analytics events mark the start and the end of a
 * first filling.
 */
import { useLocalSearchParams } from "expo-router";
import { useDeferredValue, useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { ActivityIndicator, useTheme } from "react-native-paper";
import { ANALYTICS_EVENTS } from "@/core/analytics/analyticsEvents";
import { trackEvent } from "@/core/analytics/trackEvent";
import { SearchField } from "@/core/keyboard/SearchField";
import { navigateBack } from "@/core/kit/pageNavigation";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection, useFocusProtectionSignal } from "@/protection/FocusProtectionProvider";
import { getListTitle } from "@/protection/model/describeProtection";
import { findList, hasApps, type ProtectionList } from "@/protection/model/protectionSettings";
import { ActionButton } from "@/protection/page/ActionButton";
import { InlineNotice } from "@/protection/page/InlineNotice";
import { PersistenceNotice } from "@/protection/page/PersistenceNotice";
import { protectionColumn, ProtectionFrame } from "@/protection/page/ProtectionFrame";
import { ProtectionRedirect } from "@/protection/page/ProtectionRedirect";
import { AppList } from "./AppList";
import { createPickerRows, searchPickerRows } from "./pickerRows";

const { listEditor: texts, status, errors } = appStrings.focusProtection;

/** Every press is saved, so that no way of leaving loses a choice. */
export function FocusProtectionAppsScreen() {
  // The route may lack the id or carry one of a deleted list; both end in the redirect below.
  const { listId } = useLocalSearchParams<{ listId?: string }>();
  const isAvailable = useFocusProtection(({ nativeStatus }) => nativeStatus.platformAvailable);
  const isRead = useFocusProtection(({ areSettingsRead }) => areSettingsRead);
  const list = useFocusProtection(({ settings }) => findList(settings, listId));
  if (!isAvailable || !list) return <ProtectionRedirect />;
  // The picker must not mount before this point: it keeps the selection of its first render for
  // the order of the rows, which would then come from settings not yet read.
  if (!isRead)
    return (
      <ProtectionFrame backFallback="/focus-protection" title={texts.title}>
        <View style={[protectionColumn, styles.above]}>
          <PersistenceNotice />
        </View>
      </ProtectionFrame>
    );
  // The key on the picker starts it anew for another list, so that neither the search text nor the
  // order of the rows is carried over from the one before.
  return (
    <ProtectionFrame
      backFallback="/focus-protection"
      footer={
        <ActionButton mode="contained" onPress={() => navigateBack("/focus-protection")}>
          {texts.doneShort}
        </ActionButton>
      }
      subtitle={`${getListTitle(list)} · ${texts.selected(list.selectionCount)}`}
      title={texts.title}
    >
      <Picker key={list.id} list={list} />
    </ProtectionFrame>
  );
}

function Picker({ list }: { list: ProtectionList }) {
  const { colors } = useTheme();
  const apps = useFocusProtection((protection) => protection.installedApps);
  const hasFailed = useFocusProtection((protection) => protection.installedAppsLoadFailed);
  const isLoading = useFocusProtection((protection) => protection.isInstalledAppsLoading);
  const isLocked = useFocusProtection((protection) => protection.isCommitmentLocked);
  const load = useFocusProtection((protection) => protection.loadInstalledApps);
  // `void` drops what the call returns, as React would take a returned value for the effect's
  // cleanup.
  useEffect(() => void load(), [load]);
  useSetupEvents(list.id);

  // The order is that of the opening: a row must not move under the finger.
  const [chosenAtOpening] = useState(list.androidPackages);
  // The field shows this value at once, while `searched` may lag behind it during fast typing.
  const [query, setQuery] = useState("");
  // The letter shows first, and the rows follow.
  const searched = useDeferredValue(query);
  // Built from the selection at opening and not from `list.androidPackages`, which changes with
  // every press. Before the apps arrive there are no rows, and the part for an empty list shows.
  const all = apps.length > 0 ? createPickerRows(apps, chosenAtOpening) : [];
  // The same `searched` goes to the app list, so its jump to the top comes together with the new
  // rows and not with the letter typed.
  const rows = searchPickerRows(all, searched);

  // Rows go first: apps that are already there stay on view while a load runs or after it has
  // failed, with the notice above. Without rows, a running load shows the spinner and its text.
  // "No results" needs a search text and a load that did not fail, because a failed load says
  // nothing about the search.
  return (
    <>
      <View style={[protectionColumn, styles.above]}>
        <SearchField clearLabel={texts.clearSearch} label={texts.search} onChange={setQuery} query={query} />
        <PersistenceNotice />
        {isLocked ? (
          <InlineNotice icon="shield-lock-outline" text={status.commitmentLocked} tone="info" />
        ) : null}
        {hasFailed ? (
          <InlineNotice
            action={errors.retry}
            icon="alert-circle-outline"
            onPress={load}
            text={texts.loadFailed}
          />
        ) : null}
      </View>
      {rows.length > 0 ? (
        <AppList listId={list.id} query={searched} rows={rows} />
      ) : (
        <View style={styles.empty}>
          {isLoading ? <ActivityIndicator /> : null}
          {isLoading || (searched && !hasFailed) ? (
            <AppText aria-live="polite" style={{ color: colors.onSurfaceVariant }} variant="bodyLarge">
              {isLoading ? texts.loading : texts.noResults}
            </AppText>
          ) : null}
        </View>
      )}
    </>
  );
}

/** Only the first filling of a list counts as a setup. */
function useSetupEvents(listId: string) {
  // The signal is read when needed and not subscribed to, so a press on an app doesn't run the
  // effect again.
  const protection = useFocusProtectionSignal();
  useEffect(() => {
    const isFilled = () => hasApps(protection.get().settings, listId);
    // A list that has apps at opening sends neither event, since no cleanup is returned.
    if (isFilled()) return;
    trackEvent(ANALYTICS_EVENTS.protectionSetup, { stage: "started" });
    // Runs on leaving the page or changing the list, and reads the settings as they are then.
    // Opening an empty list and choosing two apps sends "started" and "completed"; leaving it
    // empty sends "started" alone.
    return () => {
      if (isFilled()) trackEvent(ANALYTICS_EVENTS.protectionSetup, { stage: "completed" });
    };
  }, [listId, protection]);
}

const styles = StyleSheet.create({
  above: { gap: space.xs, paddingVertical: space.xs },
  empty: { alignItems: "center", flex: 1, gap: space.sm, paddingTop: space.xxxl },
});
