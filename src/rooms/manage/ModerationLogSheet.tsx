/*
 * Shows the entries of a moderation log in a sheet, in the order in which they are given. Each
 * entry is turned into a title and a detail line by logEntryTexts, measured against one fixed
 * moment.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { typeRoles } from "@/core/look/theme";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { ModerationLog } from "@/rooms/contract/members";
import { RoomSheet } from "@/rooms/people/RoomSheet";
import { logEntryTexts } from "./logEntryTexts";

interface Props {
  log: ModerationLog;
  visible: boolean;
  onDismiss(): void;
}

/** What a room's hosts have done. */
export function ModerationLogSheet({ log, ...sheet }: Props) {
  return (
    <RoomSheet {...sheet} title={focusRoomsStrings.manage.log.title}>
      <Entries log={log} />
    </RoomSheet>
  );
}

function Entries({ log }: { log: ModerationLog }) {
  const { colors } = useTheme();
  // Read once when the entries mount, so a later render does not measure them against another
  // moment.
  const [now] = useState(Date.now);
  return log.map((entry, index) => {
    const { title, detail } = logEntryTexts(entry, now);
    // The index is part of the key because two entries can carry the same time, which alone would
    // give them equal keys.
    return (
      <View accessible key={`${entry.at} ${index}`}>
        <AppText style={typeRoles.label} variant="bodyLarge">
          {title}
        </AppText>
        <AppText style={[styles.detail, { color: colors.onSurfaceVariant }]} variant="bodySmall">
          {detail}
        </AppText>
      </View>
    );
  });
}

const styles = StyleSheet.create({ detail: { lineHeight: 20 } });
