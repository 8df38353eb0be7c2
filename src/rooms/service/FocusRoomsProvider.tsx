import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { useAppLaunchFinished } from "@/core/launch/AppLaunchProvider";
import { onAppReturn } from "@/core/state/onAppReturn";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import { createLazyRooms } from "./createLazyRooms";
import type { FocusRooms } from "./focusRooms";

export const FocusRoomsContext = createContext<ReadonlySignal<FocusRooms> | null>(null);

export function FocusRoomsProvider({ children }: PropsWithChildren) {
  const [{ rooms, load, mount }] = useState(createLazyRooms);
  const isLaunched = useAppLaunchFinished();
  useEffect(() => mount(), [mount]);
  useEffect(() => {
    if (!isLaunched) return;
    load();
    // Code that could not be had is asked for again.
    return onAppReturn(load);
  }, [isLaunched, load]);
  return <FocusRoomsContext value={rooms}>{children}</FocusRoomsContext>;
}

/** The operations never change; pick the narrowest value to draw. */
export function useFocusRooms(): FocusRooms;
export function useFocusRooms<T>(select: (rooms: FocusRooms) => T): T;
export function useFocusRooms(select?: (rooms: FocusRooms) => unknown): unknown {
  const rooms = use(FocusRoomsContext);
  if (!rooms) throw new Error("useFocusRooms must be used inside FocusRoomsProvider");
  return useSignal(rooms, select);
}
