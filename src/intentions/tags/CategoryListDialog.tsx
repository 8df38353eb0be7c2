/*
 * Draws the frame around a list of tags: a header, a search field, the rows handed in as children,
 * an error line and a button for adding. It keeps no state of the query or the error; both come in
 * as props and changes go back through callbacks, so the owner decides when a new query leads to a
 * load. It counts as visible for as long as it is mounted, so it closes when the owner stops
 * rendering it.
 */
import type { PropsWithChildren } from "react";
import { StyleSheet } from "react-native";
import { TextInput, useTheme } from "react-native-paper";
import { AppDialog } from "@/core/dialogs/AppDialog";
import { GlassDialogBackdrop, glassDialogSurfaceStyle } from "@/core/dialogs/glassDialogSurface";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { TagDialogHeader } from "./TagDialogHeader";
import { useKeyboardAwareDialog } from "./useKeyboardAwareDialog";

const texts = appStrings.intentions.timeline;

interface Props {
  title: string;
  hint: string;
  /**
   * Blocks dismissing the dialog and is passed on to the header. The search field and the add
   * button do not depend on it.
   */
  isBusy: boolean;
  onClose: () => void;
  query: string;
  /**
   * Gets the text as typed, and an empty string from the clear icon, which is drawn only while
   * there is a query to clear.
   */
  onQueryChange: (query: string) => void;
  /**
   * Null draws no line at all, so the add button moves up to the list.
   */
  error: string | null;
  onAdd: () => void;
}

export function CategoryListDialog(props: PropsWithChildren<Props>) {
  const { title, hint, isBusy, onClose, query, onQueryChange, error, onAdd, children } = props;
  const theme = useTheme();
  const { colors } = theme;
  const { dialogAvoidanceStyle } = useKeyboardAwareDialog();
  return (
    <AppDialog
      visible
      dismissable={!isBusy}
      onDismiss={onClose}
      style={[glassDialogSurfaceStyle(theme, 440), styles.surface, dialogAvoidanceStyle]}
    >
      <GlassDialogBackdrop />
      <TagDialogHeader
        title={title}
        hint={hint}
        isBusy={isBusy}
        closeLabel={texts.closePicker}
        onClose={onClose}
      />
      <TextInput
        accessibilityLabel={texts.searchAccessibility}
        dense
        left={
          query ? (
            <TextInput.Icon
              icon="close"
              accessibilityLabel={texts.clearSearch}
              onPress={() => onQueryChange("")}
            />
          ) : undefined
        }
        mode="outlined"
        onChangeText={onQueryChange}
        outlineStyle={styles.outline}
        placeholder={texts.searchPlaceholder}
        returnKeyType="search"
        right={<TextInput.Icon icon="magnify" aria-hidden disabled />}
        style={styles.search}
        value={query}
      />
      {children}
      {error ? (
        <AppText aria-live="polite" style={[typeRoles.secondary, styles.error, { color: colors.error }]}>
          {error}
        </AppText>
      ) : null}
      <AppButton
        accessibilityHint={texts.addCategoryHint}
        icon="plus"
        contentStyle={styles.add}
        onPress={onAdd}
        style={styles.addPlace}
      >
        {texts.addCategory}
      </AppButton>
    </AppDialog>
  );
}

/**
 * Right-to-left order is set here by hand: by alignment and writing direction for the query, by a
 * reversed row for the button's icon and label.
 */
const styles = StyleSheet.create({
  surface: { marginVertical: 16, width: "100%" },
  search: {
    marginHorizontal: space.xl,
    marginVertical: space.sm,
    textAlign: "right",
    writingDirection: "rtl",
  },
  outline: { borderRadius: radius.control },
  error: { paddingHorizontal: space.xl, textAlign: "center" },
  add: { flexDirection: "row-reverse", minHeight: touchTarget },
  addPlace: { marginBottom: space.sm, marginHorizontal: space.xl, marginTop: space.xxs },
});
