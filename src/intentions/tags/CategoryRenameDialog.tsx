/*
 * Draws one dialog with two faces: a form for the name and colour of a tag, and a question before
 * a tag is deleted. The category decides between making and editing, and isConfirming decides
 * which face is shown. Saving and deleting both go through run, which handles the busy flag, the
 * error text and the closing, while the operations themselves come in as props. On success the
 * owner first hears of the result and is then asked to dismiss; a refusal or an exception leaves
 * the dialog open with a message.
 */
import { useState } from "react";
import { Keyboard, StyleSheet, View } from "react-native";
import { TextInput, useTheme } from "react-native-paper";
import { AppDialog } from "@/core/dialogs/AppDialog";
import { GlassDialogBackdrop, glassDialogSurfaceStyle } from "@/core/dialogs/glassDialogSurface";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { AppButton } from "@/core/kit/AppButton";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import {
  CATEGORY_NAME_MAX_LENGTH,
  type DeleteCategoryResult,
  type IntentionCategory,
  isProtectedIntentionCategoryId,
  isValidCategoryName,
  normalizeCategoryName,
  USER_CATEGORY_COLOR_PALETTE,
} from "@/intentions/records/categories";
import type { CategoryOperations } from "@/intentions/store/intentions";
import { TagColorChoice } from "./TagColorChoice";
import { TagDialogHeader } from "./TagDialogHeader";
import type { IntentionTag } from "./tagOrder";
import { tagRefusal } from "./tagRefusal";
import { useKeyboardAwareDialog } from "./useKeyboardAwareDialog";

const texts = appStrings.intentions.categoryRename;
/** Told before the limit is reached, not only by the refusal. */
const limitHint = appStrings.intentions.timeline.addCategoryHint;

interface Props {
  /** Null makes a new tag. */
  category: IntentionTag | null;
  /**
   * Gets the normalized name and the colour. A status other than "created" or "updated" is turned
   * into a message by tagRefusal.
   */
  onCreate: CategoryOperations["createCategory"];
  onCreated: (category: IntentionCategory) => void;
  onRename: CategoryOperations["renameCategory"];
  onRenamed: (category: IntentionCategory) => void;
  onDelete: CategoryOperations["deleteCategory"];
  /**
   * Takes only the result whose status is "deleted", so the owner can use it without checking
   * again.
   */
  onDeleted: (result: DeleteCategoryResult & { status: "deleted" }) => void;
  /** The dialog has nothing more to do; its owner takes it away. */
  onDismiss: () => void;
}

