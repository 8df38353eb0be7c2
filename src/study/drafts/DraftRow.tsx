/*
 * Shows one card draft that can be approved or removed by swiping or with buttons, and opened for
 * editing by a tap. createSwipe holds the gesture outside React's state: an animated offset moves
 * the row and fades in the hint behind it, and a flag keeps a drag from counting as a tap. The row
 * creates that object once and gives it a getter for the latest props. Each outcome is passed to
 * the parent, which owns the draft.
 */
import { useState } from "react";
import { Animated, PanResponder, Pressable, StyleSheet, View } from "react-native";
import { Icon, IconButton } from "react-native-paper";
import type { CardDraft } from "@/cards/content/types";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { motion, space, touchTarget } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { useNativeDriver } from "@/platform/view/animation";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { useLatest } from "@/study/kit/useLatest";
import { useRowColors } from "@/study/rows/useRowColors";
import { CardQuestion } from "@/study/text/CardQuestion";
import { CardText } from "@/study/text/CardText";
import { SourceLine } from "@/study/text/SourceLine";
import { WylaNote } from "@/study/text/WylaNote";

const texts = cardsStrings.drafts;
/**
 * Sideways distance a finger must exceed before the row takes the gesture, which leaves small
 * movements to the tap.
 */
const TAKES_DRAG_AT = 12;
/**
 * Distance a release must exceed to approve or remove; the hint reaches full strength at the same
 * point.
 */
const ACTS_AT = 96;

interface Props {
  draft: CardDraft;
  /** Whether the card that it was written for is still as it was then. */
  replaces?: boolean;
  busy: boolean;
  onApprove: (draft: CardDraft) => void;
  onRemove: (draft: CardDraft) => void;
  onEdit: (draft: CardDraft) => void;
}

/** A swipe to the physical right approves, whichever way the text reads. */
function createSwipe(getProps: () => Props) {
  // Created once per row: a new value on a later render would lose the position of a running drag.
  const offset = new Animated.Value(0);
  // A plain variable, since it changes nothing on screen and the press handler must see it at
  // once.
  let isDragged = false;
  // Runs after a release and also when the system takes the gesture away, so the row returns and
  // can be tapped again in both cases.
  function end() {
    Animated.timing(offset, { toValue: 0, duration: motion.quick, useNativeDriver }).start();
    // Cleared in a later task rather than at once, because the click that follows a mouse release
    // must still find the flag set.
    setTimeout(() => (isDragged = false));
  }
  const { panHandlers } = PanResponder.create({
    // The drag must be clearly sideways, so that vertical scrolling still works: 20 across and 10
    // down is taken (20 > 15), 20 across and 15 down is not (20 < 22.5). A busy row takes none.
    onMoveShouldSetPanResponder: (_event, { dx, dy }) =>
      !getProps().busy && Math.abs(dx) > TAKES_DRAG_AT && Math.abs(dx) > 1.5 * Math.abs(dy),
    onPanResponderGrant: () => void (isDragged = true),
    onPanResponderMove: (_event, { dx }) => offset.setValue(dx),
    onPanResponderTerminate: end,
    onPanResponderRelease(_event, { dx }) {
      // Read at release, so the callbacks and the draft are those of the latest render and not of
      // the first.
      const { draft, onApprove, onRemove } = getProps();
      // A shorter drag just slides back; at exactly 96 nothing happens either.
      if (Math.abs(dx) > ACTS_AT) {
        selectionFeedback();
        (dx > 0 ? onApprove : onRemove)(draft);
      }
      // Slides back after an approval or removal too, so a row that stays in the list doesn't
      // remain pushed aside.
      end();
    },
  });
  // Opacity of one hint, where side is the direction that shows it. At an offset of 48, side 1
  // gives 48 / 96 = 0.5, while side -1 gives -48, which clamps to 0.
  const shownAt = (side: 1 | -1) => ({
    opacity: Animated.multiply(offset, side).interpolate({
      inputRange: [0, ACTS_AT],
      outputRange: [0, 1],
      extrapolate: "clamp",
    }),
  });
  return {
    panHandlers,
    /** A mouse that lets go of the row also clicks it. */
    press: () => isDragged || getProps().onEdit(getProps().draft),
    moved: { transform: [{ translateX: offset }] },
    approving: shownAt(1),
    removing: shownAt(-1),
  };
}

export function DraftRow(props: Props) {
  const { draft, replaces, busy, onApprove, onRemove } = props;
  const { colors, canvas } = useRowColors();
  // The swipe outlives many renders, so it gets a getter and not the props themselves.
  const getProps = useLatest(props);
  // The initializer function runs on the first render only, which keeps one gesture and one offset
  // for the row's lifetime.
  const [swipe] = useState(() => createSwipe(getProps));
  return (
    <View>
      <View aria-hidden style={[StyleSheet.absoluteFill, styles.behind]}>
        <Animated.View style={[layout.row, swipe.approving]}>
          <StudyText tone="primary" variant="labelLarge">
            {texts.swipeApprove}
          </StudyText>
          <Icon source="check" size={20} color={colors.primary} />
        </Animated.View>
        <Animated.View style={[layout.row, swipe.removing]}>
          <Icon source="delete-outline" size={20} color={colors.error} />
          <StudyText tone="error" variant="labelLarge">
            {texts.swipeRemove}
          </StudyText>
        </Animated.View>
      </View>
      <Animated.View
        {...swipe.panHandlers}
        style={[layout.row, styles.row, { backgroundColor: canvas.card }, swipe.moved]}
        testID="draft-row"
      >
        <Pressable
          role="button"
          accessibilityHint={texts.editTitle}
          disabled={busy}
          onPress={swipe.press}
          style={[layout.fill, layout.tight, styles.content]}
        >
          <CardQuestion revealed variant="bodyLarge" card={draft} />
          {draft.back ? <CardText muted variant="bodyMedium" text={draft.back} /> : null}
          <SourceLine source={draft.source} />
          <StudyText tone="muted" variant="labelMedium">
            {replaces && texts.replaces}
          </StudyText>
          <WylaNote text={draft.wylaNote} />
        </Pressable>
        <View>
          <IconButton
            icon="check"
            iconColor={colors.primary}
            accessibilityLabel={texts.approve}
            disabled={busy}
            onPress={() => onApprove(draft)}
            style={styles.button}
          />
          <IconButton
            icon="close"
            accessibilityLabel={texts.remove}
            disabled={busy}
            onPress={() => onRemove(draft)}
            style={styles.button}
          />
        </View>
      </Animated.View>
    </View>
  );
}

/**
 * The layer behind ignores touches, and userSelect keeps a mouse drag from selecting the row's
 * text.
 */
const styles = StyleSheet.create({
  behind: {
    alignItems: "center",
    flexDirection: "row",
    justifyContent: "space-between",
    paddingHorizontal: space.md,
    pointerEvents: "none",
  },
  row: { paddingLeft: space.xxs, paddingRight: space.md, userSelect: "none" },
  content: { paddingVertical: space.sm },
  button: { height: touchTarget, margin: 0, width: touchTarget },
});
