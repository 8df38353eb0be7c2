/*
 * Puts the reminder form into a bottom sheet whose content scrolls and which can also be swiped
 * away. The scroll position is shared between the list and the sheet, so that a downward drag
 * scrolls back first and moves the sheet only from the top. While the form is saving, the sheet
 * takes no interaction.
 */
import { useEffect, useRef, useState } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { GestureDetector } from "react-native-gesture-handler";
import { useCards } from "@/cards/CardsProvider";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { CardReminderForm } from "./CardReminderForm";

interface Props {
  visible: boolean;
  onDismiss: () => void;
  /** The one invitation after a review, in the place of the switch. */
  offer?: boolean;
}

export function CardReminderDialog({ visible, onDismiss, offer = false }: Props) {
  // Where reminders are unsupported the sheet stays hidden, whatever the caller asks for.
  const isSupported = useCards((cards) => cards.reminderState !== "unsupported");
  const [isBusy, setBusy] = useState(false);
  // A ref, since the position changes with scrolling and is read only when a drag begins; state
  // would render the sheet again each time.
  const scrollOffset = useRef(0);
  useEffect(() => {
    // The dialog itself stays mounted between openings, so an old offset would otherwise block the
    // first drag.
    if (visible) scrollOffset.current = 0;
  }, [visible]);
  return (
    <SwipeDismissableDialog
      visible={visible && isSupported}
      onDismiss={onDismiss}
      presentation="bottom-sheet"
      enterFromBottom
      interactionEnabled={!isBusy}
      canStartContentDrag={() => scrollOffset.current <= 0}
    >
      {({ androidScrollGesture, dismiss }) => (
        <GestureDetector gesture={androidScrollGesture}>
          <ScrollView
            bounces={false}
            scrollEventThrottle={16}
            style={styles.scroll}
            onScroll={({ nativeEvent }) => {
              scrollOffset.current = nativeEvent.contentOffset.y;
            }}
          >
            <CardReminderForm
              offer={offer}
              isBusy={isBusy}
              onBusyChange={setBusy}
              onClose={dismiss}
              onAccepted={onDismiss}
            />
          </ScrollView>
        </GestureDetector>
      )}
    </SwipeDismissableDialog>
  );
}

const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
});
