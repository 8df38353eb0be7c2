/*
 * Edits a tag's name and colour, or shows the question that comes before a deletion. It holds no
 * state: each change goes out through onChange as a whole new editor object, and the owner must
 * pass it back for the fields to follow. Asking to delete only sets confirmingDelete, which swaps
 * the form for the question. Nothing here answers that question, deletes the tag or clears the
 * flag, so this is left to the owner.
 */
import { Keyboard, StyleSheet, View } from "react-native";
import { Icon, TextInput, useTheme } from "react-native-paper";
import { KeyboardRevealGroup } from "@/core/keyboard/KeyboardRevealGroup";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { radius, space, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { CATEGORY_NAME_MAX_LENGTH, type IntentionCategory } from "@/intentions/records/categories";
import { TagColorChoice } from "./TagColorChoice";

/** The tag that is being written; its owner keeps it. */
export interface IntentionTagEditor {
  /** Null for a new tag. */
  category: IntentionCategory | null;
  /**
   * The text as typed; the field limits its length but does not trim it.
   */
  name: string;
  color: string;
  confirmingDelete: boolean;
}

const texts = appStrings.intentions.categoryRename;
const pickerTexts = appStrings.intentions.tagPicker;

interface Props {
  editor: IntentionTagEditor;
  onChange: (editor: IntentionTagEditor) => void;
  onSubmit: () => void;
  /**
   * While true, a notice takes the place of the colour choice; the name can still be changed.
   */
  isDuplicate: boolean;
  disabled: boolean;
  /**
   * Null when nothing is wrong. A message marks the name field and is shown below the form, or
   * below the delete question.
   */
  error: string | null;
}

export function TagEditorForm({ editor, onChange, onSubmit, isDuplicate, disabled, error }: Props) {
  const { colors } = useTheme();
  const { category, name, color, confirmingDelete } = editor;
  const mutedInk = { color: colors.onSurfaceVariant };
  // Built before the branch because both the question and the form show it.
  const errorLine = error ? (
    <AppText aria-live="polite" style={[typeRoles.secondary, { color: colors.error }]}>
      {error}
    </AppText>
  ) : null;

  // A new tag has a null category and so cannot reach the question. The early return stands after
  // useTheme, so the hook runs in both branches.
  if (confirmingDelete && category) {
    return (
      <View style={styles.confirmation}>
        <View style={[styles.badge, { backgroundColor: `${colors.error}1A` }]}>
          <Icon source="trash-can-outline" size={24} color={colors.error} />
        </View>
        <AppText style={[styles.centred, { color: colors.onSurface }]}>
          {pickerTexts.deleteDescription(category.name)}
        </AppText>
        {errorLine}
      </View>
    );
  }

  function confirmDelete() {
    // The name field is unmounted when the question replaces the form, so the keyboard is put away
    // first.
    Keyboard.dismiss();
    // The spread keeps the name and colour typed so far, so they are still there if the owner
    // clears the flag. The question itself shows the name from category, not the one being typed.
    onChange({ ...editor, confirmingDelete: true });
  }

  // The name field takes the focus when the form mounts. The name of an existing tag is then
  // selected whole, so typing replaces it.
  return (
    <KeyboardRevealGroup style={styles.form}>
      <AppText variant="labelMedium" style={mutedInk}>
        {texts.name}
      </AppText>
      <TextInput
        accessibilityLabel={texts.name}
        autoFocus
        dense
        disabled={disabled}
        error={error !== null}
        maxLength={CATEGORY_NAME_MAX_LENGTH}
        mode="outlined"
        onChangeText={(next) => onChange({ ...editor, name: next })}
        onSubmitEditing={onSubmit}
        outlineStyle={styles.outline}
        returnKeyType="done"
        selectTextOnFocus={category !== null}
        style={styles.name}
        value={name}
      />
      {isDuplicate ? (
        <AppText style={[typeRoles.secondary, mutedInk]}>{pickerTexts.duplicate}</AppText>
      ) : (
        <>
          <AppText variant="labelMedium" style={mutedInk}>
            {texts.color}
          </AppText>
          <TagColorChoice
            color={color}
            disabled={disabled}
            keepsOwnColor
            onChange={(next) => {
              selectionFeedback();
              onChange({ ...editor, color: next });
            }}
          />
        </>
      )}
      <AppText style={[typeRoles.secondary, mutedInk]}>
        {category ? texts.description : pickerTexts.savedSeparately}
      </AppText>
      {category ? (
        <AppButton
          compact
          disabled={disabled}
          icon="trash-can-outline"
          onPress={confirmDelete}
          style={styles.delete}
          contentStyle={styles.deleteContent}
          textColor={colors.error}
        >
          {texts.delete}
        </AppButton>
      ) : null}
      {errorLine}
    </KeyboardRevealGroup>
  );
}

const styles = StyleSheet.create({
  form: { gap: space.xs },
  name: { textAlign: "right", writingDirection: "rtl" },
  outline: { borderRadius: radius.control },
  delete: { alignSelf: "flex-end" },
  deleteContent: { flexDirection: "row-reverse", minHeight: 48 },
  confirmation: { alignItems: "center", gap: space.sm, paddingVertical: space.md },
  badge: { alignItems: "center", borderRadius: 28, height: 56, justifyContent: "center", width: 56 },
  centred: { ...typeRoles.body, fontSize: 15, lineHeight: 24, textAlign: "center" },
});
