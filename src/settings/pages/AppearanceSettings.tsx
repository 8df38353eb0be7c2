/*
 * Lets the user choose a theme mode and switch power saving, both of which live in the app
 * preferences. Three tiles form one radio group: pressing a tile writes its mode to the
 * preferences, and the tiles read the selection back from there, so none is kept here. A tile
 * draws its mode in miniature, and the system mode is shown as half a light screen joined to half
 * a dark one.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { SettingsFootnote, SettingsGroup } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { AppText } from "@/core/look/AppText";
import { radius, space, typeRoles } from "@/core/look/theme";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import type { AppThemeMode } from "@/core/preferences/themeMode";
import { appStrings } from "@/core/texts/appStrings";
import { PreferenceSwitchRow } from "@/settings/frame/PreferenceSwitchRow";
import { SettingsGroupTitle } from "@/settings/frame/SettingsGroupTitle";
import { MiniScreen } from "./MiniScreen";

const { theme, powerSaving } = appStrings.preferences;
/**
 * Sets the order of the tiles, which runs from the right because their row is reversed. A mode is
 * also the key of its text in the theme strings, so a new one needs a text too.
 */
const MODES = ["system", "light", "dark"] as const;

export function AppearanceSettings() {
  const isSaving = useAppPreferences((preferences) => preferences.powerSavingEnabled);
  const setSaving = useAppPreferences((preferences) => preferences.setPowerSavingEnabled);
  return (
    <>
      <SettingsGroupTitle>{theme.sectionTitle}</SettingsGroupTitle>
      <View aria-label={theme.sectionTitle} role="radiogroup" style={styles.tiles}>
        {MODES.map((mode) => (
          <ThemeTile key={mode} mode={mode} />
        ))}
      </View>
      <SettingsFootnote>{theme.systemDescription}</SettingsFootnote>
      <SettingsGroup footer={powerSaving.footnote}>
        <PreferenceSwitchRow
          accessibilityLabel={powerSaving.label}
          checked={isSaving}
          description={powerSaving.description}
          icon="battery-heart-variant"
          onPress={() => setSaving(!isSaving)}
          title={powerSaving.label}
        />
      </SettingsGroup>
    </>
  );
}

/**
 * One radio button of the group. The border, the label and the icon all follow the selection, and
 * the icon changes its shape as well as its colour, so the choice can be told without seeing
 * colours.
 */
function ThemeTile({ mode }: { mode: AppThemeMode }) {
  const { colors } = useTheme();
  // Comparing the stored mode with the tile's own keeps the tiles in agreement: storing another
  // mode unchecks the old tile and checks the new one without either knowing of the other.
  const isSelected = useAppPreferences((preferences) => preferences.themeMode === mode);
  const setThemeMode = useAppPreferences((preferences) => preferences.setThemeMode);
  const border = isSelected
    ? { borderColor: colors.primary, borderWidth: 2 }
    : { borderColor: colors.outlineVariant, borderWidth: 1 };
  return (
    <Pressable
      aria-checked={isSelected}
      aria-label={theme[mode]}
      onPress={withTick(() => setThemeMode(mode))}
      role="radio"
      style={styles.tile}
    >
      <View style={styles.frame}>
        {mode === "system" ? <SplitPreview /> : <MiniScreen dark={mode === "dark"} />}
        {/* Over the picture, so that a thicker border moves nothing in it. */}
        <View style={[StyleSheet.absoluteFill, styles.border, border]} />
      </View>
      <AppText
        style={[styles.label, { color: isSelected ? colors.primary : colors.onSurface }]}
        variant="labelLarge"
      >
        {theme[mode]}
      </AppText>
      <Icon
        color={isSelected ? colors.primary : colors.outline}
        size={22}
        source={isSelected ? "check-circle" : "circle-outline"}
      />
    </Pressable>
  );
}

/** One screen that is light on the right and dark on the left. */
function SplitPreview() {
  // Each half clips a miniature that is as wide as the whole frame. In a frame 100 wide a half is
  // 50, and 200% of that is 100; pinned to the right it shows its right 50, pinned to the left its
  // left 50, so the two meet as one picture.
  return (
    <View style={styles.split}>
      <View style={styles.half}>
        <View style={[styles.whole, styles.fromRight]}>
          <MiniScreen dark={false} />
        </View>
      </View>
      <View style={styles.half}>
        <View style={[styles.whole, styles.fromLeft]}>
          <MiniScreen dark />
        </View>
      </View>
    </View>
  );
}

/**
 * The frame's height follows from its width: 124 wide gives 124 / 0.62 = 200 high. Its hidden
 * overflow cuts the miniature to the rounded corners.
 */
const styles = StyleSheet.create({
  // Across a tablet's whole column the three would be as large as real screens.
  tiles: { alignSelf: "center", flexDirection: "row-reverse", gap: space.sm, maxWidth: 440, width: "100%" },
  tile: { alignItems: "center", flex: 1, gap: space.xxs },
  frame: { aspectRatio: 0.62, borderRadius: radius.row, overflow: "hidden", width: "100%" },
  border: { borderRadius: radius.row },
  label: { ...typeRoles.label, marginTop: space.xxs, textAlign: "center" },
  split: { flex: 1, flexDirection: "row-reverse" },
  half: { flex: 1, overflow: "hidden" },
  whole: { bottom: 0, position: "absolute", top: 0, width: "200%" },
  fromRight: { right: 0 },
  fromLeft: { left: 0 },
});
