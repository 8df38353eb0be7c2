import { StyleSheet, View } from "react-native";
import { ProgressBar } from "react-native-paper";
import { ProgressLine } from "@/core/kit/ProgressLine";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { GuidedButton } from "./GuidedButton";
import { GuidedText } from "./GuidedText";
import { layout } from "./layout";

const texts = appStrings.guidedContent;

/** `progress` is null while the size is unknown. */
export function DownloadProgress({ progress, onCancel }: { progress: number | null; onCancel: () => void }) {
  return (
    <View style={layout.row}>
      <View style={styles.meter}>
        <GuidedText tone="muted">
          {texts.downloading(progress === null ? null : Math.round(progress * 100))}
        </GuidedText>
        <View aria-hidden style={styles.bar}>
          {progress === null ? <ProgressBar indeterminate /> : <ProgressLine done={progress} total={1} />}
        </View>
      </View>
      <GuidedButton compact onPress={onCancel}>
        {texts.cancelDownload}
      </GuidedButton>
    </View>
  );
}

const styles = StyleSheet.create({ meter: { flex: 1, gap: space.xs }, bar: { height: 4 } });
