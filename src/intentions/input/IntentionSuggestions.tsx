/*
 * Shows a row of chips, each of which hands its text to onSelect when pressed. If the owner passes
 * onDismiss, a long press opens a menu anchored to the chip, whose one item reports the text as
 * dismissed. Each chip keeps only whether its own menu is open; the list belongs to the owner, and
 * a chip goes away when the owner passes a list without it.
 */
import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AnchoredMenu } from "@/core/dialogs/AnchoredMenu";
import { mediumImpactFeedback, selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { IntentionInputColors } from "./intentionInputColors";

const texts = appStrings.intentions.input;
/** So short a text is shown whole; the others make room. */
const SHORT_LENGTH = 12;

interface Props {
  suggestions: readonly string[];
  onSelect?: (text: string) => void;
  onDismiss?: (text: string) => void;
  /**
   * The chip appends two hex digits of opacity to primary, so that colour has to be in the form
   * #RRGGBB.
   */
  colors: IntentionInputColors;
}

/** Earlier and planned intentions, one touch away. */
export function IntentionSuggestions({ suggestions, ...rest }: Props) {
  // The text serves as the key, so the suggestions must differ from one another.
  return (
    <View style={styles.row}>
      {suggestions.map((text) => (
        <Suggestion key={text} text={text} isAlone={suggestions.length === 1} {...rest} />
      ))}
    </View>
  );
}

function Suggestion({
  text,
  isAlone,
  onSelect,
  onDismiss,
  colors,
}: Omit<Props, "suggestions"> & { text: string; isAlone: boolean }) {
  const theme = useTheme();
  const [isMenuOpen, setMenuOpen] = useState(false);

  // Reached only where onDismiss is given; otherwise the chip has no long press at all. Assistive
  // technology skips this menu: its "longpress" action dismisses directly.
  function openMenu() {
    mediumImpactFeedback();
    setMenuOpen(true);
  }

  // A text of 12 characters keeps its width, one of 13 may shrink and is cut to a single line.
  // Beside others a chip takes at most half the row, alone all of it.
  return (
    <View style={{ flexShrink: text.length > SHORT_LENGTH ? 1 : 0, maxWidth: isAlone ? "100%" : "50%" }}>
      <AnchoredMenu
        visible={isMenuOpen}
        onDismiss={() => setMenuOpen(false)}
        anchor={
          <Pressable
            role="button"
            aria-label={texts.suggestion(text)}
            accessibilityHint={onDismiss && texts.suggestionHint}
            accessibilityActions={onDismiss && [{ name: "longpress", label: texts.dismissSuggestion }]}
            onAccessibilityAction={() => onDismiss?.(text)}
            onLongPress={onDismiss && openMenu}
            onPress={() => {
              selectionFeedback();
              onSelect?.(text);
            }}
            style={styles.touchArea}
          >
            {({ pressed }) => (
              <View style={[styles.chip, { backgroundColor: `${colors.primary}${pressed ? "33" : "1A"}` }]}>
                <AppText numberOfLines={1} style={[styles.text, { color: colors.ink }]}>
                  {text}
                </AppText>
              </View>
            )}
          </Pressable>
        }
      >
        <AnchoredMenu.Item
          leadingIcon="eye-off-outline"
          title={texts.dismissSuggestion}
          titleStyle={{ color: theme.colors.error }}
          onPress={() => {
            // Closed first, since the owner may remove this chip in answer to onDismiss.
            setMenuOpen(false);
            onDismiss?.(text);
          }}
        />
      </AnchoredMenu>
    </View>
  );
}

/**
 * The visible chip is 34 high at normal text size, a line of 18 with 8 above and below; touchArea
 * sets the minimum height for the finger separately.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: "row-reverse",
    gap: space.xs,
    justifyContent: "center",
    minHeight: touchTarget,
  },
  touchArea: { justifyContent: "center", minHeight: touchTarget },
  chip: { borderRadius: radius.pill, paddingHorizontal: 14, paddingVertical: 8 },
  text: { fontFamily: fontFamilies.medium, fontSize: 13, lineHeight: 18 },
});
