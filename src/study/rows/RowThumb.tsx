/*
 * Draws the round picture at the start of a row, a pack's cover or an icon, inside a progress
 * ring. The exported version is memoised with its own comparison, so a long list redraws just the
 * thumbs whose visible content has changed.
 */
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import type { PackCoverImage } from "@/cards/packs/packCatalog";
import { progressRing, radius } from "@/core/look/theme";
import { PackCover } from "@/study/packs/PackCover";
import { ProgressRing } from "./ProgressRing";
import { useRowColors } from "./useRowColors";

export const ROW_THUMB = progressRing.row;
export const BROWSE_THUMB = progressRing.row;
/**
 * The diameter of the round area inside the ring, shared by the cover, its frame and the icon's
 * well so that they coincide.
 */
const WELL = progressRing.rowCover;

interface Props {
  /**
   * The comparison below looks at the id, the title and the cover's id. Any further field that
   * gets drawn must be added there, or its changes will not show.
   */
  pack?: { id: string; title: string; cover?: PackCoverImage | null } | null;
  /** Stands where there is no pack. */
  icon?: string;
  progress?: number;
}

/**
 * At a progress of 0 the track is left out as well as the arc, so an unstarted pack shows no ring,
 * though the thumb keeps its full size.
 */
function Thumb({ pack, icon = "cards-outline", progress = 0 }: Props) {
  const { colors, tier } = useRowColors();
  return (
    <ProgressRing
      testID="row-thumb"
      size={ROW_THUMB}
      stroke={progressRing.rowStroke}
      value={progress}
      track={progress > 0}
    >
      {pack ? (
        <View testID="row-thumb-cover" style={styles.well}>
          <PackCover packId={pack.id} title={pack.title} cover={pack.cover} width={WELL} height={WELL} />
          <View testID="row-thumb-frame" style={[styles.frame, { borderColor: tier.coverFrame }]} />
        </View>
      ) : (
        <View testID="row-thumb-icon" style={[styles.well, { backgroundColor: tier.iconWell }]}>
          <Icon source={icon} size={22} color={colors.primary} />
        </View>
      )}
    </ProgressRing>
  );
}

/** Lists make their pack objects anew at every change of the cards, so those are compared by what is drawn. */
export const RowThumb = memo(
  Thumb,
  (a, b) =>
    a.icon === b.icon &&
    a.progress === b.progress &&
    a.pack?.id === b.pack?.id &&
    a.pack?.title === b.pack?.title &&
    a.pack?.cover?.id === b.pack?.cover?.id,
);

/**
 * `overflow: "hidden"` cuts the square cover to a circle. The frame is absolute and comes after
 * the cover, so its border lies on top of the picture instead of taking room from it.
 */
const styles = StyleSheet.create({
  well: {
    alignItems: "center",
    borderRadius: radius.pill,
    height: WELL,
    justifyContent: "center",
    overflow: "hidden",
    width: WELL,
  },
  frame: { borderRadius: radius.pill, borderWidth: 1, height: WELL, position: "absolute", width: WELL },
});
