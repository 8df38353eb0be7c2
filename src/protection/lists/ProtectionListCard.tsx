/*
 * Draws one protection list: what it contains, whether it is the active one, and the buttons to
 * edit, rename and delete it. It keeps no state and changes nothing itself; each press goes to the
 * owner through a callback. A list that stands alone is shown by its apps, while several are shown
 * as radio buttons with title and badge. The text about the apps names them when it can and counts
 * them otherwise.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { SettingsBadge } from "@/core/kit/SettingsBadge";
import { AppText } from "@/core/look/AppText";
import { GlassSurface } from "@/core/look/GlassSurface";
import { radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { firstStrongIsolate, rightToLeftText } from "@/core/texts/direction";
import { getListTitle } from "@/protection/model/describeProtection";
import { BASIC_PROTECTION_LIST_ID, type ProtectionList } from "@/protection/model/protectionSettings";
import { ActionButton } from "@/protection/page/ActionButton";

const { lists: texts, accessibility } = appStrings.focusProtection;

interface Props {
  list: ProtectionList;
  /** The apps' names by package, as far as they are known. */
  labels: ReadonlyMap<string, string>;
  /**
   * Leaves out title, badge, radio button and coloured border, which serve to tell lists apart.
   */
  isOnlyList: boolean;
  isActive: boolean;
  /**
   * Disables editing, renaming and deleting. The radio button stays active, and its press is the
   * owner's to refuse.
   */
  isLocked: boolean;
  /**
   * Comes also from the list that is active already and while the card is locked, so the owner
   * must expect both.
   */
  onChoose: () => void;
  onEdit: () => void;
  onRename: () => void;
  /**
   * A request and not the deletion itself: the owner asks for confirmation first.
   */
  onDelete: () => void;
}

/**
 * The list with the basic id gets no rename or delete button, whether or not it stands alone.
 */
export function ProtectionListCard(props: Props) {
  const { list, isOnlyList, isActive, isLocked } = props;
  const { colors } = useTheme();
  const title = getListTitle(list);
  // The border marks the active list only where there are others beside it.
  return (
    <GlassSurface style={[styles.card, isActive && !isOnlyList && { borderColor: colors.primary }]}>
      {isOnlyList ? (
        <AppText numberOfLines={2} variant="bodyLarge">
          {describeApps(props)}
        </AppText>
      ) : (
        <Pressable
          aria-checked={isActive}
          aria-label={accessibility.chooseList(title)}
          onPress={props.onChoose}
          role="radio"
          style={styles.row}
        >
          <View style={styles.fill}>
            <View style={styles.titleLine}>
              <AppText numberOfLines={1} style={styles.title} variant="titleMedium">
                {title}
              </AppText>
              {isActive ? <SettingsBadge label={texts.active} /> : null}
            </View>
            <AppText numberOfLines={1} style={{ color: colors.onSurfaceVariant }} variant="bodyMedium">
              {describeApps(props)}
            </AppText>
          </View>
          <Icon
            color={isActive ? colors.primary : colors.outline}
            size={24}
            source={isActive ? "radiobox-marked" : "radiobox-blank"}
          />
        </Pressable>
      )}
      <View style={styles.row}>
        <ActionButton
          buttonColor={colors.primaryContainer}
          disabled={isLocked}
          icon="apps"
          mode="contained-tonal"
          onPress={props.onEdit}
          style={styles.fill}
          textColor={colors.onPrimaryContainer}
        >
          {list.selectionCount > 0 ? texts.editSelected : texts.edit}
        </ActionButton>
        {list.id === BASIC_PROTECTION_LIST_ID ? null : (
          <>
            <IconButton
              accessibilityLabel={accessibility.renameList(title)}
              disabled={isLocked}
              icon="pencil-outline"
              onPress={props.onRename}
              style={styles.tool}
            />
            <IconButton
              accessibilityLabel={accessibility.removeList(title)}
              disabled={isLocked}
              icon="delete-outline"
              iconColor={colors.error}
              onPress={props.onDelete}
              style={styles.tool}
            />
          </>
        )}
      </View>
    </GlassSurface>
  );
}

/** By name only when every name is known: a part of them would read as the whole list. */
function describeApps({ list: { androidPackages, selectionCount }, labels, isOnlyList }: Props): string {
  // Comes first, so that the texts below deal with at least one selection.
  if (selectionCount === 0) return texts.noneSelected;
  // A package without a known name adds nothing to the result. With two packages and one known
  // name, one name is left, the lengths differ, and the count is shown.
  const names = androidPackages.flatMap((name) => labels.get(name) ?? []);
  // The first condition is needed where the selection count is above zero but there are no Android
  // packages: 0 would equal 0 and give a text without names. Each name is isolated so that one in
  // Latin letters doesn't disturb the order of the right-to-left sentence around it.
  if (names.length > 0 && names.length === androidPackages.length)
    return rightToLeftText(texts.appNames(names.map(firstStrongIsolate), selectionCount));
  // The wording follows the form of the card, as the single list shows this line without a title
  // above it.
  return isOnlyList ? texts.appCount(selectionCount) : texts.selectedApps(selectionCount);
}

/**
 * `fill` gives the text column and the edit button the free width of their rows. `title` may
 * shrink, so that a long one is cut short and leaves room for the badge.
 */
const styles = StyleSheet.create({
  card: { borderRadius: radius.card, gap: space.sm, padding: space.md },
  row: { alignItems: "center", flexDirection: "row-reverse", gap: space.xxs, minHeight: touchTarget },
  fill: { flex: 1 },
  titleLine: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs },
  title: { flexShrink: 1 },
  tool: { margin: 0 },
});
