/*
 * Lists the catalog's meditations as cards under a header with the ambient sound button and an
 * optional banner. The list is mounted from the start, so the header is there while the catalog
 * still loads. One refresh object serves both the list and the retry button of the empty state, so
 * the two start the same refresh.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { AppBackground } from "@/core/background/AppBackground";
import { TabHeader } from "@/core/kit/TabHeader";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { GlassSurface } from "@/core/look/GlassSurface";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useGuidedContentCatalog } from "@/guided/GuidedContentProvider";
import { CatalogList } from "@/guided/kit/CatalogList";
import { GuidedButton } from "@/guided/kit/GuidedButton";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";
import { useCatalogRefresh } from "@/guided/kit/useCatalogRefresh";
import { AmbientSoundButton } from "@/sound/views/AmbientSoundButton";
import { GuidedContentCard } from "./GuidedContentCard";

/**
 * In milliseconds, handed to CatalogList as failureMs; the library's list does not set it.
 */
const FAILURE_MS = 4000;

/** The banner belongs to a feature above this one. */
export function MeditationsScreen({ banner }: { banner?: ReactNode }) {
  // The catalog holds lessons as well, so the entries are filtered by kind. While it loads, the
  // empty state is null; otherwise the user would be told that there are no meditations before
  // that is known.
  const { catalog, isCatalogLoading } = useGuidedContentCatalog();
  const refresh = useCatalogRefresh();
  useAppLaunchScreenReady(!isCatalogLoading);
  return (
    <AppBackground backdrop="scene">
      <CatalogList
        empty={isCatalogLoading ? null : <NoMeditations onRetry={refresh.start} />}
        entries={catalog.items.filter(({ kind }) => kind === "meditation")}
        failureMs={FAILURE_MS}
        header={
          <View style={styles.header}>
            <TabHeader title={appStrings.meditations.title}>
              <AmbientSoundButton />
            </TabHeader>
            {banner}
            <GuidedText role="heading" variant="titleMedium">
              {appStrings.meditations.chooseSession}
            </GuidedText>
          </View>
        }
        refresh={refresh}
        renderEntry={(item) => <GuidedContentCard item={item} />}
        rowGap={11}
      />
    </AppBackground>
  );
}

/**
 * Stands in for the cards when loading has ended without a single meditation, even if the catalog
 * does have lessons.
 */
function NoMeditations({ onRetry }: { onRetry: () => void }) {
  return (
    <GlassSurface style={[layout.column, layout.panel, styles.empty]} variant="content">
      <GuidedText centred variant="bodyLarge">
        {appStrings.guidedContent.empty}
      </GuidedText>
      <GuidedButton onPress={onRetry}>{appStrings.guidedContent.retry}</GuidedButton>
    </GlassSurface>
  );
}

const styles = StyleSheet.create({
  header: { gap: space.sm, marginBottom: space.sm },
  empty: { maxWidth: 480 },
});
