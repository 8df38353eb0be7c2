/*
 * Closes the list with a note on a locked room and, for those who are not hosts, a way to report
 * it.
 */
import { useState } from "react";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { LakeRoom } from "@/rooms/contract/lake";
import { isHost } from "./personWords";
import { ReportDialog, type ReportTarget } from "./ReportDialog";
import { SheetNote } from "./RoomSheet";

/** Below a room's people: whether others may come, and a report of the room's name or its host's word. */
export function RoomListFoot({ room: { code, role, locked } }: { room: LakeRoom }) {
  const { colors } = useTheme();
  // Null keeps the dialog closed. Each press makes a new object, which ReportDialog takes for a
  // new report, so an earlier outcome does not show again.
  const [target, setTarget] = useState<ReportTarget | null>(null);
  const note = <SheetNote>{locked ? focusRoomsStrings.manage.lock.locked : null}</SheetNote>;
  // Hosts get the lock note alone: the room they would report is the one they run.
  if (isHost(role)) return note;
  return (
    <>
      {note}
      <AppButton
        contentStyle={{ flexDirection: "row-reverse", minHeight: 48 }}
        icon="flag-outline"
        onPress={() => setTarget({ pid: null, code })}
        textColor={colors.onSurfaceVariant}
      >
        {focusRoomsStrings.reportRoom}
      </AppButton>
      <ReportDialog onDismiss={() => setTarget(null)} target={target} />
    </>
  );
}
