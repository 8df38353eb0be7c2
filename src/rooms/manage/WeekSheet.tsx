/*
 * Shows a room's focus time for this week and the last, with its members, best night and streak,
 * and lets the user share them. The sheet only frames the content; the inner component holds the
 * state of sharing. The figures come ready in the summary, and the same summary is what gets
 * shared.
 */
import { useState } from "react";
import { FigureStrip } from "@/core/kit/FigureStrip";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { WeeklySummary } from "@/rooms/contract/roomView";
import { RoomSheet, SheetNote } from "@/rooms/people/RoomSheet";
import { TonalButton } from "@/rooms/people/TonalButton";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";
import { shareWeeklySummary } from "@/rooms/share/shareRoomText";

const { weekDuration, manage } = focusRoomsStrings;
const texts = manage.week;

interface Props {
  summary: WeeklySummary;
  visible: boolean;
  onDismiss(): void;
}

/** What a room has done this week. */
export function WeekSheet({ summary, ...sheet }: Props) {
  return (
    <RoomSheet {...sheet} title={texts.title}>
      <Week summary={summary} />
    </RoomSheet>
  );
}

function Week({ summary }: { summary: WeeklySummary }) {
  const { thisWeekFocusSeconds, lastWeekFocusSeconds, memberCount, stats } = summary;
  // Selects the base address alone and not the whole configuration; it is null as long as there is
  // no configuration.
  const shareBaseUrl = useFocusRooms((rooms) => rooms.config?.shareBaseUrl ?? null);
  // What sharing had to say, shown above the button; null shows no text.
  const [notice, setNotice] = useState<string | null>(null);
  const [isSharing, setSharing] = useState(false);
  async function share() {
    // The button is disabled from here until sharing has ended, so a second tap cannot open it
    // twice.
    setSharing(true);
    // The result replaces the notice of the attempt before, also when it is null.
    setNotice(await shareWeeklySummary(summary, shareBaseUrl));
    setSharing(false);
  }
  return (
    <>
      <FigureStrip
        figures={[
          { label: texts.thisWeek, value: weekDuration(thisWeekFocusSeconds) },
          { label: texts.lastWeek, value: weekDuration(lastWeekFocusSeconds) },
        ]}
      />
      <FigureStrip
        figures={[
          { label: texts.members, value: String(memberCount) },
          { label: texts.bestNight, value: weekDuration(stats.bestNightSeconds) },
          { label: texts.streak, value: String(stats.streakWeeks) },
        ]}
      />
      <SheetNote>{notice}</SheetNote>
      <TonalButton disabled={isSharing} icon="share-variant-outline" onPress={() => void share()}>
        {texts.share}
      </TonalButton>
    </>
  );
}
