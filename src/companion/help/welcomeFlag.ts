import { createShared } from "@/core/async/shared";
import { keyValueStore } from "@/platform/keyValue";

const KEY = "@vererazu/wyla-help/welcome-v1";

let isHeard = false;
const save = createShared(() => keyValueStore.setItem(KEY, "true"));

export async function hasHeardWylaWelcome(): Promise<boolean> {
  return isHeard || (await keyValueStore.getItem(KEY)) !== null;
}

export function markWylaWelcomeHeard(): Promise<void> {
  isHeard = true;
  return save();
}
