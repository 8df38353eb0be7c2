import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { canvasSurfaceColors } from "@/core/look/colorSets";
import { fontFamilies, radius, space } from "@/core/look/theme";
import { useUnreadableRecords } from "@/core/storage/useUnreadableRecords";
import { appStrings } from "@/core/texts/appStrings";
import { AppButton } from "./AppButton";
import { createDoubleTapCheck } from "./doubleTap";

const texts = appStrings.unreadable;
/** One for all notices: where one has gone, the next may already stand under the finger. */
const isSecondHalf = createDoubleTapCheck();

interface Props {
  /** The keys of the strict records that the data lie in. */
  records: readonly string[];
  /** What could not be read, and what it costs to begin anew. */
  words: { failed: string; damaged: string };
  /** Reads it again. */
  onRetry(): void;
  isRetrying?: boolean;
  style?: StyleProp<ViewStyle>;
}

/**
 * Stands where data would, which could not be read. Where no retry can help, it lets the user begin
 * anew, or tells that the app needs an update.
 */
export function UnreadableNotice({ records, words, onRetry, isRetrying = false, style }: Props) {
  const { colors, dark } = useTheme();
  const { isUnreadable, isNewer, isDamaged, isBusy, hasFailed, beginAnew } = useUnreadableRecords(records);
  const { card, cardBorder } = canvasSurfaceColors[dark ? "dark" : "light"];
  const explanation = hasFailed ? texts.beginFailed : isNewer ? texts.newer : words.damaged;
  const disabled = isBusy || isRetrying;
  return (
    <View role="alert" style={[styles.card, { backgroundColor: card, borderColor: cardBorder }, style]}>
      <View style={styles.words}>
        <Icon color={colors.error} size={22} source="database-alert-outline" />
        <View style={styles.texts}>
          <AppText style={styles.title} variant="titleSmall">
            {words.failed}
          </AppText>
          {isUnreadable ? <AppText variant="bodySmall">{explanation}</AppText> : null}
        </View>
      </View>
      {isNewer ? null : (
        <View style={styles.buttons}>
          <AppButton disabled={disabled} loading={isRetrying} mode="contained-tonal" onPress={onRetry}>
            {appStrings.common.retry}
          </AppButton>
          {isDamaged ? (
            <AppButton
              disabled={disabled}
              loading={isBusy}
              onPress={() => isSecondHalf() || void beginAnew(onRetry)}
            >
              {texts.beginAnew}
            </AppButton>
          ) : null}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: radius.card, borderWidth: 1, gap: space.xs, padding: space.md },
  words: { flexDirection: "row-reverse", gap: space.sm },
  texts: { flex: 1, gap: space.xxs },
  title: { fontFamily: fontFamilies.bold },
  buttons: { flexDirection: "row-reverse", flexWrap: "wrap", gap: space.xs },
});
