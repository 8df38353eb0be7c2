/*
 * Draws one room as a row: its look, a line about it, small lights for the company, and a button
 * beside it. The row works out from the clock whether the room's session is still to come; that
 * decides whether the side button takes the user's word or shares the room. An archived room has
 * no side button.
 */
import { StyleSheet, View } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { SceneRef } from "@/rooms/contract/scene";
import { roomRowLine } from "@/rooms/labels/roomLines";
import { PersonLight } from "@/rooms/lights/PersonLight";
import { ComingButton } from "@/rooms/people/ComingButton";
import { type Comers, useComing } from "@/rooms/people/useComing";
import { useServerNow } from "@/rooms/people/useServerNow";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";
import { SceneMark } from "./SceneMark";
import type { ListedRoom } from "./useRoomLists";

/**
 * The most lights in one row: a count of 7 draws 4, a count of 2 draws 2, and 0 leaves the badge
 * empty.
 */
const MOST_LIGHTS = 4;
const texts = focusRoomsStrings.roomsSheet;

export interface RoomRowProps {
  room: ListedRoom;
  icon: string;
  selected: boolean;
  disabled: boolean;
  onPress(): void;
  onShare(): void;
  /** Until its session starts, the row takes the user's word that they will come. */
  takesWord?: boolean;
}

export function CheckMark() {
  return <Icon color={useTheme().colors.primary} size={20} source="check" />;
}

export function RoomChoiceRow({ room, icon, selected, onShare, takesWord, ...row }: RoomRowProps) {
  const { name, lakeCount, archived, startsAt } = room;
  const now = useServerNow(startsAt);
  const look = useSceneLook(room.scene ?? null);
  // Its line tells who is there.
  const isTold = takesWord && isPlanned(room);
  // At the very moment of the start this turns false, and the button for coming gives way to the
  // one for sharing.
  const isToCome = isTold && room.startsAt > now;
  // The hook is called on every render, as hooks must be; null tells it that there is no word to
  // take.
  const coming = useComing(room, isToCome ? room : null);
  // While the room is to come, the count is taken from `coming` and not from the listed room, so
  // that the line agrees with the button beside it.
  const line = roomRowLine(isToCome ? { ...room, rsvpCount: coming.rsvpCount } : room, now);
  return (
    <View style={styles.row}>
      <View style={styles.room}>
        <SettingsRow
          {...row}
          accessory="none"
          badge={<Company count={line?.lights ?? 0} />}
          description={[line?.text, coming.note].filter(Boolean).join("\n") || undefined}
          icon={look ? <SceneMark {...look} icon={icon} /> : icon}
          title={name}
          trailing={selected ? <CheckMark /> : undefined}
          value={lakeCount === null || archived || isTold ? undefined : texts.presentNow(lakeCount)}
        />
      </View>
      {archived ? null : isToCome ? (
        <View style={styles.coming}>
          <ComingButton coming={coming} room={name} />
        </View>
      ) : (
        <IconButton
          accessibilityLabel={texts.shareRoom(name)}
          disabled={row.disabled}
          icon="share-variant-outline"
          onPress={onShare}
          size={20}
          style={styles.share}
        />
      )}
    </View>
  );
}

/** Those who are there or will come, as far as there is room for them. */
function Company({ count }: { count: number }) {
  // Hidden from screen readers, being a picture of what the row's line already says.
  return (
    <View aria-hidden style={styles.company}>
      {Array.from({ length: Math.min(count, MOST_LIGHTS) }, (_, light) => (
        <PersonLight key={light} light={light} size={16} />
      ))}
    </View>
  );
}

/**
 * A start that is missing or zero means not planned. The type guard is what lets the caller
 * compare `startsAt` and pass the room to `useComing`.
 */
function isPlanned(room: ListedRoom): room is ListedRoom & Comers {
  return Boolean(room.startsAt);
}

/** A room names its scene, and may leave the look to the service's library. */
function useSceneLook(scene: SceneRef | null) {
  const library = useFocusRooms((rooms) => rooms.config?.scenes);
  // A scene with its own colour is taken whole, picture included; otherwise the library entry with
  // the same id is used. No match, or a library not loaded yet, leaves both values null.
  const { color, imageUrl } = scene?.color
    ? scene
    : (library?.find(({ id }) => id === scene?.id) ?? { color: null, imageUrl: null });
  // Without a colour there is no look, and the row falls back to the plain icon.
  return color ? { color, imageUrl } : null;
}

const styles = StyleSheet.create({
  row: { alignItems: "center", flexDirection: "row-reverse" },
  room: { flex: 1 },
  share: { height: 48, margin: 0, width: 48 },
  company: { flexDirection: "row-reverse", gap: 2 },
  coming: { marginLeft: 12 },
});
