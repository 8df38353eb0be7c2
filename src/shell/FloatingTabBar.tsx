import MaterialCommunityIcons from "@expo/vector-icons/MaterialCommunityIcons";
import type { BottomTabBarProps } from "expo-router/js-tabs";
import { Animated, Pressable, StyleSheet, View } from "react-native";
import { ActivityIndicator, useTheme } from "react-native-paper";
import { type TabName, TABS } from "@/core/kit/tabs";
import { AppText } from "@/core/look/AppText";
import { FittedText } from "@/core/look/FittedText";
import { fontFamilies } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { TabBarBlur } from "./TabBarBlur";
import { tabLooks } from "./tabLooks";

const ICON_SIZE = 24;

const barColors = {
  dark: {
    fill: "rgba(13,29,23,0.90)",
    border: "rgba(255,255,255,0.10)",
    activeOnHome: "rgba(155,213,190,0.10)",
    active: "rgba(155,213,190,0.18)",
  },
  light: {
    fill: "rgba(255,255,255,0.88)",
    border: "rgba(255,255,255,0.68)",
    activeOnHome: "rgba(216,236,228,0.45)",
    active: "rgba(216,236,228,0.86)",
  },
} as const;

interface BarPlace {
  bottom: number;
  height: number;
  sideMargin: number;
}

interface Props extends BottomTabBarProps {
  place: BarPlace;
  visibility: Animated.Value;
  /** Hiding has been asked for: no touches from the first frame on. */
  isHiding: boolean;
  /** Today's planned intentions that are still open; 0 for no badge. */
  planningBadge: number;
  hasSessionDot: boolean;
  /** A tab can be there and get no button. */
  isShown: Record<TabName, boolean>;
  onMeditationsPress: () => void;
}

export function FloatingTabBar({
  place,
  visibility,
  isHiding,
  planningBadge,
  hasSessionDot,
  isShown,
  onMeditationsPress,
  state,
  navigation,
}: Props) {
  const { dark, colors } = useTheme();
  const look = barColors[dark ? "dark" : "light"];
  const current = state.routes[state.index];
  const tabCount = TABS.filter((name) => isShown[name]).length;
  const isCrowded = tabCount > 6;
  // Larger names would be cut; the icons stay, and a screen reader has the whole name.
  const largestText = tabCount > 5 ? 1 : 1.2;
  const hidden = place.bottom + place.height + 16;

  function press(key: string, name: string) {
    const event = navigation.emit({ type: "tabPress", target: key, canPreventDefault: true });
    if (name === "meditations") onMeditationsPress();
    if (key !== current?.key && !event.defaultPrevented) navigation.navigate(name);
  }

  function accessibilityLabel(name: TabName): string {
    if (name === "planning" && planningBadge > 0) {
      return appStrings.navigation.planningWithRemaining(planningBadge);
    }
    if (name === "index" && hasSessionDot) return appStrings.navigation.homeWithActiveSession;
    return tabLooks[name].accessibilityLabel;
  }

  return (
    <Animated.View
      style={[
        styles.shadow,
        {
          bottom: place.bottom,
          height: place.height,
          left: place.sideMargin,
          opacity: visibility,
          pointerEvents: isHiding ? "none" : "auto",
          right: place.sideMargin,
          shadowColor: colors.shadow,
          transform: [
            { translateY: visibility.interpolate({ inputRange: [0, 1], outputRange: [hidden, 0] }) },
          ],
        },
      ]}
    >
      <View accessibilityRole="tablist" style={[styles.bar, { borderColor: look.border }]}>
        <TabBarBlur dark={dark} />
        <View style={[StyleSheet.absoluteFill, { backgroundColor: look.fill }]} />
        {TABS.map((name) => {
          const route = state.routes.find((one) => one.name === name);
          if (!route || !isShown[name]) return null;
          const tab = tabLooks[name];
          const isFocused = route.key === current?.key;
          const color = isFocused ? colors.primary : colors.onSurfaceVariant;
          const highlight = current?.name === "index" ? look.activeOnHome : look.active;
          return (
            <Pressable
              accessibilityLabel={accessibilityLabel(name)}
              accessibilityRole="tab"
              aria-selected={isFocused}
              key={route.key}
              onPress={() => press(route.key, name)}
              style={[
                styles.tab,
                isCrowded && styles.crowdedTab,
                isFocused && { backgroundColor: highlight },
              ]}
            >
              <View>
                <MaterialCommunityIcons
                  color={color}
                  name={isFocused ? tab.focusedIcon : tab.icon}
                  size={ICON_SIZE + (isFocused ? tab.focusedGrowth : 0)}
                />
                {name === "planning" && planningBadge > 0 ? (
                  <View style={[styles.badge, { backgroundColor: colors.primaryContainer }]}>
                    <AppText
                      maxFontSizeMultiplier={1.2}
                      style={[styles.badgeText, { color: colors.onPrimaryContainer }]}
                    >
                      {String(planningBadge)}
                    </AppText>
                  </View>
                ) : null}
                {name === "index" && hasSessionDot ? (
                  <View style={[styles.dot, { backgroundColor: colors.primary }]} />
                ) : null}
              </View>
              <FittedText
                maxFontSizeMultiplier={largestText}
                minimumFontScale={0.8}
                style={[styles.label, { color }]}
              >
                {tab.title}
              </FittedText>
            </Pressable>
          );
        })}
      </View>
    </Animated.View>
  );
}

/** Keeps the bar's place while it is not known yet which tabs there are. */
export function TabBarPlaceholder({ place }: { place: BarPlace }) {
  const { colors } = useTheme();
  return (
    <View
      accessibilityLabel={appStrings.mentalExercises.loading}
      aria-busy
      style={[
        styles.bar,
        styles.placeholder,
        {
          backgroundColor: colors.surface,
          borderColor: "transparent",
          bottom: place.bottom,
          height: place.height,
          left: place.sideMargin,
          right: place.sideMargin,
        },
      ]}
    >
      <ActivityIndicator size="small" />
    </View>
  );
}

const styles = StyleSheet.create({
  shadow: {
    borderRadius: 28,
    elevation: 12,
    position: "absolute",
    shadowOffset: { height: 8, width: 0 },
    shadowOpacity: 0.18,
    shadowRadius: 24,
  },
  bar: {
    borderRadius: 28,
    borderWidth: 1,
    flex: 1,
    flexDirection: "row-reverse",
    overflow: "hidden",
    paddingVertical: 7,
  },
  placeholder: { alignItems: "center", flex: 0, justifyContent: "center", position: "absolute" },
  tab: {
    alignItems: "center",
    borderRadius: 20,
    flexBasis: 0,
    flexGrow: 1,
    flexShrink: 1,
    gap: 2,
    justifyContent: "center",
    marginHorizontal: 2,
    minWidth: 0,
  },
  // Seven equal shares of a narrow phone would cut the longest name.
  crowdedTab: { flexBasis: "auto" },
  label: {
    fontFamily: fontFamilies.bold,
    fontSize: 11,
    lineHeight: 16,
    maxWidth: "100%",
    textAlign: "center",
    writingDirection: "rtl",
  },
  badge: {
    alignItems: "center",
    borderRadius: 9,
    height: 18,
    justifyContent: "center",
    minWidth: 18,
    paddingHorizontal: 4,
    position: "absolute",
    right: -10,
    top: -6,
  },
  badgeText: {
    fontFamily: fontFamilies.bold,
    fontSize: 11,
    lineHeight: 14,
    textAlign: "center",
    writingDirection: "ltr",
  },
  dot: { borderRadius: 4, height: 8, position: "absolute", right: -4, top: -2, width: 8 },
});
