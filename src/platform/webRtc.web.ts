import type { VoicePeer, WebRtc } from "./webRtc";

export async function loadWebRtc(): Promise<WebRtc | null> {
  if (typeof RTCPeerConnection === "undefined" || !navigator.mediaDevices) return null;
  return {
    startAudioSession: async () => {},
    stopAudioSession: async () => {},
    getUserMedia: (constraints) => navigator.mediaDevices.getUserMedia(constraints),
    createPeer,
  };
}

function createPeer(configuration: RTCConfiguration): VoicePeer {
  const peer = new RTCPeerConnection(configuration);
  // A received track is neither heard nor measured until an element plays it.
  const speaker = new Audio();
  peer.addEventListener("track", ({ track }) => {
    speaker.srcObject = new MediaStream([track]);
    // A page with an open microphone may play; this fails only when the call ends first.
    speaker.play().catch(() => undefined);
  });
  const close = peer.close.bind(peer);
  peer.close = () => {
    close();
    speaker.srcObject = null;
  };
  return peer as unknown as VoicePeer;
}
