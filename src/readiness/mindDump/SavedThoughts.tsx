/*
 * Lists the first saved thoughts on one glass card that acts as a single button. The thoughts come
 * straight from the vault, so a new save shows up without help from the parent, which only decides
 * how many rows are drawn and what a press does.
 */
import { StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { exerciseColors } from "@/readiness/look/exerciseColors";
import { ExerciseGlassSurface } from "@/readiness/look/exerciseSurfaces";
import { useThoughtVault } from "@/readiness/vault/ThoughtVaultProvider";

const texts = appStrings.mentalExercises.mindDump;

/** What the vault holds, as one button that opens it. */
export function SavedThoughts({ rowCount, onPress }: { rowCount: number; onPress(): void }) {
  const { title } = exerciseColors(useTheme().dark);
  const thoughts = useThoughtVault((vault) => vault.allThoughts);
  // With an empty vault the heading disappears too, so no blank card remains.
  if (thoughts.length === 0) return null;
  // The spoken label uses the full number of thoughts, not the number of rows drawn. With 80
  // thoughts and a rowCount of 30 it still reports 80.
  return (
    <View style={styles.section}>
      <SectionLabel style={{ color: title }}>{texts.inVault}</SectionLabel>
      <ExerciseGlassSurface>
        <TouchableRipple
          accessibilityHint={texts.vaultHint}
          aria-label={texts.vaultAccessibility(thoughts.length)}
          onPress={onPress}
          role="button"
        >
          <View style={styles.list}>
            {thoughts.slice(0, rowCount).map(({ key, text }, index) => (
              <Row isFirst={index === 0} key={key} text={text} />
            ))}
          </View>
        </TouchableRipple>
      </ExerciseGlassSurface>
    </View>
  );
}

/**
 * Shows one thought on a single line and cuts off longer text.
 */
function Row({ text, isFirst }: { text: string; isFirst: boolean }) {
  const { colors, dark } = useTheme();
  const { title, secondary } = exerciseColors(dark);
  // The divider is a top border on each row but the first, so none appears at the card's edge. The
  // first row gets the border color too, but without a width it draws nothing.
  return (
    <View style={[styles.row, !isFirst && styles.divided, { borderColor: colors.outlineVariant }]}>
      <Icon color={secondary} size={16} source="lock-outline" />
      <AppText numberOfLines={1} style={[styles.text, { color: title }]} variant="bodyMedium">
        {text}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.xs },
  list: { paddingHorizontal: space.md },
  row: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs, minHeight: 46 },
  divided: { borderTopWidth: StyleSheet.hairlineWidth },
  text: { flex: 1 },
});
