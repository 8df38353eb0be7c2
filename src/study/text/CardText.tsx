/*
 * Sets card text in the direction its script asks for. CardText splits a full text into blocks
 * that each have their own direction, while ClozeText keeps a sentence in one block with one
 * direction for all of it. Both end in TextBlock, which puts together the alignment, the line
 * height and the caller's style.
 */
import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, Text, type TextStyle, View } from "react-native";
import { useTheme } from "react-native-paper";
import { clozeParts } from "@/cards/content/cloze";
import { cardTextBlocks, displayCardText, isolateClozeText, RLM } from "@/cards/text/displayCardText";
import { cardTextDirection, type TextDirection } from "@/cards/text/textDirection";
import { AppText } from "@/core/look/AppText";
import { typeRoles } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";

export interface CardTextLook {
  variant?: "titleLarge" | "titleMedium" | "bodyLarge" | "bodyMedium" | "headlineSmall";
  numberOfLines?: number;
  style?: StyleProp<TextStyle>;
}

export const directionStyles = StyleSheet.create({
  rtl: { textAlign: "right", writingDirection: "rtl" },
  ltr: { textAlign: "left", writingDirection: "ltr" },
});

const lineHeights = StyleSheet.create({
  headlineSmall: { lineHeight: 38 },
  titleLarge: { lineHeight: 34 },
  titleMedium: { lineHeight: 26 },
  bodyLarge: { lineHeight: 25 },
  bodyMedium: { lineHeight: 22 },
});

/** What the user or a pack wrote, in Arabic, Latin or both. */
export function CardText({
  text,
  muted = false,
  style,
  ...look
}: CardTextLook & { text: string; muted?: boolean }) {
  const { colors } = useTheme();
  // A line limit holds for one text element at a time, so cut text must be a single block; several
  // blocks would each get the full limit.
  const blocks = look.numberOfLines ? [displayCardText(text)] : cardTextBlocks(text);
  const drawn = blocks.map((block, place) => (
    <TextBlock
      key={place}
      {...look}
      direction={block.direction}
      style={[muted && { color: colors.onSurfaceVariant }, style]}
    >
      {block.text}
    </TextBlock>
  ));
  // A single block is returned without a View around it, so it takes part in the caller's layout
  // directly.
  return drawn.length === 1 ? drawn[0] : <View>{drawn}</View>;
}

/** A sentence with its gaps, or with the answers in them. */
export function ClozeText({
  text,
  revealed = false,
  variant = "titleLarge",
  ...look
}: CardTextLook & { text: string; revealed?: boolean }) {
  const { colors } = useTheme();
  const parts = clozeParts(text);
  const source = parts.map((part) => part.text);
  // Judged by the sentence with its answers, not by what is shown, so the text doesn't change
  // sides when the answers are revealed.
  const direction = cardTextDirection(source.join(""));
  const shown = parts.map((part) => (part.hidden && !revealed ? cardsStrings.review.blank : part.text));
  // The pieces must keep the number and order of the parts, because the drawing below looks up
  // parts[place] for each piece.
  const marked = direction === "rtl" ? isolateClozeText(source, shown) : shown;
  return (
    <TextBlock {...look} variant={variant} direction={direction}>
      {direction === "rtl" ? RLM : null}
      {marked.map((piece, place) =>
        parts[place]!.hidden ? (
          // Without a direction of its own: a gap inside a formula must stay part of the formula's run.
          <Text key={place} style={[typeRoles.heading, { color: colors.primary }]}>
            {piece}
          </Text>
        ) : (
          piece
        ),
      )}
    </TextBlock>
  );
}

function TextBlock({
  direction,
  variant = "bodyLarge",
  style,
  ...rest
}: CardTextLook & { direction: TextDirection; children: ReactNode }) {
  // The caller's style comes last and wins over the variant: a wide question's line height of 42
  // replaces the 34 of titleLarge.
  return (
    <AppText
      {...rest}
      variant={variant}
      textBreakStrategy="balanced"
      style={[directionStyles[direction], lineHeights[variant], style]}
    />
  );
}
