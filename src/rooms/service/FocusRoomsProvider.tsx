/*
 * Creates one lazy rooms object per provider and hands its `rooms` to the tree. Mounting follows
 * the provider's own life, while loading waits until the app's launch has finished.
 */
import { type PropsWithChildren, useEffect, useState } from "react";
import { useAppLaunchFinished } from "@/core/launch/AppLaunchProvider";
import { onAppReturn } from "@/core/state/onAppReturn";
import { createStoreContext } from "@/core/state/storeContext";
import { createLazyRooms } from "./createLazyRooms";
import type { FocusRooms } from "./focusRooms";

export const [FocusRoomsContext, useFocusRooms] = createStoreContext<FocusRooms>(
  "useFocusRooms must be used inside FocusRoomsProvider",
);

export function FocusRoomsProvider({ children }: PropsWithChildren) {
  const [{ rooms, load, mount }] = useState(createLazyRooms);
  const isLaunched = useAppLaunchFinished();
  // Passes on the cleanup that `mount` returns: unmounting drops the store and ends its
  // subscriptions.
  useEffect(() => mount(), [mount]);
  useEffect(() => {
    if (!isLaunched) return;
    load();
    // Code that could not be had is asked for again.
    return onAppReturn(load);
  }, [isLaunched, load]);
  return <FocusRoomsContext value={rooms}>{children}</FocusRoomsContext>;
}
