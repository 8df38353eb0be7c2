/*
 * Asks a question with a short list of lettered options, and folds to the question and the chosen
 * option once it is answered. The component stores nothing: a press goes out through `onChoose`,
 * and the card stays open until the owner passes an `answeredKey`. The open card can also carry
 * links to write an own answer or to dismiss the question, each shown only if its callback is
 * given.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { chatTones } from "@/chat/look/chatTones";
import { OPTION_LETTERS, OptionRow } from "@/chat/look/OptionRow";
import { QuietLink } from "@/chat/look/QuietLink";
import { isolateLatin } from "@/chat/text/isolateLatin";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { radius, space, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.smartWyla.chat.choice;

export interface ChoiceOption {
  /**
   * Identifies the option to the owner and to React, so it must be unique within the card.
   */
  key: string;
  label: string;
  /**
   * Joined to the label for a screen reader. An empty price counts as none there.
   */
  price?: string;
}

interface Props {
  question: string;
  /** Only as many are shown as there are letters. */
  options: readonly ChoiceOption[];
  /** Any key folds the card, also one that no option has. */
  answeredKey?: string | null;
  /**
   * Blocks the options and both links, and dims the options to 0.55.
   */
  disabled?: boolean;
  onChoose: (key: string) => void;
  onWriteOwn?: () => void;
  onDismiss?: () => void;
  kicker?: string;
  detail?: string;
}

/** A question with lettered answers. Its owner keeps the answer. */
export function ChoiceCard({
  question,
  options,
  answeredKey = null,
  disabled = false,
  onChoose,
  onWriteOwn,
  onDismiss,
  kicker,
  detail,
}: Props) {
  const theme = useTheme();
  const { colors } = theme;
  const card = [
    styles.card,
    { backgroundColor: chatTones(theme).raised, borderColor: colors.outlineVariant },
  ];
  const muted = { color: colors.onSurfaceVariant };
  // Cut before the answer is looked up, so that positions match the letters. An answer whose
  // option lies beyond the last letter therefore folds to the question alone.
  const shown = options.slice(0, OPTION_LETTERS.length);

  // Compared with null and not tested for truth, so an empty key folds the card too, while an
  // omitted one leaves it open.
  if (answeredKey !== null) {
    // For an unknown key `findIndex` gives -1, `shown[-1]` is undefined, and no option row is
    // drawn. An owner can thus close a question without an answer, as with the key "expired".
    const position = shown.findIndex(({ key }) => key === answeredKey);
    const label = shown[position]?.label;
    return (
      <View style={[card, styles.folded]}>
        <AppText numberOfLines={2} style={[styles.foldedQuestion, muted]}>
          {isolateLatin(question)}
        </AppText>
        {label !== undefined && (
          <OptionRow
            accessibilityLabel={texts.chosen(label)}
            label={label}
            mark="selected"
            position={position}
          />
        )}
      </View>
    );
  }
  // The empty view among the buttons keeps the dismiss link at the left edge when there is no link
  // for an own answer.
  return (
    <View style={card}>
      <View style={styles.head}>
        {kicker ? <AppText style={[styles.small, muted]}>{kicker}</AppText> : null}
        <AppText role="heading" style={[styles.question, { color: colors.onSurface }]}>
          {isolateLatin(question)}
        </AppText>
        {detail ? <AppText style={[styles.small, muted]}>{isolateLatin(detail)}</AppText> : null}
      </View>
      {shown.map(({ key, label, price }, position) => (
        <OptionRow
          accessibilityLabel={price ? texts.option(label, price) : label}
          disabled={disabled}
          key={key}
          label={label}
          onPress={() => {
            // The feedback comes first, so the press is felt before the owner's work begins.
            // Nothing here remembers the press: a second one calls `onChoose` again unless the
            // owner has set `disabled` or `answeredKey` by then.
            selectionFeedback();
            onChoose(key);
          }}
          opacity={disabled ? 0.55 : 1}
          position={position}
          price={price}
        />
      ))}
      {(onWriteOwn || onDismiss) && (
        <View style={styles.buttons}>
          {onWriteOwn ? (
            <QuietLink
              disabled={disabled}
              icon="pencil-outline"
              label={texts.writeOwn}
              onPress={onWriteOwn}
            />
          ) : (
            <View />
          )}
          {onDismiss && <QuietLink disabled={disabled} label={texts.notNow} muted onPress={onDismiss} />}
        </View>
      )}
    </View>
  );
}

/**
 * `folded` is applied after `card` and changes the vertical padding alone. The negative margins of
 * `buttons` take back part of the card's gap and padding around the links.
 */
const styles = StyleSheet.create({
  card: { borderRadius: radius.row, borderWidth: StyleSheet.hairlineWidth, gap: space.xs, padding: space.sm },
  folded: { paddingVertical: 10 },
  head: { paddingBottom: 2, paddingHorizontal: space.xxs },
  question: { ...typeRoles.heading, fontSize: 15, lineHeight: 24 },
  foldedQuestion: { ...typeRoles.body, fontSize: 14, lineHeight: 21, paddingHorizontal: space.xxs },
  small: { ...typeRoles.body, fontSize: 13, lineHeight: 20 },
  buttons: {
    flexDirection: "row-reverse",
    flexWrap: "wrap",
    justifyContent: "space-between",
    marginBottom: -space.xs,
    marginTop: -space.xxs,
  },
});
