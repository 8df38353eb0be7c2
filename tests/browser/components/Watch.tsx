import { NO_WATCH, type WatchCompanion, WatchCompanionContext } from "@/habits/watch/watchCompanion";
import { WatchSettings } from "@/habits/watch/WatchSettings";

const paired = { ...NO_WATCH.status, supported: true, paired: true };

/** No browser has a watch, so the app itself only ever shows the last of these. */
const stages: WatchCompanion[] = [
  { ...NO_WATCH, status: paired, error: true },
  { ...NO_WATCH, status: { ...paired, installed: true } },
  { ...NO_WATCH, statusLoaded: false },
  NO_WATCH,
];

export function Watch() {
  return stages.map((stage, index) => (
    <WatchCompanionContext key={index} value={stage}>
      <WatchSettings />
    </WatchCompanionContext>
  ));
}
