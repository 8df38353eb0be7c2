import { useEffect } from "react";
import { withinTime } from "@/core/async/withinTime";
import { asFields, asServerAddress, parseJson } from "@/core/parse";
import { clientIdentityHeaders } from "@/core/requests/apiSource";
import { BACKEND_ORIGIN } from "@/core/settings";
import { createSignal, useSignal } from "@/core/state/signal";
import { type KeyValueStore, keyValueStore } from "@/platform/keyValue";
import type { FocusingNowPing } from "./focusingNowSignal";

/** Whether the server may count the user among those who focus now. */
export interface FocusingNowSharing {
  /** Until the stored choice is read, nothing is sent. */
  loaded: boolean;
  enabled: boolean;
}

const KEY = "@vererazu/focusing-now-v1";
const REQUEST_LIMIT_MS = 4000;
const MAX_WAITING = 4;

interface Services {
  storage: KeyValueStore;
  /** Null without a server. */
  endpoint: string | null;
  request: typeof fetch;
}

export function createFocusingNowSharing({ storage, endpoint, request }: Services) {
  const sharing = createSignal<FocusingNowSharing>({ loaded: false, enabled: false });
  let waiting: FocusingNowPing[] = [];
  let isSending = false;
  let loading: Promise<void> | null = null;

  function publish(next: FocusingNowSharing) {
    if (!next.enabled) waiting = [];
    sharing.set(next);
  }

  /** On unless switched off; an unreadable choice counts as off. */
  async function readChoice(): Promise<boolean> {
    const text = await storage.getItem(KEY);
    return text === null || asFields(parseJson(text))?.enabled === true;
  }

  async function load() {
    const enabled = await readChoice().catch(() => false);
    // What the user chose meanwhile holds.
    if (!sharing.get().loaded) publish({ loaded: true, enabled });
  }

  async function sendWaiting() {
    if (isSending) return;
    isSending = true;
    for (let ping = waiting.shift(); ping && endpoint; ping = waiting.shift()) await post(endpoint, ping);
    isSending = false;
  }

  /** A lost message is not worth a retry: the next one says how things stand. */
  async function post(url: string, ping: FocusingNowPing) {
    const headers = { ...clientIdentityHeaders(), "Content-Type": "application/json" };
    const body = JSON.stringify(ping);
    try {
      await withinTime(REQUEST_LIMIT_MS, (signal) => request(url, { method: "POST", headers, body, signal }));
    } catch {
      // Offline, or too slow.
    }
  }

  return {
    sharing,
    load: () => (loading ??= load()),
    /** Answers whether the choice was saved. Switching off holds even when it was not. */
    async setEnabled(enabled: boolean): Promise<boolean> {
      const previous = sharing.get();
      publish({ loaded: true, enabled });
      try {
        await storage.setItem(KEY, JSON.stringify({ enabled }));
        return true;
      } catch {
        if (enabled) publish(previous);
        return false;
      }
    },
    send(ping: FocusingNowPing) {
      if (!sharing.get().enabled || !endpoint) return;
      waiting = [...waiting, ping].slice(-MAX_WAITING);
      void sendWaiting();
    },
  };
}

const focusingNow = createFocusingNowSharing({
  storage: keyValueStore,
  endpoint: asServerAddress(`${BACKEND_ORIGIN}/api/focusing-now`),
  request: (...args) => fetch(...args),
});

export const getFocusingNowSharing = focusingNow.sharing.get;
export const subscribeFocusingNowSharing = focusingNow.sharing.subscribe;
export const loadFocusingNowSharing = focusingNow.load;
export const setFocusingNowSharing = focusingNow.setEnabled;
export const sendFocusingNowPing = focusingNow.send;

/** The current choice, and the way to change it. */
export function useFocusingNowSharing() {
  const sharing = useSignal(focusingNow.sharing);
  useEffect(() => void loadFocusingNowSharing(), []);
  return { ...sharing, setEnabled: setFocusingNowSharing };
}
