/*
 * Lists the protection schedules with a switch, an edit button and a delete button for each, and
 * ends with a button for a new one. The rows come straight from the settings, and switching or
 * deleting goes through the store, so no copy is kept here. Editing and adding open the same page,
 * told apart by whether a scheduleId is passed. Deletions are also reported to the parent by id,
 * while taps that follow too quickly are dropped.
 */
import { StyleSheet, View } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { openPage } from "@/core/kit/pageNavigation";
import { SettingsSwitch } from "@/core/kit/SettingsSwitch";
import { AppText } from "@/core/look/AppText";
import { canvasSurfaceColors } from "@/core/look/colorSets";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { getListTitle } from "@/protection/model/describeProtection";
import type { ProtectionSchedule } from "@/protection/model/protectionSchedule";
import { findList } from "@/protection/model/protectionSettings";
import { formatProtectionTime } from "@/protection/model/protectionTime";
import { ActionButton } from "@/protection/page/ActionButton";

const { schedules: texts, accessibility } = appStrings.focusProtection;

/** The next row moves under the finger, and only the latest deletion can be undone. */
const isSecondTap = createDoubleTapCheck();

/**
 * The parent hears of a deletion through onDeleted, but only gets the id. Whatever it shows about
 * the deletion must live outside this block, since the row itself is gone by then.
 */
export function SchedulesBlock({ onDeleted }: { onDeleted: (scheduleId: string) => void }) {
  const { colors, dark } = useTheme();
  const { settings, updateSchedule, deleteSchedule } = useFocusProtection();
  const muted = { color: colors.onSurfaceVariant };
  // An array so that the empty state can add its own style to the same box; the inset colour has
  // to follow the theme and can't stand in the stylesheet.
  const box = [styles.box, { backgroundColor: canvasSurfaceColors[dark ? "dark" : "light"].inset }];

  function remove(scheduleId: string) {
    // The check belongs to the module, not to a row, so a quick tap on the delete button of
    // another row is dropped as well. It comes first, so a dropped tap gives no haptic and reports
    // nothing.
    if (isSecondTap()) return;
    selectionFeedback();
    deleteSchedule(scheduleId);
    // Reported after the deletion, so the parent reacts to settings that no longer need the row.
    onDeleted(scheduleId);
  }

  return (
    <View style={styles.block}>
      <View>
        <AppText accessibilityRole="header" variant="titleMedium">
          {texts.sectionTitle}
        </AppText>
        <AppText style={muted} variant="bodyMedium">
          {texts.description}
        </AppText>
      </View>
      {settings.schedules.length === 0 ? (
        <View style={[box, styles.empty]}>
          <Icon color={colors.onSurfaceVariant} size={20} source="calendar-blank-outline" />
          <AppText style={muted} variant="bodyMedium">
            {texts.empty}
          </AppText>
        </View>
      ) : null}
      {settings.schedules.map((schedule) => (
        <View key={schedule.id} style={box}>
          <SettingsSwitch
            accessibilityLabel={summarize(schedule)}
            accessible
            onValueChange={(enabled) => {
              selectionFeedback();
              // Passes the whole schedule with one field replaced, so that its id, days, times and
              // list stay as they were.
              updateSchedule({ ...schedule, enabled });
            }}
            value={schedule.enabled}
          />
          <View style={styles.words}>
            <AppText numberOfLines={1} variant="titleSmall">
              {getListTitle(findList(settings, schedule.listId))}
            </AppText>
            <AppText style={muted} variant="bodySmall">
              {summarize(schedule)}
            </AppText>
          </View>
          <IconButton
            accessibilityLabel={accessibility.editSchedule}
            icon="pencil-outline"
            onPress={() =>
              openPage({ pathname: "/focus-protection-schedule", params: { scheduleId: schedule.id } })
            }
            size={22}
            style={styles.tool}
          />
          <IconButton
            accessibilityLabel={accessibility.removeSchedule}
            icon="delete-outline"
            iconColor={colors.error}
            onPress={() => remove(schedule.id)}
            size={22}
            style={styles.tool}
          />
        </View>
      ))}
      <ActionButton
        icon="calendar-plus"
        mode="outlined"
        onPress={() => openPage("/focus-protection-schedule")}
      >
        {texts.add}
      </ActionButton>
    </View>
  );
}

/**
 * The text is shown in the row and also labels the switch, so that a screen reader can tell the
 * switches of different schedules apart.
 */
function summarize({ weekdays, startMinute, endMinute }: ProtectionSchedule): string {
  // Seven entries mean the whole week only because a day occurs at most once, as the editor
  // ensures. Otherwise each number picks its short name: [0, 2] gives the names at 0 and 2, joined
  // by the separator. The order is that of the stored days, which saving has sorted.
  const days =
    weekdays.length === 7
      ? texts.everyDay
      : weekdays.map((day) => texts.weekdaysShort[day]).join(texts.daySeparator);
  return texts.summary(days, formatProtectionTime(startMinute), formatProtectionTime(endMinute));
}

/**
 * Rows are reversed, so the switch stands at the right edge and the delete button at the left. The
 * words take the space between, which lets a long list name be cut to one line instead of pushing
 * the buttons out.
 */
const styles = StyleSheet.create({
  block: { gap: space.sm, padding: space.md },
  box: {
    alignItems: "center",
    borderRadius: radius.row,
    flexDirection: "row-reverse",
    paddingLeft: space.xxs,
    paddingRight: space.sm,
    paddingVertical: space.sm,
  },
  empty: { gap: space.xs, justifyContent: "center" },
  words: { flex: 1, marginRight: space.sm },
  tool: { margin: 0 },
});
