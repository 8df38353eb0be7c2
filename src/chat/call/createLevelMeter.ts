import type { AudioReport, VoicePeer } from "@/platform/webRtc";

/** Reads how loud the microphone and the other end have been since the last reading. */
export function createLevelMeter(peer: Pick<VoicePeer, "getStats">) {
  const totals = new Map<string, { energy: number; seconds: number }>();

  /** A report's own level is that of one moment, and may fall between two syllables. */
  function levelOf({
    id,
    audioLevel = 0,
    totalAudioEnergy: energy,
    totalSamplesDuration: seconds,
  }: AudioReport) {
    if (energy === undefined || seconds === undefined) return audioLevel;
    const before = totals.get(id);
    totals.set(id, { energy, seconds });
    if (!before || seconds <= before.seconds) return audioLevel;
    return Math.sqrt(Math.max(0, energy - before.energy) / (seconds - before.seconds));
  }

  return async () => {
    const levels = { input: 0, output: 0 };
    (await peer.getStats()).forEach((report) => {
      if (report.kind !== "audio" && report.mediaType !== "audio") return;
      if (report.type === "inbound-rtp") levels.output = Math.max(levels.output, levelOf(report));
      if (report.type === "media-source") levels.input = Math.max(levels.input, levelOf(report));
    });
    return levels;
  };
}
