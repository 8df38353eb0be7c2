/*
 * Says why no reminder will come and offers the step that fits. Support is asked first: without it
 * the text says so and there is no button, whatever the state. Otherwise denied leads to onOpen
 * and error to onRetry.
 */
import { StyleSheet } from "react-native";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HabitText } from "@/habits/parts/HabitText";
import { notifications } from "@/platform/notifications";
import { HabitListSurface } from "./HabitListSurface";

interface Props {
  state: "denied" | "error";
  onOpen: () => void;
  onRetry: () => void;
}

const texts = appStrings.habits;

/** A reminder was asked for that will not come. */
export function ReminderNotice({ state, onOpen, onRetry }: Props) {
  const isDenied = state === "denied";
  return (
    <HabitListSurface style={styles.notice}>
      <HabitText variant="bodySmall" style={styles.text}>
        {!notifications.supported
          ? texts.reminderUnsupported
          : isDenied
            ? texts.reminderDenied
            : texts.reminderFailed}
      </HabitText>
      {notifications.supported ? (
        <HabitButton compact onPress={isDenied ? onOpen : onRetry}>
          {isDenied ? texts.reminderAction : texts.retry}
        </HabitButton>
      ) : null}
    </HabitListSurface>
  );
}

/**
 * The text takes the width the button leaves, or all of it when there is no button. The height is
 * a minimum, so a longer text makes the notice grow.
 */
const styles = StyleSheet.create({
  notice: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xxs,
    minHeight: 56,
    paddingLeft: space.xxs,
    paddingRight: space.md,
    paddingVertical: space.xs,
  },
  text: { flex: 1, lineHeight: 20 },
});
