import { useRef, useState } from "react";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { RoomSession } from "@/rooms/contract/session";
import { roomFailureMessage } from "@/rooms/labels/roomErrorMessage";
import type { ReminderOutcome } from "@/rooms/service/attendance";
import type { NamedRoom } from "@/rooms/service/lakeMode";
import { attendance } from "@/rooms/service/openFocusRoomsStore";

const texts = focusRoomsStrings.coming;
const TOLD: Record<ReminderOutcome, string> = {
  set: texts.reminded,
  denied: texts.withoutNotifications,
  failed: texts.withoutReminder,
  none: texts.told,
};

/** Those who will come to a session, and whether the user is one of them. */
export interface Comers extends Pick<RoomSession, "startsAt" | "iRsvped" | "rsvpCount"> {
  /** When a list that is read again and again asked for them. */
  askedAt?: number;
}

export interface Coming {
  iRsvped: boolean;
  rsvpCount: number;
  isSending: boolean;
  /** What the user must know of their word, for as long as they look at the room. */
  note: string | null;
  toggle(): void;
}

/** The user's word that they will come. The answer to it holds until the room is asked for again. */
export function useComing({ code, name }: NamedRoom, read: Comers | null): Coming {
  const [answer, setAnswer] = useState<{ to: Comers; at: number; comers: Comers } | null>(null);
  const [note, setNote] = useState<string | null>(null);
  const [isSending, setSending] = useState(false);
  const [isDoubleTap] = useState(createDoubleTapCheck);
  const isBusy = useRef(false);
  const isAnswered = answer && read && (answer.to === read || (read.askedAt ?? Infinity) < answer.at);
  const comers = isAnswered ? answer.comers : read;

  async function toggle() {
    if (isDoubleTap() || !read || !comers || isBusy.current) return;
    isBusy.current = true;
    selectionFeedback();
    setSending(true);
    await attendance.come({ code, name }, read.startsAt, !comers.iRsvped).then(
      ({ session, reminder }) => {
        setAnswer({ to: read, at: Date.now(), comers: session });
        setNote(reminder && TOLD[reminder]);
      },
      (failure) => setNote(roomFailureMessage(failure)),
    );
    isBusy.current = false;
    setSending(false);
  }

  return {
    iRsvped: comers?.iRsvped ?? false,
    rsvpCount: comers?.rsvpCount ?? 0,
    isSending,
    note,
    toggle: () => void toggle(),
  };
}
