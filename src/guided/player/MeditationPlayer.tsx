/*
 * Lays out the page of one meditation: a header, square artwork, the title, the description and
 * the audio controls. The window's size and the font scale choose between a column and artwork
 * beside the text, and the side of the artwork is the least of three limits. Selecting and playing
 * are left to the controls.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { AppBackground } from "@/core/background/AppBackground";
import { navigateBack } from "@/core/kit/pageNavigation";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { pageHeader, ScreenHeader } from "@/core/kit/ScreenHeader";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { radius, space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { Artwork } from "@/guided/kit/Artwork";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";
import { AudioControls } from "./AudioControls";
import { getPlayerLayout } from "./playerLayout";

/** What the header, the title and the controls need of a short window's height. */
const ROOM_BESIDE_ARTWORK = 450;
/**
 * In a very short window the artwork is not squeezed below this for want of height; the page
 * scrolls instead.
 */
const LEAST_ARTWORK = 120;

export function MeditationPlayer({ item }: { item: GuidedContentItem }) {
  const { width, height, fontScale } = useResponsiveLayout();
  const { sideBySide, contentMaxWidth, artworkMaxWidth } = getPlayerLayout(width, height, fontScale, false);
  // In a column the artwork gets what the height leaves: a height of 700 leaves 250, while 500
  // leaves 50 and is raised to 120. Side by side it takes no height from the texts, so Infinity
  // drops this limit out of the minimum.
  const room = sideBySide ? Infinity : Math.max(LEAST_ARTWORK, height - ROOM_BESIDE_ARTWORK);
  // At 390 by 700, artworkMaxWidth is 700 * 0.38 = 266 and the room is 250, so the side is 250
  // unless the width less its two paddings is smaller still.
  const size = Math.min(artworkMaxWidth, room, width - 2 * space.xl);
  // Shared by the header and the content, so that both keep to the same width.
  const column = [layout.column, { maxWidth: contentMaxWidth }];
  // True from the first render on: neither the artwork nor the playback is waited for.
  useAppLaunchScreenReady(true);
  return (
    <AppBackground>
      <SafeAreaFrame style={layout.fill}>
        <ScreenHeader
          backLabel={appStrings.guidedContent.back}
          onBack={() => navigateBack("/meditations")}
          size="inline"
          style={[column, pageHeader]}
          title={appStrings.meditations.title}
        />
        <ScrollView contentContainerStyle={[column, styles.content, sideBySide && styles.sideBySide]}>
          <Artwork
            icon="meditation"
            iconSize={size * 0.4}
            style={[styles.artwork, { height: size, width: size }]}
            url={item.artworkUrl}
          />
          <View style={[styles.body, sideBySide ? layout.fill : layout.column]}>
            <GuidedText centred role="heading" variant="headlineSmall" weight="extraBold">
              {item.title}
            </GuidedText>
            {item.description ? (
              <GuidedText centred numberOfLines={3} tone="muted">
                {item.description}
              </GuidedText>
            ) : null}
            <AudioControls item={item} />
          </View>
        </ScrollView>
      </SafeAreaFrame>
    </AppBackground>
  );
}

/**
 * With flexGrow, content shorter than the window fills it and can be centred, while longer content
 * scrolls. The reversed row puts the artwork, which comes first in the tree, after the texts.
 */
const styles = StyleSheet.create({
  content: {
    alignItems: "center",
    flexGrow: 1,
    gap: space.xl,
    justifyContent: "center",
    paddingBottom: space.xl,
    paddingHorizontal: space.xl,
  },
  sideBySide: { flexDirection: "row-reverse", gap: space.xxxl },
  artwork: { borderRadius: radius.sheet },
  body: { gap: space.xs },
});
