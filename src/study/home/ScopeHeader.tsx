/*
 * Draws the bar at the top of the study page: the name of the current scope, with tools at the far
 * end. With two or more choices the name becomes a button that opens a picker; otherwise it is a
 * plain heading. The open state lives here, while the chosen value belongs to the caller and
 * changes through onChange. The picker closes before either a choice or the adding of a scope is
 * passed on.
 */
import { useIsFocused } from "expo-router";
import { type ReactNode, useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { withTick } from "@/core/kit/withTick";
import { scopeHeaderToolColors } from "@/core/look/colorSets";
import { FittedText } from "@/core/look/FittedText";
import { fontFamilies, radius, space, touchTarget, typeRoles } from "@/core/look/theme";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { mixedTitle } from "@/core/texts/direction";
import { layout } from "@/study/kit/layout";
import { Rule } from "@/study/kit/Panel";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { CountBadge } from "@/study/rows/CountBadge";
import type { RowBadge } from "@/study/rows/rowBadge";

const texts = cardSubjectsStrings;
/**
 * The header's minimum height, exported so that other layouts can reckon with it. It is a minimum
 * and not a fixed size, so tall content can still stretch the header.
 */
export const SCOPE_HEADER_HEIGHT = touchTarget + space.xs;
/** From so many characters the title is one size smaller. */
const SCOPE_TITLE_STEP_AT = 14;

interface ScopeChoice {
  id: string;
  title: string;
  /**
   * Null leaves the second line without words.
   */
  line: string | null;
  badge: RowBadge | null;
  /** What a screen reader says. */
  label: string;
}

interface Props {
  title: string;
  choices: readonly ScopeChoice[];
  /**
   * The id of the current choice; it marks the row and makes a repeated choice do nothing.
   */
  value: string;
  onChange: (id: string) => void;
  onAdd: () => void;
  /** The tools at the far end. */
  children: ReactNode;
}

/** The name of what is being studied; where there is more than one thing, it opens the choice. */
export function ScopeHeader({ title, choices, value, onChange, onAdd, children }: Props) {
  const { colors } = useTheme();
  const [isOpen, setOpen] = useState(false);
  // The picker is visible only while this page has focus and there is still something to switch
  // between. Losing either hides it without touching isOpen.
  const isFocused = useIsFocused();
  const canSwitch = choices.length >= 2;
  // The name takes the heading role only when it stands alone, because inside the switch the
  // button already carries the label. The length is taken after trimming and by code point, so an
  // emoji made of a surrogate pair counts once: 13 characters keep the larger size, 14 get the
  // smaller.
  const name = (
    <FittedText
      role={canSwitch ? undefined : "heading"}
      variant={[...title.trim()].length >= SCOPE_TITLE_STEP_AT ? "headlineSmall" : "headlineMedium"}
      style={styles.title}
    >
      {mixedTitle(title)}
    </FittedText>
  );

  // Closing comes first, so tapping the current choice still dismisses the picker. The early
  // return then spares the caller a change to the same value, and the feedback with it.
  function choose(id: string) {
    setOpen(false);
    if (id === value) return;
    selectionFeedback();
    onChange(id);
  }

  // The picker has to go before onAdd runs, so that whatever the caller opens doesn't have to
  // share the screen with it.
  function add() {
    setOpen(false);
    onAdd();
  }

  return (
    <View style={[layout.row, styles.header]}>
      <View style={[layout.fill, layout.row]}>
        {canSwitch ? (
          <Pressable
            role="button"
            aria-label={texts.headerLabel(title)}
            accessibilityHint={texts.chooseScope}
            onPress={withTick(() => setOpen(true))}
            style={[layout.row, styles.switch]}
            testID="scope-header-switch"
          >
            {name}
            <Icon source="chevron-down" size={24} color={colors.onSurfaceVariant} />
          </Pressable>
        ) : (
          name
        )}
      </View>
      {children}
      <FreshGlassDialog
        closable
        closeDisc
        visible={isOpen && canSwitch && isFocused}
        title={texts.switcher}
        onDismiss={() => setOpen(false)}
        testID="scope-picker"
      >
        {choices.map((choice) => (
          <ChoiceRow
            key={choice.id}
            {...choice}
            isCurrent={choice.id === value}
            onPress={() => choose(choice.id)}
          />
        ))}
        <View style={[layout.tight, layout.below]}>
          <Rule />
          <StudyButton look="text" icon="plus" label={texts.addScope} onPress={add} />
        </View>
      </FreshGlassDialog>
    </View>
  );
}

/**
 * Receives a choice's fields by spreading. The id stays with the parent, which binds it into
 * onPress, so the row never handles it.
 */
function ChoiceRow({
  title,
  line,
  badge,
  label,
  isCurrent,
  onPress,
}: ScopeChoice & { isCurrent: boolean; onPress: () => void }) {
  const { dark } = useTheme();
  // The neutral tool colour backs the current row alone. The same state also changes the text's
  // tone and weight and is announced as pressed and selected, so it doesn't rest on colour.
  const { surface } = scopeHeaderToolColors[dark ? "dark" : "light"].neutral;
  return (
    <TouchableRipple
      borderless
      role="button"
      aria-label={label}
      aria-pressed={isCurrent}
      aria-selected={isCurrent}
      onPress={onPress}
      style={[styles.choice, isCurrent && { backgroundColor: surface }]}
    >
      <View style={layout.row}>
        <View style={layout.fill}>
          <StudyText
            numberOfLines={2}
            variant="bodyLarge"
            tone={isCurrent ? "primary" : "plain"}
            style={isCurrent ? typeRoles.heading : typeRoles.label}
          >
            {mixedTitle(title)}
          </StudyText>
          <StudyText numberOfLines={2} tone="muted" style={typeRoles.secondary}>
            {line}
          </StudyText>
        </View>
        {badge ? <CountBadge badge={badge} /> : null}
      </View>
    </TouchableRipple>
  );
}

/**
 * The title's flexShrink and the switch's let a long name give way instead of pushing the chevron
 * and the tools out.
 */
const styles = StyleSheet.create({
  header: {
    gap: 0,
    marginTop: space.xxs,
    minHeight: SCOPE_HEADER_HEIGHT,
    paddingLeft: space.gutter - 6,
    paddingRight: space.gutter,
  },
  title: { flexShrink: 1, fontFamily: fontFamilies.extraBold, lineHeight: 44 },
  switch: { flexShrink: 1, gap: space.xxs, minHeight: touchTarget },
  choice: {
    borderRadius: radius.row,
    justifyContent: "center",
    minHeight: 60,
    paddingHorizontal: space.sm,
    paddingVertical: space.xxs,
  },
});
