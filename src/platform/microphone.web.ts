/*
 * Reads the permission through the browser's permissions query, and asks for it by opening an
 * audio stream.
 */
import type { Microphone } from "./microphone";

export const microphone: Microphone = {
  async permission() {
    // Not every browser can be asked without asking the user.
    const status = await navigator.permissions?.query({ name: "microphone" }).catch(() => undefined);
    return { granted: status?.state === "granted", canAskAgain: status?.state !== "denied" };
  },
  async askPermission() {
    const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
    // The stream only served to raise the question; left running, it would keep the microphone in
    // use.
    for (const track of stream.getTracks()) track.stop();
    return { granted: true, canAskAgain: true };
  },
};
