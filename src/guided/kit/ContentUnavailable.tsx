import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppBackground } from "@/core/background/AppBackground";
import { returnToTab } from "@/core/kit/pageNavigation";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { CalmWait } from "@/core/waiting/CalmWait";
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { useGuidedContentCatalog } from "@/guided/GuidedContentProvider";
import { GuidedButton } from "./GuidedButton";
import { GuidedText } from "./GuidedText";
import { useCatalogRefresh } from "./useCatalogRefresh";

const texts = appStrings.learning;

interface Props {
  regional?: boolean;
  /** Of what was here, when that is known. */
  kind?: GuidedContentItem["kind"];
}

/** A whole screen, in the place of what cannot be shown. */
export function ContentUnavailable({ regional = false, kind }: Props) {
  const { colors } = useTheme();
  const { isCatalogLoading, hasLibrary, hasMeditations } = useGuidedContentCatalog();
  const hasLeft = hasLibrary || hasMeditations;
  const leadsToLibrary = hasLibrary && (kind !== "meditation" || !hasMeditations);
  const refresh = useCatalogRefresh();
  useAppLaunchScreenReady(!isCatalogLoading);

  return (
    <AppBackground>
      {isCatalogLoading ? (
        <CalmWait />
      ) : (
        <View style={styles.middle}>
          <View style={[styles.disc, { backgroundColor: colors.primaryContainer }]}>
            <Icon color={colors.primary} size={28} source={regional ? "earth-off" : "book-off-outline"} />
          </View>
          <GuidedText centred role="heading" variant="titleMedium">
            {regional ? texts.regionUnavailable : appStrings.guidedContent.unavailable}
          </GuidedText>
          {refresh.hasFailed ? (
            <GuidedText centred tone="error">
              {texts.connectionFailed}
            </GuidedText>
          ) : null}
          <GuidedButton
            mode="contained"
            onPress={() => returnToTab(leadsToLibrary ? "/library" : hasLeft ? "/meditations" : "/")}
          >
            {hasLeft ? texts.backToAvailable : texts.backToTimer}
          </GuidedButton>
          <GuidedButton disabled={refresh.isRunning} loading={refresh.isRunning} onPress={refresh.start}>
            {texts.retry}
          </GuidedButton>
        </View>
      )}
    </AppBackground>
  );
}

const styles = StyleSheet.create({
  middle: { alignItems: "center", flex: 1, gap: space.md, justifyContent: "center", padding: space.xl },
  disc: { alignItems: "center", borderRadius: 28, height: 56, justifyContent: "center", width: 56 },
});
