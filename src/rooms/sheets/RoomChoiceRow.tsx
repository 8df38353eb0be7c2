import { StyleSheet, View } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { ListedRoom } from "./useRoomLists";

const texts = focusRoomsStrings.roomsSheet;

interface Props {
  room: ListedRoom;
  icon: string;
  selected: boolean;
  disabled: boolean;
  onPress(): void;
  onShare(): void;
}

export function CheckMark() {
  return <Icon color={useTheme().colors.primary} size={20} source="check" />;
}

export function RoomChoiceRow({ room: { name, lakeCount, archived }, selected, onShare, ...row }: Props) {
  return (
    <View style={styles.row}>
      <View style={styles.room}>
        <SettingsRow
          {...row}
          accessory="none"
          description={archived ? focusRoomsStrings.archived : undefined}
          title={name}
          trailing={selected ? <CheckMark /> : undefined}
          value={lakeCount === null || archived ? undefined : texts.presentNow(lakeCount)}
        />
      </View>
      {archived ? null : (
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

const styles = StyleSheet.create({
  row: { alignItems: "center", flexDirection: "row-reverse" },
  room: { flex: 1 },
  share: { height: 48, margin: 0, width: 48 },
});
