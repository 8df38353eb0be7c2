import { readFileSync } from "node:fs";
import { join } from "node:path";

const PACKET_MS = 20;
const SAMPLES_A_PACKET = 960;
/** Opus's own word for a frame of silence. */
const SILENCE = Buffer.from([0xf8, 0xff, 0xfe]);
/** Silence packs into fewer. */
const SPEECH_BYTES = 40;
const PACKETS_TO_BEGIN = 10;
const PACKETS_TO_END = 30;

export interface CallPeer {
  sdp: string;
  send(event: object): void;
  /** The recording, round and round, for so long; 0 silences it. */
  speak(ms: number): void;
  close(): void;
}

/** The far end of a real call on loopback. `onSpeech` hears when the user begins and stops speaking. */
export async function answerOffer(offer: string, onSpeech: (speaks: boolean) => void): Promise<CallPeer> {
  // Only here: every test loads the stand-in, and few make a call.
  const werift: typeof import("werift") = require("werift");
  const peer = new werift.RTCPeerConnection({
    iceServers: [],
    // Without it a public server is asked for our address, even with an empty list.
    iceLite: true,
    iceUseIpv4: false,
    iceUseIpv6: false,
    iceAdditionalHostAddresses: ["127.0.0.1"],
    iceInterfaceAddresses: { udp4: "127.0.0.1" },
    bundlePolicy: "max-bundle",
  });

  let send: CallPeer["send"] = () => {};
  peer.onDataChannel.subscribe((channel) => {
    send = (event) => void (channel.readyState === "open" && channel.send(JSON.stringify(event)));
    const greet = () => send({ type: "session.started" });
    greet();
    channel.stateChanged.subscribe(greet);
  });
  const listen = speechDetector(onSpeech);
  peer.onTrack.subscribe((track) => track.onReceiveRtp.subscribe(({ payload }) => listen(payload.length)));

  const voice = new werift.MediaStreamTrack({ kind: "audio" });
  await peer.setRemoteDescription({ type: "offer", sdp: offer });
  peer.addTrack(voice);
  await peer.setLocalDescription(await peer.createAnswer());

  const recording = opusPackets(readFileSync(join(__dirname, "voice.ogg")));
  const startedAt = performance.now();
  let sent = 0;
  let spoken = 0;
  let packetsLeft = 0;
  const pacing = setInterval(() => {
    // By the clock, since timers come late and the sound would thin out.
    for (; sent < (performance.now() - startedAt) / PACKET_MS; sent += 1) {
      const payload = packetsLeft-- > 0 ? recording[spoken++ % recording.length]! : SILENCE;
      const header = new werift.RtpHeader({
        sequenceNumber: sent % 2 ** 16,
        timestamp: sent * SAMPLES_A_PACKET,
      });
      voice.writeRtp(new werift.RtpPacket(header, payload));
    }
  }, PACKET_MS);

  return {
    sdp: peer.localDescription!.sdp,
    send: (event) => send(event),
    speak(ms) {
      spoken = 0;
      packetsLeft = ms / PACKET_MS;
    },
    close() {
      clearInterval(pacing);
      peer.close().catch(() => undefined);
    },
  };
}

function speechDetector(onSpeech: (speaks: boolean) => void) {
  let speaks = false;
  let contrary = 0;
  return (bytes: number) => {
    contrary = bytes > SPEECH_BYTES === speaks ? 0 : contrary + 1;
    if (contrary < (speaks ? PACKETS_TO_END : PACKETS_TO_BEGIN)) return;
    contrary = 0;
    speaks = !speaks;
    onSpeech(speaks);
  };
}

/** An Ogg page is a head, the lengths of its pieces and the pieces. The first two packets describe the stream. */
function opusPackets(file: Buffer): Buffer[] {
  const packets: Buffer[] = [];
  let pieces: Buffer[] = [];
  for (let at = 0; at < file.length;) {
    const lengths = file.subarray(at + 27, at + 27 + file[at + 26]!);
    at += 27 + lengths.length;
    for (const length of lengths) {
      pieces.push(file.subarray(at, (at += length)));
      if (length === 255) continue;
      packets.push(Buffer.concat(pieces));
      pieces = [];
    }
  }
  return packets.slice(2);
}
