import { createTremorFilter, TREMOR_INTERVAL_MS, type TremorListener } from "./tremorFilter";

const RADIANS = Math.PI / 180;

/** It never asks for permission: a browser that wants to be asked sends no events. */
export function subscribeToTremorSensor(listener: TremorListener): () => void {
  const filter = createTremorFilter(listener);
  let lastAt = -Infinity;
  function handle({ rotationRate, timeStamp }: DeviceMotionEvent) {
    // Unlike the orientation's angles, a rate's alpha is round x and its beta round y.
    const { alpha = null, beta = null } = rotationRate ?? {};
    if (alpha === null || beta === null || timeStamp - lastAt < TREMOR_INTERVAL_MS) return;
    lastAt = timeStamp;
    filter(alpha * RADIANS, beta * RADIANS);
  }
  window.addEventListener("devicemotion", handle);
  return () => window.removeEventListener("devicemotion", handle);
}
