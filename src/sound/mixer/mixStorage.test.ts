/*
 * Exercises reading and writing of stored ambient mixes against a fake key-value store whose
 * entries the tests fill directly. One group feeds JSON text to the session parser and looks at
 * what it refuses or repairs. The other goes through the async loaders, which also covers the
 * fallback to older keys.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import {
  loadAmbientAudioMuted,
  loadAmbientAudioSession,
  loadCustomAmbientAudio,
  parseStoredAmbientAudioSession,
  saveAmbientAudioSession,
} from "./mixStorage";

const { entries } = keyValueStore;
const stored = { activeSoundIds: ["windowRain"], isMuted: false, soundLevels: {}, volume: 0.5 };
/**
 * A key set to `undefined` in `change` overrides the default, and `JSON.stringify` then drops it;
 * that is how the missing list is made.
 */
const parse = (change: object) => parseStoredAmbientAudioSession(JSON.stringify({ ...stored, ...change }));

beforeEach(() => keyValueStore.reset());

test.each([
  ["a volume of 1.2", { volume: 1.2 }],
  ["a volume as text", { volume: "0.5" }],
  ["a missing list", { activeSoundIds: undefined }],
  ["a mute flag as text", { isMuted: "1" }],
])("a session with %s is ignored", (_fault, change) => expect(parse(change)).toBeNull());

test("ids and presets of earlier versions become today's; levels are held in range", () => {
  const session = parse({
    activePresetId: "raceAgainstTime",
    activeSoundIds: ["rain", "windowRain", "jazz", 7],
    soundLevels: { windowRain: 0, brownNoise: 5, gentleStream: "1", "@/sound/x": 1 },
    volume: 0,
  });
  // "rain" and "windowRain" end as one sound, while "jazz" and 7 do not survive. Level 0 is raised
  // to 0.05, 5 is cut to 1, and the level stored as text is dropped.
  expect(session).toEqual({
    activePresetId: "kickstart",
    activeSounds: { windowRain: true },
    isMuted: false,
    soundLevels: { windowRain: 0.05, brownNoise: 1 },
    volume: 0,
  });
  expect(parse({ activePresetId: "unknown" })?.activePresetId).toBeNull();
});

test("a damaged session gives way to the older one, and what is saved is read again", async () => {
  // "{" is no complete JSON, so this key parses to null and the v1 entry is tried.
  entries.set("@vererazu/ambient-audio-session-v2", "{");
  entries.set("@vererazu/ambient-audio-session-v1", JSON.stringify(stored));
  const session = await loadAmbientAudioSession();
  expect(session?.activeSounds).toEqual({ windowRain: true });

  const next = { ...session!, activePresetId: "custom", volume: 0.8 };
  await saveAmbientAudioSession(next);
  expect(await loadAmbientAudioSession()).toEqual(next);
});

test("an older custom mix and mute flag move to today's keys", async () => {
  entries.set("@vererazu/ambient-audio-custom-mix-v2", JSON.stringify({ activeSoundIds: ["campfire"] }));
  entries.set("@vererazu/audio-muted-v1", "1");
  expect(await loadCustomAmbientAudio()).toEqual({ activeSounds: { fireplace: true }, soundLevels: {} });
  expect(await loadAmbientAudioMuted()).toBe(true);
  // Loading alone has written this entry, already with the migrated id.
  expect(JSON.parse(entries.get("@vererazu/ambient-audio-custom-mix-v4")!).activeSoundIds).toEqual([
    "fireplace",
  ]);
  expect(entries.get("@vererazu/ambient-audio-muted-v1")).toBe("1");
});
