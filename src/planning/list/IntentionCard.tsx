/*
 * Renders one planned intention as a row: a pressable layer fills the card, and the status toggle,
 * the text and the action buttons lie over it. The card holds no state of its own; what it shows
 * comes from its props, and presses go out through the callbacks it was given. While dragging is
 * enabled, the pressable layer also carries reordering by assistive actions and by keyboard; the
 * drag gesture itself belongs to the row that wraps the card. The hold time is exported so that
 * gesture and press agree on when a card is lifted.
 */
import { type AccessibilityActionEvent, Pressable, StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { radius, space, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { twelveHourClock } from "@/core/texts/durations";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";

/**
 * Shared by the row's pan gesture and the card's long press. If the two differed, a hold that
 * ended between them could lift the card and still count as a plain press, which would call onEdit
 * on release.
 */
export const DRAG_HOLD_MS = 350;
const texts = appStrings.planning;

/** What a list hands on to each of its cards. */
export interface CardActions {
  onEdit: (occurrence: PlanningOccurrence) => void;
  onToggle: (occurrence: PlanningOccurrence) => void;
  onFocus: (occurrence: PlanningOccurrence) => void;
  /**
   * Its presence lets the card's body wrap and gives an open card the schedule button.
   */
  onSchedule?: (occurrence: PlanningOccurrence) => void;
  /**
   * Read only for the schedule button, so it has no effect without onSchedule.
   */
  getScheduleAccessibilityLabel?: (occurrence: PlanningOccurrence) => string;
  /**
   * Disables the focus button and swaps its spoken label.
   */
  focusBlocked: boolean;
}

export interface IntentionCardProps extends CardActions {
  occurrence: PlanningOccurrence;
  /**
   * With null the card leaves out the tag line.
   */
  tag: { name: string; color: string } | null;
  /**
   * Counts from 0, while the announced position counts from 1.
   */
  index: number;
  total: number;
  isLast: boolean;
  /**
   * When false the card can still be opened, toggled and focused on; only the ways of reordering
   * it go.
   */
  dragEnabled: boolean;
  /**
   * Takes -1 for one place up and 1 for one place down.
   */
  onMoveAccessibly: (delta: number) => void;
}

export function IntentionCard(props: IntentionCardProps) {
  const { occurrence, index, total, dragEnabled, focusBlocked, onSchedule } = props;
  const { colors } = useTheme();
  const { title } = occurrence;
  // Besides the toggle's look and label, this decides whether the action buttons are there at all:
  // a completed card can be reopened or edited, but neither scheduled nor focused on.
  const isCompleted = occurrence.status === "completed";

  // Spread onto the pressable layer only while dragEnabled holds, so a card that has nowhere to go
  // announces no reordering. The third of five cards has index 2 and is announced with now 3 and
  // max 5.
  const reordering = {
    accessibilityHint: texts.reorderHandleHint,
    accessibilityValue: { min: 1, max: total, now: index + 1, text: texts.reorderPosition(index + 1, total) },
    accessibilityActions: [
      { name: "activate", label: texts.openDetails(title) },
      { name: "decrement", label: texts.reorderActionUp },
      { name: "increment", label: texts.reorderActionDown },
    ],
    // The announced value is the position, so a decrement means up: from 3 to 2. Activate is
    // listed among the actions and therefore has to be answered here as well.
    onAccessibilityAction({ nativeEvent: { actionName } }: AccessibilityActionEvent) {
      if (actionName === "activate") props.onEdit(occurrence);
      else props.onMoveAccessibly(actionName === "decrement" ? -1 : 1);
    },
    // In a browser, where the actions do nothing.
    "aria-keyshortcuts": "Alt+ArrowUp Alt+ArrowDown",
    // Arrows without Alt are left alone, so they keep their usual effect on the page. For the
    // handled pair, preventDefault stops the browser from acting on the same key.
    onKeyDown(event: { nativeEvent: { key: string; altKey?: boolean }; preventDefault(): void }) {
      const { key, altKey } = event.nativeEvent;
      if (!altKey || (key !== "ArrowUp" && key !== "ArrowDown")) return;
      event.preventDefault();
      props.onMoveAccessibly(key === "ArrowUp" ? -1 : 1);
    },
    // A press that has lifted the card opens nothing when it ends.
    delayLongPress: DRAG_HOLD_MS,
    // Empty but needed: Pressable withholds onPress after a long press only when it has a long
    // press handler.
    onLongPress() {},
  };

  return (
    <View style={styles.card}>
      {/* Behind the buttons and not round them: a button inside a button cannot be reached. */}
      <Pressable
        {...(dragEnabled && reordering)}
        role="button"
        aria-label={texts.openDetails(title)}
        onPress={() => props.onEdit(occurrence)}
        style={({ pressed }) => [styles.behind, pressed && { backgroundColor: `${colors.primary}0D` }]}
      />
      <IconButton
        icon={isCompleted ? "check-circle" : "circle-outline"}
        iconColor={isCompleted ? colors.primary : colors.outline}
        size={26}
        accessibilityLabel={isCompleted ? texts.reopenIntention(title) : texts.completeIntention(title)}
        onPress={() => props.onToggle(occurrence)}
        style={styles.toggle}
      />
      <View style={[styles.body, onSchedule && styles.wrapping]}>
        <CardText occurrence={occurrence} tag={props.tag} />
        {isCompleted ? null : (
          <View style={styles.actions}>
            {onSchedule ? (
              <AppButton
                compact
                mode="contained-tonal"
                icon="calendar-arrow-right"
                accessibilityLabel={props.getScheduleAccessibilityLabel?.(occurrence)}
                onPress={() => onSchedule(occurrence)}
                contentStyle={styles.schedule}
                labelStyle={styles.scheduleLabel}
              >
                {texts.scheduleCompact}
              </AppButton>
            ) : null}
            <IconButton
              icon="timer-play-outline"
              iconColor={colors.primary}
              containerColor={colors.primaryContainer}
              size={22}
              accessibilityLabel={focusBlocked ? texts.focusBusy : texts.focusOnIt}
              disabled={focusBlocked}
              onPress={() => props.onFocus(occurrence)}
              style={styles.focus}
            />
          </View>
        )}
      </View>
      {props.isLast ? null : <View style={[styles.divider, { backgroundColor: colors.outlineVariant }]} />}
    </View>
  );
}

/**
 * Details, tag and notes take a line only when there is something to show. The column accepts no
 * touches, so a press on the title lands on the pressable layer behind it.
 */
function CardText({ occurrence, tag }: Pick<IntentionCardProps, "occurrence" | "tag">) {
  const { colors } = useTheme();
  const { title, notes, recurrence, isRecurring, reminderMinutes, status } = occurrence;
  const muted = { color: colors.onSurfaceVariant };
  // The reminder is compared with null because 0 minutes is a value too, which a plain truth test
  // would drop. An occurrence that neither recurs nor has a reminder leaves an empty list after
  // the filter, and the line is not rendered.
  const details = [
    isRecurring && texts.editor.recurrenceKinds[recurrence.kind],
    reminderMinutes !== null && twelveHourClock(reminderMinutes),
  ].filter(Boolean);
  return (
    <View style={styles.text}>
      <AppText
        variant="bodyLarge"
        numberOfLines={3}
        style={[typeRoles.label, status === "completed" && [styles.done, muted]]}
      >
        {title}
      </AppText>
      {details.length > 0 ? (
        <AppText variant="bodySmall" style={muted}>
          {details.join(" · ")}
        </AppText>
      ) : null}
      {tag ? (
        <View style={styles.tag}>
          <View style={[styles.dot, { backgroundColor: tag.color }]} />
          <AppText variant="bodySmall" numberOfLines={1} style={[styles.tagName, muted]}>
            {tag.name}
          </AppText>
        </View>
      ) : null}
      {notes ? (
        <AppText variant="bodySmall" numberOfLines={1} style={muted}>
          {notes}
        </AppText>
      ) : null}
    </View>
  );
}

/**
 * The body and the actions are box-none and the text is none, so a touch beside the buttons
 * reaches the layer behind them; with default pointer events those views would swallow it. The
 * toggle is 48 wide and the divider keeps 56 clear on that side, so the line starts past the
 * toggle.
 */
const styles = StyleSheet.create({
  card: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xxs,
    minHeight: 64,
    paddingLeft: space.xs,
    paddingRight: space.xxs,
  },
  behind: { borderRadius: radius.card, bottom: 0, left: 0, position: "absolute", right: 0, top: 0 },
  toggle: { borderRadius: 24, height: 48, margin: 0, width: 48 },
  body: {
    alignItems: "center",
    columnGap: space.xxs,
    flex: 1,
    flexDirection: "row-reverse",
    pointerEvents: "box-none",
  },
  // Beside two buttons a long title would stand in a narrow column; so they go below it.
  wrapping: { flexWrap: "wrap" },
  text: {
    flexGrow: 1,
    flexShrink: 1,
    gap: 2,
    paddingLeft: space.xxs,
    paddingVertical: space.sm,
    pointerEvents: "none",
  },
  actions: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xxs,
    marginRight: "auto",
    marginVertical: space.xxs,
    pointerEvents: "box-none",
  },
  done: { textDecorationLine: "line-through" },
  tag: { alignItems: "center", flexDirection: "row-reverse", gap: 6 },
  dot: { borderRadius: 4, height: 8, width: 8 },
  tagName: { flexShrink: 1 },
  schedule: { flexDirection: "row-reverse", paddingHorizontal: 2 },
  scheduleLabel: { fontSize: 12 },
  focus: { borderRadius: 22, height: 44, margin: 2, width: 44 },
  divider: {
    bottom: 0,
    height: StyleSheet.hairlineWidth,
    left: space.md,
    pointerEvents: "none",
    position: "absolute",
    right: 56,
  },
});
