/*
 * Lays out the flower book: a count of found species, a hint at the nearest rare one and a grid
 * with a cell for each entry. Everything is derived from the props at each render, and nothing is
 * stored here. In an entry, `look` tells whether the species was found and `lock` whether progress
 * in hours is shown; picture, name, detail and spoken label follow from these two.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { useHasLargeText } from "@/core/look/useHasLargeText";
import { growthStrings as texts } from "@/core/texts/growthStrings";
import { FlowerSprite } from "@/garden/art/FlowerSprite";
import { gardenFocusSeconds } from "@/garden/model/chooseFlower";
import {
  type FlowerBookEntry,
  flowerBookEntries,
  type NearestRareHint,
  nearestRare,
} from "@/garden/model/flowerBookEntries";
import { pearlSpecies } from "@/garden/model/flowerNews";
import { isRareSpecies, SPECIES_CONDITION } from "@/garden/model/flowerSpecies";
import type { GrowthPlant } from "@/garden/model/growthPlant";
import { GardenNote } from "./GardenNote";

interface Props {
  plants: readonly GrowthPlant[];
  now: number;
  /**
   * Left out, it counts as zero.
   */
  focusSeconds?: number;
}

/** Every species: found, waiting for its hours, or still to be found. */
export function FlowerBook({ plants, now, focusSeconds = 0 }: Props) {
  const { colors } = useTheme();
  const entries = flowerBookEntries(plants, gardenFocusSeconds(plants, focusSeconds));
  // Once `found` equals the number of entries, the closing text replaces the introduction.
  const found = entries.filter(({ look }) => look !== null).length;
  // Pearls are counted by species and set against the same total as the found ones. At zero their
  // line is left out.
  const pearls = pearlSpecies(plants).length;
  const nearest = nearestRare(plants, now);
  return (
    <View style={styles.book}>
      <View style={styles.head}>
        <AppText style={{ color: colors.primary }} variant="titleMedium">
          {texts.bookCount(found, entries.length)}
        </AppText>
        {pearls > 0 ? <GardenNote>{texts.pearlCount(pearls, entries.length)}</GardenNote> : null}
        <GardenNote>{found === entries.length ? texts.bookComplete : texts.bookIntro}</GardenNote>
      </View>
      {nearest ? <Nearest hint={nearest} /> : null}
      <View style={styles.grid}>
        {entries.map((entry) => (
          <Entry entry={entry} key={entry.species} />
        ))}
      </View>
    </View>
  );
}

/**
 * The appended "0D" is a hex alpha of 13/255, about 5%, so the theme's primary colour has to be a
 * six-digit hex value here. The species is named, but its picture stays a silhouette.
 */
function Nearest({ hint }: { hint: NearestRareHint }) {
  const { colors, dark } = useTheme();
  return (
    <View accessible style={[styles.nearest, { backgroundColor: `${colors.primary}0D` }]}>
      <FlowerSprite portrait silhouette={dark ? "dark" : "light"} size={36} species={hint.species} />
      <View style={styles.fill}>
        <AppText variant="titleSmall">{texts.nearestTitle(texts.species[hint.species])}</AppText>
        <GardenNote>
          {hint.kind === "intention" ? texts.nearestIntention(hint.intention) : texts.nearestDays(hint.when)}
        </GardenNote>
      </View>
    </View>
  );
}

/**
 * Until a species has a `look`, its name is replaced by a general text and its sprite by a
 * silhouette that suits the theme. The cell is one accessible element, so its label must carry all
 * that the cell shows.
 */
function Entry({ entry }: { entry: FlowerBookEntry }) {
  const { colors, dark } = useTheme();
  const hasLargeText = useHasLargeText();
  const { species, look, lock } = entry;
  const name = look ? texts.species[species] : texts.bookUndiscovered;
  const detail = describe(entry);
  // Without a lock this is not a text, and `filter(Boolean)` drops it from the label. A common
  // species without a lock is thus read as "name. detail".
  const hours = lock && texts.hourProgress(lock.reached, lock.hours);
  const tag = isRareSpecies(species) ? texts.bookRare : null;
  return (
    <View
      accessible
      aria-label={[name, detail, hours, tag].filter(Boolean).join(". ")}
      role="group"
      style={[styles.cell, hasLargeText && styles.wideCell]}
    >
      <FlowerSprite
        color={look?.color}
        dew={look?.dew}
        portrait
        silhouette={look ? undefined : dark ? "dark" : "light"}
        size={56}
        species={species}
      />
      <AppText style={[styles.name, !look && { color: colors.onSurfaceVariant }]} variant="labelMedium">
        {name}
      </AppText>
      <GardenNote style={styles.small}>{detail}</GardenNote>
      {lock ? (
        <>
          <View style={[styles.track, { backgroundColor: colors.outlineVariant }]}>
            <View style={{ backgroundColor: colors.primary, width: `${Math.round(lock.progress * 100)}%` }} />
          </View>
          <GardenNote style={styles.small}>{hours}</GardenNote>
        </>
      ) : null}
      {tag ? (
        <AppText style={[styles.small, { color: colors.primary }]} variant="labelSmall">
          {tag}
        </AppText>
      ) : null}
    </View>
  );
}

/**
 * The order matters: a species that has bloomed shows its count even if it has a lock, and a
 * locked one shows its hours before any other hint. `SPECIES_CONDITION` is consulted for rare
 * species only; the others share the "garden" hint.
 */
function describe({ species, count, lock }: FlowerBookEntry): string {
  if (count > 0) return texts.bookTimes(count);
  if (lock) return texts.hourHint(lock.hours);
  return texts.hints[isRareSpecies(species) ? SPECIES_CONDITION[species] : "garden"];
}

/**
 * Four cells of 25% fill a row exactly, or two of 50% with large text. A column gap would
 * therefore push the last cell to the next row, so the space between cells is their own padding,
 * and the grid's negative margin cancels it at the outer edges.
 */
const styles = StyleSheet.create({
  book: { gap: space.md },
  head: { gap: 2 },
  nearest: {
    alignItems: "center",
    borderRadius: radius.row,
    flexDirection: "row-reverse",
    gap: space.sm,
    padding: space.sm,
  },
  fill: { flex: 1 },
  grid: { flexDirection: "row-reverse", flexWrap: "wrap", marginHorizontal: -space.xxs, rowGap: space.md },
  cell: { alignItems: "center", gap: 2, paddingHorizontal: space.xxs, width: "25%" },
  wideCell: { width: "50%" },
  name: { letterSpacing: 0, marginTop: space.xxs, textAlign: "center" },
  small: { fontSize: 11, letterSpacing: 0, lineHeight: 16, textAlign: "center" },
  track: {
    alignSelf: "stretch",
    borderRadius: 2,
    flexDirection: "row-reverse",
    height: 4,
    marginVertical: 2,
    overflow: "hidden",
  },
});
