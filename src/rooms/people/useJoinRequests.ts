import { useEffect, useRef, useState } from "react";
import { DOUBLE_TAP_MS } from "@/core/kit/doubleTap";
import { selectionFeedback, successFeedback } from "@/core/kit/hapticFeedback";
import { isNotFound } from "@/rooms/client/RoomApiError";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import type { AccessRequest } from "@/rooms/contract/members";
import { roomFailureMessage } from "@/rooms/labels/roomErrorMessage";

/** The requests that wait for a host; null until they are read. They are read again whenever `count` changes, unless it is 0. */
export function useJoinRequests(code: string, count: number, onChanged?: () => void) {
  const [requests, setRequests] = useState<AccessRequest[] | null>(null);
  const [decidingPid, setDecidingPid] = useState<string | null>(null);
  const [error, setError] = useState<string | null>(null);
  const isBusy = useRef(false);

  useEffect(() => {
    if (count === 0) return;
    let isCurrent = true;
    focusRoomsApi.requests(code).then(
      (list) => {
        if (!isCurrent) return;
        setRequests(list);
        setError(null);
      },
      (failure) => isCurrent && setError(roomFailureMessage(failure)),
    );
    return () => void (isCurrent = false);
  }, [code, count]);

  async function decide(pid: string, approve: boolean) {
    if (isBusy.current) return;
    isBusy.current = true;
    selectionFeedback();
    setDecidingPid(pid);
    try {
      setRequests(await focusRoomsApi.decide(code, pid, approve));
      setError(null);
      if (approve) successFeedback();
      onChanged?.();
    } catch (failure) {
      if (isNotFound(failure)) {
        setRequests((list) => list?.filter((request) => request.pid !== pid) ?? null);
        onChanged?.();
      } else setError(roomFailureMessage(failure));
    }
    // The next row moves up under the finger: the second half of a double tap must not decide it.
    setTimeout(() => {
      isBusy.current = false;
      setDecidingPid(null);
    }, DOUBLE_TAP_MS);
  }
  return { requests, decidingPid, error, decide };
}
