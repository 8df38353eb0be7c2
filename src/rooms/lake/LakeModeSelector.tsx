/*
 * Shows the current mode as an icon button, with a badge for the others on the lake, and opens a
 * menu to change it. The menu has one entry for each mode and one for the user's appearance. A
 * press on an entry goes through choose, which closes the menu and calls the matching callback.
 * The mode itself is held by the parent and comes back as a prop, so nothing changes here until
 * the parent passes a new one.
 */
import type { ReactNode } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Divider, Icon, useTheme } from "react-native-paper";
import { AnchoredMenu } from "@/core/dialogs/AnchoredMenu";
import { useAnchoredMenu } from "@/core/dialogs/useAnchoredMenu";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius } from "@/core/look/theme";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { LakeModeName } from "@/rooms/contract/vocabulary";
import { PersonLight } from "@/rooms/lights/PersonLight";

const texts = focusRoomsStrings.lakeHome;
/**
 * Sets the order of the menu's entries; ICONS, HINTS and the titles need a key for each of these.
 */
const MODES = ["solo", "together", "room"] as const;
const ICONS = { solo: "account-outline", together: "account-group-outline", room: "door" };
const HINTS = { solo: texts.soloHint, together: texts.togetherHint, room: texts.roomHint };

export interface LakeModeSelectorProps {
  mode: LakeModeName;
  /**
   * Used only in room mode; null or empty falls back to the general word for a room.
   */
  roomName: string | null;
  /**
   * Null counts as 0, and no badge is shown.
   */
  totalNow: number | null;
  /** `totalNow` counts the user. */
  selfLit: boolean;
  /**
   * Null shows the hint for an empty appearance and a plain icon in place of the user's light.
   */
  appearance: { name: string; light: number } | null;
  /**
   * Is not called for a room: that choice goes to onOpenRooms, because a room has still to be
   * picked.
   */
  onChange(mode: "solo" | "together"): void;
  onOpenRooms(): void;
  onOpenAppearance(): void;
}

/** With whom to focus, and how many others are on the lake. */
export function LakeModeSelector(props: LakeModeSelectorProps) {
  const { mode, roomName, totalNow, selfLit, appearance } = props;
  const { colors } = useTheme();
  const { anchorRef, maxWidth, menuProps, open, show, hide } = useAnchoredMenu();
  // The user is taken out of the total only while their light is counted in it: 5 with the light
  // lit gives 4. A result of 0 becomes null, which hides the badge and the count in the title. The
  // floor of 0 covers a total that does not yet include the user.
  const others = Math.max(0, (totalNow ?? 0) - (selfLit ? 1 : 0)) || null;
  const room = (mode === "room" && roomName) || texts.room;
  // Only the entry for together carries the count, and only when there is someone to count.
  const titles = { solo: texts.solo, together: others ? texts.togetherCount(others) : texts.together, room };

  // The menu closes first, whatever was pressed. The current mode chosen again does nothing more,
  // except for room, which opens the rooms again so that the user can move to another one.
  function choose(key: LakeModeName | "appearance") {
    hide();
    if (key === mode && key !== "room") return;
    selectionFeedback();
    if (key === "appearance") props.onOpenAppearance();
    else if (key === "room") props.onOpenRooms();
    else props.onChange(key);
  }
  const icon = (source: string) => <Icon color={colors.primary} size={18} source={source} />;

  // The spoken label uses the plain word for together, because the count is passed beside it and
  // would otherwise be read twice. The anchor view is kept from being collapsed, since Android may
  // drop a view that only does layout and the ref would then have nothing to measure. The menu is
  // at least 248 wide, or as wide as maxWidth allows if that is less.
  return (
    <View collapsable={false} ref={anchorRef}>
      <Pressable
        aria-expanded={open}
        aria-label={texts.modeButton(mode === "together" ? texts.together : titles[mode], others)}
        hitSlop={4}
        onPress={() => {
          selectionFeedback();
          show();
        }}
        role="button"
        style={({ pressed }) => [styles.button, pressed && styles.pressed]}
        testID="lake-mode-selector"
      >
        <Icon color={colors.primary} size={24} source={ICONS[mode]} />
        {others ? (
          <View style={styles.corner}>
            <View style={[styles.badge, { backgroundColor: colors.primary }]}>
              <AppText maxFontSizeMultiplier={1.2} style={[styles.count, { color: colors.onPrimary }]}>
                {texts.badgeCount(others)}
              </AppText>
            </View>
          </View>
        ) : null}
      </Pressable>
      <AnchoredMenu.Menu
        {...menuProps}
        contentStyle={[
          styles.menu,
          { backgroundColor: colors.surface, maxWidth, minWidth: Math.min(248, maxWidth) },
        ]}
      >
        {MODES.map((key) => (
          <Entry
            hint={HINTS[key]}
            icon={icon(ICONS[key])}
            isSelected={key === mode}
            key={key}
            leadsOn={key === "room"}
            onPress={() => choose(key)}
            testID={`lake-mode-${key}`}
            title={titles[key]}
          />
        ))}
        <Divider style={styles.divider} />
        <Entry
          hint={appearance ? texts.appearanceName(appearance.name) : texts.appearanceEmpty}
          icon={
            appearance ? <PersonLight light={appearance.light} size={22} /> : icon("account-edit-outline")
          }
          leadsOn
          onPress={() => choose("appearance")}
          testID="lake-mode-appearance"
          title={texts.appearance}
        />
      </AnchoredMenu.Menu>
    </View>
  );
}

