/*
 * Draws a pack's cover at a given width. PackCover decides between the picture and a drawing; the
 * drawing consists of Ornament's shapes and, where there is room, Label's text, over a background
 * colour that depends on the pack id. All sizes are shares of the width, so the same cover works
 * for a small row and a large page. The whole cover is hidden from screen readers, so whoever
 * shows it has to name the pack.
 */
import { Image } from "expo-image";
import { useState } from "react";
import { StyleSheet, Text, View } from "react-native";
import { packImageUrl } from "@/cards/packs/packAddresses";
import type { PackCoverImage } from "@/cards/packs/packCatalog";
import { expandTabs } from "@/core/look/displayText";
import { fontFamilies } from "@/core/look/theme";
import { packCoverColors, packCoverHeight, packCoverLabel, packCoverTone } from "./packCoverLook";

const NARROWEST_WITH_LABEL = 48;

interface Props {
  packId: string;
  title: string;
  cover?: PackCoverImage | null;
  width: number;
  /** For thumbnails, which go without the label. */
  height?: number;
}

/** The pack's picture, or a drawn cover in its own tone where there is none to be had. */
export function PackCover({ packId, title, cover, width, height: givenHeight }: Props) {
  // Holds the id that failed and not a plain flag: when another cover arrives the ids differ and
  // its picture is tried without any reset.
  const [failedId, setFailedId] = useState<string | null>(null);
  // Without a given height the cover is 3 to 4, so width 120 makes it 160 high.
  const height = givenHeight ?? packCoverHeight(width);
  const coverId = cover?.id ?? null;
  const picture = coverId !== null && coverId !== failedId ? packImageUrl(coverId) : null;
  // The corner is 12% of the width up to 12: width 56 gives 7, width 120 would give 14 and gets
  // 12. The background also shows behind a picture while it loads.
  const shape = {
    backgroundColor: packCoverColors[packCoverTone(packId)],
    borderRadius: Math.min(12, Math.round(width * 0.12)),
    height,
    width,
  };
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={[styles.cover, shape]}>
      {picture ? (
        <Image
          key={picture}
          testID="pack-cover-picture"
          source={{ uri: picture }}
          cachePolicy="memory-disk"
          contentFit="cover"
          transition={0}
          onError={() => setFailedId(coverId)}
          style={StyleSheet.absoluteFill}
        />
      ) : (
        <>
          <Ornament width={width} height={height} />
          {width >= NARROWEST_WITH_LABEL && givenHeight === undefined ? (
            <Label title={title} width={width} />
          ) : null}
        </>
      )}
    </View>
  );
}

function Ornament({ width, height }: { width: number; height: number }) {
  // A radius as large as the full width is more than half of any circle here, so each box comes
  // out round.
  const circle = (share: number) => ({ borderRadius: width, height: width * share, width: width * share });
  const ringPlace = { borderWidth: Math.max(1, width * 0.02), right: width * 0.12, top: height * 0.38 };
  // The disc starts outside the top left corner and relies on the cover's hidden overflow to be
  // cut. At width 100 it is 95 across and begins 35 to the left and 30 above.
  return (
    <>
      <View style={[styles.disc, circle(0.95), { left: width * -0.35, top: width * -0.3 }]} />
      <View style={[styles.ring, circle(0.5), ringPlace]} />
      <View style={[styles.spine, { width: Math.max(2, width * 0.07) }]} />
    </>
  );
}

function Label({ title, width }: { title: string; width: number }) {
  // Width 120 gives size 18; width 56 would give 8 and is held at 10.
  const fontSize = Math.max(10, Math.round(width * 0.15));
  // The right inset of 16% keeps the text clear of the spine, which takes 7% on that side. Font
  // scaling is off because the size follows the cover, and larger system text would outgrow it.
  return (
    <View style={[styles.label, { bottom: width * 0.1, left: width * 0.1, right: width * 0.16 }]}>
      <View style={[styles.rule, { width: width * 0.22 }]} />
      <Text
        allowFontScaling={false}
        numberOfLines={width >= 80 ? 3 : 2}
        style={[styles.text, { fontSize, lineHeight: Math.round(fontSize * 1.35) }]}
      >
        {expandTabs(packCoverLabel(title))}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  cover: { overflow: "hidden" },
  disc: { backgroundColor: "#FFFFFF", opacity: 0.1, position: "absolute" },
  ring: { borderColor: "#FFFFFF", opacity: 0.16, position: "absolute" },
  spine: { backgroundColor: "#000000", bottom: 0, opacity: 0.14, position: "absolute", right: 0, top: 0 },
  label: { gap: 4, position: "absolute" },
  rule: { alignSelf: "flex-end", backgroundColor: "#FFFFFF", height: 2, opacity: 0.7 },
  text: { color: "#FFFFFF", fontFamily: fontFamilies.extraBold, textAlign: "right", writingDirection: "rtl" },
});
