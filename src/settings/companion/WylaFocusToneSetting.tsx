import { StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { type WylaFocusTone, wylaFocusTones } from "@/companion/focus/focusCompanionSettings";
import { useWylaFocusTonePreview } from "@/companion/focus/useWylaFocusTonePreview";
import { EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { SettingsGroup } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.preferences;

interface Props {
  tone: WylaFocusTone;
  disabled: boolean;
  onChange: (tone: WylaFocusTone) => void;
}

/** How Wyla speaks during focus, with a sample of each tone: heard, or written where he cannot speak. */
export function WylaFocusToneSetting({ tone, disabled, onChange }: Props) {
  const { colors } = useTheme();
  const preview = useWylaFocusTonePreview();
  return (
    <SettingsGroup label={texts.wylaFocusToneTitle}>
      {wylaFocusTones.map((id) => {
        const { label, description } = texts.wylaFocusTones[id];
        const isPlaying = preview.playing === id;
        return (
          <View key={id}>
            <View>
              <EditorChoiceRow
                description={description}
                disabled={disabled}
                label={label}
                onPress={withTick(() => onChange(id))}
                selected={id === tone}
                trailing={<View style={styles.roomForButton} />}
              />
              {/* Over the row, not in it: a disabled row takes its content with it, and a screen reader sees it as one. */}
              <View style={styles.button}>
                <IconButton
                  accessibilityLabel={(isPlaying
                    ? texts.wylaFocusTonePreviewStop
                    : texts.wylaFocusTonePreview)(label)}
                  icon={isPlaying ? "stop-circle-outline" : "play-circle-outline"}
                  iconColor={colors.primary}
                  onPress={() => {
                    lightImpactFeedback();
                    preview.toggle(id);
                  }}
                  size={24}
                  style={styles.noMargin}
                />
              </View>
            </View>
            {preview.written === id && preview.writtenText ? (
              <View aria-live="polite" style={styles.sample}>
                {preview.muted ? (
                  <AppText style={{ color: colors.onSurfaceVariant }} variant="bodySmall">
                    {texts.wylaFocusTonePreviewWritten}
                  </AppText>
                ) : null}
                <AppText variant="bodyMedium">{preview.writtenText}</AppText>
              </View>
            ) : null}
          </View>
        );
      })}
    </SettingsGroup>
  );
}

const styles = StyleSheet.create({
  roomForButton: { width: 40 },
  button: { bottom: 0, justifyContent: "center", left: 50, position: "absolute", top: 0 },
  noMargin: { margin: 0 },
  sample: { gap: space.xxs, paddingHorizontal: space.md, paddingVertical: space.sm },
});
