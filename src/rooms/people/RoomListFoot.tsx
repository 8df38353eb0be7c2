import { useState } from "react";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { LakeRoom } from "@/rooms/contract/lake";
import { isHost } from "./personWords";
import { ReportDialog, type ReportTarget } from "./ReportDialog";

/** Below a room's people: its name or its host's word may need a report. Its hosts would report themselves. */
export function RoomListFoot({ room: { code, role } }: { room: LakeRoom }) {
  const { colors } = useTheme();
  const [target, setTarget] = useState<ReportTarget | null>(null);
  if (isHost(role)) return null;
  return (
    <>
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
