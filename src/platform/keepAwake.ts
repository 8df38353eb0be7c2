import { activateKeepAwakeAsync, deactivateKeepAwake } from "expo-keep-awake";

/** The screen stays on while any tag is held. */
export function holdAwake(tag: string): void {
  activateKeepAwakeAsync(tag).catch(() => undefined);
}

export function releaseAwake(tag: string): void {
  deactivateKeepAwake(tag).catch(() => undefined);
}
