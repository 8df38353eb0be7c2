/*
 * Shows three paragraphs about the atmospheres in a glass dialog. It holds no state of its own:
 * the parent decides on visibility, and the close button calls the same onDismiss as the dialog
 * itself.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { AppText } from "@/core/look/AppText";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.focusAtmospheres;

/**
 * Rendered through AppPortal, so where the parent places it in its tree doesn't matter for the
 * layout.
 */
export function AtmosphereInfoDialog({ visible, onDismiss }: { visible: boolean; onDismiss: () => void }) {
  const { colors } = useTheme();
  // The paragraphs are keyed by their own text, so the three strings must differ from each other.
  return (
    <AppPortal>
      <GlassDialog
        visible={visible}
        onDismiss={onDismiss}
        icon="image-filter-hdr"
        title={texts.infoTitle}
        actions={[{ label: texts.closeInfo, tone: "primary", onPress: onDismiss }]}
      >
        <View style={styles.paragraphs}>
          {[texts.subtitle, texts.appliesNextCycle, texts.audioNote].map((paragraph) => (
            <AppText key={paragraph} variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
              {paragraph}
            </AppText>
          ))}
        </View>
      </GlassDialog>
    </AppPortal>
  );
}

const styles = StyleSheet.create({ paragraphs: { gap: 10 } });
