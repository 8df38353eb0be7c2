/*
 * Holds the texts and icons with which each tab appears, keyed by the tab's route name. It is
 * plain data without logic.
 */
import type MaterialCommunityIcons from "@expo/vector-icons/MaterialCommunityIcons";
import type { ComponentProps } from "react";
import type { TabName } from "@/core/kit/tabs";
import { appStrings } from "@/core/texts/appStrings";

/**
 * Taken from the icon component's own props, so a misspelt icon name fails to compile instead of
 * drawing a wrong glyph.
 */
type IconName = ComponentProps<typeof MaterialCommunityIcons>["name"];

interface TabLook {
  title: string;
  accessibilityLabel: string;
  icon: IconName;
  focusedIcon: IconName;
  /** Added to the icon's size while the tab is in front. */
  focusedGrowth: number;
}

/**
 * The texts are read once, when the module loads. A later change in `appStrings` would not reach
 * the table.
 */
const { navigation } = appStrings;

/**
 * The `Record` type demands an entry for every `TabName`, so a new tab doesn't compile until it
 * has a look. Where `icon` and `focusedIcon` are the same, as for readiness and meditations,
 * `focusedGrowth` is the only difference in this table between the two states.
 */
export const tabLooks: Record<TabName, TabLook> = {
  index: {
    title: navigation.home,
    accessibilityLabel: navigation.homeAccessibility,
    icon: "circle-outline",
    focusedIcon: "circle-slice-8",
    focusedGrowth: -1,
  },
  planning: {
    title: navigation.planning,
    accessibilityLabel: navigation.planningAccessibility,
    icon: "calendar-month-outline",
    focusedIcon: "calendar-month",
    focusedGrowth: 1,
  },
  cards: {
    title: navigation.cards,
    accessibilityLabel: navigation.cardsAccessibility,
    icon: "cards-outline",
    focusedIcon: "cards",
    focusedGrowth: 1,
  },
  habits: {
    title: navigation.habits,
    accessibilityLabel: navigation.habitsAccessibility,
    icon: "view-grid-outline",
    focusedIcon: "view-grid",
    focusedGrowth: 0,
  },
  readiness: {
    title: navigation.readiness,
    accessibilityLabel: navigation.readinessAccessibility,
    icon: "creation",
    focusedIcon: "creation",
    focusedGrowth: 1,
  },
  meditations: {
    title: navigation.meditations,
    accessibilityLabel: navigation.meditationsAccessibility,
    icon: "meditation",
    focusedIcon: "meditation",
    focusedGrowth: 1,
  },
  library: {
    title: navigation.library,
    accessibilityLabel: navigation.libraryAccessibility,
    icon: "book-open-variant",
    focusedIcon: "bookshelf",
    focusedGrowth: 1,
  },
};
