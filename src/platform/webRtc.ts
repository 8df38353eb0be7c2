import { NativeModules, Platform } from "react-native";

export interface VoiceTrack {
  readonly kind: string;
  enabled: boolean;
  stop(): void;
}

export interface VoiceStream {
  getTracks(): VoiceTrack[];
  /** A phone's `stop` only silences a track; this frees what records it. */
  release?(): void;
}

export interface AudioReport {
  id: string;
  type: string;
  kind?: string;
  mediaType?: string;
  audioLevel?: number;
  totalAudioEnergy?: number;
  totalSamplesDuration?: number;
}

export interface VoiceChannel {
  addEventListener(type: "message", listener: (message: { data: unknown }) => void): void;
  close(): void;
}

interface Description {
  type: string;
  sdp?: string;
}

/** The part of a peer connection that a call uses. What it receives is heard by itself. */
export interface VoicePeer {
  readonly connectionState: string;
  readonly iceGatheringState: string;
  readonly localDescription: Description | null;
  addTrack(track: VoiceTrack, stream: VoiceStream): unknown;
  createDataChannel(label: string): VoiceChannel;
  addEventListener(type: "connectionstatechange", listener: () => void): void;
  createOffer(): Promise<Description>;
  setLocalDescription(offer: Description): Promise<void>;
  setRemoteDescription(answer: Description): Promise<void>;
  getReceivers(): { track: VoiceTrack | null }[];
  getStats(): Promise<{ forEach(read: (report: AudioReport) => void): void }>;
  close(): void;
}

export interface WebRtc {
  /** Sets the phone up for talking: its echo is cancelled and other apps fall silent. */
  startAudioSession(): Promise<void>;
  stopAudioSession(): Promise<void>;
  getUserMedia(constraints: { audio: Record<string, boolean>; video: false }): Promise<VoiceStream>;
  createPeer(configuration: { iceServers: [] }): VoicePeer;
}

const APPLE_SETTLE_MS = 300;

/** Null in a build without the native modules, where importing their packages would throw. */
export async function loadWebRtc(): Promise<WebRtc | null> {
  if (!NativeModules.WebRTCModule || !NativeModules.LivekitReactNativeModule) return null;
  const { mediaDevices, RTCPeerConnection } = await import("@livekit/react-native-webrtc");
  const { AndroidAudioTypePresets, AudioSession } = await import("@livekit/react-native");
  return {
    async startAudioSession() {
      await AudioSession.configureAudio({
        android: {
          // The first that is there wins. Never the earpiece: the user looks at the screen.
          preferredOutputList: ["bluetooth", "headset", "speaker"],
          audioTypeOptions: AndroidAudioTypePresets.communication,
        },
        ios: { defaultOutput: "speaker" },
      });
      if (Platform.OS === "ios") {
        // It gives no microphone while it is set to play. A film that has just stopped sets it so once more.
        await new Promise((resolve) => setTimeout(resolve, APPLE_SETTLE_MS));
        await AudioSession.setAppleAudioConfiguration({ audioCategory: "playAndRecord" });
      }
      await AudioSession.startAudioSession();
    },
    stopAudioSession: () => AudioSession.stopAudioSession(),
    getUserMedia: (constraints) => mediaDevices.getUserMedia(constraints),
    createPeer: (configuration) => new RTCPeerConnection(configuration) as unknown as VoicePeer,
  };
}
