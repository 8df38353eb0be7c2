/*
 * Lays out the planning tab and holds what its parts share: the screen store, today, the chosen
 * day and whether a card is being dragged. A day picked in the calendar or asked for by a link
 * goes into the store and comes back as the one `day` that calendar, lists and layers receive.
 * Until the plan is ready, a wait or a storage card stands in place of calendar and lists.
 */
import { router, useIsFocused, useLocalSearchParams } from "expo-router";
import { useEffect, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { ImageBannerSlot } from "@/campaigns/banners/ImageBannerSlot";
import { AppBackground } from "@/core/background/AppBackground";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { TabFade } from "@/core/kit/TabFade";
import { HeaderTool, TabHeader } from "@/core/kit/TabHeader";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { useSignal } from "@/core/state/signal";
import { useDatabaseRepair } from "@/core/storage/useDatabaseRepair";
import { appStrings } from "@/core/texts/appStrings";
import { isLocalDayKey } from "@/core/time/days";
import { useToday } from "@/core/time/useToday";
import { CalmWait } from "@/core/waiting/CalmWait";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { usePlanning } from "@/planning/PlanningProvider";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import { PlanningCalendar } from "./PlanningCalendar";
import { StatusCard } from "./planningCards";
import { PlanningLayers } from "./PlanningLayers";
import { PlanningLists } from "./PlanningLists";
import { createScreenStore, type ScreenStore } from "./screenStore";

const texts = appStrings.planning;
/** From here on the calendar and the lists stand side by side. */
const COLUMNS_MIN_WIDTH = 760;

export function PlanningScreen() {
  const planning = usePlanning();
  const { isDamaged, repair } = useDatabaseRepair();
  const intentions = useIntentions();
  // Made once from the first render's values, so the chosen day and an open editor outlive later
  // renders. The store must therefore read the plan through `getLatestData`, not from the data of
  // that first value.
  const [screen] = useState(() => createScreenStore(planning, intentions));
  const today = useToday();
  // Null follows the calendar: with nothing chosen, the tab moves from 2026-03-02 to 2026-03-03
  // when the day turns, while a chosen 2026-03-05 stays.
  const day = useSignal(screen.state, (state) => state.chosenDay) ?? today;
  // Scrolling is locked during a drag, so that the page does not move along with the card.
  const [isDragging, setDragging] = useState(false);
  const { isFocusChromeHidden, hasSessionSummary } = useVererazuFocusDisplay();
  const { width, fontScale } = useResponsiveLayout();
  // Larger text needs wider columns: at a font scale of 1.5 the limit is 760 × 1.5 = 1140, so a
  // width of 1000 keeps one column. A scale below 1 counts as 1 and leaves the limit at 760.
  const hasColumns = width >= COLUMNS_MIN_WIDTH * Math.max(1, fontScale);
  // Used for the header and the scrolled content alike, so their edges line up.
  const column = [styles.column, { maxWidth: hasColumns ? 1040 : 480 }];
  // Becomes the padding below the content, so that the last card can be scrolled clear of the tab
  // bar.
  const bottomInset = useTabContentInset();
  useRequestedDay(screen);
  // A storage error counts as ready as well, because its card is then what the user has to see.
  useAppLaunchScreenReady(planning.isReady || planning.hasStorageError);
  // The calendar also shows the past, and the launch may be waiting for this screen.
  const { loadWholePlan } = planning;
  // `void` keeps the promise from being returned, since React would take a returned value for the
  // cleanup.
  useEffect(() => void loadWholePlan(), [loadWholePlan]);

  return (
    <AppBackground backdrop="scene">
      <SafeAreaFrame edges={["top", "left", "right"]} style={styles.fill}>
        <View style={[column, styles.header]}>
          <TabHeader title={appStrings.navigation.planning}>
            {planning.isReady ? (
              <HeaderTool
                icon="plus"
                label={texts.editor.newTitle}
                onPress={() => screen.openEditor(null)}
                tone="add"
              />
            ) : null}
          </TabHeader>
        </View>
        <ScrollView
          scrollEnabled={!isDragging}
          showsVerticalScrollIndicator={false}
          contentContainerStyle={[column, { paddingBottom: bottomInset }]}
        >
          {planning.isReady ? (
            <View style={[styles.stack, hasColumns && styles.columns]}>
              <View style={[styles.stack, hasColumns && styles.fill]}>
                <PlanningCalendar
                  data={planning.data}
                  today={today}
                  selectedDay={day}
                  onSelect={screen.selectDay}
                />
                <ImageBannerSlot
                  placement="planning"
                  present={!isFocusChromeHidden && !hasSessionSummary}
                  style={styles.banner}
                />
              </View>
              <View style={[styles.stack, hasColumns && styles.lists]}>
                <PlanningLists screen={screen} today={today} day={day} onDragActiveChange={setDragging} />
              </View>
            </View>
          ) : planning.hasStorageError ? (
            <StatusCard
              icon="database-alert-outline"
              message={isDamaged ? appStrings.common.storageDamaged : texts.status.storageFailed}
              onRetry={isDamaged ? repair : planning.retryStorage}
              retryLabel={isDamaged ? appStrings.common.storageRepair : undefined}
            />
          ) : (
            <CalmWait />
          )}
        </ScrollView>
      </SafeAreaFrame>
      <TabFade />
      <PlanningLayers screen={screen} day={day} />
    </AppBackground>
  );
}

/** The parameter is used up, so that a second link to the same day is followed as well. */
function useRequestedDay(screen: ScreenStore) {
  // Stays in the route while the tab is out of focus, and is followed once the tab has it.
  const { day } = useLocalSearchParams<{ day?: string }>();
  const isFocused = useIsFocused();
  useEffect(() => {
    if (day === undefined || !isFocused) return;
    // A text that is no day key changes nothing, but is still cleared below.
    if (isLocalDayKey(day)) screen.selectDay(day);
    // Clearing runs the effect once more, and that run ends at the first check.
    router.setParams({ day: undefined });
  }, [day, isFocused, screen]);
}

/**
 * In columns the lists take 1.15 of 2.15 shares, about 53% of the width left after the gap. The
 * reversed row puts the calendar, its first child, at the far end.
 */
const styles = StyleSheet.create({
  banner: { marginVertical: 0 },
  fill: { flex: 1 },
  column: { alignSelf: "center", paddingHorizontal: space.gutter, width: "100%" },
  header: { paddingBottom: space.sm },
  stack: { gap: space.md },
  columns: { alignItems: "flex-start", flexDirection: "row-reverse" },
  lists: { flex: 1.15 },
});
