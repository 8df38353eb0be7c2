import { clamp } from "@/core/clamp";

export type ProgressReceiver = (fraction: number) => void;

export function reportProgress(receiver: ProgressReceiver | undefined, fraction: number): void {
  try {
    receiver?.(clamp(fraction, 0, 1));
  } catch {
    // A view that cannot show the progress is no reason to lose the work.
  }
}