/**
 * The press handler and the testID are not named in the component but reach its Pressable through
 * the rest props.
 */
interface EntryProps {
  title: string;
  hint: string;
  icon: ReactNode;
  /**
   * The appearance entry leaves this out and so counts as not selected.
   */
  isSelected?: boolean;
  /** It opens something. */
  leadsOn: boolean;
  onPress(): void;
  testID: string;
}

/**
 * One row of the menu: an icon in a round well, a title over its hint, and a mark at the end.
 */
function Entry({ title, hint, icon, isSelected = false, leadsOn, ...rest }: EntryProps) {
  const { colors } = useTheme();
  // An entry that leads on keeps its chevron even when selected, and gets neither the check nor
  // the filled background. A selected room thus shows only in the colour of its title and well,
  // and in aria-selected.
  const isChecked = isSelected && !leadsOn;
  return (
    <Pressable
      {...rest}
      aria-label={texts.modeChoice(title, hint)}
      aria-selected={isSelected}
      role="menuitem"
      style={({ pressed }) => [
        styles.entry,
        pressed && { backgroundColor: colors.surfaceVariant },
        isChecked && { backgroundColor: colors.primaryContainer },
      ]}
    >
      <View style={[styles.well, { backgroundColor: isSelected ? colors.surface : colors.surfaceVariant }]}>
        {icon}
      </View>
      <View style={styles.texts}>
        <AppText
          maxFontSizeMultiplier={1.2}
          numberOfLines={1}
          style={[styles.title, isSelected && { color: colors.primary }]}
        >
          {title}
        </AppText>
        <AppText
          maxFontSizeMultiplier={1.2}
          numberOfLines={2}
          style={[styles.hint, { color: colors.onSurfaceVariant }]}
        >
          {hint}
        </AppText>
      </View>
      <View style={styles.mark}>
        {leadsOn ? <Icon color={colors.outline} size={20} source="chevron-left" /> : null}
        {isChecked ? <Icon color={colors.primary} size={20} source="check" /> : null}
      </View>
    </Pressable>
  );
}

/**
 * The badge hangs from a fixed corner box and starts at that box's left edge, so more digits
 * extend it to the right. The box takes no touches, which leaves the whole button pressable
 * beneath it. Entries run in row-reverse, which in a left-to-right layout puts the icon at the
 * right and the mark at the left, where the chevron points outward. The mark keeps its width of 20
 * even when empty, so titles get the same width in each row.
 */
const styles = StyleSheet.create({
  button: { alignItems: "center", height: 52, justifyContent: "center", width: 52 },
  pressed: { opacity: 0.65 },
  // A longer number grows away from the icon.
  corner: {
    alignItems: "flex-start",
    left: 30,
    pointerEvents: "none",
    position: "absolute",
    top: 4,
    width: 44,
  },
  badge: {
    borderRadius: radius.pill,
    justifyContent: "center",
    minHeight: 18,
    minWidth: 18,
    paddingHorizontal: 4,
  },
  count: {
    fontFamily: fontFamilies.bold,
    fontSize: 11,
    lineHeight: 14,
    textAlign: "center",
    top: 1,
    writingDirection: "ltr",
  },
  menu: { borderRadius: radius.card, paddingHorizontal: 8 },
  divider: { marginHorizontal: 8, marginVertical: 4 },
  entry: {
    alignItems: "center",
    borderRadius: radius.row,
    flexDirection: "row-reverse",
    gap: 10,
    minHeight: 52,
    paddingHorizontal: 10,
    paddingVertical: 6,
  },
  well: { alignItems: "center", borderRadius: 16, height: 32, justifyContent: "center", width: 32 },
  texts: { flexGrow: 1, flexShrink: 1 },
  title: { fontFamily: fontFamilies.medium, fontSize: 14, lineHeight: 20 },
  hint: { fontFamily: fontFamilies.regular, fontSize: 12, lineHeight: 16 },
  mark: { width: 20 },
});
