/*
 * Shows one catalog item as a card with artwork, title, optional description and length, and opens
 * the item when pressed. It takes everything from the item and keeps no state.
 */
import { StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { GlassSurface } from "@/core/look/GlassSurface";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { Artwork } from "@/guided/kit/Artwork";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";
import { openGuidedContent } from "@/guided/kit/openGuidedContent";

const texts = appStrings.guidedContent;

/**
 * The length is rounded to the nearest minute but never below 1: 20 seconds show as 1 and 90 as 2.
 * This differs from totalMinutes in the library, which rounds up, so 61 seconds are 1 minute here
 * and 2 there.
 */
export function GuidedContentCard({ item }: { item: GuidedContentItem }) {
  const { colors } = useTheme();
  return (
    <GlassSurface style={[layout.card, styles.grows]} variant="content">
      <TouchableRipple
        aria-label={texts.open(item.title)}
        onPress={() => openGuidedContent(item)}
        role="button"
        style={styles.grows}
      >
        <View style={[layout.row, styles.grows, styles.content]}>
          <Artwork
            icon={item.kind === "meditation" ? "meditation" : "headphones"}
            iconSize={30}
            style={styles.artwork}
            url={item.artworkUrl}
          />
          <View style={styles.texts}>
            <GuidedText variant="titleMedium">{item.title}</GuidedText>
            {item.description ? (
              <GuidedText tone="muted" variant="bodySmall">
                {item.description}
              </GuidedText>
            ) : null}
            <GuidedText tone="primary" variant="labelMedium" weight="bold">
              {texts.durationMinutes(Math.max(1, Math.round(item.durationSeconds / 60)))}
            </GuidedText>
          </View>
          <Icon color={colors.primary} size={24} source="chevron-left" />
        </View>
      </TouchableRipple>
    </GlassSurface>
  );
}

/**
 * The surface, the ripple and the row inside it all take "grows". Without it on one of them, the
 * parts within would stop short of a stretched card, and the area that can be pressed with them.
 */
const styles = StyleSheet.create({
  grows: { flexGrow: 1 },
  content: { minHeight: 104, padding: space.md },
  artwork: { borderRadius: radius.row, height: 58, width: 58 },
  texts: { flex: 1, gap: space.xxs },
});
