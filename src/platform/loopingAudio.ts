/** The part of a media element that a player uses. */
export interface MediaOutput extends EventTarget {
  src: string;
  volume: number;
  loop: boolean;
  playbackRate: number;
  defaultPlaybackRate: number;
  currentTime: number;
  readonly duration: number;
  readonly ended: boolean;
  readonly error: { code: number; message: string } | null;
  play(): Promise<void>;
  pause(): void;
  load(): void;
  removeAttribute(name: string): void;
}

/** Seconds: long enough that nothing clicks, too short to be heard. */
const FADE = 0.015;

let context: AudioContext | undefined;
/** Those that sound or are about to. */
const wanted = new Set<LoopingAudio>();

/**
 * Goes round without a seam, where a browser's own media element falls silent for some
 * hundredths of a second at every round. It holds the whole sound in memory, decoded.
 */
export class LoopingAudio extends EventTarget implements MediaOutput {
  src = "";
  ended = false;
  error: MediaOutput["error"] = null;
  defaultPlaybackRate = 1;
  private sound: Promise<AudioBuffer> | null = null;
  private buffer: AudioBuffer | null = null;
  private voice: { node: AudioBufferSourceNode; gain: GainNode; startedAt: number } | null = null;
  private offset = 0;
  private level = 1;
  private isLooping = true;
  private rate = 1;

  get duration() {
    return this.buffer?.duration ?? Number.NaN;
  }
  get currentTime() {
    if (!this.voice || !this.buffer) return this.offset;
    const played = (context!.currentTime - this.voice.startedAt) * this.rate;
    return (this.offset + played) % this.buffer.duration;
  }
  set currentTime(seconds) {
    const wasSounding = this.voice !== null;
    this.silence();
    this.offset = seconds;
    if (wasSounding) this.sing();
  }
  get volume() {
    return this.level;
  }
  set volume(level) {
    this.level = level;
    this.voice?.gain.gain.setTargetAtTime(level, context!.currentTime, FADE);
  }
  get loop() {
    return this.isLooping;
  }
  set loop(loop) {
    this.isLooping = loop;
    if (this.voice) this.voice.node.loop = loop;
  }
  get playbackRate() {
    return this.rate;
  }
  set playbackRate(rate) {
    this.offset = this.currentTime;
    this.rate = rate;
    if (!this.voice) return;
    this.voice.startedAt = context!.currentTime;
    this.voice.node.playbackRate.value = rate;
  }

  /** Rejects as a media element does, before the first touch above all. */
  async play(): Promise<void> {
    if (navigator.userActivation?.hasBeenActive === false)
      throw new DOMException("The page has not been touched yet.", "NotAllowedError");
    wanted.add(this);
    context ??= new AudioContext({ latencyHint: "playback" });
    const sound = (this.sound ??= decode(context, this.src));
    const [buffer] = await Promise.all([sound, context.resume()]);
    if (!wanted.has(this) || sound !== this.sound) throw new DOMException("Paused meanwhile.", "AbortError");
    if (this.voice) return;
    this.buffer = buffer;
    this.sing();
    this.dispatchEvent(new Event("playing"));
  }

  pause(): void {
    if (!wanted.has(this)) return;
    this.offset = this.currentTime;
    this.rest();
    this.dispatchEvent(new Event("pause"));
  }

  load(): void {
    this.rest();
    this.offset = 0;
    this.sound = null;
    this.buffer = null;
  }

  removeAttribute(): void {
    this.src = "";
    this.load();
  }

  private rest() {
    this.silence();
    wanted.delete(this);
    // A running context keeps the device's sound awake.
    setTimeout(() => wanted.size === 0 && context?.suspend(), 1000);
  }

  private sing() {
    const { currentTime: now, destination } = context!;
    const gain = new GainNode(context!, { gain: 0 });
    const node = new AudioBufferSourceNode(context!, {
      buffer: this.buffer,
      loop: this.isLooping,
      playbackRate: this.rate,
    });
    node.connect(gain).connect(destination);
    gain.gain.setTargetAtTime(this.level, now, FADE);
    node.addEventListener("ended", () => {
      if (this.voice?.node !== node) return;
      this.rest();
      this.offset = 0;
      this.ended = true;
      this.dispatchEvent(new Event("ended"));
    });
    node.start(now, this.offset);
    this.ended = false;
    this.voice = { node, gain, startedAt: now };
  }

  private silence() {
    if (!this.voice) return;
    const { node, gain } = this.voice;
    this.voice = null;
    gain.gain.setTargetAtTime(0, context!.currentTime, FADE);
    node.stop(context!.currentTime + 8 * FADE);
  }
}

async function decode(target: AudioContext, address: string): Promise<AudioBuffer> {
  const response = await fetch(address);
  if (!response.ok) throw new Error(`HTTP ${response.status}`);
  return target.decodeAudioData(await response.arrayBuffer());
}
