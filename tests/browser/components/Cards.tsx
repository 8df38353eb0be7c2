/*
 * Shows the pack covers, study rows, progress rings and card settings together on one scrolling
 * section. The packs come from the catalog hook and feed both the wall of covers and the list of
 * rows, while badges and progress values are fixed samples matched to the rows by position. Two
 * pieces of local state drive what can change: one button raises the ring's value, the other opens
 * the reminder dialog, which closes through its own dismiss callback.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useKnownPackCovers, usePackCatalog } from "@/cards/packs/usePackCatalog";
import { CapsuleButton } from "@/core/kit/CapsuleButton";
import { AppText } from "@/core/look/AppText";
import { progressRing, typeRoles } from "@/core/look/theme";
import { PackCover } from "@/study/packs/PackCover";
import { MistakesStrip } from "@/study/rows/MistakesStrip";
import { ProgressRing } from "@/study/rows/ProgressRing";
import type { RowBadge } from "@/study/rows/rowBadge";
import { RowThumb } from "@/study/rows/RowThumb";
import { StudyList } from "@/study/rows/StudyList";
import { StudyRow } from "@/study/rows/StudyRow";
import { UtilityRow } from "@/study/rows/UtilityRow";
import { CardReminderDialog } from "@/study/settings/CardReminderDialog";
import { CardReminderSettings } from "@/study/settings/CardReminderSettings";
import { CardsSettings } from "@/study/settings/CardsSettings";

/**
 * Matched by position to the rows below, which start at the fifth pack: `BADGES[0]` belongs to
 * `packs[4]`. A row beyond the fourth gets undefined here and for its progress, so a new sample
 * row needs an entry in both arrays.
 */
const BADGES: RowBadge[] = [
  { kind: "count", value: 128 },
  { kind: "done" },
  { kind: "word", label: "جديدة" },
  { kind: "count", value: 3 },
];
/**
 * Spread into both rings, so that the running and the complete one have the same size and stroke.
 */
const hero = { size: progressRing.heroCompact, stroke: progressRing.heroStroke };
const nothing = () => {};

/** The covers and rows of the cards tab, with the stand-in's packs. */
export function Cards() {
  // While there is no catalog the list is empty: no covers and no pack rows appear, but the free
  // study row and everything below it still do.
  const packs = usePackCatalog().catalog?.packs ?? [];
  // May still be undefined when the packs are there, hence the optional lookup at each cover; the
  // cover then gets only its id and title.
  const covers = useKnownPackCovers();
  // A share from 0 to 1. The number inside the ring is that share of 40: 0.3 shows 12, and the
  // button's 0.8 shows 32. Pressing again changes nothing, as the value is already 0.8.
  const [progress, setProgress] = useState(0.3);
  const [isOffered, setOffered] = useState(false);
  return (
    <View>
      <View style={styles.wrap}>
        {packs.map(({ id, title }, index) => (
          <PackCover key={id} packId={id} title={title} cover={covers?.[id]} width={index < 6 ? 98 : 64} />
        ))}
      </View>
      <StudyList label="موادك">
        {packs.slice(4).map((pack, index) => (
          <StudyRow
            key={pack.id}
            title={pack.title}
            line={pack.description}
            attention={index === 0}
            badge={BADGES[index]}
            thumb={<RowThumb pack={pack} progress={[0.65, 1, 0, 0.01][index]} />}
            onPress={nothing}
          />
        ))}
        <StudyRow title="دراسة حرة" thumb={<RowThumb />} onPress={nothing} />
      </StudyList>
      <MistakesStrip line="4 تحتاج تثبيتًا" due={4} onOpen={nothing} />
      <CardReminderSettings flat />
      <UtilityRow icon="archive-outline" title="مواد أنهيتها" value="مادتان" disabled onPress={nothing} />
      <View style={[styles.wrap, styles.apart]}>
        <ProgressRing {...hero} value={progress} animated>
          <AppText style={typeRoles.ringTitle}>{Math.round(progress * 40)}</AppText>
        </ProgressRing>
        <ProgressRing {...hero} complete />
        <View style={styles.buttons}>
          <CapsuleButton onPress={() => setProgress(0.8)}>
            <AppText>تقدّم</AppText>
          </CapsuleButton>
          <CapsuleButton onPress={() => setOffered(true)}>
            <AppText>العرض</AppText>
          </CapsuleButton>
        </View>
      </View>
      <CardsSettings />
      <CardReminderDialog offer visible={isOffered} onDismiss={() => setOffered(false)} />
    </View>
  );
}

/**
 * The page fixes its direction to left-to-right, so `row-reverse` is what makes the covers and
 * rings start at the right.
 */
const styles = StyleSheet.create({
  wrap: { flexDirection: "row-reverse", flexWrap: "wrap", gap: 12 },
  apart: { marginVertical: 24 },
  buttons: { gap: 8 },
});
