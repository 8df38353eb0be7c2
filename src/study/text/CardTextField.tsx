/*
 * Wraps Paper's outlined input for card text, with the label and an optional action on a row above
 * it. The direction is worked out on each render from the current value, so the field can turn
 * while the user types. The input's own settings follow the spread props and therefore win over
 * them.
 */
import { type ReactNode, type Ref } from "react";
import { StyleSheet, type TextInput as NativeInput, type TextInputProps, View } from "react-native";
import { TextInput, useTheme } from "react-native-paper";
import { cardTextDirection, type TextDirection } from "@/cards/text/textDirection";
import { renderImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { radius, typeRoles } from "@/core/look/theme";
import { growsWithText } from "@/platform/view/viewStyles";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { directionStyles } from "./CardText";

export type CardInput = NativeInput;

/**
 * The native props a caller may hand on. Another one has to be named here before Props accepts it.
 */
type Passed =
  | "maxLength"
  | "placeholder"
  | "autoFocus"
  | "selection"
  | "onSelectionChange"
  | "onFocus"
  | "returnKeyType"
  | "onSubmitEditing"
  | "keyboardType"
  | "selectTextOnFocus";

interface Props extends Pick<TextInputProps, Passed> {
  label: string;
  /** Stands opposite the label. */
  labelAction?: ReactNode;
  value: string;
  onChangeText: (text: string) => void;
  multiline?: boolean;
  tall?: boolean;
  error?: boolean;
  /** Large digits in the middle. */
  figure?: boolean;
  inputRef?: Ref<CardInput>;
  direction?: TextDirection;
}

const LINE_HEIGHT = 24;
/**
 * Stands above and below the text of a multiline field. Of the greatest height of 180, 28 goes to
 * padding, which leaves 152 or six full lines of 24; a tall field has 192, exactly eight.
 */
const PADDING = 14;

/** The one field for cards and their names: it reads in the direction of what is typed into it. */
export function CardTextField({
  label,
  labelAction,
  multiline = false,
  tall = false,
  figure = false,
  inputRef,
  direction: given,
  ...input
}: Props) {
  const { colors, dark } = useTheme();
  // A given direction wins, then figures run left to right, then the text decides. An empty value
  // falls through to the placeholder and then the label, so an empty field already has a
  // direction.
  const direction = given ?? (figure ? "ltr" : cardTextDirection(input.value || input.placeholder || label));
  // The order of the content styles matters: the heights of tall replace those of lines, and
  // figure's centring replaces the direction's alignment. tall has an effect only together with
  // multiline. A multiline field also keeps its focus on submit.
  return (
    <View style={layout.tight}>
      <View style={[layout.row, styles.labelRow]}>
        <StudyText tone="muted" variant="labelLarge" style={layout.shrink}>
          {label}
        </StudyText>
        {labelAction}
      </View>
      <TextInput
        {...input}
        // Left to itself a browser goes by the first letter.
        {...{ dir: direction }}
        ref={inputRef}
        mode="outlined"
        accessibilityLabel={label}
        multiline={multiline}
        blurOnSubmit={!multiline}
        cursorColor={colors.primary}
        render={multiline ? renderImeSafeInput : undefined}
        outlineStyle={styles.outline}
        style={[styles.input, { backgroundColor: `rgba(255,255,255,${dark ? 0.035 : 0.26})` }]}
        contentStyle={[
          typeRoles.body,
          directionStyles[direction],
          multiline && [styles.lines, tall && styles.tall],
          figure && styles.figure,
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  labelRow: { justifyContent: "space-between" },
  outline: { borderRadius: radius.row },
  input: { fontSize: 16, lineHeight: LINE_HEIGHT },
  lines: { ...growsWithText, maxHeight: 180, minHeight: 64, paddingBottom: PADDING, paddingTop: PADDING },
  tall: { maxHeight: 220, minHeight: 132 },
  figure: { fontSize: 22, minWidth: 0, textAlign: "center" },
});
