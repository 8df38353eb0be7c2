/*
 * Lists past garden weeks as small drawn islands with their dates and flower counts, a few at a
 * time. The outer component picks the weeks, the list keeps how many are shown and which photo is
 * open, and each island turns its plants into a story and meadow placements. Pressing an island
 * hands these values up to the list, which mounts the photo dialog with them until it is
 * dismissed.
 */
import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { growthStrings as texts } from "@/core/texts/growthStrings";
import type { LocalDayKey } from "@/core/time/days";
import type { WeekStartDay } from "@/core/time/weeks";
import { assignMeadowSlots, type MeadowPlacement } from "@/garden/meadow/assignMeadowSlots";
import { isletMeadowArt } from "@/garden/meadow/isletMeadowArt";
import { gardenWeekRange } from "@/garden/model/gardenDate";
import { type GrowthPlant, inBloomOrder } from "@/garden/model/growthPlant";
import { type GardenWeek, pastMeadowWeeks } from "@/garden/model/meadowWeeks";
import { WeekPhotoDialog } from "./WeekPhotoDialog";
import { WeekScene } from "./WeekScene";
import { type WeekStory, weekStory } from "./weekStory";
import { WEEK_CARD_VIEW, weekViewTransform } from "./weekWylaScene";

/**
 * Both the first count and the step. With 8 weeks the list shows 3, then 6, then 8; the count is 9
 * by then, no longer below the number of weeks, so the button goes.
 */
const WEEKS_AT_A_TIME = 3;

interface Props {
  plants: readonly GrowthPlant[];
  weekStartDay: WeekStartDay;
  /** The week that is still on the islet. */
  currentWeek: LocalDayKey | null;
  width: number;
}

/**
 * What the dialog needs, taken at the moment of the press. The keys have to match the props of
 * `WeekPhotoDialog`, since the object is spread into it. `week` is the range in words, unlike the
 * day key in `story.week`.
 */
interface Photo {
  story: WeekStory;
  placed: MeadowPlacement[];
  week: string;
}

/** The weeks before the current one, each on its own island. */
export function WeekIslands({ plants, weekStartDay, currentWeek, width }: Props) {
  const weeks = pastMeadowWeeks(plants, weekStartDay, currentWeek);
  // Without past weeks, or at a width of zero, `Islands` is unmounted, so its count and open photo
  // are lost and start afresh when it returns.
  return weeks.length > 0 && width > 0 ? <Islands weeks={weeks} width={width} /> : null;
}

function Islands({ weeks, width }: { weeks: readonly GardenWeek[]; width: number }) {
  const [count, setCount] = useState(WEEKS_AT_A_TIME);
  const [photo, setPhoto] = useState<Photo | null>(null);
  return (
    <View style={styles.section}>
      <SectionLabel style={styles.label}>{texts.weekIslandsTitle}</SectionLabel>
      {weeks.slice(0, count).map((past) => (
        <Island key={past.week} onOpen={setPhoto} past={past} width={width} />
      ))}
      {weeks.length > count ? (
        <AppButton
          onPress={() => {
            endDoubleTap();
            setCount(count + WEEKS_AT_A_TIME);
          }}
        >
          {texts.olderWeeks}
        </AppButton>
      ) : null}
      {photo ? <WeekPhotoDialog {...photo} onDismiss={() => setPhoto(null)} /> : null}
    </View>
  );
}

function Island({ past, width, onOpen }: { past: GardenWeek; width: number; onOpen(photo: Photo): void }) {
  const { colors } = useTheme();
  const story = weekStory(past.week, past.plants);
  // Slots are handed out in bloom order, the same order from which `weekStory` picks its star. The
  // number under the dates comes from the story and not from `placed`, so it does not depend on
  // the slots.
  const { placed } = assignMeadowSlots(inBloomOrder(past.plants), isletMeadowArt);
  // Keeps the proportions of the 500 by 390 window on the lake: at a width of 350 the scale is 0.7
  // and the island 273 high.
  const transform = weekViewTransform(WEEK_CARD_VIEW, width);
  // A week with nothing in bloom has no story and draws nothing. The return has to stay below
  // `useTheme`, because hooks must run in the same order on each render.
  if (!story) return null;
  const range = gardenWeekRange(past.week);
  const label = texts.weekIslandLabel(range);
  const count = texts.gardenCount(story.flowers);
  // Shared by the photo button and the island itself, so both open the dialog with the very story
  // and placements drawn here.
  const open = () => {
    selectionFeedback();
    onOpen({ story, placed, week: range });
  };
  return (
    <View style={styles.group}>
      <View style={styles.heading}>
        <View style={styles.name}>
          <AppText variant="titleSmall">{range}</AppText>
          <AppText style={{ color: colors.onSurfaceVariant }} variant="bodySmall">
            {count}
          </AppText>
        </View>
        <Pressable
          aria-label={texts.weekPhotoOpen(label)}
          hitSlop={8}
          onPress={open}
          role="button"
          style={({ pressed }) => [
            styles.capsule,
            { backgroundColor: colors.primaryContainer },
            pressed && styles.pressed,
          ]}
        >
          <Icon color={colors.onPrimaryContainer} size={16} source="image-outline" />
          <AppText style={{ color: colors.onPrimaryContainer }} variant="labelMedium">
            {texts.weekPhoto}
          </AppText>
        </Pressable>
      </View>
      <Pressable
        accessibilityHint={texts.weekPhotoOpen(label)}
        aria-label={texts.weekIslandDescription(label, count)}
        onPress={open}
        role="button"
        style={({ pressed }) => [
          styles.island,
          { height: transform.height, width },
          pressed && styles.pressed,
        ]}
      >
        <WeekScene placed={placed} pose={story.pose} star={story.star} transform={transform} />
      </Pressable>
    </View>
  );
}

/**
 * `overflow` on `island` is what crops the scene: the lake's picture is laid out whole, larger
 * than the window, and the scene leaves the clipping to its parent.
 */
const styles = StyleSheet.create({
  section: { gap: space.sm },
  label: { paddingHorizontal: 0 },
  group: { gap: space.xs },
  heading: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xs,
    justifyContent: "space-between",
  },
  name: {
    alignItems: "baseline",
    columnGap: space.xs,
    flexDirection: "row-reverse",
    flexShrink: 1,
    flexWrap: "wrap",
  },
  capsule: {
    alignItems: "center",
    borderRadius: radius.pill,
    flexDirection: "row-reverse",
    gap: 6,
    minHeight: 32,
    paddingHorizontal: space.sm,
  },
  island: { alignSelf: "center", borderRadius: 20, overflow: "hidden" },
  pressed: { opacity: 0.85 },
});
