import type { Page } from "playwright-core";

interface Mouth {
  speak(on: boolean): void;
  liveTracks(): number;
}

/**
 * The page gets its microphone from the browser as ever, with the permission and the refusal. But what it hears
 * through it is a voice that the journey turns on and off: a recording would not wait for a slow machine.
 */
export async function callMicrophone(page: Page) {
  await page.addInitScript(() => {
    const open = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices);
    const opened: MediaStreamTrack[] = [];
    let context: AudioContext | undefined;
    let loudness: GainNode | undefined;
    let speaks = false;

    navigator.mediaDevices.getUserMedia = async (constraints) => {
      const [real] = (await open(constraints)).getTracks();
      opened.push(real!);
      if (!context || !loudness) {
        context = new AudioContext();
        loudness = new GainNode(context, { gain: speaks ? 0.2 : 0 });
        const voice = new OscillatorNode(context, { type: "sawtooth", frequency: 170 });
        voice.connect(loudness);
        voice.start();
      }
      const { stream } = loudness.connect(
        new MediaStreamAudioDestinationNode(context),
      ) as MediaStreamAudioDestinationNode;
      const [heard] = stream.getTracks();
      heard!.stop = () => [heard, real].forEach((track) => MediaStreamTrack.prototype.stop.call(track));
      return stream;
    };
    const mouth: Mouth = {
      speak(on) {
        speaks = on;
        if (loudness) loudness.gain.value = on ? 0.2 : 0;
      },
      liveTracks: () => opened.filter(({ readyState }) => readyState === "live").length,
    };
    Object.assign(globalThis, { mouth });
  });

  type WithMouth = typeof globalThis & { mouth: Mouth };
  const speak = (on: boolean) => page.evaluate((next) => (globalThis as WithMouth).mouth.speak(next), on);
  return {
    speak: () => speak(true),
    fallSilent: () => speak(false),
    /** Waits until no track of it is live. */
    isOff: () =>
      page.waitForFunction(() => (globalThis as WithMouth).mouth.liveTracks() === 0, null, { polling: 100 }),
  };
}
