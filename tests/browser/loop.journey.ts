/*
 * This journey plays a short tone in a loop and measures the samples that the page sends out. The
 * callback given to openDevice runs in the page: it diverts the sound into a recorder, writes a
 * WAV file and starts a player on it. The test then steers that player and reads the recorded
 * blocks through globals, so both must be set there. Nothing may be evaluated before the click,
 * which is why the first sign of life comes through the console.
 */
import assert from "node:assert/strict";
import type { device as devicePage } from "./devicePage";
import { journey } from "./journey";
import { openDevice } from "./openDevice";

/**
 * Only a type on this side; the name is looked up in the page, where the callback runs.
 */
declare const device: typeof devicePage;

journey(
  "a loop goes round without a seam, keeps its volume, and waits for the first touch",
  async ({ page }) => {
    // Asking the page for anything would count as a touch.
    const isWaiting = page.waitForEvent("console", (message) => message.text() === "waits for a touch");
    await openDevice(page, () => {
      // Listens to all that the page sends to the loudspeaker.
      const heard: Float32Array[] = [];
      let ear: ScriptProcessorNode | undefined;
      // The original is needed for the real connections; calling the replaced method for them
      // would never end.
      const connect = AudioNode.prototype.connect as (this: AudioNode, target: AudioNode) => AudioNode;
      AudioNode.prototype.connect = function (this: AudioNode, target: AudioNode) {
        if (!(target instanceof AudioDestinationNode)) return connect.call(this, target);
        if (!ear) {
          ear = (target.context as AudioContext).createScriptProcessor(4096, 1, 1);
          // The copy is needed because the event's buffer is only good during the handler.
          ear.onaudioprocess = (event) => heard.push(event.inputBuffer.getChannelData(0).slice());
          // A script processor works only while it is connected onwards. It writes no output, so
          // the loudspeaker stays silent.
          connect.call(ear, target);
        }
        return connect.call(this, ear);
      } as typeof AudioNode.prototype.connect;

      /** Half a second with whole waves: played round, it is one endless tone. */
      function makeTone(): Uint8Array {
        // At 48,000 samples a second a 400 Hz wave takes 120 samples, so 24,000 hold exactly 200
        // waves and the end fits the beginning.
        const samples = 24_000;
        const bytes = new Uint8Array(44 + samples * 2);
        const view = new DataView(bytes.buffer);
        const put = (at: number, text: string) => bytes.set(new TextEncoder().encode(text), at);
        put(0, "RIFF");
        // The size leaves out the first eight bytes: 36 of header and 48,000 of samples make
        // 48,036. Numbers in a WAV file have their low byte first, hence the true.
        view.setUint32(4, 36 + samples * 2, true);
        put(8, "WAVEfmt ");
        view.setUint32(16, 16, true);
        view.setUint16(20, 1, true);
        view.setUint16(22, 1, true);
        view.setUint32(24, 48_000, true);
        view.setUint32(28, 96_000, true);
        view.setUint16(32, 2, true);
        view.setUint16(34, 16, true);
        put(36, "data");
        view.setUint32(40, samples * 2, true);
        for (let i = 0; i < samples; i += 1)
          view.setInt16(44 + i * 2, 16_000 * Math.sin((2 * Math.PI * 400 * i) / 48_000), true);
        return bytes;
      }

      const uri = device.files.uri("documents", "tone.wav");
      Object.assign(globalThis, { heard });
      void device.files.write(uri, makeTone()).then(() => {
        const player = device.audio.createPlayer({ loop: true, source: uri, volume: 0.5 });
        // Subscribing comes before play, so that the notice about the missing touch cannot be
        // missed.
        player.subscribe(({ phase, waitsForTouch }) => {
          document.title = phase;
          if (waitsForTouch) console.log("waits for a touch");
        });
        player.play();
        Object.assign(globalThis, { player });
      });
    });
    await isWaiting;
    await page.mouse.click(10, 10);
    await page.waitForFunction(() => document.title === "playing");

    /** The loudest sample of each stretch of 2.5 ms, one wave of the tone, over more than three rounds. */
    const listen = () =>
      page.evaluate(async () => {
        const { heard } = globalThis as unknown as { heard: Float32Array[] };
        // Emptying the list drops what was heard before. Of the 24 new blocks the first two may
        // still hold the old volume; the other 22 have 90,112 samples, about 3.75 rounds.
        heard.length = 0;
        while (heard.length < 24) await new Promise((resolve) => setTimeout(resolve, 50));
        const samples = heard.slice(2).flatMap((part) => [...part]);
        const peaks = [];
        for (let at = 0; at + 120 <= samples.length; at += 120)
          peaks.push(Math.max(...samples.slice(at, at + 120).map(Math.abs)));
        return { least: Math.min(...peaks), most: Math.max(...peaks) };
      });
    const control = (work: string) => page.evaluate(`player.${work}`);

    const full = await listen();
    // The wave peaks at 16,000 of 32,768, about 0.488, and half volume makes that 0.244. A gap
    // would pull the least peak down, an overlap push the highest up.
    assert.ok(full.least > 0.23 && full.most < 0.26, `a seam: ${JSON.stringify(full)}`);
    await control("setVolume(0.1)");
    const quiet = await listen();
    // A volume of 0.1 makes the same peak about 0.049.
    assert.ok(quiet.least > 0.04 && quiet.most < 0.06, `not quieter: ${JSON.stringify(quiet)}`);
    await control("pause()");
    assert.equal(await page.title(), "paused");
    await control("play()");
    await page.waitForFunction(() => document.title === "playing");
    // Playing on after a pause must keep the volume that was set, and not fall silent.
    assert.ok((await listen()).least > 0.04);
  },
);
