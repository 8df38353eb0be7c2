/*
 * Shows a batch of made cards as a short row of flip cards, with buttons to save, review and edit
 * it. It keeps no data of its own: the parent passes the cards and the state of the save, and
 * learns of each press through the callbacks. Saving turns the review button into the main one,
 * and a press right after that change is dropped.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { chatTones } from "@/chat/look/chatTones";
import { useAfterChange } from "@/companion/portrait/motions";
import { DOUBLE_TAP_MS } from "@/core/kit/doubleTap";
import { radius, space, touchTarget } from "@/core/look/theme";
import { wylaChat } from "@/core/texts/app/wylaChat";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { CARDS_PREVIEW_LIMIT, type PreviewCard } from "./cardsFlowState";
import { FlipCard } from "./FlipCard";

const texts = wylaChat.cards;

interface Props {
  /**
   * May hold more cards than are drawn, or fewer than `total`, which is the size of the whole
   * batch.
   */
  cards: readonly PreviewCard[];
  total: number;
  saved?: boolean;
  /** When the review of the saved cards begins. */
  pace?: string;
  /**
   * Disables all the buttons, as `saving` does too; only `saving` also marks the save button
   * itself as busy.
   */
  busy?: boolean;
  saving?: boolean;
  onSave: () => void;
  /**
   * Also called before the batch is saved, since the review button stands there from the start.
   * The parent then has to save first.
   */
  onReview: () => void;
  /** Absent when nothing is left to edit. */
  onEdit?: () => void;
}

export function CardsPreview({ cards, total, saved, pace, busy, saving, onSave, onReview, onEdit }: Props) {
  const theme = useTheme();
  // The cards are keyed by their place, so a turned card stays turned when the drafts give way to
  // their saved copies.
  const shown = cards.slice(0, CARDS_PREVIEW_LIMIT);
  // With a total of 9 and three cards drawn, 6 are further. With no card drawn it is 0, so that no
  // "more" stands where nothing came before it.
  const further = shown.length > 0 ? total - shown.length : 0;
  // It comes to lie under the finger that has just pressed "save".
  const wasJustSaved = useAfterChange(saved, DOUBLE_TAP_MS);
  // `main` spreads these values and changes only look and style, so a new rule for when the
  // buttons are disabled belongs here and reaches them all.
  const button = { compact: true, disabled: busy || saving, look: "text", style: styles.button } as const;
  const main = { ...button, look: "tonal", style: styles.main } as const;
  return (
    <View
      style={[
        styles.card,
        { backgroundColor: chatTones(theme).raised, borderColor: theme.colors.outlineVariant },
      ]}
    >
      <View>
        <StudyText role="heading" variant="titleMedium">
          {texts.made(total)}
        </StudyText>
        <StudyText tone="muted" variant="bodySmall">
          {texts.flip}
        </StudyText>
      </View>
      {shown.map((card, place) => (
        <FlipCard key={place} card={card} index={place + 1} />
      ))}
      <StudyText tone="muted">{further > 0 && texts.more(further)}</StudyText>
      {saved ? (
        <View aria-live="polite">
          <StudyText tone="primary" variant="titleSmall">
            {texts.saved}
          </StudyText>
          <StudyText tone="muted">{pace}</StudyText>
        </View>
      ) : null}
      <View style={[layout.wrap, styles.actions]}>
        {saved ? null : <StudyButton {...main} label={texts.save} busy={saving} onPress={onSave} />}
        <StudyButton
          {...(saved ? main : button)}
          label={texts.review}
          onPress={() => wasJustSaved || onReview()}
        />
        {onEdit ? <StudyButton {...button} look="quiet" label={texts.edit} onPress={onEdit} /> : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    borderRadius: radius.card,
    borderWidth: StyleSheet.hairlineWidth,
    gap: space.xs,
    padding: space.md,
  },
  actions: { marginTop: space.xxs },
  main: { justifyContent: "center", minHeight: touchTarget, minWidth: 108 },
  button: { justifyContent: "center", minHeight: touchTarget },
});
