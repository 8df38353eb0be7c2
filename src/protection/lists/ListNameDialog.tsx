/*
 * Asks for the name of a protection list, either to make a new one or to rename the one given. The
 * text stays in the dialog until it is saved; then it goes to the protection state and the owner
 * is told to close. A refused name leaves the dialog open with the reason under the field.
 */
import { useState } from "react";
import { StyleSheet } from "react-native";
import { TextInput } from "react-native-paper";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { renderImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsFootnote } from "@/core/kit/SettingsRow";
import { radius } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { MAX_LIST_TITLE_LENGTH, type ProtectionList } from "@/protection/model/protectionSettings";

const { lists: texts, listEditor, errors } = appStrings.focusProtection;

interface Props {
  visible: boolean;
  /** The one to rename; without it a list is made. */
  list?: ProtectionList;
  /**
   * Called after a successful save as well as on cancelling, so it can't tell the owner which of
   * the two happened.
   */
  onClose: () => void;
}

export function ListNameDialog({ visible, list, onClose }: Props) {
  const { addList, updateListTitle } = useFocusProtection();
  // The title is read on the first render only. An owner that reuses the dialog for another list
  // has to give it a new key, or the old text remains.
  const [name, setName] = useState(list?.title ?? "");
  const [error, setError] = useState<string | null>(null);

  function save() {
    // A press while the dialog fades would make a second list.
    if (!visible) return;
    // Spaces alone count as no name. This comes before the state is touched, so a blank name
    // neither renames nor adds anything.
    if (!name.trim()) return setError(errors.invalidListName);
    // Renaming has no refusal to handle here. Adding does: a falsy answer is shown as the limit on
    // lists, and the return skips the feedback and the closing below.
    if (list) updateListTitle(list.id, name);
    else if (!addList(name)) return setError(errors.listLimit);
    selectionFeedback();
    onClose();
  }

  // The button and the keyboard's submit key run the same `save`, so its checks hold for both.
  return (
    <GlassDialog
      actions={[
        { label: list ? listEditor.doneShort : texts.create, tone: "primary", onPress: save },
        { label: appStrings.common.cancel, onPress: onClose },
      ]}
      icon="shield-plus-outline"
      onDismiss={onClose}
      title={list ? texts.nameLabel : texts.newTitle}
      visible={visible}
    >
      <TextInput
        accessibilityLabel={texts.nameLabel}
        autoFocus
        contentStyle={styles.input}
        error={error !== null}
        maxLength={MAX_LIST_TITLE_LENGTH}
        mode="outlined"
        onChangeText={setName}
        onSubmitEditing={save}
        outlineStyle={styles.outline}
        placeholder={texts.namePlaceholder}
        render={renderImeSafeInput}
        value={name}
      />
      {error ? <SettingsFootnote tone="error">{error}</SettingsFootnote> : null}
    </GlassDialog>
  );
}

const styles = StyleSheet.create({
  input: { textAlign: "right", writingDirection: "rtl" },
  outline: { borderRadius: radius.row },
});
