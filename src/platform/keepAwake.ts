import { activateKeepAwakeAsync, deactivateKeepAwake } from "expo-keep-awake";
import { createQueue } from "@/core/async/queue";

/** A release that overtook its request would leave the screen on for good. */
const queue = createQueue();

/** The screen stays on while any tag is held. */
export function holdAwake(tag: string): void {
  queue(() => activateKeepAwakeAsync(tag)).catch(() => undefined);
}

export function releaseAwake(tag: string): void {
  queue(() => deactivateKeepAwake(tag)).catch(() => undefined);
}
