/*
 * Shows the lights a room can take as a group of radio buttons and reports the one that is
 * pressed. There is no save button: a press calls onChoose at once, and closing is left to the
 * owner of the dialog. While a choice is being saved the lights are dimmed and cannot be pressed,
 * and an error appears below them.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { PersonLight } from "@/rooms/lights/PersonLight";
import { SheetNote } from "@/rooms/people/RoomSheet";
import type { EditorState } from "./EditorSheet";

const { manage: texts, room } = focusRoomsStrings;

interface Props extends EditorState {
  visible: boolean;
  /**
   * The position of a light in lightNames, counted from 0. The order of those names therefore
   * carries meaning: moving one would give its name to another light.
   */
  chosen: number;
  onChoose(light: number): void;
  onDismiss(): void;
}

/** The colour that everybody's light takes in a room. */
export function LightDialog({ visible, chosen, isSaving, error, onChoose, onDismiss }: Props) {
  const { colors } = useTheme();
  return (
    <AppPortal>
      <GlassDialog
        actions={[{ label: room.cancel, tone: "neutral", onPress: onDismiss }]}
        description={texts.lightHint}
        onDismiss={onDismiss}
        title={texts.light}
        visible={visible}
      >
        <View aria-label={texts.light} role="radiogroup" style={styles.lights}>
          {texts.lightNames.map((name, light) => (
            <Pressable
              aria-checked={light === chosen}
              aria-label={name}
              disabled={isSaving}
              key={name}
              onPress={() => {
                selectionFeedback();
                onChoose(light);
              }}
              role="radio"
              style={[styles.light, { borderColor: light === chosen ? colors.primary : "transparent" }]}
            >
              <PersonLight light={light} opacity={isSaving ? 0.5 : 1} size={48} />
            </Pressable>
          ))}
        </View>
        <SheetNote isError>{error}</SheetNote>
      </GlassDialog>
    </AppPortal>
  );
}

/**
 * A light takes 48 plus 3 of padding and 3 of border on both sides, so 60; four of them and three
 * gaps of 4 make the width of 252, which puts four in a row. The border is there, though
 * transparent, on lights that are not chosen, so choosing one does not shift the rest.
 */
const styles = StyleSheet.create({
  lights: { alignSelf: "center", flexDirection: "row-reverse", flexWrap: "wrap", gap: 4, width: 4 * 60 + 12 },
  light: { borderRadius: 999, borderWidth: 3, padding: 3 },
});
