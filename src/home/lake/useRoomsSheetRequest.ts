import { useEffect, useEffectEvent, useState } from "react";
import { useTurnAmongDialogs } from "@/home/screen/useTurnAmongDialogs";
import { roomErrorMessage } from "@/rooms/labels/roomErrorMessage";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";
import { tellOfRooms } from "@/rooms/share/roomNotice";
import type { RoomsSheetRequest } from "@/rooms/sheets/RoomsSheet";

/** Opens the rooms sheet: by hand, for an invitation, and for a link without a code. */
export function useRoomsSheetRequest() {
  const { ready, available, pendingInvite, roomSheetRequest, setPendingInvite, refreshConfig } =
    useFocusRooms();
  const [{ id, shown }, setState] = useState<{ id: number; shown: Omit<RoomsSheetRequest, "id"> | null }>({
    id: 0,
    shown: null,
  });
  const [answeredRequest, setAnsweredRequest] = useState(0);
  const isAsked = pendingInvite !== null || roomSheetRequest > answeredRequest;
  const mayOpen = useTurnAmongDialogs(isAsked || shown !== null);
  const open = (page: RoomsSheetRequest["page"], code?: string) =>
    setState((last) => ({ id: last.id + 1, shown: { page, code } }));

  // A sheet that goes with the service must not come back with it.
  const [wasAvailable, setWasAvailable] = useState(available);
  if (available !== wasAvailable) {
    setWasAvailable(available);
    if (!available) setState({ id, shown: null });
  }

  const openInvitation = useEffectEvent((code: string) => {
    open("code", code);
    setPendingInvite(null);
  });
  // Both are events of the service, each answered once.
  useEffect(
    // oxlint-disable-next-line react/set-state-in-effect
    () => void (ready && mayOpen && pendingInvite && openInvitation(pendingInvite)),
    [mayOpen, pendingInvite, ready],
  );

  const openList = useEffectEvent(async () => {
    if (roomSheetRequest === answeredRequest) return;
    if (available || (await refreshConfig())?.enabled) open("list");
    else tellOfRooms(roomErrorMessage("unavailable"));
    setAnsweredRequest(roomSheetRequest);
  });
  // oxlint-disable-next-line react/set-state-in-effect
  useEffect(() => void (ready && mayOpen && openList()), [mayOpen, ready, roomSheetRequest]);

  return {
    request: shown && { ...shown, id },
    open,
    close: () => setState((last) => ({ ...last, shown: null })),
  };
}
