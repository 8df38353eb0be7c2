import { StyleSheet, View } from "react-native";
import { GlassSurface } from "@/core/look/GlassSurface";
import { appStrings } from "@/core/texts/appStrings";
import { CalmWait } from "@/core/waiting/CalmWait";
import { type GuidedContentItem, mediaTypeOf } from "@/guided/catalog/guidedCatalog";
import { GuidedButton } from "@/guided/kit/GuidedButton";
import { GuidedText } from "@/guided/kit/GuidedText";
import { BLOCK_GAP, layout } from "@/guided/kit/layout";
import { AudioControls } from "@/guided/player/AudioControls";
import { LessonVideo } from "@/guided/video/LessonVideo";
import { LessonMaterials } from "./LessonMaterials";
import type { LessonState } from "./loadLesson";

const texts = appStrings.learning;

interface Props extends LessonState {
  item: GuidedContentItem;
  retry: () => void;
}

/** The lesson's sound or film, then what is written. */
export function LessonBody({ item, details, cached, failure, saveFailed, retry }: Props) {
  const mediaType = mediaTypeOf(item);
  const failureText = failure === "connection" ? texts.connectionFailed : failure && texts.serviceFailed;
  const trouble = saveFailed ? texts.explanationSaveFailed : failureText;
  return (
    <View style={styles.body}>
      {item.offlineOnly ? <GuidedText tone="muted">{texts.savedRegionLesson}</GuidedText> : null}
      {mediaType === "audio" ? (
        <GlassSurface style={layout.panel}>
          <AudioControls item={item} />
        </GlassSurface>
      ) : null}
      {mediaType === "video" ? <LessonVideo details={details} item={item} key={item.revision} /> : null}
      {details ? <LessonMaterials cached={cached} details={details} /> : null}
      {trouble ? (
        <GlassSurface style={layout.panel}>
          <GuidedText centred role="alert">
            {trouble}
          </GuidedText>
          <GuidedButton mode="contained-tonal" onPress={retry} style={styles.retry}>
            {texts.retry}
          </GuidedButton>
        </GlassSurface>
      ) : null}
      {details || trouble ? null : <CalmWait message={texts.loadingLesson} style={styles.wait} />}
    </View>
  );
}

const styles = StyleSheet.create({
  body: { flex: 1, gap: BLOCK_GAP },
  retry: { alignSelf: "center" },
  wait: { minHeight: 160 },
});
