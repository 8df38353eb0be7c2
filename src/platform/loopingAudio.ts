/** The part of a browser's media element that a player uses. */
export interface MediaOutput extends EventTarget {
  src: string;
  volume: number;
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

interface Voice {
  node: AudioBufferSourceNode;
  gain: GainNode;
  startedAt: number;
}

/**
 * Goes round without a seam, where a browser's media element falls silent for some hundredths of a
 * second at every round. An element begins, so that a press is heard at once; the same sound takes
 * over from it as soon as it is decoded, and stays in memory.
 */
export class LoopingAudio extends EventTarget implements MediaOutput {
  src = "";
  readonly ended = false;
  readonly error = null;
  defaultPlaybackRate = 1;
  private beginning: HTMLAudioElement | null = null;
  private sound: AudioBuffer | null = null;
  private voice: Voice | null = null;
  private offset = 0;
  private level = 1;
  private rate = 1;

  get duration() {
    return this.sound?.duration ?? this.beginning?.duration ?? Number.NaN;
  }
  get currentTime() {
    if (!this.voice || !this.sound) return this.beginning?.currentTime ?? this.offset;
    const played = (context!.currentTime - this.voice.startedAt) * this.rate;
    return (this.offset + played) % this.sound.duration;
  }
  set currentTime(seconds) {
    this.offset = seconds;
    if (this.beginning) this.beginning.currentTime = seconds;
    if (this.voice) this.sing();
  }
  get volume() {
    return this.level;
  }
  set volume(level) {
    this.level = level;
    if (this.beginning) this.beginning.volume = level;
    this.voice?.gain.gain.setTargetAtTime(level, context!.currentTime, FADE);
  }
  get playbackRate() {
    return this.rate;
  }
  set playbackRate(rate) {
    this.offset = this.currentTime;
    this.rate = rate;
    if (this.beginning) this.beginning.playbackRate = rate;
    if (this.voice) this.sing();
  }

  /** Rejects as a media element does, before the first touch above all. */
  async play(): Promise<void> {
    wanted.add(this);
    if (this.sound) {
      await context!.resume();
      if (!wanted.has(this) || this.voice) return;
      this.sing();
    } else {
      const beginning = new Audio(this.src);
      this.beginning = beginning;
      beginning.loop = true;
      beginning.volume = this.level;
      beginning.playbackRate = this.rate;
      beginning.currentTime = this.offset;
      await beginning.play();
      // Should it fail, the element goes on.
      this.takeOver(beginning).catch(() => undefined);
    }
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
  }

  removeAttribute(): void {
    this.src = "";
    this.load();
  }

  private async takeOver(beginning: HTMLAudioElement) {
    context ??= new AudioContext({ latencyHint: "playback" });
    const response = await fetch(this.src);
    const sound = await context.decodeAudioData(await response.arrayBuffer());
    await context.resume();
    if (this.beginning !== beginning) return;
    this.sound = sound;
    this.offset = beginning.currentTime;
    this.beginning = null;
    this.sing();
    fadeOut(beginning);
  }

  private rest() {
    this.silence();
    this.beginning?.pause();
    this.beginning = null;
    wanted.delete(this);
    // A running context keeps the device's sound awake.
    setTimeout(() => wanted.size === 0 && context?.suspend(), 1000);
  }

  private sing() {
    this.silence();
    const { currentTime: now, destination } = context!;
    const gain = new GainNode(context!, { gain: 0 });
    const node = new AudioBufferSourceNode(context!, {
      buffer: this.sound,
      loop: true,
      playbackRate: this.rate,
    });
    node.connect(gain).connect(destination);
    gain.gain.setTargetAtTime(this.level, now, FADE);
    node.start(now, this.offset);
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

function fadeOut(element: HTMLAudioElement): void {
  const timer = setInterval(() => {
    element.volume /= 2;
    if (element.volume > 0.01) return;
    clearInterval(timer);
    element.pause();
  }, 1000 * FADE);
}
