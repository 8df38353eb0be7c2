import type { Conversation, ConversationOptions, ElevenLabs } from "./elevenLabs";

/** The test plays the service through the callbacks in `options`. */
export class FakeConversation implements Conversation {
  hasEnded = false;
  isMuted = false;
  volume = 1;
  levels = { input: 0, output: 0 };

  constructor(readonly options: ConversationOptions) {}

  endSession = async () => void (this.hasEnded = true);
  setMicMuted = (on: boolean) => void (this.isMuted = on);
  setVolume = ({ volume }: { volume: number }) => void (this.volume = volume);
  getInputVolume = () => this.levels.input;
  getOutputVolume = () => this.levels.output;
}

function createFakeElevenLabs() {
  const fresh = () => ({
    /** Also those that have not connected yet. */
    conversations: [] as FakeConversation[],
    /** While set, a start waits for it, or fails with it. */
    beforeConnecting: null as Promise<unknown> | null,
    isAudioSessionOn: false,
  });
  const fake = {
    ...fresh(),
    async startSession(options: ConversationOptions) {
      const conversation = new FakeConversation(options);
      fake.conversations.push(conversation);
      fake.isAudioSessionOn = true;
      await fake.beforeConnecting;
      options.onConnect?.({ conversationId: "conversation" });
      return conversation;
    },
    async stopAudioSession() {
      fake.isAudioSessionOn = false;
    },
    reset(): void {
      Object.assign(fake, fresh());
    },
  } satisfies ElevenLabs & Record<string, unknown>;
  return fake;
}

export const elevenLabs = createFakeElevenLabs();

export async function loadElevenLabs(): Promise<ElevenLabs | null> {
  return elevenLabs;
}
