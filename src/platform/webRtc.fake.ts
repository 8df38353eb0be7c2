/*
 * Plays the microphone, the audio session and the peer connection for tests. One shared `webRtc`
 * object holds the switches that a test sets, and collects the tracks and peers made through it.
 * The peers read those switches during their handshake, and the test acts as the other end through
 * `say`, `setLevels` and `drop`.
 */
import type { AudioReport, VoiceChannel, VoicePeer, VoiceStream, VoiceTrack, WebRtc } from "./webRtc";

export class FakeTrack implements VoiceTrack {
  readonly kind = "audio";
  enabled = true;
  isLive = true;

  stop(): void {
    this.isLive = false;
  }
}

/** A connection whose other end is the test. */
export class FakePeer implements VoicePeer {
  connectionState = "new";
  iceGatheringState = "new";
  localDescription: VoicePeer["localDescription"] = null;
  remoteDescription: VoicePeer["localDescription"] = null;
  readonly sent: VoiceTrack[] = [];
  readonly received = new FakeTrack();
  /** What the statistics hold. */
  reports: AudioReport[] = [];
  /**
   * Until someone listens, events go nowhere instead of throwing. A later listener takes the place
   * of the earlier one.
   */
  private onMessage: (message: { data: unknown }) => void = () => {};
  private onStateChange = () => {};

  addTrack = (track: VoiceTrack) => this.sent.push(track);
  createDataChannel = (): VoiceChannel => ({
    addEventListener: (_type, listener) => void (this.onMessage = listener),
    close() {},
  });
  addEventListener = (_type: string, listener: () => void) => void (this.onStateChange = listener);
  createOffer = async () => ({ type: "offer", sdp: "v=0 offer" });
  setLocalDescription: VoicePeer["setLocalDescription"] = async (offer) => {
    this.localDescription = offer;
    // With `gathers` off the state stays at "gathering", though the promise resolves all the same.
    this.iceGatheringState = webRtc.gathers ? "complete" : "gathering";
  };
  /**
   * Becomes connected without calling the state listener, which `drop` does. "session.started"
   * goes out before this promise resolves, so the message listener must be in place before the
   * call.
   */
  setRemoteDescription: VoicePeer["setRemoteDescription"] = async (answer) => {
    this.remoteDescription = answer;
    this.connectionState = "connected";
    if (webRtc.startsByItself) this.say({ type: "session.started" });
  };
  getReceivers = () => [{ track: this.received }];
  /**
   * An array will do, as callers need no more than its `forEach`.
   */
  getStats = async () => this.reports;
  close = () => void (this.connectionState = "closed");

  /** An event on the channel; a text goes as it is. */
  say(event: object | string): void {
    this.onMessage({ data: typeof event === "string" ? event : JSON.stringify(event) });
  }

  setLevels(input: number, output: number): void {
    this.reports = [
      { id: "in", type: "media-source", kind: "audio", audioLevel: input },
      { id: "out", type: "inbound-rtp", kind: "audio", audioLevel: output },
    ];
  }

  drop(state = "failed"): void {
    this.connectionState = state;
    this.onStateChange();
  }
}

function createFakeWebRtc() {
  // Builds new lists at each call, so `reset` empties them while `webRtc` stays the same object
  // for whoever holds it.
  const fresh = () => ({
    present: true,
    gathers: true,
    /** The service says "session.started" as soon as it has been answered. */
    startsByItself: true,
    isAudioSessionOn: false,
    /** While set, the step waits for it, or fails with it. */
    beforeAudioSession: null as Promise<unknown> | null,
    beforeMicrophone: null as Promise<unknown> | null,
    peers: [] as FakePeer[],
    tracks: [] as FakeTrack[],
  });
  const fake = {
    ...fresh(),
    async startAudioSession() {
      // Null lets it pass. A promise that rejects leaves the session off.
      await fake.beforeAudioSession;
      fake.isAudioSessionOn = true;
    },
    async stopAudioSession() {
      fake.isAudioSessionOn = false;
    },
    async getUserMedia(): Promise<VoiceStream> {
      // A refusal here comes before the track is made, so `tracks` gains nothing.
      await fake.beforeMicrophone;
      const track = new FakeTrack();
      fake.tracks.push(track);
      return { getTracks: () => [track] };
    },
    createPeer(): FakePeer {
      const peer = new FakePeer();
      fake.peers.push(peer);
      return peer;
    },
    /** Of the microphone. */
    liveTracks: (): FakeTrack[] => fake.tracks.filter((track) => track.isLive),
    reset(): void {
      Object.assign(fake, fresh());
    },
  } satisfies WebRtc & Record<string, unknown>;
  return fake;
}

export const webRtc = createFakeWebRtc();

export async function loadWebRtc(): Promise<WebRtc | null> {
  return webRtc.present ? webRtc : null;
}
