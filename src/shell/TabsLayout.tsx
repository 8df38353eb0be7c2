/*
 * Lays out the tab navigator with its floating bar and, above the bar, the cards of a running
 * session and of guided playback. Route, focus display, catalog and keyboard are first boiled down
 * to flags, the flags to sizes, and the sizes to one content inset that the screens get through
 * context. The bar and the cards share one `visibility` value, so they slide together. Which tabs
 * have a button and which routes exist are separate questions, answered by `isShown` and
 * `isThere`.
 */
import { usePathname } from "expo-router";
import { Tabs } from "expo-router/js-tabs";
import { useEffect, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { ThemeProvider, useTheme } from "react-native-paper";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useCardsSettings } from "@/cards/CardsProvider";
import { useCardsOpeningTab } from "@/cards/settings/useCardsOpeningTab";
import { useKeyboardVisible } from "@/core/keyboard/useKeyboardVisible";
import { useTabsInFront } from "@/core/kit/pageNavigation";
import {
  getTabActivityCardHeight,
  getTabBarHeight,
  getTabContentInset,
  getTabSessionCardHeight,
  TAB_ACTIVITY_GAP,
  TabContentInsetContext,
} from "@/core/kit/tabMetrics";
import { TAB_ROUTES, type TabName, TABS } from "@/core/kit/tabs";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { lazyDialog } from "@/core/launch/lazyDialog";
import { lazyPart } from "@/core/launch/lazyPart";
import { companionAtmosphereTheme } from "@/core/look/companionAtmospherePalette";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { useGuidedContentCatalog, useGuidedContentPlayback } from "@/guided/GuidedContentProvider";
import { useTodayPlanningRemaining } from "@/planning/PlanningProvider";
import { inactiveScreenStyle } from "@/platform/view/viewStyles";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";
import { endChromelessEntry, useChromelessEntry } from "@/timer/session/chromelessEntry";
import { useVererazuFocusDisplay, VererazuFocusDisplayProvider } from "@/timer/session/focusDisplay";
import { VererazuSessionMiniCard } from "@/timer/session/VererazuSessionMiniCard";
import { FloatingTabBar, TabBarPlaceholder } from "./FloatingTabBar";
import { TabScene } from "./TabBarBlur";
import { useChromeVisibility } from "./useChromeVisibility";
import { useOnboardingHandOff } from "./useOnboardingHandOff";
import { useTabStays } from "./useTabStays";

const CATALOG_WAIT_MS = 3000;

const TabCampaigns = lazyPart(() => import("./TabCampaigns"), "TabCampaigns");
const GuidedContentMiniPlayer = lazyDialog(
  () => import("@/guided/player/GuidedContentMiniPlayer"),
  "GuidedContentMiniPlayer",
);

/**
 * The provider needs a component of its own: the navigator reads its context, and a hook can't see
 * a provider that its own component renders.
 */
export function VererazuTabsLayout() {
  return (
    <VererazuFocusDisplayProvider>
      <VererazuTabsNavigator />
    </VererazuFocusDisplayProvider>
  );
}