/** Makes a tag, or renames, recolours and deletes one. */
export function CategoryRenameDialog(props: Props) {
  const { category, onDismiss } = props;
  const theme = useTheme();
  const { colors } = theme;
  const { dialogAvoidanceStyle } = useKeyboardAwareDialog();
  // Name and colour are read from the category once, at mounting. A category that changes later
  // does not reach the fields, so editing another tag needs a fresh mount.
  const [name, setName] = useState(category?.name ?? "");
  // A new tag starts with the first colour of the palette, which must therefore not be empty.
  const [color, setColor] = useState(category?.color ?? USER_CATEGORY_COLOR_PALETTE[0]!);
  const [error, setError] = useState<string | null>(null);
  const [isBusy, setBusy] = useState(false);
  // Becomes true only through the delete button, which is drawn only where canDelete holds, so the
  // question comes up only for an existing tag.
  const [isConfirming, setConfirming] = useState(false);
  // A protected tag still opens in the form, but gets no delete button, and deleteCategory turns
  // back for it as well.
  const canDelete = category !== null && !isProtectedIntentionCategoryId(category.id);

  // Carries out one save or deletion. The operation resolves to null on success or to a message on
  // refusal, and a rejection is turned into the failure text, so both kinds of trouble leave by
  // the same path. If onDelete rejects, for example, refusal becomes texts.deleteFailed, the busy
  // flag falls and the dialog stays open with that text.
  async function run(operation: () => Promise<string | null>, failure: string) {
    setError(null);
    setBusy(true);
    // The owner's callbacks run inside the operation too, so an exception from one of them is also
    // told with the failure text.
    const refusal = await operation().catch(() => failure);
    setBusy(false);
    setError(refusal);
    if (refusal) {
      // The question has no line for an error. Going back to the form brings the message into
      // view, in the place of the character count.
      setConfirming(false);
      return;
    }
    successFeedback();
    onDismiss();
  }

  function save() {
    // The keyboard's submit key comes here without passing the button and its disabled state, so
    // both conditions are checked again.
    if (isBusy) return;
    if (!isValidCategoryName(name)) return setError(texts.invalidName);
    // The validity check takes the text as typed, while the operation gets this normalized form.
    const normalized = normalizeCategoryName(name);
    void run(async () => {
      // An existing tag is always sent with both name and colour, so a change of colour alone
      // takes the same path as a new name.
      const result = category
        ? await props.onRename(category.id, normalized, color)
        : await props.onCreate(normalized, color);
      // The owner is told before run dismisses the dialog, so it can update its list before it
      // shows it again.
      if (result.status === "created") props.onCreated(result.category);
      else if (result.status === "updated") props.onRenamed(result.category);
      else return tagRefusal(result.status);
      // Null tells run that the operation succeeded.
      return null;
    }, texts.saveFailed);
  }

  function deleteCategory() {
    if (!category || !canDelete) return;
    void run(async () => {
      const result = await props.onDelete(category.id);
      // Every other status gets the same text here, whereas saving asks tagRefusal for one that
      // fits the status.
      if (result.status !== "deleted") return texts.unavailable;
      props.onDeleted(result);
      return null;
    }, texts.deleteFailed);
  }

  // The question goes before editing, and editing before making. Only a new tag has the limit
  // hint, as a second line of its description.
  const header = isConfirming
    ? { title: texts.deleteTitle, description: texts.deleteDescription }
    : category
      ? { title: texts.title, description: texts.description }
      : { title: texts.createTitle, description: `${texts.createDescription}\n${limitHint}` };

  return (
    <AppDialog
      visible
      dismissable={!isBusy}
      onDismiss={onDismiss}
      style={[glassDialogSurfaceStyle(theme), styles.surface, dialogAvoidanceStyle]}
    >
      <GlassDialogBackdrop />
      <TagDialogHeader
        title={header.title}
        hint={header.description}
        isBusy={isBusy}
        closeLabel={texts.close}
        onClose={onDismiss}
      />
      <KeyboardAwareScrollView
        bounces={false}
        showsVerticalScrollIndicator={false}
        style={styles.scroll}
        contentContainerStyle={styles.content}
      >
        {isConfirming && category ? (
          <>
            <AppText variant="titleMedium" style={[styles.deletedName, { color: colors.onSurface }]}>
              {category.name}
            </AppText>
            {category.usage ? (
              <View style={[styles.impact, { backgroundColor: colors.surfaceVariant }]}>
                <AppText variant="labelMedium" style={{ color: colors.onSurfaceVariant }}>
                  {texts.deleteImpactTitle}
                </AppText>
                <AppText variant="bodyMedium" style={{ color: colors.onSurface }}>
                  {texts.deleteImpact(
                    category.usage.totalSeconds,
                    category.usage.sessionCount,
                    category.usage.pathCount,
                  )}
                </AppText>
              </View>
            ) : null}
            <AppButton
              mode="contained"
              disabled={isBusy}
              contentStyle={styles.button}
              onPress={() => {
                endDoubleTap();
                // Only the face changes. Name and colour are state of the whole dialog, so an edit
                // that was not saved is still in the form after turning back.
                setConfirming(false);
              }}
            >
              {texts.keep}
            </AppButton>
            <AppButton
              disabled={isBusy}
              loading={isBusy}
              textColor={colors.error}
              contentStyle={styles.button}
              onPress={deleteCategory}
            >
              {texts.confirmDelete}
            </AppButton>
          </>
        ) : (
          <>
            <AppText variant="labelMedium" style={{ color: colors.onSurfaceVariant }}>
              {texts.name}
            </AppText>
            <TextInput
              accessibilityLabel={texts.name}
              autoFocus
              error={error !== null}
              maxLength={CATEGORY_NAME_MAX_LENGTH}
              mode="outlined"
              onChangeText={(next) => {
                setName(next);
                // A message belongs to the text that was refused, so typing removes it and the
                // count returns. Five characters then show as 5, a slash and the maximum length.
                setError(null);
              }}
              onSubmitEditing={save}
              outlineStyle={styles.outline}
              returnKeyType="done"
              selectTextOnFocus={category !== null}
              style={styles.name}
              value={name}
            />
            <AppText
              aria-live="polite"
              style={[typeRoles.secondary, { color: error ? colors.error : colors.onSurfaceVariant }]}
            >
              {error ?? `${name.length}/${CATEGORY_NAME_MAX_LENGTH}`}
            </AppText>
            <AppText variant="labelMedium" style={{ color: colors.onSurfaceVariant }}>
              {texts.color}
            </AppText>
            <TagColorChoice color={color} onChange={setColor} />
            <AppButton
              mode="contained"
              disabled={isBusy || !isValidCategoryName(name)}
              loading={isBusy}
              contentStyle={styles.button}
              onPress={save}
            >
              {category ? texts.save : texts.create}
            </AppButton>
            {canDelete ? (
              <AppButton
                icon="trash-can-outline"
                disabled={isBusy}
                textColor={colors.error}
                contentStyle={styles.button}
                onPress={() => {
                  // The form and its text field give way to a question that takes no typing, so
                  // the keyboard is put away first.
                  Keyboard.dismiss();
                  endDoubleTap();
                  setConfirming(true);
                }}
              >
                {texts.delete}
              </AppButton>
            ) : null}
          </>
        )}
      </KeyboardAwareScrollView>
    </AppDialog>
  );
}

/**
 * The scroll area does not grow beyond its content but may shrink, so a short form keeps the
 * dialog small and a long one scrolls when the room gets tight.
 */
const styles = StyleSheet.create({
  surface: { marginVertical: 16, width: "100%" },
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { gap: space.xs, paddingBottom: space.lg, paddingHorizontal: space.xl, paddingTop: space.sm },
  name: { textAlign: "right", writingDirection: "rtl" },
  outline: { borderRadius: radius.control },
  button: { flexDirection: "row-reverse", minHeight: touchTarget },
  deletedName: { textAlign: "center" },
  impact: { borderRadius: radius.row, gap: 2, padding: space.md },
});
