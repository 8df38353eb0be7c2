/*
 * Lets the user pick the day on which the week starts, from a bottom sheet with one row per entry
 * of WEEK_START_DAYS. The dialog holds no choice of its own: the parent owns both the value and
 * the visibility. A press reports the day through onChange and then asks the sheet to dismiss
 * itself, so choosing and closing are one step.
 */
import { StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { SettingsGroup } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { WEEK_START_DAYS, type WeekStartDay } from "@/core/time/weeks";

const texts = appStrings.preferences;

interface Props {
  visible: boolean;
  /**
   * Marks the selected row by strict equality, so a new day shows as chosen only once the parent
   * passes it back.
   */
  value: WeekStartDay;
  /**
   * Called on every press of a row, even for the day that is already selected, so it must bear
   * being given the same value again.
   */
  onChange: (day: WeekStartDay) => void;
  /**
   * Handed to the dialog; the parent answers by turning visible off.
   */
  onDismiss: () => void;
}

export function WeekStartDialog({ visible, value, onChange, onDismiss }: Props) {
  return (
    <SwipeDismissableDialog
      enterFromBottom
      onDismiss={onDismiss}
      presentation="bottom-sheet"
      style={styles.sheet}
      visible={visible}
    >
      {({ dismiss, contentPanHandlers }) => (
        <View {...contentPanHandlers} style={styles.content}>
          <View style={styles.header}>
            <AppText accessibilityRole="header" style={styles.title} variant="headlineSmall">
              {texts.weekStartTitle}
            </AppText>
            <IconButton
              accessibilityLabel={appStrings.common.close}
              icon="close"
              onPress={dismiss}
              style={styles.close}
            />
          </View>
          <SettingsGroup footer={texts.weekStartNote} style={styles.days}>
            {WEEK_START_DAYS.map((day) => (
              <EditorChoiceRow
                key={day}
                label={texts.weekStartDays[day]!}
                onPress={withTick(() => {
                  onChange(day);
                  dismiss();
                })}
                selected={day === value}
              />
            ))}
          </SettingsGroup>
        </View>
      )}
    </SwipeDismissableDialog>
  );
}

const styles = StyleSheet.create({
  sheet: { maxWidth: 560, width: "100%" },
  content: { paddingBottom: space.sm, paddingHorizontal: space.gutter },
  header: { alignItems: "center", flexDirection: "row-reverse" },
  title: { flex: 1, fontFamily: fontFamilies.extraBold },
  close: { margin: 0 },
  days: { marginTop: space.sm },
});
