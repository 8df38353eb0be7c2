/*
 * Shows the tags as a single-choice list with a row for no tag, and buttons to add a tag and to
 * see more or fewer. The parent owns the tags, the selection and the paging; the only state kept
 * here is whether the list is open. A tap reports the choice through onSelect, and a long press
 * asks to edit that tag. getVisibleIntentionTags picks the rows from the loaded tags, so opening
 * the list comes before loading a further page.
 */
import { useState } from "react";
import { Keyboard, StyleSheet, View } from "react-native";
import { ActivityIndicator, useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { space, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { TagDot } from "./TagDot";
import { COLLAPSED_TAG_COUNT, getVisibleIntentionTags, type IntentionTag } from "./tagOrder";

const texts = appStrings.intentions.tagPicker;

interface Props {
  tags: readonly IntentionTag[];
  /**
   * Null means no tag is chosen, and then the remove row is the selected one.
   */
  selectedId: string | null;
  onSelect: (tag: IntentionTag | null) => void;
  onEdit: (tag: IntentionTag) => void;
  onAdd: () => void;
  /**
   * True while a further page can be loaded; it also keeps the button for more in view when few
   * tags are loaded.
   */
  hasMore: boolean;
  isLoading: boolean;
  /**
   * Shows the retry line, and keeps the add button disabled until it is cleared.
   */
  hasFailed: boolean;
  /** The next page, or the one that failed. */
  onLoad: () => void;
  showsHint: boolean;
  disabled: boolean;
}

export function TagChooser(props: Props) {
  const { tags, selectedId, onEdit, hasMore, isLoading, hasFailed, onLoad, showsHint, disabled } = props;
  const { colors } = useTheme();
  const [isExpanded, setExpanded] = useState(false);
  // Whole means open with no page left: with 7 tags loaded and hasMore true the open list still
  // offers more, and it offers less once hasMore is false.
  const isWhole = isExpanded && !hasMore;
  const mutedInk = { color: colors.onSurfaceVariant };

  function choose(tag: IntentionTag | null) {
    Keyboard.dismiss();
    // The remove row passes null, which matches a selectedId of null. A tap on the row already
    // selected hides the keyboard but gives no feedback and reports nothing.
    if ((tag?.id ?? null) === selectedId) return;
    selectionFeedback();
    props.onSelect(tag);
  }

  function showMoreOrLess() {
    selectionFeedback();
    // With 7 tags loaded and one page left, the presses open the list, load the page and then
    // close the list. The list stays open during the load, so the new rows appear as they arrive.
    if (!isExpanded) setExpanded(true);
    else if (hasMore) onLoad();
    else setExpanded(false);
  }

  return (
    <View style={styles.chooser}>
      <EditorChoiceGroup>
        <EditorChoiceRow
          label={appStrings.planning.editor.tagRemove}
          selected={selectedId === null}
          disabled={disabled}
          onPress={() => choose(null)}
        />
        {getVisibleIntentionTags(tags, selectedId, isExpanded).map((tag) => (
          <EditorChoiceRow
            key={tag.id}
            label={tag.name}
            leading={<TagDot color={tag.color} />}
            selected={tag.id === selectedId}
            disabled={disabled}
            onPress={() => choose(tag)}
            onLongPress={() => onEdit(tag)}
            longPressLabel={texts.edit}
          />
        ))}
      </EditorChoiceGroup>
      {isLoading ? (
        <View aria-label={texts.loading} style={styles.line}>
          <ActivityIndicator size={16} />
          <AppText style={[typeRoles.secondary, mutedInk]}>{texts.loading}</AppText>
        </View>
      ) : null}
      {hasFailed ? (
        <View style={styles.line}>
          <AppText aria-live="polite" style={[typeRoles.secondary, { color: colors.error }]}>
            {texts.loadFailed}
          </AppText>
          <AppButton compact onPress={onLoad}>
            {appStrings.common.retry}
          </AppButton>
        </View>
      ) : null}
      <View style={styles.actions}>
        <AppButton
          icon="plus"
          contentStyle={styles.button}
          disabled={disabled || isLoading || hasFailed}
          onPress={props.onAdd}
        >
          {texts.add}
        </AppButton>
        {tags.length > COLLAPSED_TAG_COUNT || hasMore ? (
          <AppButton
            icon={isWhole ? "chevron-up" : "chevron-down"}
            contentStyle={styles.button}
            textColor={colors.onSurfaceVariant}
            disabled={disabled || isLoading}
            onPress={showMoreOrLess}
          >
            {isWhole ? texts.less : texts.more}
          </AppButton>
        ) : null}
      </View>
      {showsHint && tags.length > 0 ? (
        <AppText style={[typeRoles.secondary, mutedInk]}>{texts.holdHint}</AppText>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  chooser: { gap: space.xs },
  line: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs },
  actions: { flexDirection: "row-reverse", justifyContent: "space-between" },
  button: { flexDirection: "row-reverse", minHeight: 48 },
});
