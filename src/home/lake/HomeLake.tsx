/*
 * Runs the lake's hook once and spreads its result three ways: the content goes to the stage
 * layer, the sheet props to the rooms sheet, and the rest into the homeLakeParts signal, where
 * other parts of the home screen read it.
 */
import { useEffect, useState } from "react";
import { lazyDialog } from "@/core/launch/lazyDialog";
import { lazyPart } from "@/core/launch/lazyPart";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";
import { homeLakeParts, NO_LAKE } from "./homeLakeParts";
import type { LakeStageProps } from "./LakeStageLayer";
import { useHeldRoomReminders } from "./useHeldRoomReminders";
import { useHomeLake } from "./useHomeLake";

const LakeStageLayer = lazyPart(() => import("./LakeStageLayer"), "LakeStageLayer");
const RoomsSheet = lazyDialog(() => import("@/rooms/sheets/RoomsSheet"), "RoomsSheet");

/** The lake on the home screen. Whoever focuses alone loads neither its lights nor its sheets. */
export function HomeLake(stage: LakeStageProps) {
  const { content, sheet, selector, roomPresets, sessionEnding, company } = useHomeLake();
  useHeldRoomReminders();
  const isSheetWanted = useFocusRooms((rooms) => rooms.appearanceEntry !== null) || sheet.request !== null;
  useEffect(
    () => homeLakeParts.set({ selector, roomPresets, sessionEnding, company, isSheetOpen: isSheetWanted }),
    [company, isSheetWanted, roomPresets, selector, sessionEnding],
  );
  // The reset has an effect of its own, so that it runs on unmounting alone. As a cleanup of the
  // effect above it would publish NO_LAKE before every change, and the slots would drop their
  // parts for a moment.
  useEffect(() => () => homeLakeParts.set(NO_LAKE), []);

  const [hasSheet, setHasSheet] = useState(false);
  // Nothing sets hasSheet back to false: RoomsSheet stays mounted once its request is gone.
  if (isSheetWanted && !hasSheet) setHasSheet(true);
  return (
    <>
      {content ? <LakeStageLayer {...stage} content={content} /> : null}
      {hasSheet ? <RoomsSheet {...sheet} /> : null}
    </>
  );
}
