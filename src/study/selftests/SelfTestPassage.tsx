/*
 * Shows a passage in a bordered box, either plainly open or, when it is to begin folded, under a
 * heading that opens and closes it.
 */
import { useState } from "react";
import { Pressable, View } from "react-native";
import { Icon } from "react-native-paper";
import { withTick } from "@/core/kit/withTick";
import { space } from "@/core/look/theme";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { useRowColors } from "@/study/rows/useRowColors";
import { CardText } from "@/study/text/CardText";
import { answerBox } from "./AnswerHelp";

/** Only a passage that was read before, and so begins folded, can be folded again. */
export function SelfTestPassage({
  text,
  label = selfTestStrings.run.passage,
  folded = false,
}: {
  text: string;
  label?: string;
  folded?: boolean;
}) {
  const { colors, canvas } = useRowColors();
  // The prop is read only on mount. If it changes later, the heading gains or loses its button,
  // but the text stays open or closed as it was; a fresh start needs a new key.
  const [isOpen, setOpen] = useState(!folded);
  // The label fills the row only when it shares it with the arrow, which is thereby pushed to the
  // far edge.
  const title = (
    <StudyText tone="primary" variant="labelLarge" style={folded && layout.fill}>
      {label}
    </StudyText>
  );
  return (
    <View style={[answerBox, { backgroundColor: canvas.card, borderColor: canvas.cardBorder }]}>
      {folded ? (
        <Pressable
          role="button"
          aria-label={label}
          aria-expanded={isOpen}
          hitSlop={space.sm}
          onPress={withTick(() => setOpen(!isOpen))}
          style={layout.row}
        >
          {title}
          <Icon source={isOpen ? "chevron-up" : "chevron-down"} size={22} color={colors.primary} />
        </Pressable>
      ) : (
        title
      )}
      {isOpen ? <CardText text={text} /> : null}
    </View>
  );
}
