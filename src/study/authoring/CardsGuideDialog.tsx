import { Fragment } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import { radius, space, typeRoles } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { layout } from "@/study/kit/layout";
import { Rule } from "@/study/kit/Panel";
import { StudyText } from "@/study/kit/StudyText";

const texts = cardsStrings.guide;
const STRUCTURE_ICONS = ["school-outline", "layers-outline", "cards-outline"];
/** From the right edge, in percent: the gaps between a card's reviews grow. */
const STOPS = [0, 20, 50, 100];
const STOP_WIDTH = 56;
const LARGEST_DOT = 14;

interface Props {
  visible: boolean;
  onDismiss: () => void;
  /** Shown unasked, so it says where it can be found again. */
  first?: boolean;
  /** With how subjects and decks hang together. */
  structure?: boolean;
}

export function CardsGuideDialog({ first = false, structure = false, ...dialog }: Props) {
  return (
    <FreshGlassDialog
      {...dialog}
      closable
      closeDisc
      stickyActions
      icon="brain"
      title={texts.title}
      description={structure ? undefined : texts.body}
      actions={[{ label: texts.done, tone: "primary", onPress: dialog.onDismiss }]}
      testID="cards-guide"
    >
      <View style={layout.stack}>
        {structure ? (
          <>
            {cardSubjectsStrings.guideStructure.map((line, place) => (
              <IconLine key={line} icon={STRUCTURE_ICONS[place] ?? "circle-small"} text={line} />
            ))}
            <Rule />
            <StudyText role="heading" variant="titleMedium">
              {cardSubjectsStrings.guideReview}
            </StudyText>
            <StudyText tone="muted">{texts.body}</StudyText>
          </>
        ) : null}
        <CardPath />
        <StudyText centred={!structure} tone="muted" variant="bodySmall">
          {texts.pathCaption}
        </StudyText>
        <Grades />
        <StudyText centred={!structure} tone="muted" variant="bodySmall">
          {texts.honest}
        </StudyText>
        {first ? <IconLine icon="dots-horizontal" text={texts.findAgain} /> : null}
      </View>
    </FreshGlassDialog>
  );
}

function IconLine({ icon, text }: { icon: string; text: string }) {
  return (
    <View style={layout.row}>
      <Icon source={icon} size={20} color={useTheme().colors.primary} />
      <StudyText style={layout.fill}>{text}</StudyText>
    </View>
  );
}

function CardPath() {
  const { colors } = useTheme();
  const { fontScale } = useResponsiveLayout();
  const height = Math.ceil(LARGEST_DOT + 4 + 20 * Math.max(1, fontScale));
  return (
    <View accessible role="img" aria-label={texts.pathAccessibility} style={[styles.path, { height }]}>
      <View style={[styles.line, { backgroundColor: `${colors.primary}33` }]} />
      {STOPS.map((right, place) => {
        const size = 8 + 2 * place;
        return (
          <View key={right} style={[styles.stop, { right: `${right}%` }]}>
            <View style={[layout.centred, { height: LARGEST_DOT }]}>
              <View
                style={{
                  backgroundColor: colors.primary,
                  borderRadius: size,
                  height: size,
                  opacity: 0.45 + 0.18 * place,
                  width: size,
                }}
              />
            </View>
            <StudyText
              centred
              numberOfLines={1}
              variant="labelMedium"
              tone={place === 0 ? "primary" : "muted"}
            >
              {texts.path[place]}
            </StudyText>
          </View>
        );
      })}
    </View>
  );
}

function Grades() {
  const { colors } = useTheme();
  return (
    <View
      style={[styles.grades, { backgroundColor: `${colors.primary}0D`, borderColor: colors.outlineVariant }]}
    >
      {(["again", "hard", "good"] as const).map((grade, place) => (
        <Fragment key={grade}>
          {place > 0 ? <Rule /> : null}
          <View style={[layout.row, styles.grade]}>
            <StudyText style={styles.gradeName}>{cardsStrings.review[grade]}</StudyText>
            <StudyText tone="muted" style={layout.fill}>
              {texts[grade]}
            </StudyText>
          </View>
        </Fragment>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  path: { marginHorizontal: STOP_WIDTH / 2 },
  line: { height: 2, marginTop: LARGEST_DOT / 2 - 1 },
  stop: { gap: 4, marginRight: -STOP_WIDTH / 2, position: "absolute", top: 0, width: STOP_WIDTH },
  grades: { borderRadius: radius.row, borderWidth: StyleSheet.hairlineWidth },
  grade: { paddingHorizontal: space.sm, paddingVertical: space.xs },
  gradeName: { ...typeRoles.heading, minWidth: 64 },
});
