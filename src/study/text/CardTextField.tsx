import { type ReactNode, type Ref, useState } from "react";
import { StyleSheet, type TextInput as NativeInput, type TextInputProps, View } from "react-native";
import { TextInput, useTheme } from "react-native-paper";
import { cardTextDirection, type TextDirection } from "@/cards/text/textDirection";
import { clamp } from "@/core/clamp";
import { renderImeSafeInput } from "@/core/kit/ImeSafeInput";
import { radius, space, typeRoles } from "@/core/kit/theme";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { directionStyles } from "./CardText";

export type CardInput = NativeInput;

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
const PADDING = 14;
/** A rough width of a letter, to tell how many lines a text takes. */
const LETTER_WIDTH = 8.5;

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
  const [width, setWidth] = useState(300);
  const direction = given ?? (figure ? "ltr" : cardTextDirection(input.value || input.placeholder || label));
  const [least, most] = tall ? [132, 220] : [64, 180];
  // A phone's field grows by itself; a browser's keeps the height it is given.
  const minHeight = clamp(lineCount(input.value, width) * LINE_HEIGHT + 2 * PADDING, least, most);
  return (
    <View style={layout.tight} onLayout={(event) => setWidth(event.nativeEvent.layout.width)}>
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
          multiline && [styles.lines, { minHeight, maxHeight: most }],
          figure && styles.figure,
        ]}
      />
    </View>
  );
}

function lineCount(text: string, width: number): number {
  const perLine = Math.max(1, (width - 2 * space.md) / LETTER_WIDTH);
  return text.split("\n", 10).reduce((sum, line) => sum + Math.max(1, Math.ceil(line.length / perLine)), 0);
}

const styles = StyleSheet.create({
  labelRow: { justifyContent: "space-between" },
  outline: { borderRadius: radius.row },
  input: { fontSize: 16, lineHeight: LINE_HEIGHT },
  lines: { paddingBottom: PADDING, paddingTop: PADDING },
  figure: { fontSize: 22, minWidth: 0, textAlign: "center" },
});
