/*
 * Simulates the native side of a voice call, with line holding the state that a test reads and
 * sets. A call runs from a microphone through a peer connection with its track and data channel to
 * an offer, and then to the remote description, which reports the connection and starts the
 * session. Events leave through React Native's device emitter on a timer, so a method returns
 * before its events arrive. The sound category is shared through appleSound.
 */
import { appleSound } from "./appleSound";
import { nativeTimers } from "./clock";

const RTP = { codecs: [], headerExtensions: [], encodings: [], rtcp: {} };
const CHANNEL = "channel";

/** The phone's line to the voice service, and whoever is at its other end. */
export const line = {
  peerId: null as number | null,
  /** By id, whether each is switched on. A track records until it is released. */
  microphones: new Map<string, boolean>(),
  hearsOtherEnd: true,
  isVoiceSessionOn: false,
  levels: { input: 0, output: 0 },
  // Uses the same channel tag that createDataChannel hands out, so the message can be matched to
  // its channel.
  say(event: object) {
    emit("dataChannelReceiveMessage", { reactTag: CHANNEL, type: "text", data: JSON.stringify(event) });
  },
  hangUp() {
    Object.assign(line, { peerId: null, isVoiceSessionOn: false, levels: { input: 0, output: 0 } });
    line.microphones.clear();
  },
};

function emit(name: string, event: object) {
  // Required on each call, so the emitter comes from the module registry in use at that moment.
  const { DeviceEventEmitter } = require("react-native");
  nativeTimers.setTimeout(() => DeviceEventEmitter.emit(name, event), 0);
}

const track = (id: string, remote: boolean) => ({
  id,
  kind: "audio",
  remote,
  enabled: true,
  readyState: "live",
});
const withListeners = { addListener() {}, removeListeners() {} };
let opened = 0;

/** The packages' own script runs on these. */
export const webRtcModules = {
  WebRTCModule: {
    ...withListeners,
    getUserMedia(_constraints: object, succeed: (stream: string, tracks: object[]) => void) {
      // The count outlives a call, so the second microphone is "microphone 2" even after the first
      // was released.
      const id = `microphone ${(opened += 1)}`;
      line.microphones.set(id, true);
      succeed("stream", [track(id, false)]);
    },
    /** On an iPhone only. */
    requestPermission: async () => true,
    mediaStreamTrackSetEnabled(peerId: number, id: string, on: boolean) {
      // A peer id of zero or more means the remote voice, a negative one a local track. An id no
      // longer in the map is ignored, so switching cannot bring a released microphone back.
      if (peerId >= 0) line.hearsOtherEnd = on;
      else if (line.microphones.has(id)) line.microphones.set(id, on);
    },
    mediaStreamTrackRelease: (id: string) => void line.microphones.delete(id),
    mediaStreamRemoveTrack() {},
    mediaStreamRelease() {},

    peerConnectionInit(_configuration: object, peerId: number) {
      Object.assign(line, { peerId, hearsOtherEnd: true });
      return true;
    },
    peerConnectionAddTrack(peerConnectionId: number) {
      const sender = { id: "sender", peerConnectionId, rtpParameters: RTP };
      const receiver = { ...sender, id: "receiver", track: { ...track("voice", true), peerConnectionId } };
      return { transceiverOrder: 0, sender, transceiver: { peerConnectionId, sender, receiver } };
    },
    createDataChannel: (peerConnectionId: number) => ({
      peerConnectionId,
      reactTag: CHANNEL,
      readyState: "connecting",
    }),
    peerConnectionCreateOffer: async () => ({ sdpInfo: { type: "offer", sdp: "v=0" }, transceiversInfo: [] }),
    async peerConnectionSetLocalDescription(pcId: number, sdpInfo: object) {
      // The finished offer, with its candidates, arrives by this event; the returned value only
      // repeats what was passed in.
      const sdp = { type: "offer", sdp: "v=0 with candidates" };
      emit("peerConnectionIceGatheringChanged", { pcId, iceGatheringState: "complete", sdp });
      return { sdpInfo, transceiversInfo: [] };
    },
    async peerConnectionSetRemoteDescription(pcId: number, sdpInfo: object) {
      // Both events go through zero-delay timers in this order, so the connection is reported
      // before the session's first message.
      emit("peerConnectionStateChanged", { pcId, connectionState: "connected" });
      line.say({ type: "session.started" });
      return { sdpInfo, transceiversInfo: [] };
    },
    peerConnectionGetStats: async () =>
      JSON.stringify([
        ["in", { id: "in", type: "media-source", kind: "audio", audioLevel: line.levels.input }],
        ["out", { id: "out", type: "inbound-rtp", kind: "audio", audioLevel: line.levels.output }],
      ]),
    dataChannelClose() {},
    peerConnectionClose(pcId: number) {
      // Closing leaves the microphones in the map, so a track that the app did not release still
      // shows there.
      line.peerId = null;
      emit("peerConnectionStateChanged", { pcId, connectionState: "closed" });
    },
    peerConnectionDispose() {},
  },
  LivekitReactNativeModule: {
    ...withListeners,
    configureAudio() {},
    setAppleAudioConfiguration: ({ audioCategory = "" }) => void (appleSound.category = audioCategory),
    startAudioSession: () => void (line.isVoiceSessionOn = true),
    stopAudioSession: () => void (line.isVoiceSessionOn = false),
  },
};

/** The package writes each of its steps to the console. */
export class SilentLogger {
  static enable() {}
  debug() {}
}

export const permissionsAndroid = {
  PERMISSIONS: {},
  RESULTS: { GRANTED: "granted" },
  request: async () => "granted",
};