function VererazuTabsNavigator() {
  const { width, navigationWidth, fontScale } = useResponsiveLayout();
  const insets = useSafeAreaInsets();
  const path = usePathname();
  const focus = useVererazuFocusDisplay();
  const theme = useTheme();
  const hasLibrary = useGuidedContentCatalog((view) => view.hasLibrary);
  const hasMeditations = useGuidedContentCatalog((view) => view.hasMeditations);
  const isCatalogLoading = useGuidedContentCatalog((view) => view.isCatalogLoading);
  const libraryStays = useTabStays("library", hasLibrary);
  const meditationsStay = useTabStays("meditations", hasMeditations);
  const hasMiniPlayer = useGuidedContentPlayback((view) => view.hasMiniPlayer);
  const { settings } = useCardsSettings();
  const remaining = useTodayPlanningRemaining();
  const isEnteringExercise = useChromelessEntry();
  const activateBreakSoundscape = useAmbientAudio((audio) => audio.activateBreakSoundscape);
  const isKeyboardVisible = useKeyboardVisible();
  // `isCollapsed` follows `isFocusChromeHidden` with a delay, once the slide has finished. Until
  // then the bar stays mounted, with `isHiding` set.
  const { visibility, isCollapsed } = useChromeVisibility(focus.isFocusChromeHidden, useReduceMotion(true));
  const isCatalogAwaited = useCatalogWait(isCatalogLoading);
  useCardsOpeningTab();
  useTabsInFront();
  useOnboardingHandOff();

  const isHome = path === "/" || path === "/index";
  // The slash at the end matters: "/readiness" is the tab itself and keeps its bar, while a path
  // below it counts as an exercise.
  const isInExercise = path.startsWith("/readiness/");
  const isReadiness = path === "/readiness" || isInExercise;
  const isChromeless = isInExercise || isEnteringExercise;
  // The entry mark covers the time before the path changes. It is ended only after a render in
  // which `isInExercise` is already true, so `isChromeless` doesn't drop in between and the bar
  // doesn't flash up.
  useEffect(() => {
    if (isInExercise) endChromelessEntry();
  }, [isInExercise]);

  // "Show" decides what is drawn, "reserve" the free space: content must not jump with the keyboard.
  const reservesMiniPlayer = hasMiniPlayer && !isChromeless;
  // A dismissed card still returns on the readiness pages, where it can't be dismissed. Home never
  // reserves room for it.
  const reservesSessionCard =
    focus.hasSessionSummary && (!focus.isFocusSessionCardDismissed || isReadiness) && !isHome;
  const showsMiniPlayer = reservesMiniPlayer && !isKeyboardVisible;
  // A card that is merely hidden, by the keyboard or by the focus display, keeps its room in the
  // inset.
  const showsSessionCard =
    reservesSessionCard && !isKeyboardVisible && !focus.isFocusSessionCardHidden && !isEnteringExercise;

  // Which tabs get a button in the bar. The two catalog tabs count only once their content is
  // known, even while their routes are kept open below.
  const isShown: Record<TabName, boolean> = {
    index: true,
    planning: true,
    cards: settings.tabEnabled,
    habits: true,
    readiness: true,
    meditations: hasMeditations,
    library: hasLibrary,
  };
  // Which routes the navigator accepts. It is wider than `isShown`: `breathing` is a route without
  // a button, and a catalog tab can outlast its content through `useTabStays`.
  const isThere = {
    ...isShown,
    // Both stay while the catalog loads, or a start at one of them would be sent home.
    meditations: meditationsStay || isCatalogLoading,
    library: libraryStays || isCatalogLoading,
    breathing: true,
  };
  const tabCount = TABS.filter((name) => isShown[name]).length;
  // From six buttons on, the bar may grow to 8 points from each edge. With width 400,
  // `navigationWidth` 360 and no side insets, seven tabs give 384 and a margin of 8, while five
  // give 360 and a margin of 20.
  const barWidth = tabCount >= 6 ? Math.max(navigationWidth, width - 16) : navigationWidth;
  // The larger inset is used on both sides, so that the bar stays centred when only one side has a
  // cutout.
  const sideInset = Math.max(insets.left, insets.right);
  const place = {
    bottom: Math.max(16, insets.bottom + 8),
    height: getTabBarHeight(fontScale),
    sideMargin: sideInset + (width - barWidth) / 2,
  };
  const sessionCardHeight = getTabSessionCardHeight(fontScale);
  // Built from the "reserve" flags, not the "show" flags. The gap counts only when both cards have
  // room, since one card has no neighbour.
  const activityHeight =
    (reservesMiniPlayer ? getTabActivityCardHeight(fontScale) : 0) +
    (reservesSessionCard ? sessionCardHeight : 0) +
    (reservesMiniPlayer && reservesSessionCard ? TAB_ACTIVITY_GAP : 0);
  // Without the bar only the session card needs room. The mini player doesn't appear here because
  // `reservesMiniPlayer` is false in chromeless mode.
  const chromelessInset = reservesSessionCard
    ? place.bottom + sessionCardHeight + 16
    : Math.max(16, insets.bottom);
  const inset = isChromeless
    ? chromelessInset
    : getTabContentInset(place.bottom, place.height, activityHeight);
  // Both the height at which the cards stand above the bar and the way they slide down when it
  // leaves, so they end at `place.bottom`, where the bar was.
  const barStep = place.height + TAB_ACTIVITY_GAP;
  // Independent of `tabCount`, which can still change while the catalog loads. With width 400 and
  // `navigationWidth` 250 it is 288, which leaves a margin of 56 without side insets.
  const placeholderWidth = Math.max(navigationWidth, Math.min(width - 16, 288));

  return (
    <TabContentInsetContext value={inset}>
      <View style={styles.fill}>
        <Tabs
          screenLayout={({ children }) => <TabScene>{children}</TabScene>}
          screenOptions={({ navigation }) => ({
            headerShown: false,
            sceneStyle: [styles.scene, navigation.isFocused() ? null : inactiveScreenStyle],
          })}
          tabBar={(props) => {
            if (isCatalogAwaited) {
              const sideMargin = sideInset + (width - placeholderWidth) / 2;
              return isChromeless || focus.isFocusChromeHidden ? null : (
                <TabBarPlaceholder place={{ ...place, sideMargin }} />
              );
            }
            // `isFocusChromeHidden` is not asked here, because returning null at once would cut
            // off the slide. `isCollapsed` removes the bar when the slide is done.
            if (isChromeless || isCollapsed || isKeyboardVisible) return null;
            return (
              <ThemeProvider theme={focus.isSceneDark ? companionAtmosphereTheme : theme}>
                <FloatingTabBar
                  {...props}
                  hasSessionDot={focus.hasSessionSummary && focus.isFocusSessionCardDismissed && !isHome}
                  isHiding={focus.isFocusChromeHidden}
                  isShown={isShown}
                  onMeditationsPress={activateBreakSoundscape}
                  place={place}
                  planningBadge={path === "/planning" ? 0 : remaining}
                  visibility={visibility}
                />
              </ThemeProvider>
            );
          }}
        >
          {/* Home is the first: the back action leads there, and so does a tab that is gone. */}
          {/* It owns the timer, so it is there even when the app opens on another tab. */}
          {TAB_ROUTES.map((name) => (
            <Tabs.Protected guard={isThere[name]} key={name}>
              <Tabs.Screen name={name} options={{ lazy: name !== "index" }} />
            </Tabs.Protected>
          ))}
        </Tabs>
        <TabCampaigns />
        {showsMiniPlayer || showsSessionCard ? (
          <Animated.View
            style={[
              styles.activity,
              {
                bottom: isChromeless ? place.bottom : place.bottom + barStep,
                paddingHorizontal: place.sideMargin,
                transform: [
                  {
                    translateY: isChromeless
                      ? 0
                      : visibility.interpolate({ inputRange: [0, 1], outputRange: [barStep, 0] }),
                  },
                ],
              },
            ]}
          >
            {showsSessionCard ? <VererazuSessionMiniCard dismissable={!isReadiness} /> : null}
            {showsMiniPlayer ? <GuidedContentMiniPlayer /> : null}
          </Animated.View>
        ) : null}
      </View>
    </TabContentInsetContext>
  );
}

/** True while the catalog loads, for 3 seconds at the most; afterwards the bar shows what is known. */
function useCatalogWait(isLoading: boolean): boolean {
  // Never set back to false: once a wait has run out, a later load doesn't bring the placeholder
  // back. A load that ends in time leaves it false, so the next one gets a full wait of its own.
  const [isOver, setOver] = useState(false);
  useEffect(() => {
    if (!isLoading) return;
    const timer = setTimeout(() => setOver(true), CATALOG_WAIT_MS);
    // Runs when loading ends or the layout unmounts. After a load of 1200 ms the timer is dropped
    // and `isOver` stays false.
    return () => clearTimeout(timer);
  }, [isLoading]);
  return isLoading && !isOver;
}

/**
 * The `activity` layer spans the whole width, and `box-none` lets touches beside its cards through
 * to the screen below.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  scene: { backgroundColor: "transparent" },
  activity: {
    gap: TAB_ACTIVITY_GAP,
    left: 0,
    pointerEvents: "box-none",
    position: "absolute",
    right: 0,
    zIndex: 20,
  },
});
