/*
 * Decides whether the summary gets a closing card and gathers what that card shows, or returns
 * null. It remembers the last cycle during which the presence was lit and compares its seed with
 * that of the summary. Greetings that arrive are either written on the card or sent out as a room
 * notice, depending on whether the summary is open. The offer to greet runs out a fixed time after
 * the cycle was completed.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { useIsSummaryOpen } from "@/home/screen/useIsSummaryOpen";
import { useHome } from "@/home/session/useHome";
import type { LakeGreeting } from "@/rooms/contract/lake";
import { goalProgress } from "@/rooms/labels/goalProgress";
import { isolatedRoomName } from "@/rooms/labels/isolatedRoomName";
import type { LakeSessionEndingProps } from "@/rooms/lake/LakeSessionEnding";
import { GREET_OFFER_MS } from "@/rooms/presence/greetings";
import type { LakePresence } from "@/rooms/presence/lakePresence";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";
import { tellOfRooms } from "@/rooms/share/roomNotice";
import type { useCycleCompletion } from "./useCycleCompletion";

/** The card at the foot of the summary, for a cycle that was spent on the lake; and the greetings that follow it. */
export function useSessionEnding(
  presence: LakePresence,
  { summary, completion }: ReturnType<typeof useCycleCompletion>,
  invite: () => void,
): LakeSessionEndingProps | null {
  const { timer } = useHome();
  const { lakeMode, lakeRoom, config } = useFocusRooms();
  const isSummaryOpen = useIsSummaryOpen();
  // Seed of the last cycle seen lit. It outlives the lit state, so the card can still be matched
  // after the presence has gone dark.
  const [litCycle, setLitCycle] = useState<number | null>(null);
  // Set during render, which React allows for a component's own state. The comparison with
  // litCycle ends the repetition: seed 7 is stored once, and the next pass finds it equal.
  if (presence.lit && timer.cycleSeed !== null && timer.cycleSeed !== litCycle) setLitCycle(timer.cycleSeed);
  const hasCard = lakeMode !== "solo" && summary !== null && summary.cycleSeed === litCycle;

  const completedAt = summary?.completedAt;
  const [lapsedAt, setLapsedAt] = useState<number>();
  // Waits for what is left of the offer, and not for its whole length, so a summary that appears
  // late gets a shorter one. An offer already past gives a negative rest, which becomes 0.
  useEffect(() => {
    if (completedAt === undefined) return;
    const timer = setTimeout(
      () => setLapsedAt(completedAt),
      Math.max(0, completedAt + GREET_OFFER_MS - Date.now()),
    );
    return () => clearTimeout(timer);
  }, [completedAt]);

  // Stamped with the completion time, so a greeting told for one summary does not show on the card
  // of the next.
  const [greeted, setGreeted] = useState<{ completedAt?: number; text: string } | null>(null);
  // An effect event reads the current isSummaryOpen and completedAt without making the effect
  // below run again when they change.
  const tell = useEffectEvent((greeting: LakeGreeting) => {
    const text = texts.greetedYou(greeting.count);
    if (isSummaryOpen) setGreeted({ completedAt, text });
    else tellOfRooms(text);
    presence.markGreetingTold(greeting);
  });
  // Never under a summary that cannot show it, nor into the next focus.
  const canTell = isSummaryOpen
    ? hasCard && completion?.answered
    : !(timer.phase === "focus" && timer.status === "running");
  useEffect(() => {
    // Told once, and then gone from the presence.
    // oxlint-disable-next-line react/set-state-in-effect
    if (presence.greeting && canTell) tell(presence.greeting);
  }, [canTell, presence.greeting]);

  if (!hasCard || !completion?.answered) return null;
  const room = presence.view?.room;
  const goal = room?.goal ? goalProgress(room.goal) : null;
  const { companions } = presence;
  return {
    closingLine: room?.closingLine ? { line: room.closingLine, roomName: isolatedRoomName(room.name) } : null,
    place: lakeRoom ? texts.lakeHome.roomName(isolatedRoomName(lakeRoom.name)) : texts.invites.together,
    goal,
    story: {
      kind: "session",
      focusedSeconds: summary.focusSeconds,
      companions,
      intention: summary.intention,
      room: lakeRoom,
      goalHours: goal?.reached ? (room?.goal?.hours ?? null) : null,
    },
    greeted: greeted && greeted.completedAt === completedAt ? greeted.text : null,
    greet:
      companions > 0 && lapsedAt !== completedAt
        ? { count: companions, status: presence.greetStatus, onPress: () => void presence.greet() }
        : null,
    invite: companions === 0 ? invite : null,
    shareBaseUrl: config?.shareBaseUrl ?? null,
  };
}
